// A native check box for a parameter that is on or off. Creating its window doesn't read the parameter yet:
// InvalidateAll does.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/GUI/Widgets/CCheckBoxBase.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUISysParamCheckBox : public GUI::Widgets::CCheckBoxBase, private GUI::IButtonEventsHandler {
public:
    explicit CGUISysParamCheckBox(Objects::ICaptureParam* param) : control_(param) {} // null: none

    void InvalidateAll() override; // shows the parameter as it is now, too

protected:
    GUI::IButtonEventsHandler& GetEventsHandler() override { return *this; }

private:
    void OnClick() override; // may end with the check box deleted

    Controls::CParamControl control_;
    Core::TReaction<GUI::IWidgetBase> refresh_{control_.GetPositionChangedEventProvider(), this,
                                               &GUI::IWidgetBase::InvalidateAll};
};

} // namespace Korvo::DataModel::GUIWidgets
