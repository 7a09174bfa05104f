// Wakes whoever waits, and stays set until it is reset.
#pragma once

#include <windows.h>

namespace Korvo::System {

class CEvent {
public:
    CEvent() : handle_(CreateEventA(nullptr, TRUE, FALSE, nullptr)) {}
    ~CEvent() { CloseHandle(handle_); }
    CEvent(const CEvent&) = delete;
    CEvent& operator=(const CEvent&) = delete;

    void Set() { SetEvent(handle_); }
    void Reset() { ResetEvent(handle_); }
    // False only when the wait itself failed.
    bool Wait() { return WaitForSingleObject(handle_, INFINITE) != WAIT_FAILED; }

private:
    HANDLE handle_;
};

} // namespace Korvo::System
