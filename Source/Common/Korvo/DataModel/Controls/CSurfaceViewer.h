// Behind colour maps and 3-D plots of a surface. Used on the user-interface thread.
#pragma once

#include "Korvo/DataModel/Controls/ISurfaceViewer.h"
#include "Korvo/DataModel/Controls/TFunctionViewer.h"

namespace Korvo::DataModel::Controls {

// The base class follows the surface and passes on its events; this one adds the axes and the
// evaluation.
class CSurfaceViewer : public TFunctionViewer<Objects::IConstCaptureSurface, ISurfaceViewer> {
public:
    explicit CSurfaceViewer(Objects::IConstCaptureSurface& surface);

    const IParamViewerConfig& GetXConfig() const override { return x_; }
    // Changes made through this reach the viewer's listeners too, as the constructor listens to
    // each axis.
    IParamViewerConfig& GetXConfig() override { return x_; }
    const IParamViewerConfig& GetYConfig() const override { return y_; }
    IParamViewerConfig& GetYConfig() override { return y_; }
    const IParamViewerConfig& GetZConfig() const override { return z_; }
    IParamViewerConfig& GetZConfig() override { return z_; }
    Objects::IConstCaptureSurface& GetSurface() const override { return GetObject(); }
    float GetPosition(float x, float y, bool clamp) const override;
    void ResetStepsCounts() override;

protected:
    void FollowAxes() override;

private:
    // They are destroyed before the base class, so its listeners to them still exist whenever an
    // axis can notify.
    CParamViewerConfig x_, y_, z_;
};

} // namespace Korvo::DataModel::Controls
