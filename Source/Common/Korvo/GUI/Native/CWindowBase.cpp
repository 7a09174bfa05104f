#include "Korvo/GUI/Native/CWindowBase.h"

#include "Korvo/Core/CModuleInfo.h"
#include "Korvo/GUI/Native/CWidgetAdapter.h"
#include "Korvo/GUI/Native/CWin32WindowClassManager.h"
#include "Korvo/GUI/Native/MouseWheel.h"
#include "Korvo/GUI/Native/Win32Events.h"
#include "Korvo/GUI/Native/WindowFunctions.h"
#include "Korvo/GUI/PrivateEvents.h"

#include <algorithm>
#include <utility>

namespace Korvo::GUI {

using Core::C2DPoint;

namespace {

constexpr const char* WindowProperty = "_CWindowBase::Ptr_";

CWindowBase* GetWindowObject(HWND window) {
    return IsWindow(window) ? static_cast<CWindowBase*>(GetPropA(window, WindowProperty)) : nullptr;
}

} // namespace

CWindowBase::CWindowBase() : timers_(*this) {}

CWindowBase::~CWindowBase() {
    const HWND window = window_;
    Detach();
    if (window) DestroyWindow(window);
}

IWindow* CWindowBase::FromHandle(HWND window) { return GetWindowObject(window); }

void CWindowBase::RunModalLoop(const IWindow& modal) {
    const HWND window = modal.GetHandle();
    const HWND owner = GetWindow(window, GW_OWNER);
    if (CWindowBase* const object = GetWindowObject(window); object && IsWindowEnabled(owner)) {
        object->disabledOwner_ = owner;
        EnableWindow(owner, FALSE);
    }
    bool isQuitting = false;
    while (IsWindow(window) && !isQuitting) {
        MSG message = {};
        if (!PeekMessageA(&message, nullptr, 0, 0, PM_REMOVE)) {
            WaitMessage();
        } else if (message.message == WM_QUIT) {
            PostQuitMessage(static_cast<int>(message.wParam)); // it is for the loop outside
            isQuitting = true;
        } else {
            TranslateMessage(&message);
            DispatchMessageA(&message);
        }
    }
    if (CWindowBase* const object = GetWindowObject(window)) object->WakeOwner();
}

void CWindowBase::WakeOwner() {
    const HWND owner = std::exchange(disabledOwner_, nullptr);
    if (!IsWindow(owner)) return;
    EnableWindow(owner, TRUE);
    ::SetFocus(owner);
}

void CWindowBase::CenterWindow(IWindow& window) {
    const C2DPoint size = window.GetSize();
    RECT around = {0, 0, GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN)};
    if (const HWND owner = window.GetTopLevelHandle()) GetWindowRect(owner, &around);
    const int x = around.left + (around.right - around.left - size.x) / 2;
    const int y = around.top + (around.bottom - around.top - size.y) / 2;
    PlaceWindow(window, {x, y});
}

void CWindowBase::PlaceWindow(IWindow& window, const C2DPoint& position) {
    const C2DPoint size = window.GetSize();
    window.SetPosition({std::max(0, std::min(position.x, GetSystemMetrics(SM_CXSCREEN) - size.x)),
                        std::max(0, std::min(position.y, GetSystemMetrics(SM_CYSCREEN) - size.y))});
}

void CWindowBase::Enable(bool enabled) {
    if (enabled_.exchange(enabled) == enabled) return;
    if (window_) {
        invoker_.InvokeAsync(new Core::TCommand<CWindowBase>(this, &CWindowBase::ApplyEnabled), true);
    }
    enabledChanged_.Notify();
}

void CWindowBase::Show(bool shown) {
    if (shown_.exchange(shown) == shown) return;
    if (window_) {
        invoker_.InvokeAsync(new Core::TCommand<CWindowBase>(this, &CWindowBase::ApplyShown), true);
    }
    visibilityChanged_.Notify();
}

void CWindowBase::ApplyShown() { ShowWindow(window_, shown_ ? SW_SHOWNORMAL : SW_HIDE); }

void CWindowBase::ApplyEnabled() { EnableWindow(window_, enabled_); }

bool CWindowBase::CreateDialogWindow(HWND owner) {
    return CreateTopLevelWindow("::_Korvo_GUI_DialogWindowClass64_", COLOR_BTNFACE, owner, 0);
}

bool CWindowBase::CreateFrameWindow(HWND owner, DWORD extendedStyle) {
    return CreateTopLevelWindow("::_Korvo_GUI_FrameWindowClass_", COLOR_WINDOW, owner, extendedStyle);
}

bool CWindowBase::CreateTopLevelWindow(const char* classSuffix, int background, HWND owner,
                                       DWORD extendedStyle) {
    Destroy();
    const HINSTANCE module = Core::CModuleInfo::GetCurrentModule().GetHandle();
    const Core::CCharString className = CWin32WindowClassManager::MakeClassName(classSuffix);
    WNDCLASSA description = {};
    description.lpfnWndProc = CreateProcedure;
    description.hInstance = module;
    description.hbrBackground = GetSysColorBrush(background);
    description.lpszClassName = className;
    CWin32WindowClassManager::Instance().Register(description);

    // The window's own title, as the object's one is read back from the window from now on.
    const Core::CCharString title = title_;
    const DWORD style =
        WS_OVERLAPPEDWINDOW | WS_CLIPCHILDREN | (shown_ ? WS_VISIBLE : 0) | (enabled_ ? 0 : WS_DISABLED);
    const HWND window = CreateWindowExA(extendedStyle, className, title, style, position_.x, position_.y,
                                        requestedSize_.x, requestedSize_.y, owner, nullptr, module, this);
    if (window && opacity_ < 1) SetWindowOpacity(window, opacity_);
    return window != nullptr;
}

LRESULT CALLBACK CWindowBase::CreateProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message != WM_CREATE) return DefWindowProcA(window, message, wParam, lParam);
    const auto object =
        static_cast<CWindowBase*>(reinterpret_cast<const CREATESTRUCTA*>(lParam)->lpCreateParams);
    if (!object) return DefWindowProcA(window, message, wParam, lParam);
    object->Attach(window);
    CWin32NativeEvent event(window, message, wParam, lParam);
    object->ProcessMessage(event);
    return event.GetResult();
}

LRESULT CALLBACK CWindowBase::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    CWindowBase* object = GetWindowObject(window);
    if (!object) return DefWindowProcA(window, message, wParam, lParam);
    CWin32NativeEvent event(window, message, wParam, lParam);
    object->ProcessMessage(event);
    return event.GetResult();
}

void CWindowBase::Attach(HWND window) {
    if (IWidget* const widget = CWidgetAdapter::FromHandle(window))
        followSize_.Follow(widget->GetSizeChangedEvents());
    const auto previous = reinterpret_cast<WNDPROC>(
        SetWindowLongPtrA(window, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(Procedure)));
    if (previous != Procedure) previousProcedure_ = previous;
    SetPropA(window, WindowProperty, this);
    window_ = window;
    invoker_.SetWindow(window);
}

void CWindowBase::Detach() {
    if (!window_) return;
    followSize_.Leave();
    if (previousProcedure_) {
        SetWindowLongPtrA(window_, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(previousProcedure_));
        previousProcedure_ = nullptr;
    }
    RemovePropA(window_, WindowProperty);
    window_ = nullptr;
    invoker_.SetWindow(nullptr);
    invoker_.CancelAll();
    WakeOwner();
}

void CWindowBase::WindowProc(INativeEvent& event) {
    if (!window_ || event.GetWindowHandle() != window_) return;
    event.SetResult(CallWindowProcA(previousProcedure_ ? previousProcedure_ : DefWindowProcA, window_,
                                    event.GetMessageNumber(), event.GetWParam(), event.GetLParam()));
}

void CWindowBase::ProcessMessage(INativeEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    bool enabledChanged = false;
    const bool isConsumed = BeforeMessage(event, enabledChanged);
    if (!isConsumed && watch.IsAlive()) HandleMessage(event);
    if (watch.IsAlive()) AfterMessage(event, enabledChanged);
}

bool CWindowBase::BeforeMessage(INativeEvent& event, bool& enabledChanged) {
    switch (event.GetMessageNumber()) {
    case WM_MOVE:
    case WM_SIZE: // for the next window
        position_ = GetPosition();
        requestedSize_ = GetSize();
        return false;
    case WM_ENABLE: {
        const bool enabled = event.GetWParam() == 1;
        enabledChanged = enabled_.exchange(enabled) != enabled;
        return false;
    }
    case WM_DESTROY:
        invoker_.SetWindow(nullptr);
        return false;
    case WM_KEYDOWN:
        return HandleDialogKey(event);
    case WM_MOUSEWHEEL:
        return RouteWheel(event);
    case WM_TIMER:
        timers_.ExecuteTimer(event.GetWParam());
        return false;
    case CWin32ThreadInvokerBase::Message:
        if (event.GetLParam() != CWin32ThreadInvokerBase::Tag) return false;
        event.SetResult(0);
        return invoker_.ExecutePending(event.GetWParam());
    // The procedure beneath gets it last, when this object has let go of the window.
    case WM_NCDESTROY:
        return true;
    default:
        return false;
    }
}

bool CWindowBase::HandleDialogKey(const INativeEvent& event) {
    if (event.GetWParam() == VK_RETURN && defaultButton_.GetDefaultButton()) {
        defaultButton_.GetDefaultButton()->Click();
        return true;
    }
    if (event.GetWParam() == VK_ESCAPE && closeOnEscape_) {
        Destroy();
        return true;
    }
    return false;
}

void CWindowBase::AfterMessage(INativeEvent& event, bool enabledChanged) {
    const Core::CLifeMark::CWatch watch(life_);
    if (enabledChanged) enabledChanged_.Notify();
    if (!watch.IsAlive()) return;
    switch (event.GetMessageNumber()) {
    case WM_CREATE:
        timers_.RestartTimers();
        break;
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
    default:
        break;
    }
    if (watch.IsAlive()) messages_.Notify(Private::CEvent(event));
    if (!watch.IsAlive() || event.GetMessageNumber() != WM_NCDESTROY) return;
    const WNDPROC previous = previousProcedure_ ? previousProcedure_ : DefWindowProcA;
    const HWND window = window_;
    Detach();
    event.SetResult(
        CallWindowProcA(previous, window, event.GetMessageNumber(), event.GetWParam(), event.GetLParam()));
}

} // namespace Korvo::GUI
