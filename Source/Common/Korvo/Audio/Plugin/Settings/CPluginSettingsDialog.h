// The window in which a person edits one set of settings: the preset's, or those of all instances. It edits
// copies in place and tells whether they were accepted; then the caller writes them back.
//
//     CPluginSettingsDialog dialog(lastMessage, skinFile, inputParams, ...);
//     dialog.Show(false);
//     dialog.Create(editorsTopLevelWindow);
//     dialog.SetTitle("Global Settings");
//     CWindowBase::CenterWindow(dialog);
//     dialog.DeSerialize(whatTheLastOneLeft); // the selected tab
//     dialog.Show(true);
//     if (dialog.RunModal()) ...
//
// Destroying its window from outside counts as Cancel, and so does deleting the dialog while it runs.
#pragma once

#include "Korvo/Audio/Plugin/Settings/CAutomationSettingsPane.h"
#include "Korvo/Audio/Plugin/Settings/CGeneralSettingsPane.h"
#include "Korvo/Audio/Plugin/Settings/CMIDICCSettingsPane.h"
#include "Korvo/GUI/Native/CWindow.h"
#include "Korvo/GUI/Widgets/CButton.h"
#include "Korvo/GUI/Widgets/CTabWidget.h"
#include "Korvo/Serialization/ISerializable.h"

namespace Korvo::Audio::Plugin {

class CPluginSettingsDialog : public GUI::CWindow,
                              public GUI::CWidgetEventsTarget,
                              public virtual Serialization::ISerializable {
public:
    // All of them outlive the dialog. The settings of all instances have the refresh rate, in Hz, those of a
    // preset the four switches; what there isn't is null. For the input parameters of an editor's
    // connections:
    //     TConstVectorAdapter<ICaptureParam, IConstCaptureParam> inputParams(*connections.GetInputParams());
    CPluginSettingsDialog(IConstMIDICCMessage& lastMessage, DataModel::TICaptureValue<const char*>& skinFile,
                          const IConstParams& inputParams, IMIDICCSettings& midiInput,
                          IMIDICCSettings& midiOutput, IAutomationSettings& automationOutput,
                          Core::TIValue<double>* refreshRate, Core::TIValue<bool>* useGlobalSkin,
                          Core::TIValue<bool>* useGlobalMIDIInput, Core::TIValue<bool>* useGlobalMIDIOutput,
                          Core::TIValue<bool>* useGlobalAutomationOutput, const IConstParams& outputParams);
    ~CPluginSettingsDialog() override;

    bool Create(HWND owner) override { return CreateDialogWindow(owner); }
    bool RunModal(); // until the window is gone; true for Ok
    bool IsAccepted() const { return isAccepted_; }

    // The selected tab.
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnDestroy(const GUI::IEvent& event) override;

protected:
    GUI::IWidgetEventsTarget& GetEventsTarget() override { return *this; }
    void HandleMessage(GUI::INativeEvent& event) override;

private:
    void BuildLayout(GUI::IWidget& content);
    void OnOk() { Close(true); }
    void OnCancel() { Close(false); }
    void Close(bool isAccepted);

    const bool hasMIDIInput_, hasMIDIOutput_;
    mutable GUI::Widgets::CTabWidget tabs_; // asks its window for the selection
    CGeneralSettingsPane general_;
    CMIDICCSettingsPane midiInput_, midiOutput_;
    CAutomationSettingsPane automationOutput_;
    GUI::Widgets::CButton ok_, cancel_;
    Core::TReaction<CPluginSettingsDialog> onOk_{ok_.GetClickEvents(), this, &CPluginSettingsDialog::OnOk};
    Core::TReaction<CPluginSettingsDialog> onCancel_{cancel_.GetClickEvents(), this,
                                                     &CPluginSettingsDialog::OnCancel};
    bool isAccepted_ = false;
};

} // namespace Korvo::Audio::Plugin
