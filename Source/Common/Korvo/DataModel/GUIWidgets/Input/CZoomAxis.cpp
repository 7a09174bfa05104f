#include "Korvo/DataModel/GUIWidgets/Input/CZoomAxis.h"

#include "Korvo/Core/TruncateToInt.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

float CZoomAxis::GetFixedPoint() const {
    return isVertical_ ? 1 - position_.GetOffset() : position_.GetOffset();
}

int CZoomAxis::ClampToRange(int pixel, int length) const {
    const float zoom = position_.GetZoom();
    const float start = (1 - zoom) * GetFixedPoint();
    const auto toPixel = [length](float displayed) {
        return Core::TruncateToInt(displayed * static_cast<float>(length - 1) + 0.5f);
    };
    return std::min(std::max(pixel, toPixel(start)), toPixel(start + zoom));
}

bool CZoomAxis::ZoomTo(int first, int count, int length) {
    Objects::ICaptureParam* const zoomParam = zoom_.GetParam();
    Objects::ICaptureParam* const offsetParam = offset_.GetParam();
    if (!zoomParam || !offsetParam) return true;
    const float zoom = position_.GetZoom();
    const float displayed =
        (static_cast<float>(first) + static_cast<float>(count) * 0.5f) / static_cast<float>(length - 1);
    float middle = (displayed + (zoom - 1) * GetFixedPoint()) / zoom;
    if (isVertical_) middle = 1 - middle;

    const Core::CLifeMark::CWatch watch(life_);
    const float factor = count > 1 ? static_cast<float>(length) / static_cast<float>(count) : 1;
    zoomParam->SetValue(zoom * factor);
    if (!watch.IsAlive()) return false;
    // Its range may not have allowed that; a placeholder reads 0.
    const float newZoom = zoomParam->GetValue();
    if (newZoom > 1) offsetParam->SetValue((newZoom * middle - 0.5f) / (newZoom - 1));
    return watch.IsAlive();
}

} // namespace Korvo::DataModel::GUIWidgets
