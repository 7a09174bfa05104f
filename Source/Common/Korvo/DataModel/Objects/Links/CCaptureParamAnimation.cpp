#include "Korvo/DataModel/Objects/Links/CCaptureParamAnimation.h"

#include <cmath>

namespace Korvo::DataModel::Objects {

CCaptureParamAnimation::CCaptureParamAnimation(System::ITimerProvider* timerProvider)
    : timeLink_(timerProvider) {
    timeLink_.Enable(true);
}

CCaptureParamAnimation::~CCaptureParamAnimation() { CCaptureParamAnimation::Disconnect(); }

void CCaptureParamAnimation::Connect(ICaptureParam& target) {
    Disconnect();
    target_ = &target;
    follow_.Follow(target.GetValueChangedEventProvider());
    infoChanged_.Follow(target.GetInfo().GetEventProvider());
    info_.CopyFrom(target.GetInfo());
    timeLink_.SetTarget(&target);
    SetValue(target.GetValue());                       // before the link listens: nothing has to move
    if (target_ == &target) timeLink_.SetSource(this); // unless a listener has disconnected it
}

void CCaptureParamAnimation::Disconnect() {
    follow_.Leave();
    infoChanged_.Leave();
    target_ = nullptr;
    timeLink_.Disconnect();
}

void CCaptureParamAnimation::SetValue(float value) {
    if (std::isnan(value)) return;
    inSetValue_ = true;
    if (value != value_) {
        if (value > info_.GetMax())
            value_ = info_.GetMax();
        else
            value_ = value < info_.GetMin() ? info_.GetMin() : value;
        changed_.Notify();
    }
    inSetValue_ = false;
}

void CCaptureParamAnimation::Enable(bool animated) {
    if (animated == animated_) return;
    animated_ = animated;
    timeLink_.SetDurationMs(animated_ ? durationMs_ : 0);
    animatedEvents_.Notify();
}

void CCaptureParamAnimation::OnTargetValueChanged() {
    if (!inSetValue_ && !timeLink_.IsStepping()) SetValue(target_->GetValue());
}

void CCaptureParamAnimation::OnTargetInfoChanged() { info_.CopyFrom(target_->GetInfo()); }

} // namespace Korvo::DataModel::Objects
