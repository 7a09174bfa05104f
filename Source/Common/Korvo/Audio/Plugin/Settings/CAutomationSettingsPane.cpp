#include "Korvo/Audio/Plugin/Settings/CAutomationSettingsPane.h"

#include "Korvo/DataModel/GUIWidgets/Native/CGUISysParamCheckBox.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/Links/CMultipleCaptureParamLink.h"

#include <algorithm>
#include <list>

namespace Korvo::Audio::Plugin {

using DataModel::GUIWidgets::CGUISysParamCheckBox;

// Goes in the opposite order: the link before what it writes into, the boxes before what they show.
struct CAutomationSettingsPane::CTable {
    struct CRow {
        explicit CRow(IAutomationSetting& setting)
            : param(setting, MakeSwitchInfo(), &Core::IEnable::IsEnabled, &Core::IEnable::Enable) {}

        TSettingParam<IAutomationSetting, bool> param;
        CGUISysParamCheckBox box{&param};
    };

    CTable() {
        all.GetInfo().CopyFrom(MakeSwitchInfo());
        link.SetTriggerOnModify(true); // opening the page changes nothing
        link.AddSource(&all);
        link.Enable(true);
    }

    std::list<CRow> rows;
    DataModel::Objects::CCaptureParam all;
    CGUISysParamCheckBox allBox{&all};
    DataModel::Objects::CMultipleCaptureParamLink link;
};

CAutomationSettingsPane::CAutomationSettingsPane(const IConstParams& params, IAutomationSettings& settings,
                                                 Core::TIValue<bool>* useGlobal)
    : CSettingsPane(useGlobal), params_(params), settings_(settings) {
    SetLineSteps(HorizontalStep, VerticalStep);
}

CAutomationSettingsPane::~CAutomationSettingsPane() = default;

void CAutomationSettingsPane::BuildLayout(Layout::CGroupLayoutCell& page) {
    const CFonts fonts;
    table_ = std::make_unique<CTable>();
    page.SetSpacing(15);
    AddUseGlobalRow(page, "Use global setting");
    Layout::CTableLayoutCell& table = AddTable(page);
    const auto addRow = [&table](Layout::ILayoutCell* name, const Layout::CLayoutOptions& nameOptions,
                                 Layout::ILayoutCell* value) {
        table.AddRow();
        table.AddCell(name, nameOptions, true);
        table.AddCell(MakeGap(), {}, true);
        table.AddCell(value, {}, true);
    };

    addRow(MakeLabel("Parameter Name", fonts.header), AlignTop(),
           MakeHeader("Enable", fonts.header, "Automation", fonts.header));
    table.AddRow();
    addRow(MakeLabel("All Parameters ", fonts.master), AlignLeft(), MakeCell(table_->allBox));
    table.AddRow(-1, 5);
    const int count = std::min(settings_.GetCount(), params_.GetCount());
    for (int i = 0; i < count; ++i) {
        CTable::CRow& row = table_->rows.emplace_back(*settings_.GetAt(i));
        table_->link.AddTarget(&row.param);
        addRow(MakeLabel(params_.GetAt(i)->GetInfo().GetName(), fonts.row), AlignLeft(), MakeCell(row.box));
    }
}

void CAutomationSettingsPane::ClearLayout() { table_ = nullptr; }

} // namespace Korvo::Audio::Plugin
