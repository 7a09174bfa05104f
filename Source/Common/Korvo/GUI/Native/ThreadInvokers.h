// Run commands on the thread of a window, by a message to it. Invoke and InvokeAsync may come from any
// thread, also while the window ends.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/System/CCriticalSection.h"
#include "Korvo/System/IThreadInvoker.h"

#include <windows.h>

#include <memory>

namespace Korvo::GUI {

class CWin32ThreadInvokerBase : public virtual System::IThreadInvoker {
public:
    static constexpr UINT Message = WM_APP + 1; // wParam: the number of the call, lParam: the tag
    static constexpr LPARAM Tag = 1234567;

    CWin32ThreadInvokerBase();
    ~CWin32ThreadInvokerBase() override; // what waits never runs
    CWin32ThreadInvokerBase(const CWin32ThreadInvokerBase&) = delete;
    CWin32ThreadInvokerBase& operator=(const CWin32ThreadInvokerBase&) = delete;

    bool Invoke(Core::ICommand* command, bool deleteCommand) override;
    bool InvokeAsync(Core::ICommand* command, bool deleteCommand) override;

    // For the window procedure that receives the message. False when no such call waits. The command may have
    // deleted the invoker.
    bool ExecutePending(WPARAM call);
    void CancelAll(); // what waits never runs

protected:
    void SetWindow(HWND window);

private:
    struct CCall;
    // Outlives the invoker while another thread is still in a call.
    struct CCalls;

    std::shared_ptr<CCalls> calls_;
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
    static LRESULT CALLBACK Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

    HWND hidden_ = nullptr;
};

} // namespace Korvo::GUI
