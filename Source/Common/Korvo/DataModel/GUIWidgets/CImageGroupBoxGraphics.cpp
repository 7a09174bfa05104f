#include "Korvo/DataModel/GUIWidgets/CImageGroupBoxGraphics.h"

#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DPoint;
using Core::C2DRectangle;

CImageGroupBoxGraphics::CImageGroupBoxGraphics() {
    for (int part = Top; part < PartsCount; ++part)
        parts_[part].SetMode(Graphics::CImageGraphics::ModeTiled);
}

void CImageGroupBoxGraphics::SetPartImage(int part, const Graphics::ISharedImage& image,
                                          const Graphics::ISharedBitmap* mask) {
    parts_[part].SetImage(image, mask);
    Invalidate();
}

void CImageGroupBoxGraphics::SetPartAlphaImage(int part, const Graphics::ISharedImage& image,
                                               const Graphics::ISharedBitmap* mask) {
    parts_[part].SetAlphaImage(image, mask);
    Invalidate();
}

void CImageGroupBoxGraphics::SetSize(const C2DPoint& newSize) {
    C2DGraphicsBase::SetSize(newSize);
    const C2DPoint size = GetSize();
    C2DPoint images[PartsCount];
    for (int part = 0; part < PartsCount; ++part) {
        images[part] = parts_[part].GetImageSize();
        parts_[part].SetSize(images[part]);
    }
    // From one point to another, which may lie before it when the box is smaller than its corners.
    const auto place = [this](int part, const C2DPoint& from, const C2DPoint& to) {
        areas_[part] = {from.x, from.y, std::max(to.x - from.x, 0), std::max(to.y - from.y, 0)};
    };
    const C2DPoint topLeft = images[TopLeft], topRight = images[TopRight], bottomLeft = images[BottomLeft],
                   bottomRight = images[BottomRight];
    const int top = images[Top].y, bottom = size.y - images[Bottom].y;
    const int left = images[Left].x, right = size.x - images[Right].x;
    place(TopLeft, {}, topLeft);
    place(TopRight, {size.x - topRight.x, 0}, {size.x, topRight.y});
    place(BottomLeft, {0, size.y - bottomLeft.y}, {bottomLeft.x, size.y});
    place(BottomRight, {size.x - bottomRight.x, size.y - bottomRight.y}, size);
    place(Top, {topLeft.x, 0}, {size.x - topRight.x, top});
    place(Left, {0, topLeft.y}, {left, size.y - bottomLeft.y});
    place(Right, {right, topRight.y}, {size.x, size.y - bottomRight.y});
    place(Bottom, {bottomLeft.x, bottom}, {size.x - bottomRight.x, size.y});
    place(Centre, {left, top}, {right, bottom});
}

// Where the box is smaller than its images, later parts cover earlier ones.
void CImageGroupBoxGraphics::Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) {
    for (int part = 0; part < PartsCount; ++part) {
        const C2DRectangle& area = areas_[part];
        C2DRectangle visible =
            region ? region->GetIntersectionBox(area) : C2DRectangle::Intersect(area, {{}, GetSize()});
        if (visible.IsEmpty()) continue;
        visible.x -= area.x;
        visible.y -= area.y;
        surface.OffsetOrigin({area.x, area.y});
        const Graphics::CSimple2DRegion partRegion(visible);
        parts_[part].Draw(surface, &partRegion);
        surface.OffsetOrigin({-area.x, -area.y});
    }
}

bool CImageGroupBoxGraphics::HitTest(const C2DPoint& point) const {
    for (int part = 0; part < PartsCount; ++part) {
        const C2DRectangle& area = areas_[part];
        if (area.Contains(point) && parts_[part].HitTest({point.x - area.x, point.y - area.y})) return true;
    }
    return false;
}

// Missing parts are transparent too.
bool CImageGroupBoxGraphics::IsTransparent() const {
    return std::any_of(std::begin(parts_), std::end(parts_), [](const Graphics::CImageGraphics& part) {
        return part.IsTransparent() || part.GetImageSize().x == 0 || part.GetImageSize().y == 0;
    });
}

} // namespace Korvo::DataModel::GUIWidgets
