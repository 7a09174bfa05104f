// A link that doesn't jump: after each change of the source the target moves to the new value over a
// duration, stepped by a timer. The end of the user's gesture reaches the target when the movement that
// follows it is over; a gesture that ends without a movement stays open until the next movement has finished.
#pragma once

#include "Korvo/Core/IRefreshTime.h"
#include "Korvo/DataModel/Objects/Links/TBaseCaptureObjectLink.h"
#include "Korvo/System/CPreciseCPUWatch.h"
#include "Korvo/System/TRefreshTimer.h"

#include <algorithm>
#include <optional>

namespace Korvo::DataModel {

template <class TFrom, class TTo>
class TCaptureObjectTimeLink : public TBaseCaptureObjectLink<TFrom, TTo>, public virtual Core::IRefreshTime {
public:
    // Without a timer provider only movements that take no time are made.
    explicit TCaptureObjectTimeLink(System::ITimerProvider* timers) {
        if (timers) timer_.emplace(*timers, this, &TCaptureObjectTimeLink::OnTimerTick);
    }

    void SetRefreshTime(int milliseconds) override {
        if (milliseconds == refreshTimeMs_) return;
        refreshTimeMs_ = milliseconds;
        if (timer_) timer_->SetRefreshTime(std::max(refreshTimeMs_, 1));
    }
    int GetRefreshTime() const override { return refreshTimeMs_; }
    virtual void SetDurationMs(int milliseconds) { durationMs_ = milliseconds; }

    // While the link itself writes the target.
    bool IsStepping() const { return inStep_; }

protected:
    // Answers whether there is any way to go.
    virtual bool StartMovement() = 0;
    // `progress` from 0 to 1; answers whether the movement goes on.
    virtual bool StepMovement(double progress) = 0;

    void Update() override {
        watch_.Start();
        running_ = StartMovement();
        if (!(durationMs_ > 0)) OnTimerTick();
    }
    void OnSourceCaptureBegin() override {
        if (!this->IsListening()) return;
        this->gesture_.Begin();
        endPending_ = false;
    }
    void OnSourceCaptureEnd() override { endPending_ = true; }
    // A movement under way is finished although the link is disabled, but no further one may ever come.
    void EndForwardedCapture() override {
        endPending_ = running_;
        if (!running_) this->gesture_.End();
    }

private:
    void OnTimerTick() {
        if (!running_) return;
        double progress = 1;
        if (durationMs_ > 0) {
            const double elapsedMs = watch_.GetElapsed() * 1000.0 / watch_.GetFrequency();
            progress = std::clamp(elapsedMs / durationMs_, 0.0, 1.0);
        }
        running_ = progress < 1; // before the step: what follows the target may start a new movement
        inStep_ = true;
        if (!StepMovement(progress)) running_ = false;
        inStep_ = false;
        if (running_ || !endPending_) return;
        endPending_ = false;
        this->gesture_.End();
    }

    System::CPreciseCPUWatch watch_;
    bool running_ = false;
    bool inStep_ = false;
    bool endPending_ = false; // the source's gesture is over, the target's not yet
    double durationMs_ = 250;
    int refreshTimeMs_ = 50;
    std::optional<System::TRefreshTimer<TCaptureObjectTimeLink>> timer_;
};

} // namespace Korvo::DataModel
