/*
 * Passes the window's key and focus events on to the focused light widget, which is looked up in
 * the input manager for each event. Without one the events are dropped and WantsKey answers false.
 * Key presses alone also need the widget to be enabled and visible.
 */
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapterKeyboardTarget.h"

namespace Korvo::GUI {

IKeyboardTarget* CLightWidgetAdapter::CKeyboardTarget::GetTarget() const {
    ILightWidget* const widget = manager_.GetFocusedWidget();
    return widget ? &widget->GetLightKeyboardTarget() : nullptr;
}

// A widget that is disabled or hidden while it has the focus keeps it, and still hears of keys let go.
void CLightWidgetAdapter::CKeyboardTarget::OnKeyDown(const IKeyEvent& event) {
    ILightWidget* const widget = manager_.GetUsableFocusedWidget();
    if (widget) widget->GetLightKeyboardTarget().OnKeyDown(event);
}

void CLightWidgetAdapter::CKeyboardTarget::OnKeyUp(const IKeyEvent& event) {
    if (IKeyboardTarget* const target = GetTarget()) target->OnKeyUp(event);
}

void CLightWidgetAdapter::CKeyboardTarget::OnHotKey(const IHotKeyEvent& event) {
    if (IKeyboardTarget* const target = GetTarget()) target->OnHotKey(event);
}

bool CLightWidgetAdapter::CKeyboardTarget::WantsKey(const IKeyEvent& event) {
    IKeyboardTarget* const target = GetTarget();
    return target && target->WantsKey(event);
}

void CLightWidgetAdapter::CKeyboardTarget::OnFocusGained(const IEvent& event) {
    if (IKeyboardTarget* const target = GetTarget()) target->OnFocusGained(event);
}

// The manager clears its focused widget before it tells that widget of the loss, so a handler that
// asks for the focus finds none.
void CLightWidgetAdapter::CKeyboardTarget::OnFocusLost(const IEvent&) { manager_.SetFocusedWidget(nullptr); }

} // namespace Korvo::GUI
