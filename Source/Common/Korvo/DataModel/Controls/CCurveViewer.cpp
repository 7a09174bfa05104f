#include "Korvo/DataModel/Controls/CCurveViewer.h"

namespace Korvo::DataModel::Controls {

CCurveViewer::CCurveViewer(Objects::IConstCaptureCurve& curve)
    : TFunctionViewer(curve), x_(*curve.GetInfo().GetXInfo()), y_(*curve.GetInfo().GetYInfo()) {
    ListenToAxis(x_);
    ListenToAxis(y_);
}

void CCurveViewer::FollowAxes() {
    x_.SetParamInfo(*GetCurve().GetInfo().GetXInfo());
    y_.SetParamInfo(*GetCurve().GetInfo().GetYInfo());
}

void CCurveViewer::SetDisplayFlag(bool flag) {
    if (flag == displayFlag_) return;
    displayFlag_ = flag;
    OnDisplayChanged();
}

float CCurveViewer::GetPosition(float x, bool clamp) const {
    return y_.ValueToPosition(GetCurve().GetValue().Evaluate(x_.PositionToValue(x)), clamp);
}

void CCurveViewer::ResetStepsCounts() {
    x_.ResetStepsCount();
    y_.ResetStepsCount();
}

} // namespace Korvo::DataModel::Controls
