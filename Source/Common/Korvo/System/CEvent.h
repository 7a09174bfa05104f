// Wakes whoever waits, and stays set until it is reset. Whoever waited may destroy it at once, while the
// setter is still inside its call.
#pragma once

#include <condition_variable>
#include <mutex>

namespace Korvo::System {

class CEvent {
public:
    void Set() {
        const std::lock_guard<std::mutex> lock(mutex_);
        isSet_ = true;
        ++sets_;
        wake_.notify_all(); // with the lock held: without it the event may be gone
    }
    void Reset() {
        const std::lock_guard<std::mutex> lock(mutex_);
        isSet_ = false;
    }
    // Always true: a wait without a time-out can't fail. Who waits when the event is set goes on, also when
    // it is reset at once.
    bool Wait() {
        std::unique_lock<std::mutex> lock(mutex_);
        wake_.wait(lock, [this, before = sets_] { return isSet_ || sets_ != before; });
        return true;
    }

private:
    std::mutex mutex_;
    std::condition_variable wake_;
    bool isSet_ = false;
    unsigned sets_ = 0;
};

} // namespace Korvo::System
