/*
 * Draws short texts on small bitmaps and reads the pixels back, so that drawing and measuring are
 * held to results that can be counted. The comparing tests send the same calls to two canvases and
 * want the same pixels, or an alpha that matches the coverage. Colours, font, origin and clip are
 * state of the surface, so they are set before the text they are meant for. Some tests also count
 * the ink, because two blank canvases would agree as well.
 */
#include "GraphicsTesting.h"

#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"
#include "Korvo/Graphics/Surfaces/TextMeasuring.h"

#include <algorithm>

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

// The angle is in degrees: at 90 the width and height of a text change places, as IsMeasured
// checks.
CSharedFont MakeFont(int height, float angle = 0) {
    CFontDescription description;
    description.SetFaceName("Arial");
    description.SetHeight(height);
    description.SetAngle(angle);
    return CSharedFont(description, CFontManager::GetInstance());
}

} // namespace

using Text = GraphicsTest;

// On 32 bits text takes another way, since the system clears the alpha of what it writes on.
TEST_F(Text, LooksTheSameWithAndWithoutAlpha) {
    const C2DRectangle all(0, 0, 120, 90);
    struct SCase {
        const char* name;
        float angle = 0;
        C2DPoint origin;
        // Counts from the moved origin: {30, 20} with {-10, 5} starts the text at (20, 25).
        C2DPoint place = {10, 5};
        C2DRectangle clip = {0, 0, 120, 90};
        bool hasBackground = false;
        bool hasHole = false; // in the clip
    };
    std::vector<SCase> cases = {{"plain", 0, {}},
                                {"moved", 0, {30, 20}, {-10, 5}},
                                {"cut by the clip", 0, {5, 5}, {10, 5}, {20, 8, 10, 7}},
                                {"reaching out", 0, {0, 0}, {-15, -4}},
                                {"outside", 0, {0, 0}, {500, 500}},
                                {"with a background", 0, {3, 2}, {20, 30}, {0, 0, 60, 40}, true},
                                {"around a hole", 0, {4, 3}, {20, 30}, {0, 0, 100, 80}, false, true}};
    // Gives 23 angles, from 15 to 345. Origin and place add up to (60, 45), the middle of the
    // canvas, which leaves room in every direction.
    for (float angle = 15; angle < 360; angle += 15)
        cases.push_back({"tilted", angle, {10, 0}, {50, 45}});

    for (const SCase& test : cases) {
        const CCanvas withAlpha(all.GetSize(), 32), without(all.GetSize(), 24);
        for (IDrawSurface* surface : {withAlpha.surface.get(), without.surface.get()}) {
            // Filled before the origin moves and the clip shrinks. Otherwise the pixels outside
            // the clip would keep another colour and be counted as written.
            surface->SetBackgroundColor({200, 120, 60});
            surface->FillRectangle(all);
            surface->OffsetOrigin(test.origin);
            surface->IntersectClipRect(test.clip);
            if (test.hasHole) {
                const CSimple2DRegion clip({0, 0, 100, 80}), hole({34, 35, 15, 6});
                // SelectClipRgn works in device pixels, which the moved origin doesn't shift, and
                // replaces the clip set before. The hole covers x 34 to 48 and y 35 to 40, while
                // the text starts at (24, 33), so the hole lies in its way. The system keeps a
                // copy of the region, so both may go at the end of this block.
                CombineRgn(clip.GetHandle(), clip.GetHandle(), hole.GetHandle(), RGN_DIFF);
                SelectClipRgn(surface->GetDC(), clip.GetHandle());
            }
            surface->SetColor({10, 40, 250});
            surface->SetBackgroundColor({0, 255, 0});
            surface->SetTransparentTextBackground(!test.hasBackground);
            surface->SetFont(MakeFont(-16, test.angle));
            surface->DrawText("Gain /f", test.place);
        }
        int written = 0;
        for (int y = 0; y < all.height; ++y) {
            for (int x = 0; x < all.width; ++x) {
                ASSERT_EQ(withAlpha.GetColor(x, y), without.GetColor(x, y))
                    << test.name << ' ' << test.angle << ": " << x << ", " << y;
                ASSERT_EQ(withAlpha.At(x, y) >> 24, 255u);
                written += withAlpha.GetColor(x, y) != CColor(200, 120, 60);
            }
        }
        // The case at x 500 must write nothing; the one at -15 must still show a part of its text.
        EXPECT_EQ(written > 0, test.place.x < 500) << test.name;
    }
}

TEST_F(Text, CoversTransparentSurfacesAsFarAsItIsDrawn) {
    // White text on black makes the red of a 24 bit pixel the coverage of the letters there, from
    // 0 to 255. The alpha of the other canvas is held against it.
    const CCanvas coverage({60, 20}, 24), canvas({60, 20});
    coverage->SetColor({255, 255, 255});
    canvas->SetColor({200, 100, 0});
    for (IDrawSurface* surface : {coverage.surface.get(), canvas.surface.get()}) {
        surface->SetTransparentTextBackground(true);
        surface->SetFont(MakeFont(-16));
        surface->DrawText("Mix", {4, 1});
    }
    int solid = 0;
    for (int y = 0; y < 20; ++y) {
        for (int x = 0; x < 60; ++x) {
            const uint32_t pixel = canvas.At(x, y), alpha = pixel >> 24;
            ASSERT_EQ(alpha, coverage.GetColor(x, y).red) << x << ", " << y;
            // Colours are stored multiplied by their alpha: with an alpha of 128 the red of 200
            // becomes 128 * 200 / 255 = 100.
            ASSERT_NEAR(pixel >> 16 & 255, alpha * 200 / 255, 1);
            solid += alpha == 255;
        }
    }
    EXPECT_GT(solid, 5);
}

TEST_F(Text, InARectangleIsAlignedAndStaysInside) {
    // Where the ink lies: first and last column and row.
    const auto getInk = [](const CCanvas& canvas) {
        const C2DPoint size = canvas.bitmap.GetSize();
        C2DPoint first = size, last;
        for (int y = 0; y < size.y; ++y) {
            for (int x = 0; x < size.x; ++x) {
                // Faint pixels at the smoothed edges don't count as ink.
                if (canvas.GetColor(x, y).red < 100) continue;
                first = {std::min(first.x, x), std::min(first.y, y)};
                last = {std::max(last.x, x), std::max(last.y, y)};
            }
        }
        return C2DRectangle::FromCorners(first, last);
    };
    for (const int depth : {24, 32}) {
        // One number serves both directions: 0 is left and top, 1 the middle, 2 right and bottom.
        // For 90x60 pixels the middle is (45, 30).
        for (int align = 0; align < 3; ++align) {
            const CCanvas canvas({90, 60}, depth);
            canvas->SetColor({255, 255, 255});
            canvas->SetTransparentTextBackground(true);
            canvas->SetFont(MakeFont(-12));
            canvas->DrawTextInRect("HHH", {0, 0, 90, 60},
                                   {CTextFormat::SingleLine, Align::EVAlign(align), Align::EHAlign(align)});
            const C2DRectangle ink = getInk(canvas);
            EXPECT_NEAR(ink.x + ink.width / 2, align == 0 ? 13 : align == 1 ? 45 : 77, 2) << align;
            EXPECT_NEAR(ink.y + ink.height / 2, align == 0 ? 7 : align == 1 ? 30 : 52, 2) << align;
        }
        for (float angle = 20; angle < 360; angle += 20) {
            const CCanvas canvas({120, 120}, depth);
            canvas->SetColor({255, 255, 255});
            canvas->SetTransparentTextBackground(true);
            canvas->SetFont(MakeFont(-14, angle));
            // Asked with the tilted font, so this is the room the turned text needs.
            const C2DPoint extent = canvas->GetTextExtent("Release");
            canvas->DrawTextInRect("Release", {30, 30, extent.x, extent.y}, {});
            const C2DRectangle ink = getInk(canvas);
            // The intersection equals the ink only if no ink lies outside. The rectangle is let
            // out by one pixel on each side.
            EXPECT_EQ(C2DRectangle::Intersect(ink, {29, 29, extent.x + 2, extent.y + 2}), ink) << angle;
            EXPECT_GT(ink.width + ink.height, 50) << angle << ": all of it shows";
        }
    }
}

// Names come from people: "&" is a letter like any other.
TEST_F(Text, LooksTheSameInARectangle) {
    const CCanvas plain({120, 20}), inRectangle({120, 20});
    for (const CCanvas* canvas : {&plain, &inRectangle}) {
        (*canvas)->SetColor({255, 255, 255});
        (*canvas)->SetTransparentTextBackground(true);
        (*canvas)->SetFont(MakeFont(-14));
    }
    // The DrawText of Windows takes "&" as a mark for underlining unless told otherwise, which
    // would change both the pixels and the width.
    const char* text = "Kick & Snare &1";
    plain->DrawText(text, {});
    inRectangle->DrawTextInRect(text, {0, 0, 120, 20}, {CTextFormat::SingleLine});
    for (int y = 0; y < 20; ++y)
        for (int x = 0; x < 120; ++x)
            ASSERT_EQ(inRectangle.At(x, y), plain.At(x, y)) << x << ", " << y;
    const CSharedFont font = MakeFont(-14);
    EXPECT_EQ(MeasureText(text, {}, 0, &font), MeasureText(text, {CTextFormat::SingleLine}, 0, &font));
}

TEST_F(Text, IsMeasured) {
    const CSharedFont font = MakeFont(-14), upright = MakeFont(-14, 90);
    const CTextFormat lines, single = {CTextFormat::SingleLine}, words = {CTextFormat::WordBreak};
    const char* text = "some words of a long text";
    // A limit of 10 doesn't narrow a single line.
    const C2DPoint extent = MeasureText(text, single, 10, &font);
    EXPECT_GT(extent.x, 100);
    EXPECT_EQ(MeasureText(text, lines, 0, &font), extent);
    const C2DPoint broken = MeasureText(text, words, 80, &font);
    EXPECT_LE(broken.x, 80);
    // Rounds up to whole lines: an extent of 150 would give 229 / 80 = 2. Words that wrap early
    // can need one line more, so another text, font or width may break this equality.
    EXPECT_EQ(broken.y, extent.y * ((extent.x + 79) / 80));
    EXPECT_EQ(MeasureText(text, words, 80, &upright), C2DPoint(extent.y, extent.x))
        << "tilted texts stay whole";
    EXPECT_EQ(MeasureText(nullptr, lines, 0, &font), C2DPoint());
    // Without text no font is needed.
    EXPECT_EQ(MeasureText(nullptr, single, 0, nullptr), C2DPoint());
    EXPECT_EQ(MeasureText("", single, 0, nullptr), C2DPoint());
}
