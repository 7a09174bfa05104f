// The recent history of a parameter as a curve: x is the time in seconds before now, y the value. Displays
// show it as a scrolling trace.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Infos/CCurveInfo.h"
#include "Korvo/DataModel/Objects/THistoryOverTime.h"
#include "Korvo/Math/CSweptValues.h"

namespace Korvo::DataModel::Objects {

class CCurveFromParamOverTime
    : public THistoryOverTime<Math::IFunction, IConstCurveInfo, CCurveInfo, Math::CSweptValues> {
public:
    // 10 s, sampled every 50 ms.
    CCurveFromParamOverTime(IConstCaptureParam* param, System::ITimerProvider* timerProvider);

    void SetParam(IConstCaptureParam* param);
    void Disconnect() override;

protected:
    bool AddSample(float time) override;

private:
    IConstCaptureParam* param_ = nullptr;
};

} // namespace Korvo::DataModel::Objects
