// The recent history of a curve as a surface: x is the time in seconds before now, y the curve's x, z its
// value. Displays show it as a scrolling spectrogram.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Infos/CSurfaceInfo.h"
#include "Korvo/DataModel/Objects/THistoryOverTime.h"
#include "Korvo/Math/CSweptCurvesFunction.h"

namespace Korvo::DataModel::Objects {

class CCaptureSurfaceFromCurveOverTime : public THistoryOverTime<Math::IBinaryFunction, IConstSurfaceInfo,
                                                                 CSurfaceInfo, Math::CSweptCurvesFunction> {
public:
    // 10 s, sampled every 100 ms.
    CCaptureSurfaceFromCurveOverTime(IConstCaptureCurve* curve, System::ITimerProvider* timerProvider);

    void SetCurve(IConstCaptureCurve* curve);
    void Disconnect() override;
    void SetDurationMs(int milliseconds) override;

protected:
    bool AddSample(float time) override;

private:
    IConstCaptureCurve* curve_ = nullptr;
};

} // namespace Korvo::DataModel::Objects
