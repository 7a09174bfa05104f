#include "Korvo/Audio/Plugin/Settings/CSettingsPane.h"

#include "Korvo/DataModel/GUIWidgets/Native/CGUISysParamCheckBox.h"
#include "Korvo/GUI/CLightWidgetLayoutCell.h"
#include "Korvo/GUI/CWidgetLayoutCell.h"
#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/LightWidgets/CTextLightWidget.h"
#include "Korvo/GUI/Native/CWidgetAdapter.h"

namespace Korvo::Audio::Plugin {

using DataModel::Objects::CParamInfo;
using DataModel::Objects::EParamType;

CParamInfo MakeSettingInfo(EParamType type, float min, float max, float defaultValue) {
    return {"", type, min, max, defaultValue, "", ""};
}

CParamInfo MakeSwitchInfo() { return MakeSettingInfo(EParamType::Boolean, 0, 1, 0); }

Layout::CLayoutOptions AlignLeft() {
    Layout::CLayoutOptions options;
    options.SetHAlign(Core::Align::HAlignLeft);
    return options;
}

Layout::CLayoutOptions AlignTop() {
    Layout::CLayoutOptions options;
    options.SetVAlign(Core::Align::VAlignTop);
    return options;
}

Layout::ILayoutCell* MakeGap() { return new Layout::CGroupLayoutCell(0, 0, 0, 0, 0, Layout::LayoutColumn); }

Layout::CTableLayoutCell& AddTable(Layout::CGroupLayoutCell& page) {
    constexpr int ColumnSpacing = 10, RowSpacing = 5;
    auto* const table = new Layout::CTableLayoutCell(0, 0, ColumnSpacing, RowSpacing);
    page.AddCell(table, {}, true);
    return *table;
}

struct CSettingsPane::CUseGlobalSwitch {
    explicit CUseGlobalSwitch(Core::TIValue<bool>& flag)
        : param(flag, MakeSwitchInfo(), &Core::TIValue<bool>::GetValue, &Core::TIValue<bool>::SetValue) {}

    TSettingParam<Core::TIValue<bool>, bool> param;
    DataModel::GUIWidgets::CGUISysParamCheckBox box{&param};
};

CSettingsPane::CFonts::CFonts()
    : row(Graphics::GetDefaultGUIFont(), Graphics::CFontManager::GetInstance()), header(row), master(row) {
    constexpr int LineHeight = 14, Bold = 700;
    row.SetHeight(LineHeight);
    header.Assign(row);
    header.SetWeight(Bold);
    master.Assign(header);
    master.SetItalic(true);
}

CSettingsPane::CSettingsPane(Core::TIValue<bool>* useGlobal)
    : CWidgetEventsTarget(&eventsHandler_),
      useGlobal_(useGlobal),
      sheet_(std::make_unique<Graphics::CColorDrawer>(
          Graphics::CColor::FromColorRef(GetSysColor(COLOR_WINDOW)), true)) {
    if (useGlobal_) followUseGlobal_.Follow(useGlobal_->GetValueChangedEventProvider());
}

CSettingsPane::~CSettingsPane() { SetContent(nullptr); }

bool CSettingsPane::OnCreate(const GUI::IWindowCreateEvent& event) {
    constexpr int HMargin = 15, VMargin = 5, Spacing = 5;
    if (!CWidgetEventsTarget::OnCreate(event) || !content_.CreateChild(*this)) return false;
    SetContent(&content_);
    Layout::CGroupLayoutCell page(0, 0, HMargin, VMargin, Spacing, Layout::LayoutColumn);
    BuildLayout(page);
    page.Relayout();
    // Nothing lies in the right margin, so it is no reason for a scroll bar.
    content_.SetSize({page.GetSize().x - HMargin, page.GetSize().y});
    return true;
}

void CSettingsPane::OnDestroy(const GUI::IEvent& event) {
    SetContent(nullptr);
    followers_.clear();
    switch_ = nullptr;
    ClearLayout();
    sheet_.RemoveAllChildren();
    CWidgetEventsTarget::OnDestroy(event);
}

void CSettingsPane::AddUseGlobalRow(Layout::CGroupLayoutCell& page, const char* text) {
    constexpr int Spacing = 5;
    if (!useGlobal_) return;
    switch_ = std::make_unique<CUseGlobalSwitch>(*useGlobal_);
    auto* const row = new Layout::CGroupLayoutCell(0, 0, 0, 0, Spacing, Layout::LayoutRow);
    page.AddCell(row, AlignLeft(), true);
    row->AddCell(MakeNativeCell(switch_->box), {}, true);
    row->AddCell(MakeLabel(text), {}, true);
}

Layout::ILayoutCell* CSettingsPane::MakeLabel(const char* text, const Graphics::IFont& font) {
    auto* const label = new GUI::LightWidgets::CTextLightWidget;
    sheet_.AddChild(*label, true);
    label->GetGraphics().SetFont(font);
    label->GetText().SetValue(text);
    return new GUI::CLightWidgetLayoutCell(*label, 0, 0, 0, Layout::LayoutRow);
}

Layout::ILayoutCell* CSettingsPane::MakeNativeCell(GUI::CWidget& control) {
    control.CreateChild(content_);
    control.InvalidateAll(); // shows its parameter
    control.GetFocusEvents().AddListener(followFocus_);
    return new GUI::CWidgetLayoutCell(control, 0, 0, 0, Layout::LayoutRow);
}

Layout::ILayoutCell* CSettingsPane::MakeCell(GUI::CWidget& control) {
    Layout::ILayoutCell* const cell = MakeNativeCell(control);
    BindEnableToUseGlobal(control);
    return cell;
}

Layout::ILayoutCell* CSettingsPane::MakeCell(GUI::CLightWidget& control) {
    sheet_.AddChild(control, false);
    BindEnableToUseGlobal(control);
    return new GUI::CLightWidgetLayoutCell(control, 0, 0, 0, Layout::LayoutRow);
}

Layout::ILayoutCell* CSettingsPane::MakeHeader(const char* first, const Graphics::IFont& firstFont,
                                               const char* second, const Graphics::IFont& secondFont) {
    auto* const lines = new Layout::CGroupLayoutCell(0, 0, 0, 0, 0, Layout::LayoutColumn);
    lines->AddCell(MakeLabel(first, firstFont), {}, true);
    lines->AddCell(MakeLabel(second, secondFont), {}, true);
    return lines;
}

void CSettingsPane::BindEnableToUseGlobal(Core::IEnable& control) {
    if (!useGlobal_) return;
    followers_.push_back(&control);
    control.Enable(!useGlobal_->GetValue());
}

// With Tab a person gets to controls that are out of sight. Under the mouse nothing moves.
void CSettingsPane::FollowFocus() {
    const GUI::IWidget* const focused = GUI::CWidgetAdapter::FromHandle(GetFocus());
    if (focused && GetKeyState(VK_TAB) < 0 && IsChild(GetHandle(), GetFocus())) ScrollToWidget(*focused);
}

void CSettingsPane::FollowUseGlobal() {
    for (Core::IEnable* control : followers_)
        control->Enable(!useGlobal_->GetValue());
}

} // namespace Korvo::Audio::Plugin
