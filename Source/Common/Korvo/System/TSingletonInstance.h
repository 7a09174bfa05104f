// One T for a whole library, made when the first holder asks for it and deleted with the last holder that
// did.
//
//     TSingletonInstance<CMessageLoopThread, CCriticalSection> loop;
//     loop.Acquire()->Invoke(command, true);
//
// Holders may be used on any threads. T is made and deleted with the lock held: neither its constructor, its
// destructor nor any thread they wait for may acquire or release a holder of the same T.
#pragma once

#include "Korvo/Core/ILock.h"

namespace Korvo::System {

template <class T, class TLock>
class TSingletonInstance {
public:
    // The shared part is made before the first holder is complete, so it outlives holders that are static.
    TSingletonInstance() { GetShared(); }
    virtual ~TSingletonInstance() {
        if (!isAcquired_) return;
        SShared& shared = GetShared();
        Core::CAutoLock lock(shared.lock);
        if (--shared.holders > 0) return;
        delete shared.instance;
        shared.instance = nullptr;
    }
    TSingletonInstance(const TSingletonInstance&) = delete;
    TSingletonInstance& operator=(const TSingletonInstance&) = delete;

    // Null when the instance could not be made.
    T* Acquire() {
        SShared& shared = GetShared();
        Core::CAutoLock lock(shared.lock);
        if (!isAcquired_) {
            isAcquired_ = true;
            if (shared.holders++ == 0) shared.instance = CreateInstance();
        }
        return shared.instance;
    }

protected:
    virtual T* CreateInstance() { return new T; }

private:
    struct SShared {
        TLock lock;
        T* instance = nullptr;
        int holders = 0;
    };
    static SShared& GetShared() {
        static SShared shared;
        return shared;
    }

    bool isAcquired_ = false;
};

} // namespace Korvo::System
