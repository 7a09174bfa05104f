/*
 * Collects samples of a curve in a history that reads as a surface over time. The curve's x axis
 * describes the surface's y axis, and its y axis the surface's z axis.
 */
#include "Korvo/DataModel/Objects/CCaptureSurfaceFromCurveOverTime.h"

#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/FunctionLimits.h"

#include <algorithm>
#include <utility>

namespace Korvo::DataModel::Objects {

CCaptureSurfaceFromCurveOverTime::CCaptureSurfaceFromCurveOverTime(IConstCaptureCurve* curve,
                                                                   System::ITimerProvider* timerProvider)
    : THistoryOverTime(timerProvider) {
    SetCurve(curve);
    SetRefreshTime(100);
    SetDurationMs(10000);
}

void CCaptureSurfaceFromCurveOverTime::SetCurve(IConstCaptureCurve* curve) {
    // Drops the old curve and fires the change event first, so null simply detaches.
    Disconnect();
    if (!curve) return;
    curve_ = curve;
    const IConstCurveInfo& curveInfo = std::as_const(*curve).GetInfo();
    history_.SetDefaultCurve(Math::CConstantFunction(curveInfo.GetYInfo()->GetDefault()));
    info_.GetYInfo()->CopyFrom(*curveInfo.GetXInfo());
    info_.GetZInfo()->CopyFrom(*curveInfo.GetYInfo());
}

void CCaptureSurfaceFromCurveOverTime::Disconnect() {
    curve_ = nullptr;
    history_.SetDefaultCurve(Math::CConstantFunction(0));
    changed_.Notify();
}

void CCaptureSurfaceFromCurveOverTime::SetDurationMs(int milliseconds) {
    THistoryOverTime::SetDurationMs(milliseconds);
    changed_.Notify();
}

bool CCaptureSurfaceFromCurveOverTime::AddSample(float time) {
    if (!curve_) return false;
    // A curve may be made of this very history, and then grows with each sample.
    constexpr int MaxObjects = 20 * Math::MaxFunctionObjects;
    // The history's whole budget is shared among the samples it can hold. 10000 ms at 100 ms make
    // 100 samples, if the ring's capacity allows, so each may use a fifth of MaxFunctionObjects.
    // The lower bound of 1 avoids a division by zero when the duration is shorter than the refresh
    // time.
    const int samples = std::clamp<int>(GetDurationMs() / GetRefreshTime(), 1, Math::CTimeRing::MaxCapacity);
    if (!Math::IsWithinLimits(curve_->GetValue(), MaxObjects / samples)) return false;
    history_.AddCurve(time, curve_->GetValue());
    return true;
}

} // namespace Korvo::DataModel::Objects
