/*
 * Computes the curve's value at x anew on each read and stores no result. The description is a
 * copy of the curve's y axis, renewed when the curve's info changes.
 */
#include "Korvo/DataModel/Objects/CCaptureCurveValueParam.h"

namespace Korvo::DataModel::Objects {

CCaptureCurveValueParam::CCaptureCurveValueParam(IConstCaptureParam* x, IConstCaptureCurve* curve) {
    SetX(x);
    SetCurve(curve);
}

CCaptureCurveValueParam::~CCaptureCurveValueParam() { CCaptureCurveValueParam::Disconnect(); }

void CCaptureCurveValueParam::SetCurve(IConstCaptureCurve* curve) {
    infoChanged_.Leave();
    if (curve) {
        infoChanged_.Follow(curve->GetInfo().GetEventProvider());
        info_.CopyFrom(*curve->GetInfo().GetYInfo());
    }
    // Comes after the description is copied, because setting a curve notifies listeners, who may
    // read the new range at once.
    curve_.Set(curve);
}

void CCaptureCurveValueParam::Disconnect() {
    SetCurve(nullptr);
    SetX(nullptr);
}

void CCaptureCurveValueParam::OnCurveInfoChanged() { info_.CopyFrom(*curve_.Get()->GetInfo().GetYInfo()); }

float CCaptureCurveValueParam::GetValue() const {
    const CCascade step; // what it is computed from may be made of this parameter
    // A read that comes back here through its own sources ends at the limit with the default.
    if (!step.IsWithinLimits() || !curve_.Get() || !x_.Get()) return info_.GetDefault();
    return curve_.Get()->GetValue().Evaluate(x_.Get()->GetValue());
}

} // namespace Korvo::DataModel::Objects
