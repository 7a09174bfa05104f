// The one kind of lock: the thread that holds it may take it again.
#pragma once

#include "Korvo/Core/ILock.h"

#include <mutex>

namespace Korvo::System {

class CCriticalSection : public virtual Core::ILock {
public:
    void Lock() override { mutex_.lock(); }
    void Unlock() override { mutex_.unlock(); }

private:
    std::recursive_mutex mutex_;
};

} // namespace Korvo::System
