// What parameter widgets see of the parameter they show or edit: positions and gestures.
#pragma once

#include "Korvo/Core/ICapture.h"
#include "Korvo/Core/IEnable.h"
#include "Korvo/DataModel/Controls/IParamViewerConfig.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"

namespace Korvo::DataModel::Controls {

class IParamViewer : public virtual Core::IConstCapture, public virtual IParamViewerConfig {
public:
    virtual Objects::IConstCaptureParam* GetParam() const = 0; // null when there is none
    virtual float GetValue() const = 0;                        // the position, 0 to 1
    // The parameter's gesture, whoever makes it; IConstCapture is the one made through this object.
    virtual Core::IConstCapture& GetCapture() = 0;
    virtual Core::IEventProvider& GetPositionChangedEventProvider() = 0;
};

// A drag is BeginCapture, SetPosition for every move, EndCapture.
class IParamControl : public virtual IParamViewer,
                      public virtual Core::ICapture,
                      public virtual Core::IEnable {
public:
    // Only while enabled.
    virtual void SetPosition(float position) = 0;
    virtual void ResetToDefault() = 0;

    // Show the parameter as held until its next gesture ends.
    virtual void BeginParamCapture() = 0;
    virtual void HoldParamCapture() = 0;

    // More positions while a modifier key is held. A continuous control leaves it to the widget to apply the
    // ratio.
    virtual void SetFineMode(bool fine) = 0;
    virtual bool IsFineMode() const = 0;
    virtual void SetFineRatio(int ratio) = 0; // at least 1
    virtual int GetFineRatio() const = 0;

    Objects::ICaptureParam* GetParam() const override = 0;
    virtual float GetStepMultiplier() const = 0; // steps of the keyboard for each page key
};

} // namespace Korvo::DataModel::Controls
