/*
 * Checks the surface that draws through GDI calls, on a device-dependent bitmap whose pixels
 * cannot be reached directly. The fixture pairs an 8 by 4 offscreen with its surface, and Show
 * reads the result back as text. Smooth drawing is compared with that on a bitmap in memory and
 * has to match it pixel for pixel. Other tests cover nested states, contexts that are handed in
 * and given back, copying and blending of pictures, and regions.
 */
#include "GraphicsTesting.h"

#include "Korvo/Graphics/Surfaces/CDDBOffscreen.h"
#include "Korvo/Graphics/Surfaces/CDrawSurface.h"
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"
#include "Korvo/Graphics/Surfaces/DrawSurfaces.h"

#include <cmath>

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

constexpr CColor RED(255, 0, 0), GREEN(0, 255, 0), WHITE(255, 255, 255);

// Draws with the system's calls alone, as on a window.
class DrawSurface : public GraphicsTest {
protected:
    // GetPixel returns CLR_INVALID outside the context's clip region, so a clip has to be undone
    // before the whole picture is read.
    std::string Show(int width, int height) {
        std::string picture;
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                const CColor color = CColor::FromColorRef(GetPixel(surface->GetDC(), x, y));
                picture += color == CColor() ? '.' : color == RED ? 'r' : color == GREEN ? 'g' : '?';
            }
            picture += '/';
        }
        return picture;
    }

    // The surface is declared after the offscreen and so is destroyed before it, which frees the
    // bitmap from the context in time.
    CDDBOffscreen offscreen{{8, 4}};
    std::unique_ptr<IDrawSurface> surface = offscreen.CreateDrawSurface();
};

} // namespace

TEST_F(DrawSurface, DrawsWithTheSystem) {
    surface->FillRectangle({0, 0, 8, 4});
    EXPECT_EQ(Show(8, 1), "......../") << "no background colour yet";
    surface->SetBackgroundColor(GREEN);
    surface->FillRectangle({6, 0, 5, 2});
    surface->SetColor(RED);
    surface->DrawLine(C2DPoint(0, 0), C2DPoint(3, 0)); // without its end
    surface->DrawPoint(C2DPoint(4, 0));
    surface->DrawRectangle({0, 1, 4, 3});
    const C2DPoint points[] = {{5, 3}, {7, 3}};
    surface->DrawPoints(points, 2);
    // GDI leaves out the last pixel of a line, unlike drawing on bitmaps in memory. Here (5, 1),
    // (5, 2) and (6, 2) are painted and (7, 2) is not; the corner is there because the second
    // segment starts on it.
    const C2DPoint corner[] = {{5, 1}, {5, 2}, {7, 2}};
    surface->DrawPolyline(corner, 3);
    EXPECT_EQ(Show(8, 4), "rrr.r.gg/rrrr.rgg/r..r.rr./rrrr.r.r/");
    EXPECT_EQ(surface->GetBitmap(), nullptr);
}

// The same curves on a bitmap in memory, where they are drawn without the system.
TEST_F(DrawSurface, SmoothDrawingLooksTheSameEverywhere) {
    const C2DPoint size(40, 30);
    CDDBOffscreen other(size);
    const std::unique_ptr<IDrawSurface> plain = other.CreateDrawSurface();
    // With 24 bits each channel keeps its full 8 bits, so the colours can be compared exactly.
    const CCanvas canvas(size, 24);
    for (IDrawSurface* target : {plain.get(), canvas.surface.get()}) {
        target->SetBackgroundColor({20, 90, 160});
        target->FillRectangle({0, 0, 25, 30});
        target->SaveState();
        target->OffsetOrigin({20, 15});
        // Relative to the origin (20, 15) this is columns 2 to 37 and rows 2 to 27. The lines, 30
        // long, run out of it in many directions, and the fill ends at column 25, so they cross
        // two backgrounds.
        target->IntersectClipRect({-18, -13, 36, 26});
        target->SetColor({250, 130, 10});
        for (int i = 0; i < 12; ++i) {
            const float angle = static_cast<float>(i) * 0.55f;
            target->DrawLine(C2DFloatPoint(0.3f, -0.4f),
                             C2DFloatPoint(30 * std::cos(angle), 30 * std::sin(angle)));
            target->DrawPoint(C2DFloatPoint(7 * std::sin(angle), 9 * std::cos(angle)));
        }
        // Without this, the pixels outside the clip could not be read below.
        target->RestoreState();
    }
    for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x)
            ASSERT_EQ(CColor::FromColorRef(GetPixel(plain->GetDC(), x, y)), canvas.GetColor(x, y))
                << x << ", " << y;
    }
}

TEST_F(DrawSurface, SavesAndRestoresNestedStates) {
    // A restore without a matching save changes nothing, here and in the loop further down.
    surface->RestoreState(); // without a save
    surface->SetColor(RED);
    surface->SaveState();
    surface->OffsetOrigin({2, 1});
    surface->IntersectClipRect({0, 0, 3, 2});
    surface->SetLineStyle(2);
    surface->SetColor(GREEN);
    surface->SaveState();
    surface->OffsetOrigin({1, 1});
    surface->SetColor(WHITE);
    surface->RestoreState();
    // The inner save had moved the origin on to (3, 2). One restore takes back just the innermost
    // level, so the point below is green and lands on (2, 1).
    EXPECT_EQ(surface->GetOrigin(), C2DPoint(2, 1));
    EXPECT_EQ(surface->GetClipRect(), C2DRectangle(0, 0, 3, 2));
    surface->DrawPoint(C2DPoint(0, 0));
    surface->RestoreState();
    for (int i = 0; i < 3; ++i)
        surface->RestoreState();
    EXPECT_EQ(surface->GetOrigin(), C2DPoint());
    EXPECT_EQ(surface->GetClipRect(), C2DRectangle(0, 0, 8, 4));
    surface->DrawPoint(C2DPoint(0, 0));
    surface->SetColor(GREEN); // not dotted any more
    surface->DrawLine(C2DPoint(0, 2), C2DPoint(8, 2));
    EXPECT_EQ(Show(8, 4), "r......./..g...../gggggggg/......../");
}

TEST_F(DrawSurface, GivesContextsBackAsTheyWere) {
    const HDC dc = CreateCompatibleDC(nullptr);
    const HGDIOBJ pen = GetCurrentObject(dc, OBJ_PEN);
    {
        CDrawSurface adapted(dc);
        adapted.SetColor(CColor());
        EXPECT_EQ(GetCurrentObject(dc, OBJ_PEN), pen) << "it has that colour already";
        adapted.SetColor(RED);
        EXPECT_NE(GetCurrentObject(dc, OBJ_PEN), pen);
        // Detaching puts the first pen back and gives up the context. The surface must neither
        // draw on it afterwards nor delete it when destroyed: DeleteDC succeeds below because the
        // context still exists.
        EXPECT_EQ(adapted.DetachDC(), dc);
        EXPECT_EQ(adapted.GetClipRect(), C2DRectangle());
        adapted.SetColor(GREEN); // nothing to draw on
        adapted.DrawLine(C2DPoint(0, 0), C2DPoint(5, 5));
        adapted.DrawLine(C2DFloatPoint(0, 0), C2DFloatPoint(5, 5));
        adapted.DrawText("text", {0, 0});
        EXPECT_EQ(adapted.GetTextExtentInRect("text", {}, 50), C2DPoint());
    }
    EXPECT_EQ(GetCurrentObject(dc, OBJ_PEN), pen);
    EXPECT_TRUE(DeleteDC(dc));

    WNDCLASSA windowClass = {};
    windowClass.lpfnWndProc = DefWindowProcA;
    windowClass.lpszClassName = "Drawing";
    RegisterClassA(&windowClass);
    const HWND window =
        CreateWindowExA(0, "Drawing", "", WS_POPUP, 0, 0, 10, 10, nullptr, nullptr, nullptr, nullptr);
    // Counted before GetDC, so that the window's context is included along with the pen and brush
    // made for the colours.
    const size_t handles = GdiHandles::Count();
    std::unique_ptr<IAdaptedDrawSurface> onWindow = CreateDrawSurface(GetDC(window));
    EXPECT_EQ(onWindow->GetBitmap(), nullptr);
    onWindow->SetColor(RED);
    onWindow->SetBackgroundColor(RED);
    onWindow.reset();
    EXPECT_EQ(GdiHandles::Count(), handles);
    // A window class cannot be unregistered while a window of it exists.
    DestroyWindow(window);
    UnregisterClassA("Drawing", nullptr);
}

TEST_F(DrawSurface, CopiesBlendsAndStretchesPictures) {
    CCanvas source({2, 2});
    source.At(0, 0) = 0xFFFF0000;
    source.At(1, 0) = 0x80008000; // half transparent green, premultiplied
    source.At(0, 1) = 0xFF00FF00;
    const std::unique_ptr<ISharedImage> image = source.bitmap.CreateImage();

    CCanvas target({6, 2});
    const auto fill = [&target] {
        target->SetBackgroundColor({0, 0, 255});
        target->FillRectangle({0, 0, 6, 2});
    };
    fill();
    // A plain copy takes over the alpha byte and transparent pixels as they are: the source's
    // empty pixel (1, 1) wipes out the blue at (2, 1).
    target->DrawImage(*image, {1, 0}, {0, 0}, {1, 1});
    target->DrawWholeImage(*image, {1, 0});
    EXPECT_EQ(target.At(0, 0), 0x80008000);
    EXPECT_EQ(target.At(1, 0), 0xFFFF0000);
    EXPECT_EQ(target.At(2, 1), 0u);

    fill();
    target->AlphaBlendWholeImage(*image, {0, 0}, 255);
    EXPECT_EQ(target.GetColor(0, 0), RED);
    // The source is premultiplied, so its green 128 is added as it is, and the blue beneath keeps
    // 255 * (255 - 128) / 255 = 127.
    EXPECT_EQ(target.GetColor(1, 0), CColor(0, 128, 127));
    EXPECT_EQ(target.GetColor(1, 1), CColor(0, 0, 255));
    // What reaches beyond the source leaves the target alone.
    target->AlphaBlendBitmap(source.bitmap, {-1, 0}, {3, 0}, {5, 5}, 255);
    // The copied area starts at source column -1, which falls on target column 3. Source column 0
    // therefore lands on column 4, and cutting the area must not shift it.
    EXPECT_EQ(target.GetColor(3, 0), CColor(0, 0, 255));
    EXPECT_EQ(target.GetColor(4, 0), RED);
    EXPECT_EQ(target.GetColor(4, 1), GREEN);

    fill();
    // The one column taken from the source is widened to four. Column 4 keeps the blue of the
    // fill, whose alpha is 255.
    target->StretchBitmap(source.bitmap, {0, 0, 1, 2}, {0, 0, 4, 2});
    EXPECT_EQ(target.At(3, 0), 0xFFFF0000);
    EXPECT_EQ(target.At(3, 1), 0xFF00FF00);
    EXPECT_EQ(target.At(4, 1), 0xFF0000FF);

    surface->CopyFromSurface(*target.surface, {3, 0}, {1, 1}, {1, 2});
    EXPECT_EQ(Show(3, 4), ".../.r./.g./.../");
}

TEST_F(DrawSurface, OffscreensOfNoSizeHaveNoSurface) {
    // A single side of zero gives no bitmap, and the height 10 is not kept either.
    const CDDBOffscreen empty({0, 10}, surface.get());
    EXPECT_EQ(empty.GetHandle(), nullptr);
    EXPECT_EQ(empty.GetSize(), C2DPoint());
    EXPECT_EQ(empty.CreateDrawSurface(), nullptr);
    EXPECT_EQ(CDDBOffscreen({3, 10}, surface.get()).GetSize(), C2DPoint(3, 10));
}

TEST_F(DrawSurface, RegionsAreCutMovedAndCopied) {
    CSimple2DRegion region({10, 20, 30, 40});
    const std::unique_ptr<ISimple2DRegion> clone(region.Clone());
    clone->Offset({-10, -20});
    // Rectangles are position and size. The moved clone spans x 0 to 30 and y 0 to 40, so the cut
    // leaves x 5 to 30 and y 5 to 15, which is 25 by 10. The original must not follow.
    clone->IntersectRectangle({5, 5, 100, 10});
    EXPECT_EQ(clone->GetBoundingBox(), C2DRectangle(5, 5, 25, 10));
    EXPECT_EQ(region.GetIntersectionBox({0, 0, 20, 30}), C2DRectangle(10, 20, 10, 10));
    EXPECT_EQ(region.GetBoundingBox(), C2DRectangle(10, 20, 30, 40));
    clone->IntersectRectangle({200, 0, 5, 5});
    EXPECT_TRUE(clone->IsEmpty());
    EXPECT_TRUE(CSimple2DRegion({0, 0, 0, 10}).IsEmpty());
    EXPECT_FALSE(IsRegionEmpty(region.GetHandle()));
    EXPECT_TRUE(IsRegionEmpty(nullptr));
}
