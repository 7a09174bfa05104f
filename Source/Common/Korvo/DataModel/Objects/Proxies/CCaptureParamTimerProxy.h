// Parameters of a busy thread in the editor. Writes and gestures go straight to the source and are announced
// at once.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Proxies/TConstCaptureObjectTimerProxy.h"

namespace Korvo::DataModel::Objects {

using CConstCaptureParamTimerProxy = TConstCaptureObjectTimerProxy<float, IConstParamInfo>;

class CCaptureParamTimerProxy : public CConstCaptureParamTimerProxy,
                                public virtual TICaptureObjectTimerProxy<IConstCaptureParam, ICaptureParam> {
public:
    CCaptureParamTimerProxy(ICaptureParam& source, System::ITimerProvider& timers);
    ~CCaptureParamTimerProxy() override;

    void SetValue(float value) override;
    void BeginCapture() override;
    void EndCapture() override;

private:
    ICaptureParam& source_;
    bool isHolding_ = false; // the source was told of a begin and not yet of the end
};

} // namespace Korvo::DataModel::Objects
