#include "Korvo/GUI/LightWidgets/CLightWidget.h"

#include "Korvo/Containers/StdIterators.h"
#include "Korvo/GUI/CCursor.h"
#include "Korvo/GUI/IInputManager.h"
#include "Korvo/GUI/IWidget.h"
#include "Korvo/GUI/LightWidgets/CLightKeyboardTarget.h"
#include "Korvo/GUI/LightWidgets/CLightMouseTarget.h"
#include "Korvo/GUI/LightWidgets/CRecursiveGraphics.h"

#include <algorithm>

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;

CLightWidget::CLightWidget()
    : widgetState_(StateNormal),
      cursor_(CCursor::FromSystemCursor(CursorArrow)),
      lightMouseTarget_(std::make_unique<CLightMouseTarget>(*this)),
      lightKeyboardTarget_(std::make_unique<CLightKeyboardTarget>(*this)),
      recursiveGraphics_(std::make_unique<CRecursiveGraphics>(*this)) {}

// The graphics is gone already, so nothing here may ask for it.
CLightWidget::~CLightWidget() {
    LeaveTree();
    RemoveAllChildren();
}

void CLightWidget::LeaveTree() {
    LeaveInput();
    shown_ = false;
    if (parent_) { // a widget that deletes itself
        parent_->children_.erase(parent_->FindChild(*this));
        parent_->Invalidate({position_, knownSize_});
        parent_ = nullptr;
    }
    host_ = nullptr;
    inputManager_ = nullptr;
}

void CLightWidget::Enable(bool enabled) {
    if (enabled == enabled_) return;
    enabled_ = enabled;
    const Core::CLifeMark::CWatch watch(life_);
    UpdateWidgetState();
    if (watch.IsAlive()) enabledChanged_.Notify();
}

C2DPoint CLightWidget::GetSize() const { return GetConstGraphics().GetSize(); }

void CLightWidget::SetSize(const C2DPoint& size) { GetGraphics().SetSize(size); }

HWND CLightWidget::GetTopLevelHandle() const {
    const IWidget* host = GetHostWidget();
    return host ? host->GetTopLevelHandle() : nullptr;
}

void CLightWidget::Show(bool shown) {
    if (shown == shown_) return;
    if (shown_) InvalidateAll();
    shown_ = shown;
    if (shown_) InvalidateAll();
    visibilityChanged_.Notify();
}

bool CLightWidget::IsVisible() const {
    const IWidget* host = GetHostWidget();
    return shown_ && host && host->IsVisible();
}

void CLightWidget::SetPosition(const C2DPoint& position) {
    if (position == position_) return;
    InvalidateAll();
    position_ = position;
    InvalidateAll();
    positionChanged_.Notify();
}

void CLightWidget::Move(const C2DPoint& offset) {
    SetPosition({position_.x + offset.x, position_.y + offset.y});
}

void CLightWidget::BringToFront() {
    if (parent_) PlaceAbove(*parent_->children_.back().widget);
}

bool CLightWidget::IsTransparent() const { return opacity_ < 1 || GetConstGraphics().IsTransparent(); }

void CLightWidget::SetFocus(bool focused) {
    IInputManager* manager = GetInputManager();
    if (manager && (focused || HasFocus())) manager->SetFocusedWidget(focused ? this : nullptr);
}

bool CLightWidget::HasFocus() const {
    const IInputManager* manager = GetInputManager();
    return manager && manager->GetFocusedWidget() == this;
}

void CLightWidget::SetOpacity(float opacity) {
    if (opacity == opacity_) return;
    opacity_ = opacity;
    InvalidateAll();
    opacityChanged_.Notify();
}

void CLightWidget::SetAutoFocus(bool autoFocus) { lightMouseTarget_->SetAutoFocus(autoFocus); }

bool CLightWidget::GetAutoFocus() const { return lightMouseTarget_->GetAutoFocus(); }

bool CLightWidget::IsMouseOver() const { return lightMouseTarget_->IsMouseOver(); }

bool CLightWidget::HitTest(const C2DPoint& point) const { return GetConstGraphics().HitTest(point); }

// Kept bitmaps become outdated up to the first hidden widget, whether or not the window can be seen now.
void CLightWidget::Invalidate(const C2DRectangle& rectangle) {
    if (rectangle.IsEmpty()) return;
    recursiveGraphics_->SetOutdated();
    if (!shown_) return;
    if (parent_)
        InvalidateInParent(rectangle);
    else if (host_)
        host_->Invalidate(rectangle);
    recursiveGraphics_->NotifyRedraw(rectangle);
    invalidatedRect_.Notify(rectangle);
    invalidated_.Notify();
}

// Without what the next opaque siblings hide. Not all of them are asked: in a skin they are thousands.
void CLightWidget::InvalidateInParent(C2DRectangle rectangle) {
    rectangle.x += position_.x;
    rectangle.y += position_.y;
    rectangle = C2DRectangle::Intersect(rectangle, {{}, parent_->GetSize()});
    int left = 30;
    for (auto child = parent_->FindChild(*this) + 1; child != parent_->children_.end() && left > 0;
         ++child, --left) {
        if (rectangle.IsEmpty()) return;
        const ILightWidget& sibling = *child->widget;
        if (sibling.IsShown() && !sibling.IsTransparent())
            rectangle.Exclude({sibling.GetPosition(), sibling.GetSize()});
    }
    parent_->Invalidate(rectangle);
}

void CLightWidget::InvalidateAll() { Invalidate({{}, GetSize()}); }

void CLightWidget::FollowGraphicsSize() {
    const C2DPoint size = GetSize();
    const C2DPoint covered(std::max(size.x, knownSize_.x), std::max(size.y, knownSize_.y));
    knownSize_ = size;
    Invalidate({{}, covered});
}

void CLightWidget::SetCursor(const ICursor* cursor) { cursor_ = cursor ? cursor->Clone() : nullptr; }

C2DPoint CLightWidget::GetOriginInWindow() const {
    C2DPoint origin = position_;
    if (parent_) origin += parent_->GetOriginInWindow();
    return origin;
}

IWidget* CLightWidget::GetHostWidget() const { return parent_ ? parent_->GetHostWidget() : host_; }

IInputManager* CLightWidget::GetInputManager() const {
    return parent_ ? parent_->GetInputManager() : inputManager_;
}

void CLightWidget::LeaveInput() {
    if (IInputManager* manager = GetInputManager()) manager->Forget(*this);
}

// Both parents call back while they change their lists; for them the widget has left or arrived already.
void CLightWidget::SetParent(ILightWidget* parent, bool owned) {
    if (parent != parent_) {
        LeaveInput();
        if (parent_) parent_->RemoveChild(*this);
        parent_ = dynamic_cast<CLightWidget*>(parent);
        if (parent) parent->AddChild(*this, owned);
    }
    if (inputManager_) LeaveInput();
    host_ = nullptr;
    inputManager_ = nullptr;
}

void CLightWidget::SetHost(IWidget* host, IInputManager* manager) {
    SetParent(nullptr, false);
    host_ = host;
    inputManager_ = manager;
}

std::vector<CLightWidget::CChild>::iterator CLightWidget::FindChild(const ILightWidget& child) {
    // The last ones are those that are just being built or taken down.
    const auto found = std::find_if(children_.rbegin(), children_.rend(),
                                    [&child](const CChild& other) { return other.widget == &child; });
    return found == children_.rend() ? children_.end() : std::prev(found.base());
}

void CLightWidget::AddChild(ILightWidget& child, bool owned) {
    child.SetParent(this, owned); // which comes back here for a new child
    const auto known = FindChild(child);
    if (known != children_.end()) {
        known->owned = owned;
        return;
    }
    children_.push_back({&child, owned});
    Invalidate({child.GetPosition(), child.GetSize()});
}

bool CLightWidget::RemoveChild(ILightWidget& child) {
    const auto known = FindChild(child);
    if (known == children_.end()) return false;
    const bool owned = known->owned;
    children_.erase(known);
    child.SetParent(nullptr, false);
    Invalidate({child.GetPosition(), child.GetSize()});
    return owned;
}

void CLightWidget::RemoveAllChildren() {
    while (!children_.empty()) {
        ILightWidget* child = children_.front().widget;
        if (RemoveChild(*child)) delete child;
    }
}

std::unique_ptr<Containers::I2WaysIterator<ILightWidget>> CLightWidget::CreateChildIterator() {
    const auto getWidget = [](const CChild& child) -> ILightWidget& { return *child.widget; };
    return std::make_unique<
        Containers::TStd2WaysIterator<std::vector<CChild>, ILightWidget, decltype(getWidget)>>(children_,
                                                                                               getWidget);
}

// The widget stays in its tree all the time, so that it keeps the mouse and the keyboard.
void CLightWidget::PlaceAbove(ILightWidget& sibling) {
    if (!parent_ || sibling.GetParent() != parent_ || &sibling == this) return;
    const auto self = parent_->FindChild(*this), other = parent_->FindChild(sibling);
    if (self < other) {
        std::rotate(self, self + 1, other + 1);
        InvalidateAll();
    } else {
        InvalidateAll(); // while it isn't covered yet
        std::rotate(other + 1, self, self + 1);
    }
}

const Graphics::I2DGraphics& CLightWidget::GetConstGraphics() const {
    return const_cast<CLightWidget*>(this)->GetGraphics();
}

Graphics::I2DGraphics& CLightWidget::GetRecursiveGraphics() { return *recursiveGraphics_; }

IKeyboardTarget& CLightWidget::GetLightKeyboardTarget() { return *lightKeyboardTarget_; }

IMouseTarget& CLightWidget::GetLightMouseTarget() { return *lightMouseTarget_; }

void CLightWidget::SetBuffered(bool buffered) { recursiveGraphics_->SetBuffered(buffered); }

bool CLightWidget::IsBuffered() const { return recursiveGraphics_->IsBuffered(); }

CLightWidget::CGraphicsConnection::CGraphicsConnection(CLightWidget& widget)
    : widget_(widget),
      invalidate_(widget.GetGraphics().GetRedrawEvents(), &widget, &CLightWidget::Invalidate),
      followSize_(widget.GetGraphics().GetSizeChangedEvents(), &widget, &CLightWidget::FollowGraphicsSize) {
    widget.knownSize_ = widget.GetSize();
}

void CLightWidget::UpdateWidgetState() {
    widgetState_.SetValue(!enabled_       ? StateDisabled
                          : IsMouseOver() ? StateMouseOver
                          : HasFocus()    ? StateFocused
                                          : StateNormal);
}

} // namespace Korvo::GUI
