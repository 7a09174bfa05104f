/*
 * Joins one native window to a tree of light widgets. The root gets the input manager through
 * SetHost, and the mouse and keyboard targets that take the window's events work with the same
 * one. Size and enabled state run both ways: the window's handlers pass them to the root, and two
 * reactions bring the root's changes back.
 */
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"

#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapterKeyboardTarget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapterMouseTarget.h"

namespace Korvo::GUI {

using Core::C2DPoint;

CLightWidgetAdapter::CLightWidgetAdapter(ILightWidget& root, bool owned)
    : CWidgetEventsTarget(&eventsHandler_),
      root_(&root, owned),
      inputManager_(std::make_unique<CInputManager>(*this)),
      mouseTarget_(std::make_unique<CMouseTarget>(root, *inputManager_, nativeMouseTarget_)),
      keyboardTarget_(std::make_unique<CKeyboardTarget>(*inputManager_)),
      followSize_(root.GetGraphics().GetSizeChangedEvents(), this, &CLightWidgetAdapter::FollowGraphicsSize),
      followEnabled_(root.GetEnabledEventProvider(), this, &CLightWidgetAdapter::FollowRootEnabled) {
    SetOffscreenType(OffscreenDeviceIndependent);
    root.SetHost(this, inputManager_.get());
    // The root may have had its size and enabled state before the adapter existed, so both are
    // taken over once here.
    FollowGraphicsSize();
    FollowRootEnabled();
}

CLightWidgetAdapter::~CLightWidgetAdapter() {
    // This comes before the members are destroyed, so that the mouse target is still there when
    // the window hears of it. Another window's capture is left alone.
    if (window_ && GetCapture() == window_) ReleaseCapture(); // whoever is held hears of the end
    // A root that isn't owned may outlive the adapter, and mustn't keep pointers to it or to its
    // input manager.
    GetRootWidget().SetHost(nullptr, nullptr);
}

void CLightWidgetAdapter::SetMouseSensitive(bool sensitive) {
    GetRootWidget().SetMouseSensitive(sensitive);
    CWidget::SetMouseSensitive(sensitive);
}

void CLightWidgetAdapter::SetCursor(const ICursor* cursor) { GetRootWidget().SetCursor(cursor); }

const ICursor* CLightWidgetAdapter::GetCursor() const {
    const ILightWidget* const hovered = inputManager_->GetHoveredWidget();
    return hovered ? hovered->GetCursor() : nullptr;
}

void CLightWidgetAdapter::OnSize(const ISizeEvent& event) {
    // What follows the root's change of size may delete the adapter, so the watch is asked before
    // the base class is used.
    const Core::CLifeMark::CWatch watch(life_);
    GetRootWidget().GetGraphics().SetSize(event.GetSize());
    if (watch.IsAlive()) CWidgetEventsTarget::OnSize(event);
}

void CLightWidgetAdapter::OnEnable(const IEnableEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    GetRootWidget().Enable(event.IsEnabled());
    if (watch.IsAlive()) CWidgetEventsTarget::OnEnable(event);
}

bool CLightWidgetAdapter::CreateNativeWindow(IWidget* parent) {
    return CreateChildWindow(parent, {true, true, 0});
}

Graphics::I2DGraphics* CLightWidgetAdapter::GetBackgroundGraphics() {
    return &GetRootWidget().GetRecursiveGraphics();
}

IMouseTarget& CLightWidgetAdapter::GetNativeMouseTarget() { return *mouseTarget_; }

IKeyboardTarget& CLightWidgetAdapter::GetNativeKeyboardTarget() { return *keyboardTarget_; }

bool CLightWidgetAdapter::IsHitAt(const C2DPoint& point) {
    return IsMouseSensitive() && FindLightWidgetAt(GetRootWidget(), point);
}

void CLightWidgetAdapter::FollowGraphicsSize() { SetSize(GetRootWidget().GetGraphics().GetSize()); }

void CLightWidgetAdapter::FollowRootEnabled() { Enable(GetRootWidget().IsEnabled()); }

// Points on a child's edges aren't inside it.
ILightWidget* FindLightWidgetAt(ILightWidget& widget, const C2DPoint& point) {
    if (!widget.IsVisible()) return nullptr;
    const auto children = widget.CreateChildIterator();
    // Backwards, because children are drawn from first to last and the last lies on top. Where a
    // child yields nothing, the siblings beneath it are tried, and then the widget itself.
    for (children->Last(); !children->IsEnd(); children->Previous()) {
        ILightWidget& child = children->GetCurrent();
        const C2DPoint corner = child.GetPosition(), size = child.GetSize();
        const C2DPoint inner(point.x - corner.x, point.y - corner.y);
        // For a child at x = 10 that is 20 wide, 10 gives 0 and 30 gives 20, both outside; 11 to
        // 29 are inside.
        if (inner.x <= 0 || inner.x >= size.x || inner.y <= 0 || inner.y >= size.y) continue;
        if (ILightWidget* const found = FindLightWidgetAt(child, inner)) return found;
    }
    return widget.IsEnabled() && widget.IsMouseSensitive() && widget.HitTest(point) ? &widget : nullptr;
}

} // namespace Korvo::GUI
