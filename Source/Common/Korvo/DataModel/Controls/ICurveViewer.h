// A curve as graphs draw it: position in, position out.
#pragma once

#include "Korvo/DataModel/Controls/IParamViewerConfig.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"

namespace Korvo::DataModel::Controls {

class ICurveViewer : public virtual Core::IConstCapture {
public:
    // For the widget: whether the x axis runs along its height.
    virtual void SetDisplayFlag(bool flag) = 0;
    virtual bool GetDisplayFlag() const = 0;
    virtual const IParamViewerConfig& GetXConfig() const = 0;
    virtual IParamViewerConfig& GetXConfig() = 0;
    virtual const IParamViewerConfig& GetYConfig() const = 0;
    virtual IParamViewerConfig& GetYConfig() = 0;
    virtual Objects::IConstCaptureCurve& GetCurve() const = 0;
    virtual float GetPosition(float x, bool clamp) const = 0; // may be NaN unless clamped
    virtual void ResetStepsCounts() = 0;

    // A new shape or a new way to show it; the latter alone; the zoom alone.
    virtual Core::IEventProvider& GetChangedEventProvider() = 0;
    virtual Core::IEventProvider& GetDisplayChangedEventProvider() = 0;
    virtual Core::IEventProvider& GetZoomChangedEventProvider() = 0;
};

} // namespace Korvo::DataModel::Controls
