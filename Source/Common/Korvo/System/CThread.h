// A thread of the system; every one is started through this class. The object neither stops its thread nor
// waits for it: whoever owns both sees to that before the thread's data goes.
#pragma once

#include <windows.h>

namespace Korvo::System {

class CThread {
public:
    // The result is the thread's exit code, which nobody asks for.
    using Routine = bool (*)(void* argument);
    enum class EWait { Ended, TimedOut, Failed };

    explicit CThread(Routine routine = nullptr, void* argument = nullptr)
        : argument_(argument), routine_(routine) {}
    CThread(const CThread&) = delete;
    CThread& operator=(const CThread&) = delete;

    // Runs the routine on a new thread; may be called again once that has ended. Null when the system gives
    // no thread.
    virtual HANDLE Start();
    // Ends the thread where it stands: nothing is unwound, and its locks stay locked.
    virtual void Terminate();
    // Waits for the thread's end; a negative time means no limit. Fails when none was started.
    virtual EWait Wait(int milliseconds);
    // 0 while no thread was started.
    virtual unsigned GetThreadId() const { return threadId_; }
    virtual bool IsCurrentThread() const;
    virtual ~CThread();

private:
    HANDLE handle_ = nullptr;
    void* argument_;
    Routine routine_;
    DWORD threadId_ = 0;
};

// Waits for the end of any thread that was started here. Owners of a CThread call its Wait instead.
void WaitForThread(unsigned threadId);

} // namespace Korvo::System
