// The one kind of lock: the thread that holds it may take it again.
#pragma once

#include "Korvo/Core/ILock.h"

#include <windows.h>

namespace Korvo::System {

class CCriticalSection : public virtual Core::ILock {
public:
    CCriticalSection() { InitializeCriticalSection(&section_); }
    ~CCriticalSection() override { DeleteCriticalSection(&section_); }
    CCriticalSection(const CCriticalSection&) = delete;
    CCriticalSection& operator=(const CCriticalSection&) = delete;

    void Lock() override { EnterCriticalSection(&section_); }
    void Unlock() override { LeaveCriticalSection(&section_); }

private:
    CRITICAL_SECTION section_;
};

} // namespace Korvo::System
