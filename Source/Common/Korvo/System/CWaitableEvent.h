// Wakes one waiter for each time it is set; set while nobody waits, it wakes the next one.
#pragma once

#include <windows.h>

namespace Korvo::System {

class CWaitableEvent {
public:
    CWaitableEvent() : handle_(CreateEventA(nullptr, FALSE, FALSE, nullptr)) {}
    ~CWaitableEvent() { CloseHandle(handle_); }
    CWaitableEvent(const CWaitableEvent&) = delete;
    CWaitableEvent& operator=(const CWaitableEvent&) = delete;

    void Set() { SetEvent(handle_); }
    // A negative time means no limit. False only when the wait itself failed: a time that ran out is true.
    bool Wait(int milliseconds) {
        const DWORD limit = milliseconds < 0 ? INFINITE : static_cast<DWORD>(milliseconds);
        return WaitForSingleObject(handle_, limit) != WAIT_FAILED;
    }

private:
    HANDLE handle_;
};

} // namespace Korvo::System
