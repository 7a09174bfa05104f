// A surface as colour maps and 3-D plots draw it: two positions in, one out.
#pragma once

#include "Korvo/DataModel/Controls/IParamViewerConfig.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"

namespace Korvo::DataModel::Controls {

class ISurfaceViewer : public virtual Core::IConstCapture {
public:
    virtual const IParamViewerConfig& GetXConfig() const = 0;
    virtual IParamViewerConfig& GetXConfig() = 0;
    virtual const IParamViewerConfig& GetYConfig() const = 0;
    virtual IParamViewerConfig& GetYConfig() = 0;
    virtual const IParamViewerConfig& GetZConfig() const = 0;
    virtual IParamViewerConfig& GetZConfig() = 0;
    virtual float GetPosition(float x, float y, bool clamp) const = 0; // may be NaN unless clamped
    virtual void ResetStepsCounts() = 0;

    // A new shape or a new way to show it; the latter alone; the zoom alone.
    virtual Core::IEventProvider& GetChangedEventProvider() = 0;
    virtual Core::IEventProvider& GetDisplayChangedEventProvider() = 0;
    virtual Core::IEventProvider& GetZoomChangedEventProvider() = 0;
    virtual Objects::IConstCaptureSurface& GetSurface() const = 0;
};

} // namespace Korvo::DataModel::Controls
