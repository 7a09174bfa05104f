/*
 * Positions on x and y become values, the surface is evaluated at them, and z turns the result
 * back into a position; each axis takes its description from the surface.
 */
#include "Korvo/DataModel/Controls/CSurfaceViewer.h"

namespace Korvo::DataModel::Controls {

CSurfaceViewer::CSurfaceViewer(Objects::IConstCaptureSurface& surface)
    : TFunctionViewer(surface),
      x_(*surface.GetInfo().GetXInfo()),
      y_(*surface.GetInfo().GetYInfo()),
      z_(*surface.GetInfo().GetZInfo()) {
    ListenToAxis(x_);
    ListenToAxis(y_);
    ListenToAxis(z_);
}

// Connect has replaced the object by the time it calls this, so these are the new surface's
// descriptions.
void CSurfaceViewer::FollowAxes() {
    x_.SetParamInfo(*GetSurface().GetInfo().GetXInfo());
    y_.SetParamInfo(*GetSurface().GetInfo().GetYInfo());
    z_.SetParamInfo(*GetSurface().GetInfo().GetZInfo());
}

float CSurfaceViewer::GetPosition(float x, float y, bool clamp) const {
    const float value = GetSurface().GetValue().Evaluate(x_.PositionToValue(x), y_.PositionToValue(y));
    return z_.ValueToPosition(value, clamp);
}

void CSurfaceViewer::ResetStepsCounts() {
    x_.ResetStepsCount();
    y_.ResetStepsCount();
    z_.ResetStepsCount();
}

} // namespace Korvo::DataModel::Controls
