/*
 * Fixes both ends of a movement in StartMovement, then lets StepMovement place the target between
 * them by progress.
 */
#include "Korvo/DataModel/Objects/Links/CCaptureParamTimeLink.h"

#include <cmath>

namespace Korvo::DataModel::Objects {

bool CCaptureParamTimeLink::StartMovement() {
    if (!source_ || !target_) return false;
    const IConstParamInfo& info = target_->GetInfo();
    float value = source_->GetValue();
    // NaN would slip through both bound checks below, as comparisons with it are false.
    if (std::isnan(value)) return false;
    if (info.GetMin() > value) value = info.GetMin();
    if (value > info.GetMax()) value = info.GetMax();
    startValue_ = target_->GetValue();
    endValue_ = value;
    return startValue_ != endValue_;
}

bool CCaptureParamTimeLink::StepMovement(double progress) {
    if (!target_) return true;
    // Already there: false ends the movement early.
    if (target_->GetValue() == endValue_) return false;
    // The sum of start and distance misses the end by a rounding error now and then.
    const bool isLast = progress >= 1;
    // From 2 to 10, a progress of 0.25 gives 4.
    target_->SetValue(isLast ? endValue_
                             : startValue_ + (endValue_ - startValue_) * static_cast<float>(progress));
    return true;
}

} // namespace Korvo::DataModel::Objects
