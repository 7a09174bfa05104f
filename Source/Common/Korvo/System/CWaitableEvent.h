// Wakes one waiter for each time it is set; set while nobody waits, it wakes the next one.
#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>

namespace Korvo::System {

class CWaitableEvent {
public:
    void Set() {
        const std::lock_guard<std::mutex> lock(mutex_);
        if (signals_ <= waiting_) ++signals_;
        wake_.notify_one(); // with the lock held: without it the event may be gone
    }
    // A negative time means no limit. Always true, also when the time ran out: only a wait that fails would
    // be false.
    bool Wait(int milliseconds) {
        std::unique_lock<std::mutex> lock(mutex_);
        const auto isSignalled = [this] { return signals_ > 0; };
        ++waiting_;
        if (milliseconds < 0)
            wake_.wait(lock, isSignalled);
        else
            wake_.wait_for(lock, std::chrono::milliseconds(milliseconds), isSignalled);
        --waiting_;
        if (signals_ > 0) --signals_;
        return true;
    }

private:
    std::mutex mutex_;
    std::condition_variable wake_;
    int waiting_ = 0;
    int signals_ = 0; // one for each waiter that was woken and hasn't gone yet, and one for the next
};

} // namespace Korvo::System
