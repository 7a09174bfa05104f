#include "Korvo/Audio/Plugin/Settings/CPluginSettingsDialog.h"

#include "Korvo/GUI/CCursor.h"
#include "Korvo/GUI/CWidgetLayoutCell.h"
#include "Korvo/GUI/Native/Win32Events.h"
#include "Korvo/Serialization/IDataStream.h"

namespace Korvo::Audio::Plugin {

namespace {

// Shows that the plug-in is at work, until its end.
class CBusyCursor {
public:
    CBusyCursor() : previous_(GetCursor()) {
        if (busy_ && busy_->GetHandle() != previous_) SetCursor(busy_->GetHandle());
    }
    ~CBusyCursor() { SetCursor(previous_); }
    CBusyCursor(const CBusyCursor&) = delete;
    CBusyCursor& operator=(const CBusyCursor&) = delete;

private:
    const std::unique_ptr<GUI::CCursor> busy_ = GUI::CCursor::FromSystemCursor(GUI::CursorWorking);
    const HCURSOR previous_;
};

} // namespace

CPluginSettingsDialog::CPluginSettingsDialog(
    IConstMIDICCMessage& lastMessage, DataModel::TICaptureValue<const char*>& skinFile,
    const IConstParams& inputParams, IMIDICCSettings& midiInput, IMIDICCSettings& midiOutput,
    IAutomationSettings& automationOutput, Core::TIValue<double>* refreshRate,
    Core::TIValue<bool>* useGlobalSkin, Core::TIValue<bool>* useGlobalMIDIInput,
    Core::TIValue<bool>* useGlobalMIDIOutput, Core::TIValue<bool>* useGlobalAutomationOutput,
    const IConstParams& outputParams)
    : CWidgetEventsTarget(&eventsHandler_),
      hasMIDIInput_(midiInput.GetCount() > 0),
      hasMIDIOutput_(midiOutput.GetCount() > 0),
      general_(skinFile, useGlobalSkin, refreshRate),
      midiInput_(CMIDICCSettingsPane::Input, lastMessage, inputParams, midiInput, useGlobalMIDIInput),
      midiOutput_(CMIDICCSettingsPane::Output, lastMessage, outputParams, midiOutput, useGlobalMIDIOutput),
      automationOutput_(outputParams, automationOutput, useGlobalAutomationOutput) {
    SetCloseOnEscape(true);
    ok_.SetText("Ok");
    cancel_.SetText("Cancel");
}

CPluginSettingsDialog::~CPluginSettingsDialog() = default;

bool CPluginSettingsDialog::OnCreate(const GUI::IWindowCreateEvent& event) {
    const CBusyCursor busy;
    if (!CWidgetEventsTarget::OnCreate(event)) return false;
    GUI::IWidget* const content = GetContent();
    if (!content) return false;
    BuildLayout(*content);
    tabs_.SetFocus(true);
    return true;
}

void CPluginSettingsDialog::BuildLayout(GUI::IWidget& content) {
    tabs_.CreateChild(content);
    const auto addTab = [this](const char* title, GUI::ICreatableWidget& page) {
        page.SetPosition({5, 24});
        page.SetSize({665, 510});
        tabs_.AddTab(title, page);
    };
    addTab("General", general_);
    if (hasMIDIInput_) addTab("MIDI Input", midiInput_);
    if (hasMIDIOutput_) {
        addTab("MIDI Output", midiOutput_);
        addTab("Automation Output", automationOutput_);
    }
    tabs_.SetSize({680, 540});
    ok_.CreateChild(content);
    cancel_.CreateChild(content);

    const auto makeCell = [](GUI::IWidget& widget) {
        return new GUI::CWidgetLayoutCell(widget, 0, 0, 0, Layout::LayoutColumn);
    };
    Layout::CGroupLayoutCell window(0, 0, 4, 4, 4, Layout::LayoutColumn);
    window.AddCell(makeCell(tabs_), {}, true);
    auto* const buttons = new Layout::CGroupLayoutCell(0, 0, 2, 2, 5, Layout::LayoutRow);
    buttons->AddCell(makeCell(ok_), {}, true);
    buttons->AddCell(makeCell(cancel_), {}, true);
    Layout::CLayoutOptions right;
    right.SetHAlign(Core::Align::HAlignRight);
    window.AddCell(buttons, right, true);
    window.Relayout();
    content.SetSize(window.GetSize());
}

void CPluginSettingsDialog::OnDestroy(const GUI::IEvent& event) {
    tabs_.RemoveAllTabs();
    CWidgetEventsTarget::OnDestroy(event);
}

// The wheel that nobody takes where the mouse is, as on a tab, is for the page.
void CPluginSettingsDialog::HandleMessage(GUI::INativeEvent& event) {
    if (event.GetMessageNumber() != WM_MOUSEWHEEL) return CWindow::HandleMessage(event);
    const int steps = GUI::CWin32MouseWheelEvent(event).GetWheelSteps();
    for (CSettingsPane* page :
         std::initializer_list<CSettingsPane*>{&general_, &midiInput_, &midiOutput_, &automationOutput_})
        if (page->IsVisible()) page->ScrollVertically(-steps);
    event.SetResult(0);
}

bool CPluginSettingsDialog::RunModal() {
    const Core::CLifeMark::CWatch watch(life_);
    RunModalLoop(*this);
    return watch.IsAlive() && isAccepted_;
}

void CPluginSettingsDialog::Close(bool isAccepted) {
    isAccepted_ = isAccepted;
    Destroy();
}

bool CPluginSettingsDialog::Serialize(Serialization::IWriteDataStream& stream) const {
    return stream.WriteInt("v", 0) && stream.WriteInt("tab", tabs_.GetSelection());
}

bool CPluginSettingsDialog::DeSerialize(const Serialization::IReadDataStream& stream) {
    int version = 0, tab = -1;
    if (!stream.ReadInt("v", version) || !stream.ReadInt("tab", tab)) return false;
    if (tab >= 0) tabs_.SelectTab(tab); // a window that was never made has none
    return true;
}

} // namespace Korvo::Audio::Plugin
