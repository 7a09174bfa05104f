// The latest value of one output curve, string or surface on its way from the audio thread to the editor. All
// outputs of a plug-in share one lock: whoever wants several values of the same moment holds it while
// reading.
//
// Listeners are called on the audio thread with the lock held: they take a note and read the value later.
#pragma once

#include "Korvo/Audio/Plugin/TOutputValue.h"
#include "Korvo/Containers/TDynamicCollection.h"
#include "Korvo/Core/ILock.h"
#include "Korvo/DataModel/Objects/Proxies/ICaptureObjectFactory.h"
#include "Korvo/System/CMTEventProvider.h"
#include "Korvo/System/TSharedNumber.h"

namespace Korvo::Audio::Plugin {

template <class T, class TInfo>
class TMTCaptureObjectFactory : public virtual DataModel::TICaptureObjectFactory<T, TInfo>,
                                public virtual Core::ILock {
public:
    // Comes first. Neither description nor lock is owned.
    void Connect(TInfo& info, T value, Core::ILock& lock) {
        info_ = &info;
        lock_ = &lock;
        value_.Set(value);
    }

    typename Core::TStoredValue<T>::Copy CreateValue() const override {
        Core::CAutoLock lock(*lock_);
        return value_.CreateCopy();
    }
    void SetValue(T value) override {
        {
            Core::CAutoLock lock(*lock_);
            value_.Set(value);
        }
        changed_.Notify();
    }

    // The two halves of a hand-over, for the thread that holds the lock. Answers whether the value differs.
    bool Store(T value) { return value_.Set(value); }
    void Announce() const { changed_.Notify(); }

    const TInfo& GetInfo() const override { return *info_; }
    TInfo& GetInfo() override { return *info_; }
    Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    Core::IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    Core::IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return isCaptured_; }
    void BeginCapture() override {
        if (isCaptured_) return;
        isCaptured_ = true;
        begin_.Notify();
    }
    void EndCapture() override {
        if (!isCaptured_) return;
        isCaptured_ = false;
        end_.Notify();
    }

    void Lock() override { lock_->Lock(); }
    void Unlock() override { lock_->Unlock(); }

private:
    TOutputValue<T> value_;
    Core::ILock* lock_ = nullptr;
    TInfo* info_ = nullptr;
    System::CMTEventProvider changed_, begin_, end_;
    System::TSharedNumber<bool> isCaptured_ = false;
};

// One for each output of a kind, in the order of the descriptions.
template <class T, class TInfo>
class TConstMTCaptureObjectFactories
    : public Containers::TDynamicCollection<TMTCaptureObjectFactory<T, TInfo>,
                                            DataModel::TIConstCaptureObjectFactory<T, TInfo>> {
public:
    TConstMTCaptureObjectFactories(Containers::IVector<TInfo>& infos,
                                   const Containers::IConstValueVector<T>& values, Core::ILock& lock) {
        this->SetCount(infos.GetCount());
        for (int i = 0; i < infos.GetCount(); ++i)
            this->GetVector()[i].Connect(*infos.GetAt(i), values.GetValue(i), lock);
    }
};

} // namespace Korvo::Audio::Plugin
