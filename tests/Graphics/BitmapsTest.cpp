/*
 * Follows GDI bitmaps through sharing, resizing, pixel access and masking. A bitmap, its shared
 * copies and the images made from them hold one handle together, and it is deleted with the last
 * holder. Resizing leaves that shared handle to the others instead of changing their picture.
 * Pixels are written through GetPixelAccess and read back both directly and through a drawing
 * surface.
 */
#include "GraphicsTesting.h"

#include "Korvo/Graphics/Surfaces/BitmapDrawing.h"
#include "Korvo/Graphics/Surfaces/CBitmapAdapter.h"
#include "Korvo/Graphics/Surfaces/ImageMasks.h"

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

// GetObjectA returns 0 for a handle that no longer names an object, so a handle can be asked about
// after its owner has gone.
bool IsAlive(HBITMAP bitmap) {
    BITMAP description = {};
    return GetObjectA(bitmap, sizeof(description), &description) != 0;
}

} // namespace

using Bitmaps = GraphicsTest;

TEST_F(Bitmaps, LiveAsLongAsAnyoneSharesThem) {
    auto bitmap = std::make_unique<CDIBBitmap>(32, C2DPoint(4, 3));
    const HBITMAP handle = bitmap->GetHandle();
    std::unique_ptr<ISharedBitmap> copy = bitmap->CreateSharedCopy();
    std::unique_ptr<ISharedImage> image = copy->CreateImage();
    EXPECT_EQ(bitmap->GetShareCount(), 3);
    // The bitmap leaves the group of three for a handle of its own, while copy and image go on
    // sharing the 4 by 3 one.
    bitmap->Resize({5, 5});
    EXPECT_EQ(bitmap->GetShareCount(), 1) << "a new one";
    EXPECT_EQ(copy->GetSize(), C2DPoint(4, 3));
    bitmap.reset();
    copy.reset();
    EXPECT_EQ(image->GetShareCount(), 1);
    EXPECT_EQ(image->GetHandle(), handle);
    EXPECT_EQ(image->GetBitsPerPixel(), 32);
    image.reset();
    EXPECT_FALSE(IsAlive(handle));

    CDIBBitmap lent(24, {1, 1});
    CBitmapAdapter adapter(lent.GetHandle());
    EXPECT_EQ(adapter.Detach(), lent.GetHandle());
    EXPECT_EQ(adapter.GetHandle(), nullptr);
    EXPECT_TRUE(IsAlive(lent.GetHandle()));
}

TEST_F(Bitmaps, ResizeOnlyWhenTheSizeChanges) {
    CCanvas canvas({2, 2}, 16);
    // GDI does not delete a bitmap that is selected into a device context, so the surface has to
    // go before the bitmap is remade.
    canvas.surface.reset();
    CDIBBitmap& bitmap = canvas.bitmap;
    bitmap.GetPixelAccess()->SetPixel({1, 1}, {255, 255, 255});
    const HBITMAP handle = bitmap.GetHandle();
    bitmap.Resize({2, 2});
    EXPECT_EQ(bitmap.GetHandle(), handle);
    EXPECT_EQ(canvas.Show(), "../.#/");
    bitmap.Clear();
    EXPECT_EQ(canvas.Show(), "../../");
    // One side of zero is enough to leave no bitmap, and the size then reads (0, 0), not (0, 7).
    // Clear has to bear that state, and the depth outlives it.
    bitmap.Resize({0, 7});
    EXPECT_EQ(bitmap.GetHandle(), nullptr);
    EXPECT_EQ(bitmap.GetSize(), C2DPoint());
    EXPECT_EQ(bitmap.CreateDrawSurface(), nullptr);
    EXPECT_EQ(bitmap.GetPixelAccess(), nullptr);
    bitmap.Clear();
    bitmap.Resize({3, 1});
    EXPECT_EQ(bitmap.GetBitsPerPixel(), 16) << "as it was made";
    bitmap.Resize({1 << 30, 1 << 30});
    EXPECT_EQ(bitmap.GetHandle(), nullptr) << "no memory for that";
}

TEST_F(Bitmaps, PixelsKeepWhatTheirDepthHolds) {
    // Sixteen bits keep the upper five of each channel here: 200 stays, 100 becomes 96 and 50
    // becomes 48.
    const struct {
        int depth;
        CColor expected;
    } cases[] = {{1, {255, 255, 255}},
                 {8, {112, 112, 112}},
                 {16, {200, 96, 48}},
                 {24, {200, 100, 50}},
                 {32, {200, 100, 50}}};
    for (const auto& [depth, expected] : cases) {
        CDIBBitmap bitmap(depth, {3, 2});
        bitmap.GetPixelAccess()->SetPixel({2, 0}, depth == 1 ? CColor(250, 250, 250) : CColor(200, 100, 50));
        for (int i = 0; i < 6; ++i)
            EXPECT_EQ(ReadBitmapPixel(bitmap, {i % 3, i / 3}), i == 2 ? expected : CColor()) << depth;
        // Where the system sees it.
        const COLORREF seen = GetPixel(bitmap.CreateDrawSurface()->GetDC(), 2, 0);
        // The system may fill the three bits that a 16-bit channel lacks, which adds up to 7.
        EXPECT_NEAR(CColor::FromColorRef(seen).GetGrey(), expected.GetGrey(), 7) << depth;
        EXPECT_EQ(ReadBitmapPixel(bitmap, {3, 0}), CColor());
        EXPECT_EQ(ReadBitmapPixel(bitmap, {0, -1}), CColor());
    }
}

TEST_F(Bitmaps, MasksMakePicturesTransparent) {
    const CCanvas base({3, 1}), mask({2, 1}, 24);
    for (int x = 0; x < 3; ++x)
        base.At(x, 0) = 0x80FF8000;
    const_cast<CDIBBitmap&>(mask.bitmap).GetPixelAccess()->SetPixel({0, 0}, {255, 255, 255});
    const_cast<CDIBBitmap&>(mask.bitmap).GetPixelAccess()->SetPixel({1, 0}, {100, 100, 100});
    const std::unique_ptr<ISharedImage> masked =
        CreateMaskedImage(*base.bitmap.CreateImage(), *mask.bitmap.CreateImage());
    const CCanvas result({3, 1});
    result->DrawWholeImage(*masked, {0, 0});
    // The mask's grey replaces the alpha 0x80 of the base, and the colour is multiplied by it.
    // Grey 100 is 0x64, so red 255 becomes 100 (0x64) and green 128 becomes 128 * 100 / 255 = 50
    // (0x32).
    EXPECT_EQ(result.At(0, 0), 0xFFFF8000);
    EXPECT_EQ(result.At(1, 0), 0x64643200u);
    EXPECT_EQ(result.At(2, 0), 0u) << "beyond the mask";

    const std::unique_ptr<ISharedBitmap> hits = CreateAlphaMaskBitmap(*masked);
    EXPECT_EQ(hits->GetBitsPerPixel(), 1);
    EXPECT_EQ(ReadBitmapPixel(*hits, {0, 0}), CColor(255, 255, 255));
    EXPECT_EQ(ReadBitmapPixel(*hits, {1, 0}), CColor());
    EXPECT_EQ(ReadBitmapPixel(*hits, {2, 0}), CColor());
}
