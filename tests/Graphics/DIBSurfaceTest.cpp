/*
 * Checks drawing on bitmaps in memory, at whole coordinates and, with smoothed edges, at
 * fractional ones. Most tests draw on a small black canvas and compare the whole picture as text,
 * a row at a time, so a stray pixel fails as surely as a missing one. For smooth drawing the alpha
 * bytes of a 32-bit canvas are compared too, since they hold the weight with which the colour was
 * blended. Clip, origin, colour and line style belong to the surface's state, and detaching the
 * context ends the drawing.
 */
#include "GraphicsTesting.h"

#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"
#include "Korvo/Graphics/Surfaces/DrawSurfaces.h"

#include <climits>
#include <cmath>

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

constexpr CColor WHITE(255, 255, 255);

// The weights that were blended into a row of a cleared 32-bit canvas: their alpha.
std::string ShowWeights(const CCanvas& canvas, int row) {
    // The weight is the top byte, so 0x09FFFFFF reads as "9 ". A space follows the last number as
    // well, which is why the expected rows end with one.
    std::string weights;
    for (int x = 0; x < canvas.bitmap.GetSize().x; ++x)
        weights += std::to_string(canvas.At(x, row) >> 24) + ' ';
    return weights;
}

} // namespace

using DIBSurface = GraphicsTest;

TEST_F(DIBSurface, DrawsLinesWithBothEndsInEveryDepth) {
    // Swapping the ends must not move a pixel, and cutting a line at the border must not shift
    // what is left of it. From INT_MIN to INT_MAX is 2^32 - 1, which overflows a difference taken
    // in int. The line from (10, 0) to (0, 10) crosses the canvas's bounds on both axes but misses
    // it: x + y is 10 along it and at most 6 on the canvas.
    const struct {
        C2DPoint from, to;
        const char* picture;
    } cases[] = {
        {{0, 0}, {3, 1}, "##.../..##./...../"},
        {{3, 1}, {0, 0}, "##.../..##./...../"},
        {{1, 2}, {1, 0}, ".#.../.#.../.#.../"},
        {{2, 1}, {2, 1}, "...../..#../...../"},
        {{0, 2}, {1, 0}, ".#.../.#.../#..../"},
        {{-2, 1}, {100, 1}, "...../#####/...../"},
        {{-10, -10}, {10, 10}, "#..../.#.../..#../"},
        {{INT_MIN, INT_MIN}, {INT_MAX, INT_MAX}, "#..../.#.../..#../"},
        {{INT_MIN, 0}, {INT_MAX, 0}, "#####/...../...../"},
        {{10, 0}, {0, 10}, "...../...../...../"},
    };
    for (const int depth : {8, 16, 24, 32}) {
        for (const auto& [from, to, picture] : cases) {
            CCanvas canvas({5, 3}, depth);
            canvas->SetColor(WHITE);
            canvas->DrawLine(from, to);
            EXPECT_EQ(canvas.Show(), picture) << depth << " bits from " << from.x << ", " << from.y;
            EXPECT_EQ(canvas.GetColor(4, 2), CColor());
        }
    }
}

TEST_F(DIBSurface, DashedLinesHaveGaps) {
    CCanvas canvas({9, 1});
    // A dashed GDI pen paints its gaps in the background colour unless the background mode is
    // transparent.
    canvas->SetTransparentTextBackground(true);
    canvas->SetColor(WHITE);
    canvas->SaveState();
    canvas->SetLineStyle(2);
    // The end at x = 9 lies just outside the canvas, so it does not matter here whether the last
    // pixel of a line is drawn.
    canvas->DrawLine(C2DPoint(0, 0), C2DPoint(9, 0));
    EXPECT_EQ(canvas.Show(), "###...###/");
    canvas->RestoreState();
    canvas->DrawLine(C2DPoint(0, 0), C2DPoint(9, 0));
    EXPECT_EQ(canvas.Show(), "#########/");
}

TEST_F(DIBSurface, OriginAndClipHoldForLinesAndPoints) {
    CCanvas canvas({6, 4});
    canvas->SetColor(WHITE);
    canvas->OffsetOrigin({2, 1});
    // The clip is given relative to the origin: x from -1 to 2 and y from 0 to 1 are columns 1 to
    // 4 and rows 1 and 2 of the canvas. So the point (-1, 1) shows at (1, 2), while (-2, 1) and
    // (0, 2) are cut off.
    canvas->IntersectClipRect({-1, 0, 4, 2});
    const C2DPoint corner[] = {{-5, 0}, {2, 0}, {2, 9}};
    canvas->DrawPolyline(corner, 3);
    canvas->DrawPolyline(corner, 1);
    const C2DPoint points[] = {{-1, 1}, {-2, 1}, {0, 2}};
    canvas->DrawPoints(points, 3);
    EXPECT_EQ(canvas.Show(), "....../.####./.#..#./....../");
    EXPECT_EQ(canvas.At(4, 1), 0xFFFFFFFF);

    // The two clips have nothing in common. An empty intersection must stop all drawing and not
    // pass for having no clip.
    canvas->IntersectClipRect({50, 50, 1, 1});
    canvas->DrawLine(C2DPoint(-50, 0), C2DPoint(50, 0));
    canvas->DrawLine(C2DFloatPoint(-50, 1), C2DFloatPoint(50, 1));
    EXPECT_EQ(canvas.Show(), "....../.####./.#..#./....../") << "an empty clip";
}

TEST_F(DIBSurface, PointsBetweenPixelsGoToThoseOpposite) {
    // A point touches a block of four pixels, and each gets the share of the one opposite. For
    // (1.25, 1) column 1 of row 2 gets a quarter, 63, and column 2 gets three quarters, 191.
    // Coordinates are rounded down: taking -0.3 to 0 instead of -1 would touch column 1.
    const struct {
        C2DFloatPoint point;
        const char *row1, *row2;
    } cases[] = {
        {{1, 1}, "9 0 0 9 ", "9 0 255 9 "},
        {{1.5f, 1.5f}, "9 63 63 9 ", "9 63 63 9 "},
        {{1.25f, 1}, "9 0 0 9 ", "9 63 191 9 "},
        {{0.5f, 1.5f}, "9 63 9 9 ", "9 63 9 9 "}, // the outermost column is spared
        {{-0.3f, 1.5f}, "9 9 9 9 ", "9 9 9 9 "},
        {{NAN, 1}, "9 9 9 9 ", "9 9 9 9 "},
        {{1, INFINITY}, "9 9 9 9 ", "9 9 9 9 "},
        {{1e30f, -1e30f}, "9 9 9 9 ", "9 9 9 9 "},
    };
    for (const auto& [point, row1, row2] : cases) {
        CCanvas canvas({4, 4});
        // The 9 marks pixels that were not written. A touched pixel has its alpha replaced by the
        // weight, even when that is 0, so the two can be told apart.
        for (int i = 0; i < 16; ++i)
            canvas.At(i % 4, i / 4) = 0x09FFFFFF;
        canvas->SetColor(WHITE);
        canvas->DrawPoints(&point, 1);
        EXPECT_EQ(ShowWeights(canvas, 1) + ShowWeights(canvas, 2), std::string(row1) + row2)
            << point.x << ", " << point.y;
        EXPECT_EQ(canvas.Show(), "####/####/####/####/") << "weight 0 keeps the colour";
    }
}

TEST_F(DIBSurface, SmoothLinesShareTheirColourBetweenNeighbours) {
    // A line is stepped along its longer axis, and at each step two neighbours across it share
    // 255: at y = 0.25 they get 192 and 63. The end pixels get half, hence 127 on a line that runs
    // exactly on a row. Infinite ends still give a line through the picture, but one NaN
    // coordinate draws nothing.
    const struct {
        const char* name;
        C2DFloatPoint from, to;
        const char* rows[3];
    } cases[] = {
        {"on pixels", {1, 1}, {4, 1}, {"0 0 0 0 0 0 ", "0 127 255 255 127 0 ", "0 0 0 0 0 0 "}},
        {"backwards", {4, 1}, {1, 1}, {"0 0 0 0 0 0 ", "0 127 255 255 127 0 ", "0 0 0 0 0 0 "}},
        {"between rows", {1, 0.25f}, {4, 0.25f}, {"0 95 192 192 95 0 ", "0 31 63 63 31 0 ", "0 0 0 0 0 0 "}},
        {"rising", {0, 0}, {4, 2}, {"127 128 0 0 0 0 ", "0 127 255 128 0 0 ", "0 0 0 127 127 0 "}},
        {"steep", {1.5f, 0}, {1.5f, 2}, {"0 63 63 0 0 0 ", "0 128 127 0 0 0 ", "0 63 63 0 0 0 "}},
        {"cut at the edge",
         {0.3f, 0},
         {10, 5},
         {"58 163 32 0 0 0 ", "0 92 223 156 16 0 ", "0 0 0 99 157 0 "}},
        {"from far away",
         {-INFINITY, 1},
         {1e35f, 1},
         {"0 0 0 0 0 0 ", "127 255 255 255 255 127 ", "0 0 0 0 0 0 "}},
        {"not a number", {1, 1}, {4, NAN}, {"0 0 0 0 0 0 ", "0 0 0 0 0 0 ", "0 0 0 0 0 0 "}},
    };
    for (const auto& [name, from, to, rows] : cases) {
        CCanvas canvas({6, 3});
        canvas->SetColor(WHITE);
        canvas->DrawLine(from, to);
        for (int row = 0; row < 3; ++row)
            EXPECT_EQ(ShowWeights(canvas, row), rows[row]) << name << ", row " << row;
    }
}

TEST_F(DIBSurface, SmoothPolylinesAreNoPalerAtTheirJoints) {
    // Segments drawn one by one would each give a joint half the colour, and two halves blended in
    // turn reach about 191, not 255. So just the two outer ends of the polyline are halved. The
    // steps from 2 to 2.3 and 2.4 fall within one pixel and must not blend it again.
    const struct {
        const char* name;
        std::vector<C2DFloatPoint> points;
        const char* rows[3];
    } cases[] = {
        {"onward",
         {{1, 1}, {2, 1}, {2.3f, 1}, {2.4f, 1}, {4, 1}},
         {"0 0 0 0 0 0 ", "0 127 255 255 127 0 ", "0 0 0 0 0 0 "}},
        {"back", {{4, 1}, {3, 1}, {1, 1}}, {"0 0 0 0 0 0 ", "0 127 255 255 127 0 ", "0 0 0 0 0 0 "}},
        {"down", {{2, -9}, {2, 1}, {2, 2}}, {"0 0 255 0 0 0 ", "0 0 255 0 0 0 ", "0 0 127 0 0 0 "}},
        {"out of the picture",
         {{1, 1}, {2, 1}, {99, 1}},
         {"0 0 0 0 0 0 ", "0 127 255 255 255 255 ", "0 0 0 0 0 0 "}},
        {"round a corner",
         {{1, 0}, {3, 0}, {3, 2}},
         {"0 127 255 255 0 0 ", "0 0 0 255 0 0 ", "0 0 0 127 0 0 "}},
    };
    for (const auto& [name, points, rows] : cases) {
        CCanvas canvas({6, 3});
        canvas->SetColor(WHITE);
        canvas->DrawPolyline(points.data(), static_cast<int>(points.size()));
        for (int row = 0; row < 3; ++row)
            EXPECT_EQ(ShowWeights(canvas, row), rows[row]) << name << ", row " << row;
    }
}

// Whatever the coordinates are: pixels outside the clip stay, and the sanitizer sees those outside the
// bitmap.
TEST_F(DIBSurface, SmoothDrawingStaysInsideTheClip) {
    // 3e9 is beyond the range of int, where converting a float is undefined, while 1e9 still fits.
    // The small values lie on and beside the edges of the clip at 2 and 6 and of the bitmap at 0
    // and 8. With 21 values this makes 194481 lines in each depth.
    const float values[] = {NAN,  INFINITY, -INFINITY, 1e38f,   -1e38f, 3e9f,   -3e9f,
                            1e9f, -1e9f,    -0.5f,     -0.001f, 0.25f,  1.999f, 2,
                            2.5f, 4.999f,   5.5f,      6.5f,    7,      7.75f,  8.001f};
    for (const int depth : {8, 16, 24, 32}) {
        CCanvas canvas({8, 8}, depth);
        canvas->SetColor(WHITE);
        canvas->IntersectClipRect({2, 2, 4, 4});
        for (const float x1 : values) {
            for (const float y1 : values) {
                canvas->DrawPoint(C2DFloatPoint(x1, y1));
                for (const float x2 : values) {
                    for (const float y2 : values)
                        canvas->DrawLine(C2DFloatPoint(x1, y1), C2DFloatPoint(x2, y2));
                }
            }
        }
        // The inside has to be filled completely, so a surface that drew nothing would fail too.
        EXPECT_EQ(canvas.Show(), "......../......../..####../..####../..####../..####../......../......../");
    }
}

// As when two meters repaint and a curve runs through both.
TEST_F(DIBSurface, LinesStayInsideAClipOfSeveralRectangles) {
    CCanvas canvas({8, 3}, 32);
    const CSimple2DRegion left({1, 0, 2, 3}), right({5, 0, 2, 3});
    CombineRgn(left.GetHandle(), left.GetHandle(), right.GetHandle(), RGN_OR);
    // The region goes straight to the context, past the surface's own clip calls, so the surface
    // must take the clip from the context. Its bounding box, columns 1 to 6, is not enough:
    // columns 3 and 4 would be painted.
    ExtSelectClipRgn(canvas->GetDC(), left.GetHandle(), RGN_COPY);
    canvas->SetColor(WHITE);
    canvas->DrawLine(C2DPoint(0, 0), C2DPoint(7, 0));
    canvas->DrawLine(C2DFloatPoint(0, 2), C2DFloatPoint(7, 2));
    EXPECT_EQ(canvas.Show(), ".##..##./......../.##..##./");
}

TEST_F(DIBSurface, BlendsInEveryDepth) {
    const struct {
        int depth;
        CColor expected; // a quarter of the way from (100, 200, 40) to (200, 0, 80)
    } cases[] = {{8, {119, 119, 119}}, {16, {120, 144, 48}}, {24, {124, 150, 49}}, {32, {124, 150, 49}}};
    for (const auto& [depth, expected] : cases) {
        CCanvas canvas({4, 4}, depth);
        canvas.bitmap.GetPixelAccess()->SetPixel({2, 2}, {100, 200, 40});
        canvas->SetColor({200, 0, 80});
        // Halfway between four pixels each gets the weight 63. Red goes from 100 to 100 + 100 * 63
        // / 255 = 124, green from 200 down to 150 and blue from 40 to 49. Sixteen bits then keep
        // multiples of 8: 120, 144 and 48.
        canvas->DrawPoint(C2DFloatPoint(1.5f, 1.5f));
        EXPECT_EQ(canvas.GetColor(2, 2), expected) << depth;
    }
}

TEST_F(DIBSurface, RestoresItsColourAndEndsWithItsContext) {
    CCanvas canvas({3, 1});
    canvas->SetColor({0, 255, 0});
    canvas->SaveState();
    canvas->SetColor({255, 0, 0});
    // The colour that the surface blends with has to come back along with the context's own state.
    canvas->RestoreState();
    canvas->DrawPoint(C2DPoint(0, 0));
    EXPECT_EQ(canvas.GetColor(0, 0), CColor(0, 255, 0));

    IAdaptedDrawSurface& adapted = dynamic_cast<IAdaptedDrawSurface&>(*canvas.surface);
    // From here on the caller owns the context and must delete it. The bitmap stays selected in
    // it, but the surface may no longer draw, not even where it writes pixels without the system.
    const HDC dc = adapted.DetachDC();
    adapted.DrawPoint(C2DPoint(1, 0));
    adapted.DrawLine(C2DFloatPoint(0, 0), C2DFloatPoint(3, 0));
    EXPECT_EQ(canvas.Show(), "#../");
    EXPECT_EQ(GetPixel(dc, 0, 0), RGB(0, 255, 0)) << "the context is still good";
    DeleteDC(dc);
}

TEST_F(DIBSurface, BitmapsOfOtherDepthsDrawWithTheSystem) {
    CCanvas canvas({4, 1}, 1);
    canvas->SetBackgroundColor(WHITE);
    canvas->FillRectangle({1, 0, 2, 1});
    EXPECT_EQ(canvas.Show(), ".##./");
    EXPECT_EQ(canvas->GetBitmap()->GetBitsPerPixel(), 1);
    // A new memory context holds a monochrome bitmap of one pixel, which is no DIB section. The
    // refusal must leave the context usable, because the next call makes a general surface on it.
    const HDC dc = CreateCompatibleDC(nullptr);
    EXPECT_EQ(CreateDIBDrawSurface(dc), nullptr) << "no bitmap in memory";
    EXPECT_EQ(CreateDrawSurface(dc)->GetBitmap(), nullptr);
    EXPECT_EQ(CreateDrawSurface(nullptr), nullptr);
}
