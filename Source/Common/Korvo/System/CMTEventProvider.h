// An event whose listeners come, go and are called on several threads. They are called with the provider's
// lock held, so they may post work to another thread but never wait for one.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/System/CCriticalSection.h"

namespace Korvo::System {

class CMTEventProvider : public Core::CEventProvider {
public:
    CMTEventProvider() = default;
    CMTEventProvider(const CMTEventProvider&) : Core::CEventProvider() {}
    CMTEventProvider& operator=(const CMTEventProvider&) { return *this; }

    void AddListener(const Core::INotify& listener) override { AddListener(&listener); }
    void AddListener(const Core::INotify* listener) override {
        Core::CAutoLock lock(lock_);
        CEventProvider::AddListener(listener);
    }
    void RemoveListener(const Core::INotify* listener) override {
        Core::CAutoLock lock(lock_);
        CEventProvider::RemoveListener(listener);
    }
    void RemoveListener(Core::INotify*& listener, bool deleteListener) override {
        Core::CAutoLock lock(lock_);
        CEventProvider::RemoveListener(listener, deleteListener);
    }
    void Notify() const override {
        Core::CAutoLock lock(lock_);
        CEventProvider::Notify();
    }

private:
    mutable CCriticalSection lock_;
};

} // namespace Korvo::System
