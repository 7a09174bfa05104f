// What is painted when, and what of it can be seen.
#include "windowtesting.h"

#include <gtest/gtest.h>

#include <map>
#include <random>

namespace {

const std::string PAINT = " NCPAINT ERASEBKGND PAINT PRINTCLIENT ";

uint32_t GetPixelAt(const Picture& picture, int x, int y) {
    return picture.pixels[static_cast<size_t>(y) * picture.width + x] & 0xFFFFFF;
}

// Fills its client area with the colour in its user data, once by WM_PAINT and WM_PRINTCLIENT.
bool PaintColour(HWND window, UINT message, WPARAM wParam, LPARAM, LRESULT& result) {
    const auto fill = [window](HDC dc) {
        const HBRUSH brush = CreateSolidBrush(static_cast<COLORREF>(GetWindowLongA(window, GWL_USERDATA)));
        RECT client = {};
        GetClientRect(window, &client);
        FillRect(dc, &client, brush);
        DeleteObject(brush);
    };
    result = 0;
    if (message == WM_PRINTCLIENT) {
        fill(reinterpret_cast<HDC>(wParam));
        return true;
    }
    if (message == WM_PAINT) {
        PAINTSTRUCT paint;
        fill(BeginPaint(window, &paint));
        EndPaint(window, &paint);
        return true;
    }
    return false;
}

class Painting : public testing::Test {
protected:
    HWND Create(const char* name, DWORD style, const RECT& place, HWND parent, COLORREF colour) {
        const HWND window = painted.Create(name, style, place, parent);
        SetWindowLongA(window, GWL_USERDATA, static_cast<LONG_PTR>(colour));
        return window;
    }

    TestClass painted{0, PaintColour};
    HWND frame = Create("f", POPUP | WS_CLIPCHILDREN, {0, 0, 100, 100}, nullptr, RGB(255, 0, 0));
};

} // namespace

TEST_F(Painting, ComesOnceAndOnlyWhereSomethingIsInvalid) {
    const HWND child = Create("c", CHILD, {10, 10, 50, 50}, frame, RGB(0, 255, 0));
    Settle();
    EXPECT_EQ("", Record(PAINT, [] { Settle(); }));
    const RECT small = {5, 5, 15, 15}, beside = {60, 60, 70, 70};
    const HRGN region = CreateRectRgn(0, 0, 0, 0);
    InvalidateRect(frame, &small, TRUE);
    InvalidateRect(frame, &beside, TRUE);
    RECT box = {};
    EXPECT_EQ(COMPLEXREGION, GetUpdateRgn(frame, region, FALSE));
    GetRgnBox(region, &box);
    EXPECT_EQ(5, box.left);
    EXPECT_EQ(70, box.right);
    DeleteObject(region);
    // The frame keeps out of its child, which therefore needn't paint.
    EXPECT_EQ("f:PAINT f:ERASEBKGND", Record(PAINT, [] { Settle(); }));
    EXPECT_EQ("f:PAINT", Record(PAINT, [&] {
                  InvalidateRect(frame, nullptr, FALSE);
                  UpdateWindow(frame);
                  UpdateWindow(frame);
              }));
    EXPECT_EQ("f:PAINT f:ERASEBKGND", Record(PAINT, [&] {
                  ShowWindow(child, SW_HIDE);
                  InvalidateRect(child, nullptr, TRUE);
                  Settle();
              }));
}

TEST_F(Painting, WaitsWhileNobodyCanSeeIt) {
    Settle();
    Desktop::SetOutOfSight(frame, true);
    InvalidateRect(frame, nullptr, FALSE);
    EXPECT_EQ("", Record(PAINT, [] { Settle(); }));
    Desktop::SetOutOfSight(frame, false);
    EXPECT_EQ("f:PAINT", Record(PAINT, [] { Settle(); }));
}

TEST_F(Painting, WindowsDrawOnlyWhereTheyAreSeen) {
    const HWND lower = Create("l", CHILD | WS_CLIPSIBLINGS, {10, 10, 50, 50}, frame, RGB(0, 255, 0));
    const HWND upper = Create("u", CHILD | WS_CLIPSIBLINGS, {30, 30, 200, 60}, frame, RGB(0, 0, 255));
    SetWindowPos(upper, HWND_TOP, 0, 0, 0, 0, 0x213);
    Settle();
    InvalidateRect(lower, nullptr, TRUE);
    Settle();
    const Picture picture = Desktop::GetWindowPicture(frame);
    EXPECT_EQ(0xFF0000u, GetPixelAt(picture, 5, 5));
    EXPECT_EQ(0x00FF00u, GetPixelAt(picture, 29, 29));
    EXPECT_EQ(0x0000FFu, GetPixelAt(picture, 30, 30));
    EXPECT_EQ(0x0000FFu, GetPixelAt(picture, 99, 59));
    EXPECT_EQ(0xFF0000u, GetPixelAt(picture, 99, 60));
    EXPECT_EQ(20, Desktop::GetWindowPicture(lower).width - 20);
    EXPECT_EQ(0xFF0000u, GetPixelAt(Desktop::GetScreen(), 99, 60));
    ShowWindow(upper, SW_HIDE);
    Settle();
    EXPECT_EQ(0x00FF00u, GetPixelAt(Desktop::GetWindowPicture(frame), 30, 30));
}

TEST_F(Painting, LayeredWindowsShowWhatLiesBehind) {
    const HWND upper = Create("u", POPUP, {0, 0, 50, 50}, nullptr, RGB(0, 0, 255));
    Settle();
    EXPECT_FALSE(SetLayeredWindowAttributes(upper, 0, 51, LWA_ALPHA));
    SetWindowLongA(upper, GWL_EXSTYLE, WS_EX_LAYERED);
    EXPECT_TRUE(SetLayeredWindowAttributes(upper, 0, 51, LWA_ALPHA));
    EXPECT_EQ(0xCC0033u, GetPixelAt(Desktop::GetScreen(), 10, 10));
    SetWindowLongA(upper, GWL_EXSTYLE, 0);
    EXPECT_EQ(0x0000FFu, GetPixelAt(Desktop::GetScreen(), 10, 10));
}

TEST_F(Painting, PrintingMovesTheChildrenAndSetsAClip) {
    Create("c", CHILD | WS_BORDER, {10, 20, 50, 50}, frame, RGB(0, 255, 0));
    int clips = 0;
    painted.handle = [&](HWND window, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result) {
        if (message == WM_PRINTCLIENT) {
            const HRGN region = CreateRectRgn(0, 0, 0, 0);
            clips += GetClipRgn(reinterpret_cast<HDC>(wParam), region) == 1;
            DeleteObject(region);
        }
        return PaintColour(window, message, wParam, lParam, result);
    };
    BITMAPINFO information = {};
    information.bmiHeader = {sizeof(BITMAPINFOHEADER), 120, -120, 1, 32, BI_RGB, 0, 0, 0, 0, 0};
    const HDC dc = CreateCompatibleDC(nullptr);
    const HBITMAP bitmap = CreateDIBSection(dc, &information, DIB_RGB_COLORS, nullptr, nullptr, 0);
    const HGDIOBJ previous = SelectObject(dc, bitmap);
    const auto print = [&](LPARAM flags) {
        return Record(PAINT, [&] { SendMessageA(frame, WM_PRINT, reinterpret_cast<WPARAM>(dc), flags); });
    };
    EXPECT_EQ("f:ERASEBKGND f:PRINTCLIENT c:ERASEBKGND c:PRINTCLIENT", print(31));
    EXPECT_EQ(2, clips);
    EXPECT_EQ(RGB(255, 0, 0), GetPixel(dc, 5, 5));
    EXPECT_EQ(RGB(0, 255, 0), GetPixel(dc, 11, 21));
    EXPECT_EQ(RGB(0, 255, 0), GetPixel(dc, 48, 48));
    EXPECT_EQ(RGB(0, 0, 0), GetPixel(dc, 100, 5));
    EXPECT_EQ("f:PRINTCLIENT", print(PRF_CLIENT));
    ShowWindow(frame, SW_HIDE);
    EXPECT_EQ("", print(31));
    SelectObject(dc, previous);
    DeleteObject(bitmap);
    DeleteDC(dc);
}

TEST_F(Painting, ScrollingMovesPixelsAndChildren) {
    const HWND child = Create("c", CHILD, {10, 10, 50, 50}, frame, RGB(0, 255, 0));
    Settle();
    EXPECT_EQ("f:PAINT f:ERASEBKGND", Record(PAINT, [&] {
                  ScrollWindow(frame, 0, -20, nullptr, nullptr);
                  UpdateWindow(frame);
              }));
    RECT place = {};
    GetWindowRect(child, &place);
    EXPECT_EQ(-10, place.top);
    const Picture picture = Desktop::GetWindowPicture(frame);
    EXPECT_EQ(0x00FF00u, GetPixelAt(picture, 20, 29));
    EXPECT_EQ(0xFF0000u, GetPixelAt(picture, 20, 30));
    // What comes back into view has to be painted.
    EXPECT_EQ("f:PAINT f:ERASEBKGND c:PAINT c:ERASEBKGND", Record(PAINT, [&] {
                  ScrollWindow(frame, 0, 20, nullptr, nullptr);
                  UpdateWindow(frame);
              }));
}

// Whatever happened to the windows, and however much of it waits to be painted: in the end they look as if
// they were painted anew.
TEST(PaintingAtRandom, LeavesNothingBehind) {
    constexpr int SIZE = 64, TILE = 16;
    std::map<HWND, POINT> scrolled;
    // Each place in each window has a colour of its own, which moves when the window scrolls.
    TestClass tiled(0, [&](HWND window, UINT message, WPARAM, LPARAM, LRESULT&) {
        if (message != WM_PAINT) {
            return false;
        }
        PAINTSTRUCT paint;
        const HDC dc = BeginPaint(window, &paint);
        const POINT origin = scrolled[window];
        const auto number = static_cast<COLORREF>(GetWindowLongA(window, GWL_USERDATA));
        for (COLORREF row = 0; row < 10; ++row) {
            for (COLORREF column = 0; column < 10; ++column) {
                const int x = origin.x + int(column) * TILE - SIZE, y = origin.y + int(row) * TILE - SIZE;
                const RECT tile = {x, y, x + TILE, y + TILE};
                const HBRUSH brush = CreateSolidBrush(RGB(number * 40, row * 25, column * 25));
                FillRect(dc, &tile, brush);
                DeleteObject(brush);
            }
        }
        EndPaint(window, &paint);
        return true;
    });
    std::minstd_rand random(1);
    const auto choose = [&random](int count) { return static_cast<int>(random() % count); };
    for (int round = 0; round < 60; ++round) {
        const auto create = [&](DWORD style, const RECT& place, HWND parent) {
            const HWND window = tiled.Create("", style | (choose(2) ? WS_CLIPCHILDREN : 0), place, parent);
            SetWindowLongA(window, GWL_USERDATA, choose(6));
            return window;
        };
        const HWND root = create(POPUP, {0, 0, SIZE, SIZE}, nullptr);
        std::vector<HWND> windows = {root};
        for (int i = 0; i < 4; ++i) {
            const int x = choose(40) - 10, y = choose(40) - 10;
            windows.push_back(create(CHILD | WS_CLIPSIBLINGS | (choose(2) ? WS_BORDER : 0),
                                     {x, y, x + 40, y + 40}, windows[choose(i + 1)]));
        }
        for (int step = 0; step < 15; ++step) {
            const HWND window = windows[1 + choose(4)];
            const int dx = choose(30) - 10, dy = choose(30) - 10;
            switch (choose(6)) {
            case 0:
                MoveWindow(window, dx, dy, 20 + choose(30), 20 + choose(30), TRUE);
                break;
            case 1:
                ShowWindow(window, IsWindowVisible(window) ? SW_HIDE : SW_SHOW);
                break;
            case 2:
                SetWindowPos(window, choose(2) ? HWND_TOP : HWND_BOTTOM, 0, 0, 0, 0, 0x213);
                break;
            case 3:
                InvalidateRect(window, nullptr, TRUE);
                break;
            case 4:
                UpdateWindow(window);
                break;
            default:
                scrolled[window].x += dx;
                scrolled[window].y += dy;
                ScrollWindow(window, dx, dy, nullptr, nullptr);
            }
            if (choose(4) == 0) {
                Settle();
                const Picture picture = Desktop::GetWindowPicture(root);
                ShowWindow(root, SW_HIDE);
                ShowWindow(root, SW_SHOW);
                Settle();
                ASSERT_EQ(Desktop::GetWindowPicture(root).pixels, picture.pixels) << round << " " << step;
            }
        }
        DestroyWindow(root);
        scrolled.clear();
    }
}

TEST_F(Painting, IsNewOnlyOnceForWhoeverLooksAllTheTime) {
    Settle();
    std::vector<Desktop::Layer> seen;
    const auto isNew = [&seen] {
        const std::vector<Desktop::Layer> before = std::exchange(seen, Desktop::GetLayers());
        return !std::equal(before.begin(), before.end(), seen.begin(), seen.end(),
                           [](const Desktop::Layer& a, const Desktop::Layer& b) {
                               return a.picture == b.picture && a.place.left == b.place.left;
                           });
    };
    EXPECT_TRUE(isNew());
    const std::function<void()> changes[] = {[this] {
                                                 const HDC dc = GetDC(frame);
                                                 SetPixel(dc, 1, 1, RGB(9, 9, 9));
                                                 ReleaseDC(frame, dc);
                                             },
                                             [this] { MoveWindow(frame, 5, 5, 150, 150, TRUE); },
                                             [this] { ScrollWindow(frame, 3, 3, nullptr, nullptr); },
                                             [this] { ShowWindow(frame, SW_HIDE); }};
    for (const auto& change : changes) {
        EXPECT_FALSE(isNew());
        change();
        Settle();
        EXPECT_TRUE(isNew());
    }
}

TEST_F(Painting, AnOwnContextFollowsItsWindow) {
    TestClass owners(CS_OWNDC);
    const HWND hidden = owners.Create("h", WS_POPUP, {0, 0, 100, 100});
    const HWND child = owners.Create("c", CHILD, {0, 0, 10, 10}, hidden);
    const HDC dc = GetDC(child);
    ReleaseDC(child, dc);
    EXPECT_EQ(dc, GetDC(child));
    RECT box = {};
    EXPECT_EQ(NULLREGION, GetClipBox(dc, &box));
    SetParent(child, frame);
    MoveWindow(child, 70, 80, 10, 10, TRUE);
    Settle();
    SetPixel(dc, 2, 3, RGB(1, 2, 3));
    EXPECT_EQ(0x010203u, GetPixelAt(Desktop::GetWindowPicture(frame), 72, 83));
    DestroyWindow(child);
    EXPECT_EQ(nullptr, WindowFromDC(dc));
}
