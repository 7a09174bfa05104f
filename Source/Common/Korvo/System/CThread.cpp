/*
 * Wraps a Windows thread. Start hands Run a heap copy of the routine and its argument, which Run
 * deletes after the routine has returned; the handle stays with the object for Wait and is closed
 * by the next Start or the destructor.
 */
#include "Korvo/System/CThread.h"

#include <memory>

namespace Korvo::System {

namespace {

struct SBody {
    CThread::Routine routine;
    void* argument;
};

DWORD CALLBACK Run(void* parameter) {
    const std::unique_ptr<SBody> body(static_cast<SBody*>(parameter));
    return body->routine && body->routine(body->argument);
}

} // namespace

CThread::~CThread() { CloseHandle(handle_); }

HANDLE CThread::Start() {
    CloseHandle(handle_);
    auto body = std::make_unique<SBody>(SBody{routine_, argument_}); // the thread may outlive this object
    handle_ = CreateThread(nullptr, 0, Run, body.get(), 0, &threadId_);
    // On success the new thread owns the body; on failure it is deleted here.
    if (handle_)
        body.release();
    else
        threadId_ = 0;
    return handle_;
}

void CThread::Terminate() { TerminateThread(handle_, 0); }

CThread::EWait CThread::Wait(int milliseconds) {
    switch (WaitForSingleObject(handle_, milliseconds < 0 ? INFINITE : milliseconds)) {
    case WAIT_OBJECT_0:
        return EWait::Ended;
    case WAIT_TIMEOUT:
        return EWait::TimedOut;
    default:
        return EWait::Failed;
    }
}

bool CThread::IsCurrentThread() const { return threadId_ != 0 && threadId_ == GetCurrentThreadId(); }

void WaitForThread(unsigned threadId) {
    // Null when the thread is gone already; the wait then fails at once.
    const HANDLE thread = OpenThread(SYNCHRONIZE, FALSE, threadId);
    WaitForSingleObject(thread, INFINITE);
    CloseHandle(thread);
}

} // namespace Korvo::System
