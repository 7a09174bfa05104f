#include "Korvo/Graphics/Drawers/CImageGraphics.h"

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

// Repeats the catalog's image over the area.
void DrawTiles(const CImageCatalog& catalog, IDrawSurface& surface, const C2DRectangle& area) {
    const C2DPoint tile = catalog.GetImageSize(0);
    if (tile.x == 0 || tile.y == 0) return;
    C2DRectangle part; // of the image
    for (int y = 0; y < area.height; y += part.height) {
        part.y = GetPlaceInTile(area.y + y, tile.y);
        part.height = std::min(area.height - y, tile.y - part.y);
        for (int x = 0; x < area.width; x += part.width) {
            part.x = GetPlaceInTile(area.x + x, tile.x);
            part.width = std::min(area.width - x, tile.x - part.x);
            catalog.DrawPart(0, surface, part, {area.x + x, area.y + y});
        }
    }
}

// Each piece that is drawn takes its time, so many small tiles are put together to larger ones first.
constexpr int BlockSize = 64;

std::unique_ptr<ISharedImage> CreateBlock(const IImage& tile) {
    const C2DPoint size = tile.GetSize();
    const C2DPoint blockSize((BlockSize + size.x - 1) / size.x * size.x,
                             (BlockSize + size.y - 1) / size.y * size.y);
    CDIBBitmap block(32, blockSize);
    if (const std::unique_ptr<IDrawSurface> surface = block.CreateDrawSurface()) {
        surface->DrawWholeImage(tile, {});
        for (int width = size.x; width < blockSize.x; width *= 2)
            surface->CopyFromSurface(*surface, {}, {width, 0}, {width, size.y});
        for (int height = size.y; height < blockSize.y; height *= 2)
            surface->CopyFromSurface(*surface, {}, {0, height}, {blockSize.x, height});
    }
    return block.CreateImage();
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
    const IImage* image = catalog_.GetImage(0);
    const C2DPoint tile = GetImageSize();
    if (tile.x == 0 || tile.y == 0) return;
    const bool areManySmall =
        std::min(tile.x, tile.y) < BlockSize && 1LL * area.width * area.height > 20LL * tile.x * tile.y;
    if (!areManySmall || (IsBlended() && image->GetBitsPerPixel() != 32)) {
        DrawTiles(catalog_, surface, area);
        return;
    }
    CImageCatalog block(1);
    if (IsBlended()) {
        block.SetAlphaImage(0, *CreateBlock(*image), nullptr);
    } else {
        block.SetImage(0, *CreateBlock(*image), nullptr);
    }
    DrawTiles(block, surface, area);
}

void CImageGraphics::DrawStretched(IDrawSurface& surface, const C2DRectangle& area) {
    UpdateStretched();
    if (!catalog_.GetImage(0)) return;
    if (IsBlended()) {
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
