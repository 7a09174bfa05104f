// What the pages of the settings window share: a sheet with labels and controls, which scrolls, and in the
// window of a preset the switch "Use global...". While that is on, the page's other controls are disabled.
//
// A page is filled when its window is created, which its tab does when it is first shown.
#pragma once

#include "Korvo/Containers/IVector.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/TCaptureValueWrapper.h"
#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/Widgets/CScrollablePane.h"
#include "Korvo/Layout/CGroupLayoutCell.h"
#include "Korvo/Layout/CTableLayoutCell.h"

#include <vector>

namespace Korvo::Audio::Plugin {

// Of the plug-in: only their descriptions are read.
using IConstParams = Containers::IConstVector<DataModel::Objects::IConstCaptureParam>;

// A property of a setting as a parameter that controls are bound to.
template <class TObject, class T>
class TSettingParam : public DataModel::TCaptureValueWrapper<TObject, DataModel::Objects::IConstParamInfo,
                                                             DataModel::Objects::CParamInfo, T, T> {
    using TBase = DataModel::TCaptureValueWrapper<TObject, DataModel::Objects::IConstParamInfo,
                                                  DataModel::Objects::CParamInfo, T, T>;

public:
    TSettingParam(TObject& object, const DataModel::Objects::IConstParamInfo& info,
                  typename TBase::TGetter getter, typename TBase::TSetter setter)
        : TBase(&object, std::move(getter), std::move(setter), nullptr, nullptr) {
        this->info_.CopyFrom(info);
    }
};

// Without a name, a unit or a comment.
DataModel::Objects::CParamInfo MakeSettingInfo(DataModel::Objects::EParamType type, float min, float max,
                                               float defaultValue);
DataModel::Objects::CParamInfo MakeSwitchInfo(); // off by default

class CSettingsPane : public GUI::Widgets::CScrollablePane, public GUI::CWidgetEventsTarget {
public:
    bool OnCreate(const GUI::IWindowCreateEvent& event) override;
    void OnDestroy(const GUI::IEvent& event) override;

protected:
    // Of the tables.
    struct CFonts {
        CFonts();
        Graphics::CSharedFont row, header, master; // the master row is the one for all parameters
    };
    static constexpr int HorizontalStep = 5, VerticalStep = 20; // of their scroll bars

    // Without a switch (null) the page is always enabled.
    explicit CSettingsPane(Core::TIValue<bool>* useGlobal);
    ~CSettingsPane() override;

    GUI::IWidgetEventsTarget& GetEventsTarget() override { return *this; }

    // Makes the controls and puts them into the page, from top to bottom.
    virtual void BuildLayout(Layout::CGroupLayoutCell& page) = 0;
    virtual void ClearLayout() = 0; // deletes them

    // The row with the switch, if there is one.
    void AddUseGlobalRow(Layout::CGroupLayoutCell& page, const char* text);

    // Put something into the sheet. They return a cell for it, which the group that takes it has to own.
    Layout::ILayoutCell* MakeLabel(const char* text,
                                   const Graphics::IFont& font = Graphics::GetDefaultGUIFont());
    Layout::ILayoutCell* MakeCell(GUI::CWidget& control);
    Layout::ILayoutCell* MakeCell(GUI::CLightWidget& control);
    // Two lines, centred.
    Layout::ILayoutCell* MakeHeader(const char* first, const Graphics::IFont& firstFont, const char* second,
                                    const Graphics::IFont& secondFont);

private:
    struct CUseGlobalSwitch;

    Layout::ILayoutCell* MakeNativeCell(GUI::CWidget& control);
    void BindEnableToUseGlobal(Core::IEnable& control);
    void FollowUseGlobal();
    void FollowFocus();

    Core::TIValue<bool>* useGlobal_;
    std::unique_ptr<CUseGlobalSwitch> switch_;
    std::vector<Core::IEnable*> followers_; // enabled while the switch is off
    Core::TReaction<CSettingsPane> followUseGlobal_{this, &CSettingsPane::FollowUseGlobal};
    Core::TCommand<CSettingsPane> followFocus_{this, &CSettingsPane::FollowFocus};
    GUI::LightWidgets::CGraphicsLightWidget sheet_;
    GUI::CLightWidgetAdapter content_{sheet_, false};
};

// For cells that aren't centred.
Layout::CLayoutOptions AlignLeft();
Layout::CLayoutOptions AlignTop();

Layout::ILayoutCell* MakeGap(); // an empty cell
Layout::CTableLayoutCell& AddTable(Layout::CGroupLayoutCell& page);

} // namespace Korvo::Audio::Plugin
