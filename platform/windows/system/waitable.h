// What a handle of a thread or an event stands for. The object lives for as long as a handle or a call that
// is under way needs it, so a waiter may close the handle while the setter is still inside its call.
#pragma once

#include "winbase.h"

#include <condition_variable>
#include <list>
#include <memory>
#include <mutex>

class Waitable {
public:
    enum class Reset { Manual, Automatic };

    Waitable(Reset reset, bool isSignalled) : reset_(reset), isSignalled_(isSignalled) {}
    virtual ~Waitable() = default;

    // Releases everyone who waits now or, with automatic reset, the one who has waited longest. They stay
    // released, whatever happens to the signal before they wake.
    void Signal();
    void ClearSignal();
    // False when the time ran out.
    bool Wait(DWORD milliseconds);
    // On the waiter's thread after each wait that succeeded.
    virtual void AfterWait() {}

private:
    struct Waiter {
        std::condition_variable wake;
        bool isReleased = false;
    };

    const Reset reset_;
    std::mutex lock_;
    bool isSignalled_;
    std::list<Waiter*> waiters_;
};

HANDLE OpenHandle(std::shared_ptr<Waitable> object);
// Null for a null handle.
std::shared_ptr<Waitable> GetWaitable(HANDLE handle);
