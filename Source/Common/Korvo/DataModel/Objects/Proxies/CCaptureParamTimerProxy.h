// The writable form: writes and gestures go straight to the source and are announced at once.
#pragma once

#include "Korvo/DataModel/Objects/Proxies/CConstCaptureParamTimerProxy.h"

namespace Korvo::DataModel::Objects {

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
