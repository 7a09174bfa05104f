// Shows a parameter, or an output curve, text or surface, of a busy thread on the thread of a skin: the
// source's events only set flags, and each tick of a timer announces what has come together since the last
// one. Within a tick the begin of a gesture comes before the value and its end after. A parameter's value is
// read at the moment of the call; of the others each tick takes a fresh copy.
//
// Everything but those flags belongs to the timer's thread. Source and timers must outlive the proxy.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/CLifeMark.h"
#include "Korvo/DataModel/Objects/Proxies/ICaptureObjectFactory.h"
#include "Korvo/DataModel/Objects/Proxies/IProxyValueUpdate.h"
#include "Korvo/DataModel/TObjectReaction.h"
#include "Korvo/System/TRefreshTimer.h"

#include <atomic>
#include <memory>
#include <type_traits>

namespace Korvo::DataModel {

template <class T, class TInfo>
class TConstCaptureObjectTimerProxy
    : public virtual TIConstCaptureObjectTimerProxy<TIConstCaptureObject<T, TInfo>> {
public:
    static constexpr bool IsNumber = std::is_arithmetic_v<T>;
    using TSource =
        std::conditional_t<IsNumber, TIConstCaptureObject<T, TInfo>, TIConstCaptureObjectFactory<T, TInfo>>;

    TConstCaptureObjectTimerProxy(TSource& source, System::ITimerProvider& timers) // runs every 50 ms
        : source_(source), timer_(timers, this, &TConstCaptureObjectTimerProxy::OnTimer) {
        TakeCopy();
        do { // the source's thread may begin or end a gesture right now
            isCaptured_ = source_.IsCaptured();
            isSourceCaptured_ = isCaptured_;
        } while (source_.IsCaptured() != isCaptured_);
    }

    const TInfo& GetInfo() const override { return const_cast<const TSource&>(source_).GetInfo(); }
    TInfo& GetInfo() override { return source_.GetInfo(); }
    T GetValue() const override {
        if constexpr (IsNumber)
            return source_.GetValue();
        else if constexpr (IsText)
            return value_.get();
        else
            return *value_;
    }
    Core::IEventProvider& GetValueChangedEventProvider() override { return changed_; }
    Core::IEventProvider& GetBeginCaptureEventProvider() override { return begin_; }
    Core::IEventProvider& GetEndCaptureEventProvider() override { return end_; }
    bool IsCaptured() const override { return isCaptured_; }

    void UpdateValue() override {
        // A change that arrives from here on is in the copy, or is seen by the next tick.
        if (!isValuePending_.exchange(false)) return;
        TakeCopy();
        changed_.Notify();
    }
    void SetRefreshTime(int milliseconds) override { timer_.SetRefreshTime(milliseconds); }
    int GetRefreshTime() const override { return timer_.GetRefreshTime(); }

    // A paused proxy announces nothing; the first tick after the pause delivers what was reached.
    void SetPause(bool pause) { isRunning_ = !pause; }
    bool IsPaused() const { return !isRunning_; }

protected:
    Core::CEventProvider changed_, begin_, end_;
    std::atomic<bool> isValuePending_{false};
    bool isCaptured_ = false; // as announced

private:
    static constexpr bool IsText = std::is_same_v<T, const char*>;
    using TFunction = std::remove_cv_t<std::remove_reference_t<T>>;
    using TOwnedValue = std::unique_ptr<std::conditional_t<IsText, char[], TFunction>>;

    void TakeCopy() {
        if constexpr (!IsNumber) value_.reset(source_.CreateValue());
    }
    void OnSourceChanged() { isValuePending_ = true; }
    void OnSourceBegin() { isSourceCaptured_ = true; }
    void OnSourceEnd() { isSourceCaptured_ = false; }

    void OnTimer() {
        if (!isRunning_) return;
        const bool isCaptured = isSourceCaptured_;
        const bool captureChanged = isCaptured != isCaptured_;
        isCaptured_ = isCaptured;
        Core::CLifeMark::CWatch life(life_);
        if (captureChanged && isCaptured) begin_.Notify();
        if (life.IsAlive()) UpdateValue();
        if (captureChanged && !isCaptured && life.IsAlive()) end_.Notify();
    }

    std::atomic<bool> isSourceCaptured_{false};
    bool isRunning_ = true;
    Core::CLifeMark life_;
    TOwnedValue value_; // none of numbers
    TSource& source_;
    TObjectReaction<TConstCaptureObjectTimerProxy> followSource_{
        &source_, this, &TConstCaptureObjectTimerProxy::OnSourceChanged,
        &TConstCaptureObjectTimerProxy::OnSourceBegin, &TConstCaptureObjectTimerProxy::OnSourceEnd};
    System::TRefreshTimer<TConstCaptureObjectTimerProxy> timer_;
};

} // namespace Korvo::DataModel
