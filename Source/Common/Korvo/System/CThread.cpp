#include "Korvo/System/CThread.h"

namespace Korvo::System {

HANDLE CThread::Start() {
    Close();
    handle_ = CreateThread(nullptr, 0, &CThread::Run, this, 0, &threadId_);
    return handle_;
}

void CThread::Terminate() {
    if (handle_) TerminateThread(handle_, 0);
}

DWORD CThread::Wait(DWORD milliseconds) { return WaitForSingleObject(handle_, milliseconds); }

CThread::~CThread() { Close(); }

DWORD CThread::Run(void* thread) {
    const auto* self = static_cast<const CThread*>(thread);
    return self->routine_ && self->routine_(self->argument_);
}

void CThread::Close() {
    if (handle_) CloseHandle(handle_);
    handle_ = nullptr;
}

void WaitForThread(DWORD threadId) {
    const HANDLE thread = OpenThread(SYNCHRONIZE, FALSE, threadId);
    if (!thread) return;
    WaitForSingleObject(thread, INFINITE);
    CloseHandle(thread);
}

} // namespace Korvo::System
