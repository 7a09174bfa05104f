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

void CLightWidget::CLightKeyboardTarget::OnKeyDown(const IKeyEvent& event) {
    Pass(&IKeyboardTarget::OnKeyDown, event);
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
    ChangeFocus(&IKeyboardTarget::OnFocusLost, event);
}

} // namespace Korvo::GUI
