/*
 * Device contexts are tested for the state they carry: selected objects, colours, origin, clip and
 * the stack of saved states. Most tests use a context in memory, with or without a bitmap, and the
 * last one uses a context that draws into the picture of a window. Changes are read back through
 * the same context, mostly as a pen colour or a clip box. Two tests also compare the number of GDI
 * handles before and after, so whatever they create has to be released by then.
 */
#include "gdihandles.h"
#include "TestBitmap.h"
#include "windowdc.h"

#include <gtest/gtest.h>

namespace {

HPEN CreatePen(COLORREF colour) {
    const LOGPEN description = {PS_SOLID, {1, 0}, colour};
    return CreatePenIndirect(&description);
}

// Reads the pen that is selected at the moment. If there is none, the expectation fails and the
// colour stays 0.
COLORREF GetPenColour(HDC dc) {
    LOGPEN pen = {};
    EXPECT_EQ(int(sizeof(pen)), GetObjectA(GetCurrentObject(dc, OBJ_PEN), sizeof(pen), &pen));
    return pen.lopnColor;
}

// RECT has no comparison of its own. The tests wrap it in EXPECT_TRUE with a second pair of
// parentheses, as the commas in the braces would otherwise split the macro's arguments.
bool operator==(const RECT& a, const RECT& b) {
    return a.left == b.left && a.top == b.top && a.right == b.right && a.bottom == b.bottom;
}

RECT GetClip(HDC dc) {
    // No clip expected here has these values, so a box that was never filled in is noticed.
    RECT box = {-1, -1, -1, -1};
    GetClipBox(dc, &box);
    return box;
}

} // namespace

TEST(DeviceContext, StartsAsOnWindows) {
    const HDC dc = CreateCompatibleDC(nullptr);
    BITMAP bitmap = {};
    EXPECT_EQ(int(sizeof(bitmap)), GetObjectA(GetCurrentObject(dc, OBJ_BITMAP), sizeof(bitmap), &bitmap));
    EXPECT_EQ(1, bitmap.bmWidth);
    EXPECT_EQ(1, bitmap.bmHeight);
    EXPECT_EQ(1, bitmap.bmBitsPixel);
    EXPECT_EQ(nullptr, bitmap.bmBits);
    EXPECT_EQ(RGB(0, 0, 0), GetPenColour(dc));
    EXPECT_EQ(RGB(0, 0, 0), GetTextColor(dc));
    EXPECT_EQ(RGB(255, 255, 255), GetBkColor(dc));
    EXPECT_EQ(OPAQUE, GetBkMode(dc));
    EXPECT_EQ(nullptr, WindowFromDC(dc));
    EXPECT_TRUE(DeleteDC(dc));
    // A deleted context is refused from then on, and SaveDC gives 0 for it, which is no level.
    EXPECT_FALSE(DeleteDC(dc));
    EXPECT_EQ(0, SaveDC(dc));
}

TEST(DeviceContext, RestoresWhatASaveKept) {
    const size_t handles = GdiHandles::Count();
    {
        const TestBitmap context(40, 30);
        const HDC dc = context.dc;
        const HPEN red = CreatePen(RGB(255, 0, 0)), blue = CreatePen(RGB(0, 0, 255));
        EXPECT_FALSE(RestoreDC(dc, 0));

        // Levels count from 1 and keep the state at the time of the call: level 1 has the
        // defaults, level 2 the red pen with the origin at (5, 6), level 3 the blue pen with the
        // origin at (7, 8).
        EXPECT_EQ(1, SaveDC(dc));
        SelectObject(dc, red);
        SetTextColor(dc, RGB(1, 2, 3));
        OffsetViewportOrgEx(dc, 5, 6, nullptr);
        IntersectClipRect(dc, 0, 0, 10, 10);
        EXPECT_EQ(2, SaveDC(dc));
        SelectObject(dc, blue);
        OffsetViewportOrgEx(dc, 2, 2, nullptr);
        IntersectClipRect(dc, 0, 0, 3, 3);
        EXPECT_EQ(3, SaveDC(dc));
        // The box is given relative to the current origin. On the bitmap it is (7, 8) to (10, 11),
        // which lies wholly within the earlier clip of (5, 6) to (15, 16).
        EXPECT_TRUE((GetClip(dc) == RECT{0, 0, 3, 3}));

        // Going back to level 2 also removes it and level 3 from the stack, so only level 1 can
        // still be restored.
        EXPECT_TRUE(RestoreDC(dc, 2));
        EXPECT_EQ(RGB(255, 0, 0), GetPenColour(dc));
        EXPECT_EQ(RGB(1, 2, 3), GetTextColor(dc));
        EXPECT_TRUE((GetClip(dc) == RECT{0, 0, 10, 10}));
        EXPECT_FALSE(RestoreDC(dc, 3)) << "the levels above are gone";
        EXPECT_FALSE(RestoreDC(dc, 0));
        EXPECT_TRUE(RestoreDC(dc, 1));
        EXPECT_EQ(RGB(0, 0, 0), GetPenColour(dc));
        EXPECT_TRUE((GetClip(dc) == RECT{0, 0, 40, 30}));
        DeleteObject(red);
        DeleteObject(blue);
    }
    EXPECT_EQ(handles, GdiHandles::Count());
}

TEST(DeviceContext, KeepsDeletedObjectsUntilTheyAreDeselected) {
    const size_t handles = GdiHandles::Count();
    const HDC dc = CreateCompatibleDC(nullptr);
    const HPEN pen = CreatePen(RGB(9, 8, 7));
    const HGDIOBJ stock = SelectObject(dc, pen);
    // From here on the pen is held twice, by the context and by the saved state.
    SaveDC(dc);
    // Deleting succeeds at once and only once, but the pen lives on while something holds it.
    EXPECT_TRUE(DeleteObject(pen));
    EXPECT_FALSE(DeleteObject(pen));
    EXPECT_EQ(RGB(9, 8, 7), GetPenColour(dc));
    EXPECT_EQ(pen, SelectObject(dc, stock));
    RestoreDC(dc, 1);
    EXPECT_EQ(RGB(9, 8, 7), GetPenColour(dc)) << "the saved state held it";
    // This was the last hold, so now the pen is really gone and its handle can neither be selected
    // nor read.
    SelectObject(dc, stock);
    EXPECT_EQ(nullptr, SelectObject(dc, pen));
    EXPECT_EQ(0, GetObjectA(pen, sizeof(LOGPEN), nullptr));

    DeleteObject(stock);
    EXPECT_EQ(RGB(0, 0, 0), GetPenColour(dc)) << "stock objects stay";
    DeleteDC(dc);
    EXPECT_EQ(handles, GdiHandles::Count());
}

TEST(DeviceContext, ClipsInDeviceCoordinatesAndWithinTheBitmap) {
    const TestBitmap context(20, 10);
    const HDC dc = context.dc;
    const HRGN region = CreateRectRgn(0, 0, 0, 0);
    // 0 means that no clip has been set, although GetClipBox would still give the bounds of the
    // bitmap.
    EXPECT_EQ(0, GetClipRgn(dc, region));
    OffsetViewportOrgEx(dc, 4, 2, nullptr);
    EXPECT_EQ(SIMPLEREGION, IntersectClipRect(dc, -100, 1, 100, 100));
    // With the origin at (4, 2) the clip is (-96, 3) to (104, 102) on the device. The bitmap cuts
    // it to (0, 3) to (20, 10), and taking off the origin gives these numbers.
    EXPECT_TRUE((GetClip(dc) == RECT{-4, 1, 16, 8}));
    EXPECT_EQ(1, GetClipRgn(dc, region));
    RECT box;
    GetRgnBox(region, &box);
    // The region itself comes in device coordinates and isn't cut to the bitmap.
    EXPECT_TRUE((box == RECT{-96, 3, 104, 102}));

    // The clip stays where it is when the origin moves, and is a copy of the region.
    OffsetRgn(region, 100, 0);
    OffsetViewportOrgEx(dc, -4, -2, nullptr);
    EXPECT_TRUE((GetClip(dc) == RECT{0, 3, 20, 10}));
    // The moved region spans 4 to 204 and the clip -96 to 104, so 4 to 104 is left, of which the
    // bitmap shows 4 to 20.
    EXPECT_EQ(SIMPLEREGION, ExtSelectClipRgn(dc, region, RGN_AND));
    EXPECT_TRUE((GetClip(dc) == RECT{4, 3, 20, 10}));
    EXPECT_EQ(SIMPLEREGION, SelectClipRgn(dc, nullptr));
    EXPECT_TRUE((GetClip(dc) == RECT{0, 0, 20, 10}));
    DeleteObject(region);
    EXPECT_EQ(-1, GetClipRgn(dc, region));
}

TEST(DeviceContext, OfAWindowShowsNoBits) {
    const auto picture = std::make_shared<Picture>(Picture{30, 20, std::vector<uint32_t>(600)});
    // The handle serves only as an identity to be handed back by WindowFromDC; no window is
    // created.
    const HWND window = reinterpret_cast<HWND>(picture.get());
    const HDC dc = CreateWindowDC(window, picture, {10, 5}, Region(RECT{8, 5, 100, 100}));
    EXPECT_EQ(window, WindowFromDC(dc));
    EXPECT_EQ(nullptr, GetCurrentObject(dc, OBJ_BITMAP));
    EXPECT_FALSE(DeleteDC(dc));
    // The region is given in the coordinates of the picture: 8 - 10 = -2 on the left, and the
    // picture's edges at 30 - 10 = 20 and 20 - 5 = 15 on the other sides.
    EXPECT_TRUE((GetClip(dc) == RECT{-2, 0, 20, 15}));
    // The same handle now draws elsewhere, with a new origin and a new clip.
    MoveWindowDC(dc, picture, {0, 0}, Region(RECT{0, 0, 3, 3}));
    EXPECT_TRUE((GetClip(dc) == RECT{0, 0, 3, 3}));
    const HBITMAP bitmap = CreateCompatibleBitmap(dc, 4, 4);
    EXPECT_EQ(nullptr, SelectObject(dc, bitmap));
    DeleteObject(bitmap);
    DeleteWindowDC(dc);
    EXPECT_EQ(nullptr, WindowFromDC(dc));
}
