#include "Korvo/GUI/Native/CWindowRoot.h"

#include "Korvo/GUI/Native/CWidgetAdapter.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

#include <algorithm>
#include <string>

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;

C2DPoint CWindowRoot::GetSize() const {
    if (window_) {
        RECT rectangle = {};
        GetWindowRect(window_, &rectangle);
        return {rectangle.right - rectangle.left, rectangle.bottom - rectangle.top};
    }
    return {requestedSize_.x == Unset ? 0 : requestedSize_.x,
            requestedSize_.y == Unset ? 0 : requestedSize_.y};
}

void CWindowRoot::SetSize(const C2DPoint& size) {
    if (window_ && size != GetSize()) {
        SetWindowPos(window_, nullptr, 0, 0, size.x, size.y,
                     SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_NOOWNERZORDER);
    } else {
        requestedSize_ = size;
    }
}

HWND CWindowRoot::GetTopLevelHandle() const { return window_ ? GetWindow(window_, GW_OWNER) : nullptr; }

bool CWindowRoot::IsVisible() const { return IsWindowVisible(window_); }

void CWindowRoot::SetPosition(const C2DPoint& position) {
    if (window_ && position != GetPosition()) MoveWindowKeepSize(window_, position);
    position_ = position;
}

void CWindowRoot::Move(const C2DPoint& offset) {
    if (window_) {
        MoveTopLevelWindowBy(window_, offset);
    } else {
        position_ += offset;
    }
}

C2DPoint CWindowRoot::GetPosition() const { return window_ ? GetWindowScreenPosition(window_) : position_; }

void CWindowRoot::BringToFront() {
    SetWindowPos(window_, HWND_TOP, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOMOVE | SWP_NOACTIVATE | SWP_NOOWNERZORDER);
}

bool CWindowRoot::IsTransparent() const {
    return window_ && (GetWindowLongA(window_, GWL_EXSTYLE) & WS_EX_LAYERED);
}

void CWindowRoot::SetFocus(bool focused) {
    if (!window_) return;
    if (focused) {
        ::SetFocus(window_);
    } else if (HasFocus()) {
        ::SetFocus(nullptr);
    }
}

bool CWindowRoot::HasFocus() const { return window_ && GetFocus() == window_; }

void CWindowRoot::SetOpacity(float opacity) {
    opacity = std::clamp(opacity, 0.0f, 1.0f);
    if (opacity == opacity_) return;
    opacity_ = opacity;
    if (window_) SetWindowOpacity(window_, opacity);
    opacityChanged_.Notify();
}

void CWindowRoot::Destroy() {
    if (window_) DestroyWindow(window_);
}

C2DPoint CWindowRoot::GetClientSize() const { return window_ ? GetWindowClientSize(window_) : GetSize(); }

C2DRectangle CWindowRoot::GetClientRect() const { return GetWindowClientArea(window_); }

void CWindowRoot::MakeTopMost() {
    SetWindowPos(window_, HWND_TOPMOST, 0, 0, 0, 0,
                 SWP_NOSIZE | SWP_NOMOVE | SWP_NOACTIVATE | SWP_NOOWNERZORDER);
}

void CWindowRoot::SetTitle(const char* title) {
    title_ = title;
    if (window_) SetWindowTextA(window_, title_);
}

const char* CWindowRoot::GetTitle() const {
    if (window_) {
        std::string text(static_cast<size_t>(GetWindowTextLengthA(window_)) + 1, '\0');
        GetWindowTextA(window_, text.data(), static_cast<int>(text.size()));
        title_ = text.c_str();
    }
    return title_;
}

IWidget* CWindowRoot::GetContent() const {
    return content_.Get() ? content_.Get() : CWidgetAdapter::FromHandle(window_);
}

void CWindowRoot::SetContent(IWidget* content, bool owned) {
    if (content == content_.Get()) {
        content_.Reset(content, owned);
        return;
    }
    fitToContent_.Leave();
    content_.Reset(content, owned);
    if (!content) return;
    if (window_ && content->GetHandle()) ::SetParent(content->GetHandle(), window_);
    fitToContent_.Follow(content->GetSizeChangedEvents());
}

void CWindowRoot::FitToContent() {
    const IWidget* content = GetContent();
    if (!content) return;
    const C2DPoint wanted = content->GetSize();
    const C2DPoint client = GetClientSize();
    const C2DPoint outer = GetSize();
    SetSize({outer.x + wanted.x - client.x, outer.y + wanted.y - client.y});
}

} // namespace Korvo::GUI
