#include "Korvo/DataModel/GUIWidgets/Input/WidgetStates.h"

namespace Korvo::DataModel::GUIWidgets {

CPushableWidgetState::CPushableWidgetState(GUI::ILightWidget& widget)
    : TValue(PushableWidget::Normal), widget_(widget) {
    CPushableWidgetState::Update();
}

void CPushableWidgetState::Update() {
    SetValue(!widget_.IsEnabled()    ? PushableWidget::Disabled
             : isPushed_             ? PushableWidget::Pushed
             : widget_.IsMouseOver() ? PushableWidget::MouseOver
             : widget_.HasFocus()    ? PushableWidget::Focused
                                     : PushableWidget::Normal);
}

void CPushableWidgetState::SetPushed(bool pushed) {
    if (pushed == isPushed_) return;
    isPushed_ = pushed;
    Update();
}

CInactiveWidgetState::CInactiveWidgetState(GUI::ILightWidget& widget)
    : TValue(InactiveWidget::Enabled), widget_(widget) {
    CInactiveWidgetState::Update();
}

void CInactiveWidgetState::Update() {
    SetValue(widget_.IsEnabled() ? InactiveWidget::Enabled : InactiveWidget::Disabled);
}

} // namespace Korvo::DataModel::GUIWidgets
