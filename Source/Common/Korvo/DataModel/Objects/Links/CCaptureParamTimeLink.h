// Moves a parameter in a straight line to the value of another one.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Links/TCaptureObjectTimeLink.h"

namespace Korvo::DataModel::Objects {

class CCaptureParamTimeLink : public TCaptureObjectTimeLink<IConstCaptureParam, ICaptureParam> {
public:
    using TCaptureObjectTimeLink::TCaptureObjectTimeLink;

protected:
    bool StartMovement() override;
    bool StepMovement(double progress) override;

private:
    float startValue_ = 0;
    float endValue_ = 0; // within the target's range
};

} // namespace Korvo::DataModel::Objects
