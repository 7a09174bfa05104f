// A curve's value at another parameter's value, for instance a spectrum's level at the frequency that a knob
// points at.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Objects/CDerivedParam.h"

namespace Korvo::DataModel::Objects {

class CCaptureCurveValueParam : public CDerivedParam {
public:
    CCaptureCurveValueParam(IConstCaptureParam* x, IConstCaptureCurve* curve);
    ~CCaptureCurveValueParam() override;

    // All accept null. Without its sources the parameter reads as its default.
    void SetCurve(IConstCaptureCurve* curve);
    void SetX(IConstCaptureParam* x) { x_.Set(x); }
    void Disconnect() override;

    float GetValue() const override;

private:
    void OnCurveInfoChanged();

    TSource<IConstCaptureCurve> curve_{*this};
    TSource<IConstCaptureParam> x_{*this};
    Core::TReaction<CCaptureCurveValueParam> infoChanged_{this, &CCaptureCurveValueParam::OnCurveInfoChanged};
};

} // namespace Korvo::DataModel::Objects
