#include "Korvo/GUI/Native/CWidgetBase.h"

#include "Korvo/GUI/Native/KeyboardUse.h"
#include "Korvo/GUI/Native/MouseWheel.h"
#include "Korvo/GUI/Native/Win32Events.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

#include <algorithm>

namespace Korvo::GUI {

namespace {

// Libraries that are loaded side by side find each other's widgets by it.
constexpr char WidgetProperty[] = "_CWidgetBase::Ptr_";

// To the window of the control that the message is about, if there is one.
LRESULT Reflect(HWND control, const INativeEvent& event) {
    if (!control) return 0;
    return SendMessageA(control, CWidgetBase::ReflectedMessage + event.GetMessageNumber(), event.GetWParam(),
                        event.GetLParam());
}

} // namespace

CWidgetBase::CWidgetBase() : timers_(*this), drawer_(*this), update_(this, &CWidgetBase::UpdateNow) {
    requestedSize_ = {Unset, Unset};
}

CWidgetBase::~CWidgetBase() {
    const HWND window = window_;
    CWidgetBase::InvalidateAll(); // for what shows the widget through
    Detach();
    if (window) DestroyWindow(window);
}

CWidgetBase* CWidgetBase::FromProperty(HWND window) {
    return static_cast<CWidgetBase*>(GetPropA(window, WidgetProperty));
}

void CWidgetBase::Attach(HWND window) {
    const LONG_PTR own = reinterpret_cast<LONG_PTR>(&Procedure);
    const LONG_PTR previous = SetWindowLongPtrA(window, GWLP_WNDPROC, own);
    previousProcedure_ = previous == own ? nullptr : reinterpret_cast<WNDPROC>(previous);
    SetPropA(window, WidgetProperty, this);
    window_ = window;
    thread_ = std::this_thread::get_id();
    invoker_.SetWindow(window);
    if (opacity_ < 1 && !IsChildWindow(window)) SetWindowOpacity(window, opacity_);
    timers_.RestartTimers();
}

void CWidgetBase::Detach() {
    if (!window_) return;
    if (previousProcedure_)
        SetWindowLongPtrA(window_, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(previousProcedure_));
    RemovePropA(window_, WidgetProperty);
    window_ = nullptr;
    invoker_.SetWindow(nullptr);
    invoker_.CancelAll();
}

LRESULT CALLBACK CWidgetBase::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    CWidgetBase* const widget = FromProperty(window);
    if (!widget) return DefWindowProcA(window, message, wParam, lParam);
    CWin32NativeEvent event(window, message, wParam, lParam);
    widget->ProcessMessage(event);
    return event.GetResult();
}

void CWidgetBase::WindowProc(INativeEvent& event) {
    const HWND window = event.GetWindowHandle();
    if (!window || window != window_) {
        event.SetResult(0);
        return;
    }
    event.SetResult(CallWindowProcA(previousProcedure_ ? previousProcedure_ : &DefWindowProcA, window,
                                    event.GetMessageNumber(), event.GetWParam(), event.GetLParam()));
}

void CWidgetBase::ProcessMessage(INativeEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    CMessageRecord record;
    BeforeMessage(event, record);
    if (!watch.IsAlive()) return;
    if (!record.consumed) HandleMessage(event);
    if (record.reflected) event.SetResult(record.reflected);
    if (watch.IsAlive()) AfterMessage(event, record);
}

void CWidgetBase::BeforeMessage(INativeEvent& event, CMessageRecord& record) {
    const WPARAM wParam = event.GetWParam();
    const LPARAM lParam = event.GetLParam();
    switch (event.GetMessageNumber()) {
    case WM_DESTROY:
        invoker_.SetWindow(nullptr);
        updatePending_ = false;
        return;
    case WM_SIZE:
        requestedSize_ = GetSize();
        return;
    case WM_MOVE:
        if (IsChildWindow(window_)) position_ = GetPositionInParent();
        return;
    case WM_ENABLE:
        record.enabledChanged = enabled_.exchange(wParam == 1) != (wParam == 1);
        return;
    case WM_SETCURSOR:
        if (const ICursor* const cursor = GetCursor()) {
            SetCursorIfChanged(cursor->GetHandle());
            event.SetResult(1);
            record.consumed = true;
        }
        return;
    case WM_NOTIFY:
        if (lParam) record.reflected = Reflect(reinterpret_cast<const NMHDR*>(lParam)->hwndFrom, event);
        return;
    case WM_COMMAND:
        record.reflected = Reflect(reinterpret_cast<HWND>(lParam), event);
        return;
    case WM_CTLCOLOREDIT:
    case WM_CTLCOLORSTATIC: {
        const HWND control = reinterpret_cast<HWND>(lParam);
        if (control == window_ || !FromProperty(control)) return;
        // A control without colours of its own takes those of the system.
        record.reflected = Reflect(control, event);
        record.consumed = record.reflected != 0;
        return;
    }
    case WM_TIMER:
        timers_.ExecuteTimer(wParam);
        return;
    case WM_MOUSEWHEEL:
        record.consumed = RouteWheel(event);
        return;
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN:
    case WM_MBUTTONDOWN:
        TrackMouse(event.GetWindowHandle(), TME_LEAVE); // a press needs no move before it
        return;
    case WM_MOUSEMOVE:
        TrackMouse(event.GetWindowHandle(), TME_HOVER | TME_LEAVE);
        return;
    case CWin32ThreadInvokerBase::Message:
        if (&GetThreadInvoker() == &invoker_ && lParam == CWin32ThreadInvokerBase::Tag)
            record.consumed = invoker_.ExecutePending(wParam);
        return;
    default:
        return;
    }
}

void CWidgetBase::AfterMessage(INativeEvent& event, const CMessageRecord& record) {
    const Core::CLifeMark::CWatch watch(life_);
    if (record.enabledChanged) enabledChanged_.Notify();
    if (!watch.IsAlive()) return;
    const UINT message = event.GetMessageNumber();
    switch (message) {
    case WM_DESTROY:
        destroyed_.Notify();
        break;
    case WM_SIZE:
        sizeChanged_.Notify();
        break;
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
        focusChanged_.Notify();
        break;
    case WM_KEYUP:
        OfferKeyboard();
        break;
    case WM_MOUSEHOVER:
        hovered_.Notify(CWin32MouseEvent(event).GetPosition());
        break;
    default:
        break;
    }
    if (!watch.IsAlive()) return;
    messages_.Notify(CWin32NativeEvent(event));
    if (watch.IsAlive() && message == WM_NCDESTROY) Detach();
}

void CWidgetBase::TrackMouse(HWND window, DWORD events) {
    TRACKMOUSEEVENT request = {sizeof(TRACKMOUSEEVENT), events, window, HOVER_DEFAULT};
    TrackMouseEvent(&request);
    const bool isActive = !IsChildWindow(window) || GetTopLevelHandle() == GetActiveWindow();
    if (autoFocus_ && isActive && MayTakeKeyboard()) SetFocus(true);
}

void CWidgetBase::Show(bool shown) {
    if (shown_.exchange(shown) == shown) return;
    GetThreadInvoker().InvokeAsync(new Core::TCommand<CWidgetBase>(this, &CWidgetBase::ApplyShown), true);
    visibilityChanged_.Notify();
}

void CWidgetBase::ApplyShown() {
    const Core::CLifeMark::CWatch watch(life_);
    if (shown_) {
        ShowWindow(window_, SW_SHOWNORMAL);
        if (watch.IsAlive()) InvalidateAll();
    } else {
        InvalidateAll();
        ShowWindow(window_, SW_HIDE);
    }
}

void CWidgetBase::Enable(bool enabled) {
    if (enabled_.exchange(enabled) == enabled) return;
    if (std::this_thread::get_id() != thread_) {
        GetThreadInvoker().InvokeAsync(new Core::TCommand<CWidgetBase>(this, &CWidgetBase::ApplyEnabled),
                                       true);
        enabledChanged_.Notify();
        return;
    }
    const Core::CLifeMark::CWatch watch(life_);
    ApplyEnabled();
    if (watch.IsAlive()) enabledChanged_.Notify();
}

// The flag may have changed again since this was posted.
void CWidgetBase::ApplyEnabled() {
    const Core::CLifeMark::CWatch watch(life_);
    EnableWindow(window_, enabled_);
    if (watch.IsAlive()) InvalidateAll();
}

void CWidgetBase::SetOpacity(float opacity) {
    if (window_ && !IsChildWindow(window_)) SetWindowOpacity(window_, std::clamp(opacity, 0.0f, 1.0f));
    CWidgetRoot::SetOpacity(opacity);
}

} // namespace Korvo::GUI
