#include "Korvo/GUI/Widgets/CScrollablePane.h"

#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/Native/MouseWheel.h"

#include <algorithm>

namespace Korvo::GUI::Widgets {

namespace {

SCROLLINFO ReadScrollInfo(HWND window, int bar) {
    SCROLLINFO state = {};
    state.cbSize = sizeof(state);
    state.fMask = SIF_ALL;
    GetScrollInfo(window, bar, &state);
    return state;
}

} // namespace

CScrollablePane::CScrollablePane()
    : CMouseTarget(&nativeMouseTarget_),
      CKeyboardTarget(&nativeKeyboardTarget_),
      background_(Graphics::CColor::FromColorRef(GetSysColor(COLOR_WINDOW)), true) {}

bool CScrollablePane::CreateNativeWindow(IWidget* parent) {
    return CreateChildWindow(parent, {true, false, 0});
}

void CScrollablePane::SetContent(IWidget* content) {
    updateRanges_.Leave();
    ScrollTo(SB_HORZ, 0);
    ScrollTo(SB_VERT, 0);
    content_ = content;
    if (content_) {
        updateRanges_.Follow(content_->GetSizeChangedEvents());
        content_->SetParentWidget(*this);
        content_->SetPosition({});
    }
    UpdateScrollRanges();
}

void CScrollablePane::UpdateScrollRanges() {
    const Core::C2DPoint size = content_ ? content_->GetSize() : Core::C2DPoint();
    if (size == contentSize_) return;
    contentSize_ = size;
    SetRanges();
}

void CScrollablePane::SetLineSteps(int horizontal, int vertical) { lineSteps_ = {horizontal, vertical}; }

void CScrollablePane::ScrollVertically(int lines) {
    if (lines != 0) ScrollTo(SB_VERT, GetScrollPosition(SB_VERT) + lines * lineSteps_.y);
}

void CScrollablePane::ScrollHorizontally(int lines) {
    if (lines != 0) ScrollTo(SB_HORZ, GetScrollPosition(SB_HORZ) + lines * lineSteps_.x);
}

void CScrollablePane::ScrollToWidget(const IWidget& widget) {
    const Core::C2DPoint corner = GetPositionOnScreen(), position = widget.GetPositionOnScreen();
    ScrollToRange(SB_VERT, position.y - corner.y, widget.GetSize().y);
    ScrollToRange(SB_HORZ, position.x - corner.x, widget.GetSize().x);
}

// In pixels of the client area.
void CScrollablePane::ScrollToRange(int bar, int start, int size) {
    const int page = bar == SB_VERT ? GetClientSize().y : GetClientSize().x;
    const int hiddenAfter = std::min(start + size - page, start); // the start is shown if not all can be
    const int distance = start < 0 ? start : std::max(hiddenAfter, 0);
    if (distance != 0) ScrollTo(bar, GetScrollPosition(bar) + distance);
}

void CScrollablePane::OnMouseWheel(const IMouseWheelEvent& event) {
    if (HasScrollBar(WS_VSCROLL)) {
        ScrollVertically(-event.GetWheelSteps());
        KeepWheelSeries(GetHandle());
    } else {
        CMouseTarget::OnMouseWheel(event);
    }
}

void CScrollablePane::OnKeyDown(const IKeyEvent& event) {
    const int count = event.GetRepeatCount();
    switch (event.GetKey()) {
    case KeyUp:
        return ScrollVertically(-count);
    case KeyDown:
        return ScrollVertically(count);
    case KeyLeft:
        return ScrollHorizontally(-count);
    case KeyRight:
        return ScrollHorizontally(count);
    case KeyPageUp:
        return Scroll(SB_VERT, SB_PAGEUP);
    case KeyPageDown:
        return Scroll(SB_VERT, SB_PAGEDOWN);
    default:
        CKeyboardTarget::OnKeyDown(event);
    }
}

bool CScrollablePane::WantsKey(const IKeyEvent& event) {
    switch (event.GetKey()) {
    case KeyLeft:
    case KeyRight:
        return HasScrollBar(WS_HSCROLL);
    case KeyUp:
    case KeyDown:
    case KeyPageUp:
    case KeyPageDown:
        return HasScrollBar(WS_VSCROLL);
    default:
        return CKeyboardTarget::WantsKey(event);
    }
}

void CScrollablePane::HandleMessage(INativeEvent& event) {
    switch (event.GetMessageNumber()) {
    case WM_SIZE: {
        const Core::CLifeMark::CWatch watch(life_);
        CWidget::HandleMessage(event);
        if (watch.IsAlive()) SetRanges();
        event.SetResult(0);
        return;
    }
    case WM_VSCROLL:
    case WM_HSCROLL:
        Scroll(event.GetMessageNumber() == WM_VSCROLL ? SB_VERT : SB_HORZ, LOWORD(event.GetWParam()));
        event.SetResult(0);
        return;
    default:
        CWidget::HandleMessage(event);
    }
}

// A bar that comes or goes changes the client area, so that each range takes the size of its own moment. What
// the system takes off a position moves the content too, or a part of it could never be seen again.
void CScrollablePane::SetRanges() {
    for (const int bar : {SB_VERT, SB_HORZ}) {
        const int previousPosition = GetScrollPosition(bar);
        const Core::C2DPoint clientSize = GetClientSize();
        SCROLLINFO range = {};
        range.cbSize = sizeof(range);
        range.fMask = SIF_RANGE | SIF_PAGE;
        range.nMax = std::max((bar == SB_VERT ? contentSize_.y : contentSize_.x) - 1, 0); // the last pixel
        range.nPage = static_cast<UINT>(bar == SB_VERT ? clientSize.y : clientSize.x);
        SetScrollInfo(GetHandle(), bar, &range, TRUE);
        MoveContent(bar, previousPosition);
    }
}

// The codes of both bars have the same numbers.
void CScrollablePane::Scroll(int bar, int request) {
    const SCROLLINFO state = ReadScrollInfo(GetHandle(), bar);
    const int step = bar == SB_VERT ? lineSteps_.y : lineSteps_.x;
    const int page = static_cast<int>(state.nPage);
    switch (request) {
    case SB_LINEUP:
        return ScrollTo(bar, state.nPos - step);
    case SB_LINEDOWN:
        return ScrollTo(bar, state.nPos + step);
    case SB_PAGEUP:
        return ScrollTo(bar, state.nPos - page);
    case SB_PAGEDOWN:
        return ScrollTo(bar, state.nPos + page);
    case SB_THUMBTRACK:
        return ScrollTo(bar, state.nTrackPos);
    case SB_TOP:
        return ScrollTo(bar, state.nMin);
    case SB_BOTTOM:
        return ScrollTo(bar, state.nMax);
    }
}

void CScrollablePane::ScrollTo(int bar, int position) {
    const int previousPosition = GetScrollPosition(bar);
    SCROLLINFO wanted = {};
    wanted.cbSize = sizeof(wanted);
    wanted.fMask = SIF_POS;
    wanted.nPos = position;
    SetScrollInfo(GetHandle(), bar, &wanted, TRUE);
    MoveContent(bar, previousPosition);
}

void CScrollablePane::MoveContent(int bar, int previousPosition) {
    const int distance = previousPosition - GetScrollPosition(bar);
    if (distance == 0) return;
    ScrollWindow(GetHandle(), bar == SB_HORZ ? distance : 0, bar == SB_VERT ? distance : 0, nullptr, nullptr);
    UpdateWindow(GetHandle());
}

int CScrollablePane::GetScrollPosition(int bar) const { return ReadScrollInfo(GetHandle(), bar).nPos; }

bool CScrollablePane::HasScrollBar(DWORD style) const {
    return (static_cast<DWORD>(GetWindowLongA(GetHandle(), GWL_STYLE)) & style) != 0;
}

} // namespace Korvo::GUI::Widgets
