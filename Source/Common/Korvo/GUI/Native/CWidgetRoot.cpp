#include "Korvo/GUI/Native/CWidgetRoot.h"

#include "Korvo/GUI/Native/CWidgetAdapter.h"
#include "Korvo/GUI/Native/CWidgetIterator.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

#include <algorithm>

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;

namespace {

constexpr UINT OnlyOrder = SWP_NOSIZE | SWP_NOMOVE | SWP_NOACTIVATE | SWP_NOOWNERZORDER;

} // namespace

CWidgetRoot::~CWidgetRoot() { deleting_.Notify(); }

C2DPoint CWidgetRoot::GetSize() const {
    if (window_) return GetWindowSize(window_);
    const auto read = [](int length) { return length == Unset ? 0 : length; };
    return {read(requestedSize_.x), read(requestedSize_.y)};
}

void CWidgetRoot::SetSize(const C2DPoint& size) {
    requestedSize_ = size;
    if (window_ && GetSize() != size) ResizeWindow(window_, size);
}

HWND CWidgetRoot::GetTopLevelHandle() const { return GetTopLevelWindow(window_); }

bool CWidgetRoot::IsVisible() const { return IsWindowVisible(window_) != FALSE; }

void CWidgetRoot::SetPosition(const C2DPoint& position) {
    position_ = position;
    if (window_ && GetPositionInParent() != position) MoveChildWindowTo(window_, position);
}

void CWidgetRoot::Move(const C2DPoint& offset) {
    if (window_) {
        MoveWindowBy(window_, offset);
    } else {
        position_ += offset;
    }
}

C2DPoint CWidgetRoot::GetPosition() const { return window_ ? GetPositionInParentWindow(window_) : position_; }

void CWidgetRoot::BringToFront() {
    if (!window_) return;
    InvalidateAll(); // for what showed the widget through until now
    SetWindowPos(window_, HWND_TOP, 0, 0, 0, 0, OnlyOrder);
    InvalidateAll();
}

void CWidgetRoot::SetFocus(bool focused) {
    if (focused && window_) ::SetFocus(window_);
    if (!focused && HasFocus()) ::SetFocus(nullptr);
}

bool CWidgetRoot::HasFocus() const { return window_ && GetFocus() == window_; }

void CWidgetRoot::SetOpacity(float opacity) {
    const float clamped = std::clamp(opacity, 0.0f, 1.0f);
    if (clamped == opacity_) return;
    opacity_ = clamped;
    InvalidateAll();
    opacityChanged_.Notify();
}

bool CWidgetRoot::HitTest(const C2DPoint& point) const {
    POINT onScreen = {point.x, point.y};
    if (!ClientToScreen(window_, &onScreen)) return false;
    return SendMessageA(window_, WM_NCHITTEST, 0, MAKELPARAM(onScreen.x, onScreen.y)) != HTTRANSPARENT;
}

void CWidgetRoot::SetCursor(const ICursor* cursor) { cursor_ = cursor ? cursor->Clone() : nullptr; }

// The end of the window takes the widget off it; an adapter goes with it.
void CWidgetRoot::Destroy() {
    InvalidateAll(); // for what shows the widget through
    if (window_) DestroyWindow(window_);
}

C2DPoint CWidgetRoot::GetClientSize() const { return window_ ? GetWindowClientSize(window_) : GetSize(); }

C2DRectangle CWidgetRoot::GetClientRect() const {
    return window_ ? GetClientRectInWindow(window_) : C2DRectangle(C2DPoint(), GetSize());
}

IWidget* CWidgetRoot::GetParentWidget() const {
    return window_ && IsChildWindow(window_) ? CWidgetAdapter::FromHandle(GetParent(window_)) : nullptr;
}

void CWidgetRoot::SetParentWidget(IWidget& parent) {
    if (!window_ || !IsChildWindow(window_) || !parent.GetHandle()) return;
    InvalidateAll();
    SetParent(window_, parent.GetHandle());
    InvalidateAll();
}

std::unique_ptr<Containers::I2WaysIterator<IWidget>> CWidgetRoot::CreateChildIterator() {
    return std::make_unique<CWidgetIterator>(*this);
}

void CWidgetRoot::PlaceAbove(IWidget& other) {
    const HWND above = GetWindow(other.GetHandle(), GW_HWNDPREV);
    if (!window_ || above == window_) return;
    InvalidateAll();
    SetWindowPos(window_, above ? above : HWND_TOP, 0, 0, 0, 0, OnlyOrder);
    InvalidateAll();
}

bool CWidgetRoot::IsTabStop() const { return (GetWindowLongA(window_, GWL_STYLE) & WS_TABSTOP) != 0; }

void CWidgetRoot::SetTabStop(bool tabStop) {
    const LONG_PTR flag = WS_TABSTOP, style = GetWindowLongA(window_, GWL_STYLE);
    SetWindowLongA(window_, GWL_STYLE, tabStop ? style | flag : style & ~flag);
}

C2DPoint CWidgetRoot::GetPositionInParent() const {
    return window_ ? GetPositionInParentClient(window_) : GetPositionOnScreen();
}

C2DPoint CWidgetRoot::GetPositionOnScreen() const {
    return window_ ? GetWindowScreenPosition(window_) : position_;
}

} // namespace Korvo::GUI
