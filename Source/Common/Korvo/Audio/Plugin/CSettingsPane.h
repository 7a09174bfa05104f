// What the pages of the settings window share: a sheet with labels and controls, which scrolls, and in the
// window of a preset the switch "Use global setting". While that is on, the rest of the page is disabled.
//
// A page is filled when its window is created, which its tab does when it is first shown.
#pragma once

#include "Korvo/DataModel/GUIWidgets/CGUISysParamCheckBox.h"
#include "Korvo/DataModel/Objects/CParamInfo.h"
#include "Korvo/DataModel/TCaptureValueWrapper.h"
#include "Korvo/GUI/CLightWidgetAdapter.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/GUI/LightWidgets/CTextLightWidget.h"
#include "Korvo/GUI/Widgets/CScrollablePane.h"
#include "Korvo/Layout/CGroupLayoutCell.h"

#include <vector>

namespace Korvo::Audio::Plugin {

// A property of a setting as a parameter, which controls are bound to.
template <class TObject, class T>
using TSettingParam = DataModel::TCaptureValueWrapper<TObject, DataModel::Objects::IConstParamInfo,
                                                      DataModel::Objects::CParamInfo, T, T>;

class CSettingsPane : public GUI::Widgets::CScrollablePane, public GUI::CWidgetEventsTarget {
public:
    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnDestroy(const GUI::IEvent& event) override;

protected:
    // Without a switch (null) the page is always enabled.
    explicit CSettingsPane(Core::TIValue<bool>* useGlobal);
    ~CSettingsPane() override;

    GUI::IWidgetEventsTarget& GetEventsTarget() override { return *this; }

    // Makes the controls and puts them into the page, from top to bottom.
    virtual void BuildLayout(Layout::CGroupLayoutCell& page) = 0;
    virtual void ClearLayout() = 0; // deletes them

    // The row with the switch, if there is one.
    void AddUseGlobalRow(Layout::CGroupLayoutCell& page, const char* text);
    // Enabled while the switch is off.
    void BindEnableToUseGlobal(GUI::IWidget& control);

    // Put something into the sheet. They return its cell, which the group that takes it is to own.
    Layout::ILayoutCell* Place(GUI::ILightWidget& widget);
    Layout::ILayoutCell* Place(GUI::CWidget& control);

private:
    struct CUseGlobalRow;

    void FollowUseGlobal();

    Core::TIValue<bool>* useGlobal_;
    std::unique_ptr<CUseGlobalRow> useGlobalRow_;
    std::vector<GUI::IWidget*> followers_; // of the switch
    Core::TCommand<CSettingsPane> followUseGlobal_{this, &CSettingsPane::FollowUseGlobal};
    GUI::LightWidgets::CGraphicsLightWidget sheet_;
    GUI::CLightWidgetAdapter content_{sheet_, false};
};

} // namespace Korvo::Audio::Plugin
