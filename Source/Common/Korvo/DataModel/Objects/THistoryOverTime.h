// What the histories of a parameter and of a curve share: the last seconds of a source, sampled on a timer
// tick and published as a function of the time before now. Runs on the thread of its timer provider.
#pragma once

#include "Korvo/Core/IRefreshTime.h"
#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/TCaptureEvents.h"
#include "Korvo/System/CPreciseCPUWatch.h"
#include "Korvo/System/TRefreshTimer.h"

#include <algorithm>
#include <optional>

namespace Korvo::DataModel {

// F is the interface of the published function, TRing the ring buffer behind it, CInfo the class of the
// description.
template <class F, class TInfo, class CInfo, class TRing>
class THistoryOverTime : public TCaptureEvents<const F&>,
                         public virtual TIConstCaptureObjectWrapper<const F&, TInfo>,
                         public virtual Core::IRefreshTime {
public:
    const CInfo& GetInfo() const override { return info_; }
    CInfo& GetInfo() override { return info_; }
    const F& GetValue() const override { return history_; }

    // Both forget what was recorded.
    void SetRefreshTime(int milliseconds) override {
        refreshTimeMs_ = std::max(milliseconds, 1);
        if (timer_) timer_->SetRefreshTime(refreshTimeMs_);
        UpdateCapacity();
    }
    int GetRefreshTime() const override { return refreshTimeMs_; }
    virtual void SetDurationMs(int milliseconds) {
        durationMs_ = std::max(milliseconds, 0);
        const float seconds = durationMs_ * 0.001f;
        history_.SetDuration(seconds);
        UpdateCapacity();
        info_.GetXInfo()->CopyFrom(
            Objects::CParamInfo("time", Objects::EParamType::Float, -seconds, 0, 0, "s", nullptr));
    }
    int GetDurationMs() const { return durationMs_; }

    // A pause stops the sampling, not the clock: the trace goes straight across it.
    void SetPaused(bool paused) { running_ = !paused; }
    bool IsPaused() const { return !running_; }

protected:
    explicit THistoryOverTime(System::ITimerProvider* timers) {
        if (timers) timer_.emplace(*timers, this, &THistoryOverTime::OnTick);
        watch_.Start();
    }

    // Records the source at the given time, in seconds; answers false when there is none.
    virtual bool AddSample(float time) = 0;

    CInfo info_; // its x axis is the time
    TRing history_;

private:
    void OnTick() {
        if (!running_) return;
        // Floats tell the milliseconds of a day apart only from a near origin.
        double seconds = static_cast<double>(watch_.GetElapsed()) / watch_.GetFrequency() - origin_;
        if (seconds >= OriginShift) {
            const double shift = static_cast<long long>(seconds / OriginShift) * OriginShift;
            origin_ += shift;
            seconds -= shift;
            history_.ShiftOrigin(static_cast<float>(shift));
        }
        if (AddSample(static_cast<float>(seconds))) this->changed_.Notify();
    }
    void UpdateCapacity() { history_.SetCapacity(durationMs_ / refreshTimeMs_); }

    static constexpr double OriginShift = 1024;

    int refreshTimeMs_ = 1;
    int durationMs_ = 0;
    bool running_ = true;
    System::CPreciseCPUWatch watch_;
    double origin_ = 0; // seconds of the watch at which the history's clock stands at 0
    std::optional<System::TRefreshTimer<THistoryOverTime>> timer_;
};

} // namespace Korvo::DataModel
