// A thread of the system; every one is started through this class. The object neither stops its thread nor
// waits for it: whoever owns both sees to that before the thread's data goes.
#pragma once

#include <windows.h>

namespace Korvo::System {

class CThread {
public:
    // The result is the thread's exit code.
    using Routine = bool (*)(void* argument);

    explicit CThread(Routine routine = nullptr, void* argument = nullptr)
        : argument_(argument), routine_(routine) {}
    CThread(const CThread&) = delete;
    CThread& operator=(const CThread&) = delete;

    // Runs the routine on a new thread; may be called again once that has ended. Null when the system gives
    // no thread.
    virtual HANDLE Start();
    // Ends the thread where it stands: nothing is unwound, and its locks stay locked.
    virtual void Terminate();
    // Waits for the thread's end: WAIT_OBJECT_0, WAIT_TIMEOUT, or WAIT_FAILED when none was started.
    virtual DWORD Wait(DWORD milliseconds);
    // 0 while no thread was started.
    virtual DWORD GetThreadId() const { return threadId_; }
    virtual bool IsCurrentThread() const { return threadId_ != 0 && threadId_ == GetCurrentThreadId(); }
    virtual ~CThread();

private:
    static DWORD Run(void* thread);
    void Close();

    HANDLE handle_ = nullptr;
    void* argument_;
    Routine routine_;
    DWORD threadId_ = 0;
};

// Waits for the end of any thread. Owners of a CThread call its Wait instead, which can't meet a thread that
// has gone.
void WaitForThread(DWORD threadId);

} // namespace Korvo::System
