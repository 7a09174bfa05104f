// Run commands on the thread of a window, by a message to it. Invoke and InvokeAsync may come from any
// thread.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/System/CCriticalSection.h"
#include "Korvo/System/IThreadInvoker.h"

#include <windows.h>

#include <set>

namespace Korvo::GUI {

class CWin32ThreadInvokerBase : public virtual System::IThreadInvoker {
public:
    static constexpr UINT Message = WM_APP + 1; // wParam: the call, lParam: the tag
    static constexpr LPARAM Tag = 1234567;

    CWin32ThreadInvokerBase() = default;
    ~CWin32ThreadInvokerBase() override;
    CWin32ThreadInvokerBase(const CWin32ThreadInvokerBase&) = delete;
    CWin32ThreadInvokerBase& operator=(const CWin32ThreadInvokerBase&) = delete;

    bool Invoke(Core::ICommand* command, bool deleteCommand) override;
    bool InvokeAsync(Core::ICommand* command, bool deleteCommand) override;

    // From the window procedure that receives the message. False when it was no call that still waits; the
    // command may have deleted the invoker when this returns.
    bool ExecutePending(WPARAM call);
    void CancelAll(); // what waits never runs

protected:
    void SetWindow(HWND window);

private:
    struct CCall;

    HWND window_ = nullptr;
    std::set<CCall*> pending_;
    System::CCriticalSection pendingLock_;   // guards the window and what waits
    System::CCriticalSection executionLock_; // held while a call runs; taken before the other one
};

// Over the window of the widget or top-level window that owns it.
class CWin32WindowThreadInvoker : public CWin32ThreadInvokerBase {
public:
    using CWin32ThreadInvokerBase::SetWindow; // null: no more calls
};

// Over a hidden window of its own, for windows whose messages the toolkit doesn't dispatch.
class CWin32ThreadInvoker : public CWin32ThreadInvokerBase {
public:
    explicit CWin32ThreadInvoker(HWND owner);
    ~CWin32ThreadInvoker() override;

    void DestroyHiddenWindow();

private:
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

    HWND hidden_ = nullptr;
};

} // namespace Korvo::GUI
