// A copy of a model object on another thread: it follows its source through the thread invokers. Readers on
// the owner's thread use it like the object itself.
//
// Two threads: the owner's constructs, reads and destroys the proxy and hears its events; the source's runs
// the listeners on the source. Construction and destruction wait for the source's thread, which therefore
// never waits for the owner's and has to be running still when the proxy goes. Changes of the source arrive
// when the owner's invoker runs, merged into one: description, begin of a gesture, value, end.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/CLifeMark.h"
#include "Korvo/DataModel/Objects/Infos/InfoCopies.h"
#include "Korvo/DataModel/Objects/Proxies/CProxyUpdater.h"
#include "Korvo/DataModel/Objects/Proxies/IProxyValueUpdate.h"
#include "Korvo/DataModel/Objects/Proxies/TProxyValue.h"
#include "Korvo/DataModel/TObjectReaction.h"
#include "Korvo/System/CCriticalSection.h"

#include <memory>

namespace Korvo::DataModel {

template <class T, class TInfo>
class TConstCaptureValueMTProxy : public virtual TIConstCaptureObjectProxy<TIConstCaptureObject<T, TInfo>> {
public:
    using TSource = TIConstCaptureObject<T, TInfo>;

    TConstCaptureValueMTProxy(TSource& source, System::IThreadInvoker& owner,
                              System::IThreadInvoker& sourceInvoker)
        : source_(source), sourceInvoker_(sourceInvoker), updater_(owner, update_) {
        RunOnSource([this] { Connect(); });
        value_.Publish();
        captured_.Publish();
        if (IsCaptured()) begin_.Notify();
    }
    ~TConstCaptureValueMTProxy() override {
        RunOnSource([this] { Disconnect(); });
    }

    // A copy that follows the source's description like the value. It and its axes stay where they are.
    const TInfo& GetInfo() const override { return info_; }
    TInfo& GetInfo() override { return info_; }
    T GetValue() const override { return value_.Get(); }
    Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    Core::IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    Core::IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return captured_.Get(); }

    void UpdateValue() override { Publish(false); }

protected:
    // Waits for the source's thread. One that takes no commands any more can't touch the source either, so
    // then the call is made here.
    template <class TCall>
    void RunOnSource(TCall call) {
        struct CCallCommand : Core::ICommand {
            explicit CCallCommand(const TCall& called) : call(called) {}
            void Execute() override { call(); }
            TCall call;
        };
        if (!sourceInvoker_.Invoke(new CCallCommand(call), true)) call();
    }

    void OnSourceValueChanged() {
        if (Take(value_, source_.GetValue())) updater_.Request();
    }

    Core::CEventProvider changed_, begin_, end_;
    System::CCriticalSection lock_; // never held while anything outside is called but Clone
    TProxyValue<T> value_;
    TProxyValue<bool> captured_;

private:
    using CInfo = Objects::TInfoCopy<TInfo>;

    template <class TDestination, class TTaken>
    bool Take(TDestination& destination, const TTaken& value) {
        Core::CAutoLock lock(lock_);
        return destination.Take(value);
    }

    // The source's thread.
    void Connect() {
        followInfo_.Follow(source_.GetInfo().GetEventProvider());
        followSource_.Follow(&source_);
        info_.CopyFrom(source_.GetInfo());
        value_.Take(source_.GetValue());
        value_.Fetch();
        captured_.Take(source_.IsCaptured());
        captured_.Fetch();
    }
    void Disconnect() {
        followInfo_.Leave();
        followSource_.Leave();
    }
    void OnSourceInfoChanged() {
        auto info = std::make_unique<CInfo>();
        info->CopyFrom(source_.GetInfo());
        {
            Core::CAutoLock lock(lock_);
            pendingInfo_.swap(info);
        }
        updater_.Request();
    }
    void OnSourceBeginCapture() {
        if (Take(captured_, true)) updater_.Request();
    }
    void OnSourceEndCapture() {
        if (Take(captured_, false)) updater_.Request();
    }

    // The owner's thread. All is fetched together: the value belongs inside the gesture and the limits.
    void Update() { Publish(true); }
    void Publish(bool withGesture) {
        std::unique_ptr<CInfo> info;
        bool captureChanged, valueChanged;
        {
            Core::CAutoLock lock(lock_);
            info = std::move(pendingInfo_);
            captureChanged = withGesture && captured_.Fetch();
            valueChanged = value_.Fetch();
        }
        if (captureChanged) captured_.Publish();
        const bool isCaptured = IsCaptured();
        Core::CLifeMark::CWatch life(life_);
        if (info) info_.CopyFrom(*info);
        if (captureChanged && isCaptured && life.IsAlive()) begin_.Notify();
        if (valueChanged && life.IsAlive()) {
            value_.Publish();
            changed_.Notify();
        }
        if (captureChanged && !isCaptured && life.IsAlive()) end_.Notify();
    }

    TSource& source_;
    System::IThreadInvoker& sourceInvoker_;
    CInfo info_;                         // the owner's thread
    std::unique_ptr<CInfo> pendingInfo_; // the source's latest, under the lock; null when the owner has it
    Core::CLifeMark life_;
    Core::TReaction<TConstCaptureValueMTProxy> followInfo_{this,
                                                           &TConstCaptureValueMTProxy::OnSourceInfoChanged};
    TObjectReaction<TConstCaptureValueMTProxy> followSource_{
        this, &TConstCaptureValueMTProxy::OnSourceValueChanged,
        &TConstCaptureValueMTProxy::OnSourceBeginCapture, &TConstCaptureValueMTProxy::OnSourceEndCapture};
    Core::TCommand<TConstCaptureValueMTProxy> update_{this, &TConstCaptureValueMTProxy::Update};
    CProxyUpdater updater_;
};

// The form for curves and surfaces; F is the function's interface.
template <class F, class TInfo>
using TConstObjectMTProxy = TConstCaptureValueMTProxy<const F&, TInfo>;

} // namespace Korvo::DataModel
