#include "Korvo/GUI/LightWidgets/CLightKeyboardTarget.h"

#include "Korvo/GUI/IEvent.h"

namespace Korvo::GUI {

template <class TEvent>
void CLightWidget::CLightKeyboardTarget::Pass(Operation<TEvent> operation, const TEvent& event) {
    const Core::CLifeMark::CWatch watch(widget_.life_);
    (widget_.GetKeyboardControl().*operation)(event);
    if (watch.IsAlive()) widget_.events_.Notify(event);
}

void CLightWidget::CLightKeyboardTarget::ChangeFocus(Operation<IEvent> operation, const IEvent& event) {
    const Core::CLifeMark::CWatch watch(widget_.life_);
    widget_.UpdateWidgetState();
    if (watch.IsAlive()) Pass(operation, event);
    if (watch.IsAlive()) widget_.focusChanged_.Notify();
}

// A key that is held while a click moves the focus was pressed for the previous widget.
void CLightWidget::CLightKeyboardTarget::OnKeyDown(const IKeyEvent& event) {
    const bool isRepeated = event.GetNativeEvent().GetLParam() >> 30 & 1;
    hasPress_ |= !isRepeated;
    if (hasPress_) Pass(&IKeyboardTarget::OnKeyDown, event);
}

void CLightWidget::CLightKeyboardTarget::OnKeyUp(const IKeyEvent& event) {
    Pass(&IKeyboardTarget::OnKeyUp, event);
}

void CLightWidget::CLightKeyboardTarget::OnHotKey(const IHotKeyEvent& event) {
    Pass(&IKeyboardTarget::OnHotKey, event);
}

bool CLightWidget::CLightKeyboardTarget::WantsKey(const IKeyEvent& event) {
    return widget_.GetKeyboardControl().WantsKey(event);
}

void CLightWidget::CLightKeyboardTarget::OnFocusGained(const IEvent& event) {
    ChangeFocus(&IKeyboardTarget::OnFocusGained, event);
}

void CLightWidget::CLightKeyboardTarget::OnFocusLost(const IEvent& event) {
    hasPress_ = false;
    ChangeFocus(&IKeyboardTarget::OnFocusLost, event);
}

} // namespace Korvo::GUI
