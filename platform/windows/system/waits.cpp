// Handles, waits and events.
#include "waitable.h"

#include <chrono>

namespace {

struct Handle {
    std::shared_ptr<Waitable> object;
};

} // namespace

void Waitable::Signal() {
    std::lock_guard<std::mutex> lock(lock_);
    const bool releasesOne = reset_ == Reset::Automatic && !waiters_.empty();
    isSignalled_ = !releasesOne;
    // Notified with the lock held: the waiter's own storage is gone as soon as it gets the lock.
    while (!waiters_.empty()) {
        Waiter& waiter = *waiters_.front();
        waiters_.pop_front();
        waiter.isReleased = true;
        waiter.wake.notify_one();
        if (releasesOne) break;
    }
}

void Waitable::ClearSignal() {
    std::lock_guard<std::mutex> lock(lock_);
    isSignalled_ = false;
}

bool Waitable::Wait(DWORD milliseconds) {
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::milliseconds(milliseconds);
    std::unique_lock<std::mutex> lock(lock_);
    if (isSignalled_) {
        if (reset_ == Reset::Automatic) isSignalled_ = false;
        return true;
    }
    if (milliseconds == 0) return false;
    Waiter waiter;
    const auto place = waiters_.insert(waiters_.end(), &waiter);
    const auto isReleased = [&waiter] { return waiter.isReleased; };
    if (milliseconds == INFINITE)
        waiter.wake.wait(lock, isReleased);
    else if (!waiter.wake.wait_until(lock, deadline, isReleased))
        waiters_.erase(place);
    return waiter.isReleased;
}

HANDLE OpenHandle(std::shared_ptr<Waitable> object) { return new Handle{std::move(object)}; }

std::shared_ptr<Waitable> GetWaitable(HANDLE handle) {
    return handle ? static_cast<Handle*>(handle)->object : nullptr;
}

DWORD WaitForSingleObject(HANDLE object, DWORD milliseconds) {
    const auto waitable = GetWaitable(object);
    if (!waitable) return WAIT_FAILED;
    if (!waitable->Wait(milliseconds)) return WAIT_TIMEOUT;
    waitable->AfterWait();
    return WAIT_OBJECT_0;
}

BOOL CloseHandle(HANDLE object) {
    if (!object) return FALSE;
    delete static_cast<Handle*>(object);
    return TRUE;
}

HANDLE CreateEventA(LPVOID, BOOL manualReset, BOOL signalled, LPCSTR) {
    const auto reset = manualReset ? Waitable::Reset::Manual : Waitable::Reset::Automatic;
    return OpenHandle(std::make_shared<Waitable>(reset, signalled != FALSE));
}

BOOL SetEvent(HANDLE event) {
    const auto waitable = GetWaitable(event);
    if (!waitable) return FALSE;
    waitable->Signal();
    return TRUE;
}

BOOL ResetEvent(HANDLE event) {
    const auto waitable = GetWaitable(event);
    if (!waitable) return FALSE;
    waitable->ClearSignal();
    return TRUE;
}
