// An event whose listeners come, go and are called on several threads. They are called with the provider's
// lock held, so they may post work to another thread but never wait for one.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/System/CCriticalSection.h"

#include <atomic>
#include <memory>
#include <mutex>

namespace Korvo::System {

class CMTEventProvider : public Core::CEventProvider {
public:
    CMTEventProvider() = default;
    // Like every provider, a copy has no listeners.
    CMTEventProvider(const CMTEventProvider&) : Core::CEventProvider() {}
    CMTEventProvider& operator=(const CMTEventProvider&) { return *this; }

    void AddListener(const Core::INotify& listener) override { AddListener(&listener); }
    void AddListener(const Core::INotify* listener) override {
        Core::CAutoLock lock(GetLock());
        CEventProvider::AddListener(listener);
    }
    void RemoveListener(const Core::INotify* listener) override {
        Core::CAutoLock lock(GetLock());
        CEventProvider::RemoveListener(listener);
    }
    void RemoveListener(Core::INotify*& listener, bool deleteListener) override {
        GetLock();
        const auto section = lock_;
        Core::CAutoLock lock(*section);
        CEventProvider::RemoveListener(listener, deleteListener);
    }
    void Notify() const override {
        if (!hasLock_) return; // nobody ever listened
        const auto section = lock_;
        Core::CAutoLock lock(*section);
        CEventProvider::Notify();
    }

private:
    CCriticalSection& GetLock() {
        std::call_once(isLockMade_, [this] {
            lock_ = std::make_shared<CCriticalSection>();
            hasLock_ = true;
        });
        return *lock_;
    }

    // Made for the first listener, as most events of a plug-in's hundreds of parameters never have one.
    // Shared with the calls under way: a listener may destroy the provider.
    std::shared_ptr<CCriticalSection> lock_;
    std::once_flag isLockMade_;
    std::atomic<bool> hasLock_{false};
};

} // namespace Korvo::System
