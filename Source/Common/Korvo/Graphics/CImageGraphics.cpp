#include "Korvo/Graphics/CImageGraphics.h"

#include "Korvo/Graphics/IDrawSurface.h"

#include <algorithm>

using Korvo::Core::C2DPoint;
using Korvo::Core::C2DRectangle;

namespace Korvo::Graphics {

namespace {

// Where in its tile a coordinate lies; tiles start at 0 and go on to both sides.
int GetPlaceInTile(int coordinate, int tileSize) {
    const int rest = coordinate % tileSize;
    return rest < 0 ? rest + tileSize : rest;
}

} // namespace

void CImageGraphics::SetImage(const ISharedImage& image, const ISharedBitmap* mask) {
    catalog_.SetImage(0, image, mask);
    isStretchedOutdated_ = true;
}

void CImageGraphics::SetAlphaImage(const ISharedImage& image, const ISharedBitmap* mask) {
    catalog_.SetAlphaImage(0, image, mask);
    isStretchedOutdated_ = true;
}

void CImageGraphics::SetMode(int mode) {
    if (mode == mode_) return;
    mode_ = mode;
    Invalidate();
}

void CImageGraphics::Draw(IDrawSurface& surface, const ISimple2DRegion* region) {
    const C2DRectangle area = GetArea(region);
    switch (mode_) {
    case ModeTiled:
        DrawTiled(surface, area);
        break;
    case ModeStretched:
        DrawStretched(surface, area);
        break;
    default:
        catalog_.DrawPart(0, surface, area, area.GetCorner());
    }
}

void CImageGraphics::DrawTiled(IDrawSurface& surface, const C2DRectangle& area) const {
    const C2DPoint tile = GetImageSize();
    if (tile.x == 0 || tile.y == 0) return;
    C2DRectangle part; // of the image
    for (int y = 0; y < area.height; y += part.height) {
        part.y = GetPlaceInTile(area.y + y, tile.y);
        part.height = std::min(area.height - y, tile.y - part.y);
        for (int x = 0; x < area.width; x += part.width) {
            part.x = GetPlaceInTile(area.x + x, tile.x);
            part.width = std::min(area.width - x, tile.x - part.x);
            catalog_.DrawPart(0, surface, part, {area.x + x, area.y + y});
        }
    }
}

void CImageGraphics::DrawStretched(IDrawSurface& surface, const C2DRectangle& area) {
    UpdateStretched();
    if (!catalog_.GetImage(0)) return;
    if (IsTransparent()) {
        surface.AlphaBlendBitmap(stretched_, area.GetCorner(), area.GetCorner(), area.GetSize(), 255);
    } else {
        surface.DrawBitmap(stretched_, area.GetCorner(), area.GetCorner(), area.GetSize());
    }
}

void CImageGraphics::UpdateStretched() {
    if (stretched_.GetSize() != GetSize()) {
        stretched_.Resize(GetSize());
        isStretchedOutdated_ = true;
    }
    if (!isStretchedOutdated_) return;
    const IImage* image = catalog_.GetImage(0);
    const std::unique_ptr<IDrawSurface> surface = stretched_.CreateDrawSurface();
    if (!image || !surface) return; // an empty size has no surface
    surface->StretchWholeImage(*image, {{}, GetSize()});
    isStretchedOutdated_ = false;
}

bool CImageGraphics::HitTest(const C2DPoint& point) const {
    if (mode_ == ModeStretched) return true;
    if (mode_ != ModeTiled) return catalog_.HitTest(0, point, {});
    const C2DPoint tile = GetImageSize();
    return tile.x > 0 && tile.y > 0 && catalog_.HitTest(0, {point.x % tile.x, point.y % tile.y}, {});
}

} // namespace Korvo::Graphics
