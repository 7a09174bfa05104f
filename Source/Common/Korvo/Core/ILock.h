// What guards data that several threads use. CCriticalSection is the lock behind it.
#pragma once

namespace Korvo::Core {

class ILock {
public:
    virtual void Lock() = 0;
    virtual void Unlock() = 0;
    virtual ~ILock() = default;
};

// Holds a lock for the length of a scope.
class CAutoLock {
public:
    explicit CAutoLock(ILock& lock) : lock_(lock) { lock_.Lock(); }
    virtual ~CAutoLock() { lock_.Unlock(); }
    CAutoLock(const CAutoLock&) = delete;
    CAutoLock& operator=(const CAutoLock&) = delete;

private:
    ILock& lock_;
};

} // namespace Korvo::Core
