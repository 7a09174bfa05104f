#include "Korvo/Graphics/Drawers/CImageElement.h"

#include "Korvo/Graphics/Surfaces/BitmapDrawing.h"

namespace Korvo::Graphics {

bool CImageElement::HitTest(const Core::C2DPoint& point) const {
    if (!mask_) return Core::C2DRectangle({}, image_->GetSize()).Contains(point);
    return ReadBitmapPixel(*mask_, point).GetGrey() * (1 / 255.0f) > 0.2f;
}

} // namespace Korvo::Graphics
