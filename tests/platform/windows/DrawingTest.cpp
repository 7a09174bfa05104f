/*
 * Draws with GDI calls into small bitmaps, and once into a window's part of a screen picture, and
 * checks the pixels that come out. For a bitmap, Show() gives one letter per pixel and a slash
 * after each row, so that an expected picture can be read as text. The tables of cases pair a
 * drawing with such a text, and their loops repeat it for each bit depth or background mode. A pen
 * has to be in the device context before lines are drawn, and leaves it again before the bitmap
 * goes.
 */
#include "gdihandles.h"
#include "TestBitmap.h"
#include "windowdc.h"

#include <gtest/gtest.h>

#include <functional>
#include <limits>

namespace {

constexpr COLORREF RED = RGB(255, 0, 0), GREEN = RGB(0, 255, 0), WHITE = RGB(255, 255, 255);

// Selects a pen for as long as it lives.
struct SelectedPen {
    SelectedPen(HDC dc, COLORREF colour, UINT style = PS_SOLID) : dc(dc) {
        const LOGPEN description = {style, {1, 0}, colour};
        // SelectObject hands back the pen that was there before, which the destructor needs.
        previous = SelectObject(dc, CreatePenIndirect(&description));
    }
    // GDI objects mustn't be deleted while they are selected. Putting the previous pen back
    // returns our own, which is then free to be deleted.
    ~SelectedPen() { DeleteObject(SelectObject(dc, previous)); }
    const HDC dc;
    HGDIOBJ previous;
};

void FillArea(HDC dc, const RECT& area, COLORREF colour) {
    const HBRUSH brush = CreateSolidBrush(colour);
    // FillRect also succeeds for an empty area, so this holds for the cases that paint nothing.
    EXPECT_TRUE(FillRect(dc, &area, brush));
    DeleteObject(brush);
}

} // namespace

TEST(Drawing, CoversExactPixels) {
    const struct {
        const char* name;
        std::function<void(HDC)> draw;
        const char* expected;
    } cases[] = {
        {"a line leaves out its last pixel",
         [](HDC dc) {
             // The first line covers x = 1 to 3. The pixel at (4, 1) comes from the second line,
             // which starts there and covers y = 1 and 2 but not 3.
             MoveToEx(dc, 1, 1, nullptr);
             LineTo(dc, 4, 1);
             LineTo(dc, 4, 3);
         },
         "....../.rrrr./....r./....../"},
        {"backwards too",
         [](HDC dc) {
             const POINT points[] = {{4, 2}, {1, 2}, {1, 0}};
             Polyline(dc, points, 3);
         },
         "....../.r..../.rrrr./....../"},
        {"a slope takes the upper pixel of two equal ones, from either side",
         [](HDC dc) {
             // At x = 1 the line is at y = 0.5 and at x = 3 at 1.5, and row 0 and row 1 are taken.
             // The line drawn the other way has the same ties at x = 4 and x = 2 and also goes up,
             // so direction makes no difference.
             MoveToEx(dc, 0, 0, nullptr);
             LineTo(dc, 4, 2);
             MoveToEx(dc, 5, 3, nullptr);
             LineTo(dc, 1, 1);
         },
         "rr..../..rr../...rr./.....r/"},
        {"one pixel",
         [](HDC dc) {
             MoveToEx(dc, 2, 1, nullptr);
             LineTo(dc, 2, 2);
             Rectangle(dc, 5, 3, 6, 4);
         },
         "....../..r.../....../.....r/"},
        {"a rectangle without filling",
         [](HDC dc) {
             SelectObject(dc, GetStockObject(NULL_BRUSH));
             // The right and bottom edges are left out, so the border runs through columns 1 to 4
             // and rows 0 to 3.
             Rectangle(dc, 1, 0, 5, 4);
         },
         ".rrrr./.r..r./.r..r./.rrrr./"},
        {"a filled rectangle, with the corners swapped and the origin moved",
         [](HDC dc) {
             OffsetViewportOrgEx(dc, 1, 1, nullptr);
             // Sorted, the corners are (0, 0) and (4, 3). Moved by one, they cover columns 1 to 4
             // and rows 1 to 3, with white from the default brush inside.
             Rectangle(dc, 4, 3, 0, 0);
         },
         "....../.rrrr./.rwwr./.rrrr./"},
        {"a fill within the clip",
         [](HDC dc) {
             // The clip leaves columns from 2 and rows 1 and 2, and the fill ends before column 4,
             // so four pixels remain.
             IntersectClipRect(dc, 2, 1, 99, 3);
             FillArea(dc, {-5, -5, 4, 99}, GREEN);
         },
         "....../..gg../..gg../....../"},
        {"nothing without a brush, or for an empty rectangle",
         [](HDC dc) {
             const RECT all = {0, 0, 6, 4};
             // A missing brush is a failure, whereas the stock null brush is a success that paints
             // nothing.
             EXPECT_FALSE(FillRect(dc, &all, nullptr));
             EXPECT_TRUE(FillRect(dc, &all, static_cast<HBRUSH>(GetStockObject(NULL_BRUSH))));
             // Left is greater than right here. FillRect takes that as empty and doesn't swap the
             // sides as Rectangle does.
             FillArea(dc, {4, 0, 2, 4}, GREEN);
         },
         "....../....../....../....../"},
        {"lines that begin and end far outside",
         [](HDC dc) {
             // Along this line y is x - 1, so it must pass through (1, 0), (2, 1), (3, 2) and (4,
             // 3) exactly, however far away its ends are.
             MoveToEx(dc, -100000000, -100000001, nullptr);
             LineTo(dc, 100000000, 99999999);
             // The width of this line is 4294967294, more than a signed 32-bit number holds. No
             // pixel of it is expected.
             MoveToEx(dc, -2147483647, 3, nullptr);
             LineTo(dc, 2147483647, -2147483647); // beyond what can be drawn
         },
         ".r..../..r.../...r../....r./"},
    };
    for (const int depth : {24, 32}) {
        for (const auto& c : cases) {
            const TestBitmap bitmap(6, 4, depth);
            {
                const SelectedPen pen(bitmap.dc, RED);
                SaveDC(bitmap.dc);
                c.draw(bitmap.dc);
                // Goes back to the first saved state, which undoes brushes, clips and origins that
                // a case has set. The pen was selected before SaveDC, so it is still there for its
                // destructor to take out.
                RestoreDC(bitmap.dc, 1);
            }
            EXPECT_EQ(c.expected, bitmap.Show()) << c.name << ", " << depth << " bits";
        }
    }
}

TEST(Drawing, ClippedLinesCoverTheSamePixels) {
    // Several points lie outside the 40 by 30 bitmap, so lines enter and leave it on different
    // sides.
    const POINT points[] = {{-7, 3}, {45, 31}, {12, -9}, {3, 40}, {39, 17}, {-5, 22}};
    TestBitmap whole(40, 30), pieces(40, 30);
    const auto draw = [&points](HDC dc) {
        // A new pen for each call, and the whole polyline each time: both the slope and the dots
        // have to be reckoned from the true start of the lines, not from where the clip lets them
        // in.
        const SelectedPen pen(dc, RED, PS_DOT);
        SetBkColor(dc, GREEN);
        Polyline(dc, points, 6);
    };
    draw(whole.dc);
    for (int y = 0; y < 30; y += 7) {
        for (int x = 0; x < 40; x += 11) {
            SaveDC(pieces.dc);
            // The tiles are 11 by 7 and overlap nowhere. The last ones reach to 44 and 35, past
            // the bitmap's edges.
            IntersectClipRect(pieces.dc, x, y, x + 11, y + 7);
            draw(pieces.dc);
            RestoreDC(pieces.dc, 1);
        }
    }
    EXPECT_EQ(whole.Show(), pieces.Show());
    // Two empty pictures would be equal too.
    EXPECT_NE(std::string::npos, whole.Show().find('r'));
}

TEST(Drawing, DashesLeaveGapsOnlyWhenTransparent) {
    const struct {
        UINT style;
        const char* expected;
    } cases[] = {
        {PS_SOLID, "rrrrrrrrrrrrrrrrrrrrrrrrrrrrrr/"},      {PS_DASH, "rrrrrrrrrrrrrrrrrr......rrrrrr/"},
        {PS_DOT, "rrr...rrr...rrr...rrr...rrr.../"},        {PS_DASHDOT, "rrrrrrrrr......rrr......rrrrrr/"},
        {PS_DASHDOTDOT, "rrrrrrrrr...rrr...rrr...rrrrrr/"},
    };
    for (const auto& c : cases) {
        for (const int mode : {TRANSPARENT, OPAQUE}) {
            std::string expected = c.expected;
            const TestBitmap bitmap(30, 1);
            const SelectedPen pen(bitmap.dc, RED, c.style);
            SetBkMode(bitmap.dc, mode);
            SetBkColor(bitmap.dc, GREEN);
            MoveToEx(bitmap.dc, 0, 0, nullptr);
            // The first line ends within a dash. Were the pattern to start again at 7, the gap of
            // PS_DASH would begin at 25 instead of 18.
            LineTo(bitmap.dc, 7, 0); // the pattern goes on
            LineTo(bitmap.dc, 30, 0);
            for (char& pixel : expected) {
                // An opaque background fills the gaps with its own colour. The slash at the end
                // stays as it is.
                pixel = mode == OPAQUE && pixel == '.' ? 'g' : pixel;
            }
            EXPECT_EQ(expected, bitmap.Show()) << c.style;
        }
    }
}

TEST(Drawing, IsOpaqueIn32Bits) {
    TestBitmap bitmap(8, 8);
    // A COLORREF has no alpha, so black is 0 here, yet the pixels must come out as 0xFF000000 and
    // differ from untouched ones, which are 0.
    FillArea(bitmap.dc, {0, 0, 8, 4}, 0);
    {
        const SelectedPen pen(bitmap.dc, RED);
        MoveToEx(bitmap.dc, 0, 6, nullptr);
        LineTo(bitmap.dc, 8, 7);
    }
    EXPECT_EQ(WHITE, SetPixel(bitmap.dc, 3, 5, WHITE));
    EXPECT_EQ(0xFF000000u, bitmap.At(3, 3));
    EXPECT_EQ(0xFFFF0000u, bitmap.At(0, 6));
    EXPECT_EQ(0xFFFFFFFFu, bitmap.At(3, 5));
    EXPECT_EQ(0u, bitmap.At(3, 4));
    // Column 8 is the first one outside, and row -1 lies above the bitmap.
    EXPECT_EQ(CLR_INVALID, GetPixel(bitmap.dc, 8, 0));
    EXPECT_EQ(CLR_INVALID, SetPixel(bitmap.dc, 0, -1, WHITE));
}

TEST(Drawing, OnAWindowStaysInItsVisiblePart) {
    const auto screen = std::make_shared<Picture>(Picture{10, 4, std::vector<uint32_t>(40, 0xFF000000u)});
    // Leaves columns 3 to 8 of rows 1 to 3, with a hole at columns 5 and 6 that ends before row 3.
    const Region visible = Region(RECT{3, 1, 9, 4}).Subtract(Region(RECT{5, 0, 7, 3}));
    const HDC dc = CreateWindowDC(nullptr, screen, {3, 1}, visible);
    FillArea(dc, {0, 0, 100, 100}, RED);
    std::string seen;
    for (const uint32_t word : screen->pixels) {
        // The question mark shows any other value, such as a red without its alpha.
        seen += word == 0xFFFF0000u ? 'r' : word == 0xFF000000u ? '.' : '?';
    }
    EXPECT_EQ("..........", seen.substr(0, 10));
    EXPECT_EQ("...rr..rr.", seen.substr(10, 10));
    EXPECT_EQ("...rr..rr.", seen.substr(20, 10));
    EXPECT_EQ("...rrrrrr.", seen.substr(30, 10));
    DeleteWindowDC(dc);
}

TEST(Drawing, StandsPlacesOfAnySize) {
    TestBitmap target(3, 2), source(3, 2);
    // Red, so that a copy that strays into the target would be seen.
    source.Clear(0xFFFF0000u);
    const HBRUSH brush = CreateSolidBrush(RGB(255, 0, 0));
    for (const int far : {std::numeric_limits<int>::min(), std::numeric_limits<int>::max()}) {
        RECT area = {far, far, far, far};
        MoveToEx(target.dc, far, 0, nullptr);
        LineTo(target.dc, far, far);
        Rectangle(target.dc, far, far, far, far);
        FillRect(target.dc, &area, brush);
        BitBlt(target.dc, far, far, far, far, source.dc, 0, 0, SRCCOPY);
        StretchBlt(target.dc, far, far, 1, far, source.dc, far, far, far, 1, SRCCOPY);
        TextOutA(target.dc, far, far, "X", 1);
        // The complement of the smallest int is the largest, so the area is once wider than an int
        // can tell and once turned round.
        area.right = ~far;
        DrawTextA(target.dc, "X", 1, &area, DT_SINGLELINE | DT_RIGHT | DT_BOTTOM);
    }
    EXPECT_EQ(".../.../", target.Show());
    const RECT all = {std::numeric_limits<int>::min(), std::numeric_limits<int>::min(),
                      std::numeric_limits<int>::max(), std::numeric_limits<int>::max()};
    // The same extreme numbers as a real area must still cover everything.
    FillRect(target.dc, &all, brush);
    EXPECT_EQ("rrr/rrr/", target.Show());
    DeleteObject(brush);
}
