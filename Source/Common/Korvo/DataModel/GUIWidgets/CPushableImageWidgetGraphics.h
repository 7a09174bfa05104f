// One image for each state of a widget that can be pressed.
#pragma once

#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"
#include "Korvo/Graphics/Drawers/CMultiImageDrawer.h"

namespace Korvo::DataModel::GUIWidgets {

class CPushableImageWidgetGraphics : public Graphics::CMultiImageDrawer {
public:
    explicit CPushableImageWidgetGraphics(
        Core::TIConstValue<PushableWidget::EStateValue>& state) // outlives it
        : state_(state) {
        GetCatalog().SetCount(PushableWidget::StatesCount);
        Update();
    }

    void FitToImages() { UpdateSize(); }

private:
    void Update() { SetIndex(state_.GetValue()); }

    Core::TIConstValue<PushableWidget::EStateValue>& state_;
    Core::TReaction<CPushableImageWidgetGraphics> update_{state_.GetValueChangedEventProvider(), this,
                                                          &CPushableImageWidgetGraphics::Update};
};

} // namespace Korvo::DataModel::GUIWidgets
