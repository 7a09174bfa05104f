/*
 * Keeps the focused, captured and hovered widgets of one tree as plain pointers that own nothing.
 * Forget clears them when a widget goes, together with the chain of CRecipient objects that
 * callers have on their stacks. A change of focus calls handlers that may delete widgets or the
 * host, so the state is checked again after the first of them.
 */
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapterInputManager.h"

#include "Korvo/GUI/IKeyboardTarget.h"
#include "Korvo/GUI/PrivateEvents.h"

#include <utility>

namespace Korvo::GUI {

namespace {

bool LiesIn(const ILightWidget* widget, const ILightWidget& ancestor) {
    while (widget && widget != &ancestor)
        widget = widget->GetParent();
    return widget != nullptr;
}

} // namespace

// Whoever is still sending an event then finds no widget and no host, and ~CRecipient doesn't
// write to a manager that is gone.
CLightWidgetAdapter::CInputManager::~CInputManager() {
    for (CRecipient* recipient = innermost_; recipient; recipient = recipient->outer_) {
        recipient->manager_ = nullptr;
        recipient->widget_ = nullptr;
    }
}

// From one widget to another in a focused window, the first hears of the loss and the second of
// the gain right here. The result is null if the previous widget was deleted meanwhile.
ILightWidget* CLightWidgetAdapter::CInputManager::SetFocusedWidget(ILightWidget* widget) {
    const CRecipient previous(*this, std::exchange(focused_, widget));
    const Private::CDummyEvent event;
    if (previous.Get() && previous.Get() != widget) {
        previous.Get()->GetLightKeyboardTarget().OnFocusLost(event);
        if (!previous.IsHostAlive() || focused_ != widget) return previous.Get(); // it went elsewhere
    }
    // The window tells the widget when the focus has arrived.
    if (host_.HasFocus() != (widget != nullptr))
        host_.SetFocus(widget != nullptr);
    else if (widget)
        widget->GetLightKeyboardTarget().OnFocusGained(event);
    return previous.Get();
}

ILightWidget* CLightWidgetAdapter::CInputManager::GetUsableFocusedWidget() const {
    if (!focused_ || !focused_->IsEnabled()) return nullptr;
    for (const ILightWidget* widget = focused_; widget; widget = widget->GetParent())
        if (!widget->IsVisible()) return nullptr;
    return focused_;
}

ILightWidget* CLightWidgetAdapter::CInputManager::SetCaptureWidget(ILightWidget* widget) {
    return std::exchange(captured_, widget);
}

// Takes the whole subtree of the widget. LiesIn climbs by GetParent, so the parents must still be
// linked when this is called.
void CLightWidgetAdapter::CInputManager::Forget(ILightWidget& widget) {
    for (ILightWidget** known : {&focused_, &captured_, &hovered_}) {
        if (LiesIn(*known, widget)) *known = nullptr;
    }
    for (CRecipient* recipient = innermost_; recipient; recipient = recipient->outer_) {
        if (LiesIn(recipient->widget_, widget)) recipient->widget_ = nullptr;
    }
}

} // namespace Korvo::GUI
