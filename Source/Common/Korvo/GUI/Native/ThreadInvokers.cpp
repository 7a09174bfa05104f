/*
 * Carries commands to the thread of a window. A call is stored under a number, the message carries
 * only that number, and the window's thread takes the call out by it and runs it, so a late or
 * repeated message finds nothing. The table and the window handle are shared by all threads under
 * one lock. To shut down, the window is cleared first, which refuses new calls, and then the
 * waiting ones are dropped.
 */
#include "Korvo/GUI/Native/ThreadInvokers.h"

#include "Korvo/Core/CModuleInfo.h"
#include "Korvo/GUI/Native/CWin32WindowClassManager.h"

#include <atomic>
#include <map>

namespace Korvo::GUI {

using Core::CAutoLock;

struct CWin32ThreadInvokerBase::CCall {
    CCall(Core::ICommand* commandValue, bool owned, std::atomic<bool>* ranValue)
        : command(commandValue, owned), ran(ranValue) {}

    Core::TOwnership<Core::ICommand> command;
    std::atomic<bool>* const ran; // of whoever waits for the call
};

struct CWin32ThreadInvokerBase::CCalls {
    // Null without a window.
    HWND Add(std::unique_ptr<CCall> call, WPARAM& number) {
        const CAutoLock lock(section);
        // Checked under the lock, so that no call is added once SetWindow(nullptr) has returned.
        if (!IsWindow(window)) return nullptr;
        number = ++lastNumber;
        pending.emplace(number, std::move(call));
        return window;
    }

    std::unique_ptr<CCall> Take(WPARAM number) {
        const CAutoLock lock(section);
        const auto found = pending.find(number);
        if (found == pending.end()) return nullptr;
        // Moved out before the entry is erased, so the caller runs and deletes the command without
        // the lock.
        std::unique_ptr<CCall> call = std::move(found->second);
        pending.erase(found);
        return call;
    }

    System::CCriticalSection section; // guards the rest; never held while a command runs or is deleted
    HWND window = nullptr;
    std::map<WPARAM, std::unique_ptr<CCall>> pending;
    WPARAM lastNumber = 0;
};

CWin32ThreadInvokerBase::CWin32ThreadInvokerBase() : calls_(std::make_shared<CCalls>()) {}

CWin32ThreadInvokerBase::~CWin32ThreadInvokerBase() {
    SetWindow(nullptr);
    CancelAll();
}

bool CWin32ThreadInvokerBase::Invoke(Core::ICommand* command, bool deleteCommand) {
    // After this copy no member is used, as the invoker may be deleted while the call is under
    // way.
    const std::shared_ptr<CCalls> calls = calls_;
    std::atomic<bool> ran = false;
    WPARAM number = 0;
    const HWND window = calls->Add(std::make_unique<CCall>(command, deleteCommand, &ran), number);
    if (!window) return false;
    // Returns when the window's thread has handled the message; on that thread itself, the
    // procedure is called directly.
    SendMessageA(window, Message, number, Tag);
    // A call left in the table would keep a pointer to the local ran.
    calls->Take(number); // the window ended before
    return ran;
}

bool CWin32ThreadInvokerBase::InvokeAsync(Core::ICommand* command, bool deleteCommand) {
    const std::shared_ptr<CCalls> calls = calls_;
    WPARAM number = 0;
    const HWND window = calls->Add(std::make_unique<CCall>(command, deleteCommand, nullptr), number);
    if (!window) return false;
    // True means only that the message was queued: the command still doesn't run if the window
    // ends first.
    if (PostMessageA(window, Message, number, Tag)) return true;
    calls->Take(number);
    return false;
}

bool CWin32ThreadInvokerBase::ExecutePending(WPARAM number) {
    // Taken before it runs, so a command that pumps messages can't be started twice. From here on
    // only the local call is used.
    const std::unique_ptr<CCall> call = calls_->Take(number);
    if (!call) return false;
    if (call->command.Get()) call->command.Get()->Execute();
    if (call->ran) *call->ran = true;
    return true;
}

void CWin32ThreadInvokerBase::CancelAll() {
    // Declared before the lock and so destroyed after it: the commands are deleted with the
    // section free, and may call the invoker again.
    std::map<WPARAM, std::unique_ptr<CCall>> cancelled;
    const CAutoLock lock(calls_->section);
    cancelled.swap(calls_->pending);
}

void CWin32ThreadInvokerBase::SetWindow(HWND window) {
    const CAutoLock lock(calls_->section);
    calls_->window = window;
}

CWin32ThreadInvoker::CWin32ThreadInvoker(HWND owner) {
    const HINSTANCE module = Core::CModuleInfo::GetCurrentModule().GetHandle();
    const Core::CCharString name =
        CWin32WindowClassManager::MakeClassName("::_Korvo_GUI_ThreadInvokerWindow64_");
    WNDCLASSA description = {};
    description.lpfnWndProc = Procedure;
    description.hInstance = module;
    description.lpszClassName = name;
    CWin32WindowClassManager::Instance().Register(description);
    // If this fails, the null handle makes every later call return false. The owner takes the
    // window along when it is destroyed.
    hidden_ = CreateWindowExA(0, name, "", WS_DISABLED, 0, 0, 0, 0, owner, nullptr, module, this);
    SetWindow(hidden_);
}

// Needed here, since the base destructor can't reach the hidden window.
CWin32ThreadInvoker::~CWin32ThreadInvoker() { DestroyHiddenWindow(); }

void CWin32ThreadInvoker::DestroyHiddenWindow() {
    SetWindow(nullptr);
    if (hidden_) DestroyWindow(hidden_);
    hidden_ = nullptr;
    CancelAll();
}

LRESULT CALLBACK CWin32ThreadInvoker::Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message == WM_CREATE) {
        const auto& creation = *reinterpret_cast<const CREATESTRUCTA*>(lParam);
        // Messages that arrive before WM_CREATE find null here, hence the checks below.
        SetWindowLongPtrA(window, GWLP_USERDATA, reinterpret_cast<LONG_PTR>(creation.lpCreateParams));
    }
    if (message == WM_NCDESTROY) { // with its owner, perhaps
        const auto invoker = reinterpret_cast<CWin32ThreadInvoker*>(GetWindowLongPtrA(window, GWLP_USERDATA));
        if (invoker) {
            invoker->SetWindow(nullptr);
            // Keeps DestroyHiddenWindow from destroying a handle that is already gone.
            invoker->hidden_ = nullptr;
        }
    }
    if (message == Message && lParam == Tag) {
        const auto invoker = reinterpret_cast<CWin32ThreadInvoker*>(GetWindowLongPtrA(window, GWLP_USERDATA));
        // The command may have deleted the invoker, so nothing after this touches it.
        if (invoker) invoker->ExecutePending(wParam);
    }
    return DefWindowProcA(window, message, wParam, lParam);
}

} // namespace Korvo::GUI
