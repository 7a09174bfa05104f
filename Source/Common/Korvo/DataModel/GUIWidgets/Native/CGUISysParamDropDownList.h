// A native list whose entries stand for a parameter's positions: the first for its minimum, the last for its
// maximum, the others evenly between. Entries are added once there is a window; then InvalidateAll shows the
// parameter.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/GUI/Widgets/CDropDownListWidgetBase.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUISysParamDropDownList : public GUI::Widgets::CDropDownListWidgetBase,
                                 private GUI::IDropDownListEventsHandler {
public:
    explicit CGUISysParamDropDownList(Objects::ICaptureParam* param) : control_(param) {} // null: none

    void InvalidateAll() override; // selects the parameter's entry, too

protected:
    GUI::IDropDownListEventsHandler& GetEventsHandler() override { return *this; }

private:
    // The whole gesture. The order of the notifications depends on how the entry is picked, and the old one,
    // picked again, has only the first of them.
    void OnSelectionChanged(int index) override; // may end with the list deleted
    void OnSelectionEndOk() override {}
    void OnSelectionEndCancel() override {}

    Controls::CParamControl control_;
    Core::TReaction<GUI::IWidgetBase> refresh_{control_.GetPositionChangedEventProvider(), this,
                                               &GUI::IWidgetBase::InvalidateAll};
};

} // namespace Korvo::DataModel::GUIWidgets
