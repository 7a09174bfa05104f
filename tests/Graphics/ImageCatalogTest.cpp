/*
 * Checks how images are stored in a catalog, hit-tested and drawn by the objects built on it. The
 * test images carry their own coordinates as colours, so a pixel read back from the canvas tells
 * which source pixel landed there. That makes offsets, tiling, stretching, clipping and the choice
 * of a frame checkable with plain arithmetic. Share counts show when the catalog holds an image
 * and when it lets go, and a second listener counts redraws.
 */
#include "GraphicsTesting.h"

#include "Korvo/Graphics/Drawers/CImageGraphics.h"
#include "Korvo/Graphics/Drawers/CMultiFilmStripDrawer.h"
#include "Korvo/Graphics/Drawers/CMultiImageDrawer.h"
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

// Every pixel tells its place: red is the column, green the row.
std::unique_ptr<ISharedImage> MakeImage(int width, int height) {
    const CCanvas canvas({width, height});
    for (int y = 0; y < height; ++y) {
        // The added 1 keeps column 0 and row 0 apart from the black of an empty canvas: the pixel
        // at (2, 1) becomes 0xFF030200. Red and green are single bytes, so neither side may exceed
        // 255.
        for (int x = 0; x < width; ++x)
            canvas.At(x, y) =
                0xFF000000 | static_cast<uint32_t>(x + 1) << 16 | static_cast<uint32_t>(y + 1) << 8;
    }
    return canvas.bitmap.CreateImage();
}

// Which pixel of an image from MakeImage shows at a place; (-1, -1) for none.
C2DPoint GetPlace(const CCanvas& canvas, int x, int y) {
    // Takes off the 1 that MakeImage added; an untouched black pixel therefore gives (-1, -1).
    const CColor color = canvas.GetColor(x, y);
    return {color.red - 1, color.green - 1};
}

struct SRedraws : TIArgNotify<const C2DRectangle&> {
    explicit SRedraws(I2DGraphics& graphics) { graphics.GetRedrawEvents().AddListener(this); }
    void Notify(const C2DRectangle&) const override { ++count; }
    mutable int count = 0;
};

} // namespace

using ImageCatalog = GraphicsTest;

TEST_F(ImageCatalog, EmptyPlacesAreHarmless) {
    const std::unique_ptr<ISharedImage> image = MakeImage(4, 3);
    CImageCatalog catalog(3);
    catalog.SetImage(0, *image, nullptr);
    catalog.SetAlphaImage(1, *image, nullptr);
    catalog.SetImage(-1, *image, nullptr);
    catalog.SetImage(3, *image, nullptr);
    // One share is held here and one by each of places 0 and 1; the indices -1 and 3 lie outside
    // the three places and take none.
    EXPECT_EQ(image->GetShareCount(), 3);
    EXPECT_TRUE(catalog.IsSameImage(0, 1));
    EXPECT_FALSE(catalog.IsTransparent(0));
    EXPECT_TRUE(catalog.IsTransparent(1));
    const CCanvas canvas({4, 4});
    // Covers an index below the range, an empty place inside it and the first index behind it.
    for (const int index : {-1, 2, 3}) {
        EXPECT_EQ(catalog.GetImageSize(index), C2DPoint());
        EXPECT_FALSE(catalog.IsSameImage(index, index));
        EXPECT_TRUE(catalog.IsTransparent(index));
        EXPECT_FALSE(catalog.HitTest(index, {0, 0}, {}));
        catalog.DrawPart(index, *canvas.surface, {0, 0, 4, 4}, {0, 0});
    }
    EXPECT_EQ(canvas.Show(), "..../..../..../..../");
    // Shrinking the catalog gives its shares back, which leaves only the one held here.
    catalog.SetCount(0);
    EXPECT_EQ(image->GetShareCount(), 1);
    EXPECT_EQ(catalog.GetImageSize(0), C2DPoint());
}

TEST_F(ImageCatalog, HitsFollowTheMask) {
    const std::unique_ptr<ISharedImage> image = MakeImage(4, 3);
    // The mask is smaller than the 4 x 3 image and holds two greys on either side of the limit: 50
    // is a miss, 51 a hit.
    CDIBBitmap mask(8, {2, 1});
    mask.GetPixelAccess()->SetPixel({0, 0}, {50, 50, 50});
    mask.GetPixelAccess()->SetPixel({1, 0}, {51, 51, 51});
    CImageCatalog catalog(2);
    catalog.SetImage(0, *image, nullptr);
    // With a mask, points beyond the mask miss even inside the image, such as (2, 0).
    catalog.SetImage(1, *image, &mask);
    const struct {
        int index;
        C2DPoint point;
        bool isHit;
    } cases[] = {{0, {3, 2}, true},  {0, {4, 0}, false}, {0, {0, 3}, false}, {0, {-1, 0}, false},
                 {1, {0, 0}, false}, {1, {1, 0}, true},  {1, {1, 1}, false}, {1, {2, 0}, false}};
    for (const auto& [index, point, isHit] : cases) {
        EXPECT_EQ(catalog.HitTest(index, point, {}), isHit) << index << ": " << point.x << ", " << point.y;
        // The last argument is where the image lies, so moving the point and the image by the same
        // amount must not change the answer.
        EXPECT_EQ(catalog.HitTest(index, {point.x + 10, point.y + 20}, {10, 20}), isHit);
    }
}

TEST_F(ImageCatalog, ImagesAreShownPlainTiledAndStretched) {
    CImageGraphics graphics;
    const CCanvas canvas({100, 100});
    EXPECT_TRUE(graphics.IsTransparent());
    graphics.SetSize({50, 50});
    // Every mode has to cope with having no image, including those that would repeat or scale it.
    for (const int mode : {0, 1, 2}) {
        graphics.SetMode(mode);
        graphics.Draw(*canvas.surface, nullptr);
    }
    EXPECT_EQ(canvas.GetColor(0, 0), CColor()) << "no image";

    graphics.SetImage(*MakeImage(30, 40), nullptr);
    graphics.UpdateSize();
    EXPECT_EQ(graphics.GetSize(), C2DPoint(30, 40));
    graphics.SetSize({100, 100});
    // Plain mode neither repeats nor scales: the object is 100 x 100, but column 30 stays empty
    // and is no hit.
    graphics.SetMode(CImageGraphics::ModePlain);
    graphics.Draw(*canvas.surface, nullptr);
    EXPECT_EQ(GetPlace(canvas, 29, 39), C2DPoint(29, 39));
    EXPECT_EQ(GetPlace(canvas, 30, 0), C2DPoint(-1, -1));
    EXPECT_FALSE(graphics.HitTest({30, 0}));

    graphics.SetMode(CImageGraphics::ModeTiled);
    // Tiles are counted from the object's corner and not from the region's, so (50, 50) shows
    // source pixel (20, 10). The loops go five pixels past the region on each side to catch
    // drawing outside it.
    const CSimple2DRegion region({50, 50, 20, 35});
    graphics.Draw(*canvas.surface, &region);
    for (int y = 45; y < 90; ++y) {
        for (int x = 45; x < 75; ++x) {
            const bool isInside = x >= 50 && x < 70 && y >= 50 && y < 85;
            ASSERT_EQ(GetPlace(canvas, x, y), isInside ? C2DPoint(x % 30, y % 40) : C2DPoint(-1, -1));
        }
    }
    EXPECT_TRUE(graphics.HitTest({95, 95}));

    // An image of 3 x 2 needs 34 by 50 tiles to cover the object, and every pixel is compared,
    // including the tiles cut off at the right edge.
    graphics.SetAlphaImage(*MakeImage(3, 2), nullptr); // many of them
    graphics.Draw(*canvas.surface, nullptr);
    for (int i = 0; i < 10000; ++i)
        ASSERT_EQ(GetPlace(canvas, i % 100, i / 100), C2DPoint(i % 100 % 3, i / 100 % 2));

    graphics.SetImage(*MakeImage(30, 40), nullptr);
    graphics.SetMode(CImageGraphics::ModeStretched);
    // Exactly twice the image, so (59, 79) comes from about (29, 39); the tolerance of 1 allows
    // for rounding while scaling.
    graphics.SetSize({60, 80});
    graphics.Draw(*canvas.surface, nullptr);
    EXPECT_NEAR(GetPlace(canvas, 59, 79).x, 29, 1);
    EXPECT_NEAR(GetPlace(canvas, 59, 79).y, 39, 1);
    EXPECT_NEAR(GetPlace(canvas, 30, 40).x, 15, 1);
    // The size stays 60 x 80, so the bottom row must now come from row 3 of the new image and not
    // from a scaled copy of the old one.
    graphics.SetImage(*MakeImage(3, 4), nullptr); // shows at the next drawing
    graphics.Draw(*canvas.surface, nullptr);
    EXPECT_NEAR(GetPlace(canvas, 59, 79).y, 3, 1);
    // Stretching to no width has to return without drawing or failing.
    graphics.SetSize({0, 80});
    graphics.Draw(*canvas.surface, nullptr);
}

TEST_F(ImageCatalog, DrawersShowOneOfSeveralImages) {
    CMultiImageDrawer drawer;
    drawer.GetCatalog().SetCount(2);
    drawer.GetCatalog().SetImage(0, *MakeImage(4, 2), nullptr);
    drawer.GetCatalog().SetAlphaImage(1, *MakeImage(3, 5), nullptr);
    // The size takes the largest width and the largest height separately: 4 x 2 and 3 x 5 give 4 x
    // 5.
    drawer.UpdateSize();
    EXPECT_EQ(drawer.GetSize(), C2DPoint(4, 5));
    const SRedraws redraws(drawer);
    drawer.SetIndex(1);
    // Choosing the index that is already shown asks for no redraw.
    drawer.SetIndex(1);
    EXPECT_EQ(redraws.count, 1);
    EXPECT_TRUE(drawer.IsTransparent());
    EXPECT_TRUE(drawer.HitTest({2, 4}));
    const CCanvas canvas({6, 6});
    // The 3 x 5 image covers columns 0 to 2 and rows 0 to 4; the region cuts that to columns 1 and
    // 2 of rows 2 to 4 without shifting the image.
    const CSimple2DRegion region({1, 2, 5, 5});
    drawer.Draw(*canvas.surface, &region);
    EXPECT_EQ(canvas.Show(), "....../....../.##.../.##.../.##.../....../");
    EXPECT_EQ(GetPlace(canvas, 1, 2), C2DPoint(1, 2));
}

TEST_F(ImageCatalog, FilmStripsShowOneFrame) {
    for (const bool isVertical : {true, false}) {
        // Eight square frames of 5 x 5, stacked or side by side; both directions have to behave
        // alike.
        const std::unique_ptr<ISharedImage> strip = isVertical ? MakeImage(5, 40) : MakeImage(40, 5);
        CMultiFilmStripDrawer drawer;
        drawer.GetCatalog().SetCount(3);
        drawer.GetCatalog().SetImage(0, *strip, nullptr);
        drawer.GetCatalog().SetImage(1, *strip, nullptr);
        // A count of 0 is treated as one frame, so the drawer becomes as large as the whole strip.
        drawer.SetFrameCount(0);
        drawer.SetVertical(isVertical);
        drawer.UpdateSize();
        EXPECT_EQ(drawer.GetSize(), strip->GetSize()) << "at least one frame";
        drawer.SetFrameCount(8);
        drawer.UpdateSize();
        EXPECT_EQ(drawer.GetSize(), C2DPoint(5, 5));

        const SRedraws redraws(drawer);
        // Places 0 and 1 share one image, so the switch changes nothing visible and must stay
        // silent.
        drawer.SetStrip(1);
        EXPECT_EQ(redraws.count, 0) << "the same image";
        drawer.SetFrame(3);
        EXPECT_EQ(redraws.count, 1);
        const CCanvas canvas({5, 5});
        drawer.Draw(*canvas.surface, nullptr);
        // Frame 3 starts 3 * 5 = 15 pixels along the strip.
        EXPECT_EQ(GetPlace(canvas, 0, 0), isVertical ? C2DPoint(0, 15) : C2DPoint(15, 0));
        EXPECT_EQ(GetPlace(canvas, 4, 4), isVertical ? C2DPoint(4, 19) : C2DPoint(19, 4));
        EXPECT_TRUE(drawer.HitTest({4, 4}));
        // Frames run from 0 to 7, so 8 shows nothing and cannot be hit.
        drawer.SetFrame(8);
        EXPECT_FALSE(drawer.HitTest({0, 0})) << "behind the last frame";
        // Place 2 was never filled. The three redraws are the two frame changes and this one;
        // drawing afterwards must cope with an empty place and a frame out of range at once.
        drawer.SetStrip(2);
        EXPECT_EQ(redraws.count, 3);
        drawer.Draw(*canvas.surface, nullptr);
    }
}
