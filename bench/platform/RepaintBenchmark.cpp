// A full repaint of an editor of usual size: it has to feel immediate, so it should stay below 10 ms.
#include "windowdc.h"

#include <windows.h>

#include <benchmark/benchmark.h>

#include <cstring>
#include <string>

namespace {

constexpr int WIDTH = 1000, HEIGHT = 700;

// A round button: opaque inside, soft at its edge, nothing in the corners.
class Knob {
public:
    static constexpr int SIZE = 48;

    Knob() : dc(CreateCompatibleDC(nullptr)) {
        BITMAPINFO information = {};
        // A positive height means that the rows are stored from the bottom up.
        information.bmiHeader = {sizeof(BITMAPINFOHEADER), SIZE, SIZE, 1, 32, BI_RGB, 0, 0, 0, 0, 0};
        void* bits = nullptr;
        bitmap_ = CreateDIBSection(nullptr, &information, DIB_RGB_COLORS, &bits, nullptr, 0);
        for (int i = 0; i < SIZE * SIZE; ++i) {
            // Doubled distances from the centre, so that the radius of 24 pixels becomes 48 and
            // its square equals edge.
            const int x = 2 * (i % SIZE) - SIZE, y = 2 * (i / SIZE) - SIZE;
            const int distance = x * x + y * y, edge = SIZE * SIZE;
            // The pixel at x = -48, y = 0 has the distance 2304, which is not above edge, and gets
            // 128. At x = -40, y = 0 it is 1600, below 1728, and the pixel is opaque.
            const uint32_t alpha = distance > edge ? 0 : distance < edge * 3 / 4 ? 255 : 128;
            // AlphaBlend expects colours already multiplied by the alpha, so none of them may
            // exceed it.
            static_cast<uint32_t*>(bits)[i] = alpha << 24 | (alpha / 2) << 16 | (alpha / 3) << 8 | alpha;
        }
        SelectObject(dc, bitmap_);
    }
    // A bitmap can't be deleted while it is selected into a device context, so the context goes
    // first.
    ~Knob() {
        DeleteDC(dc);
        DeleteObject(bitmap_);
    }
    const HDC dc;

private:
    HBITMAP bitmap_;
};

// Draws the same layers into whatever context it gets, so that direct and buffered painting can be
// compared.
void DrawEditor(HDC dc, const Knob& knob) {
    const RECT all = {0, 0, WIDTH, HEIGHT};
    const HBRUSH brush = CreateSolidBrush(RGB(40, 44, 50));
    FillRect(dc, &all, brush);
    DeleteObject(brush);
    // The constant alpha of 255 changes nothing: only the alpha of each pixel decides.
    const BLENDFUNCTION over = {AC_SRC_OVER, 0, 255, AC_SRC_ALPHA};
    for (int i = 0; i < 200; ++i) {
        AlphaBlend(dc, i % 20 * 50, i / 20 * 70, Knob::SIZE, Knob::SIZE, knob.dc, 0, 0, Knob::SIZE,
                   Knob::SIZE, over);
    }
    // Without this each text would fill the box behind its letters with the background colour.
    SetBkMode(dc, TRANSPARENT);
    SetTextColor(dc, RGB(230, 230, 230));
    for (int i = 0; i < 100; ++i) {
        const std::string text = "Gain " + std::to_string(i) + ".5 dB";
        // A box of 100 * 20 pixels below the knobs: text 42 gets (200, 328) to (300, 348).
        RECT place = {i % 10 * 100, i / 10 * 70 + 48, i % 10 * 100 + 100, i / 10 * 70 + 68};
        DrawTextA(dc, text.c_str(), -1, &place, DT_SINGLELINE | DT_CENTER | DT_VCENTER);
    }
}

void RepaintWindow(benchmark::State& state) {
    const auto screen =
        std::make_shared<Picture>(Picture{WIDTH, HEIGHT, std::vector<uint32_t>(WIDTH * HEIGHT)});
    // The clip region covers the whole picture, so nothing of the drawing is cut off.
    const HDC dc = CreateWindowDC(nullptr, screen, {0, 0}, Region(RECT{0, 0, WIDTH, HEIGHT}));
    const Knob knob;
    for (auto _ : state) {
        DrawEditor(dc, knob);
    }
    DeleteWindowDC(dc);
}
BENCHMARK(RepaintWindow)->Unit(benchmark::kMillisecond);

// As widgets do it: into a bitmap first, which is then copied to the window.
void RepaintBuffered(benchmark::State& state) {
    const auto screen =
        std::make_shared<Picture>(Picture{WIDTH, HEIGHT, std::vector<uint32_t>(WIDTH * HEIGHT)});
    const HDC window = CreateWindowDC(nullptr, screen, {0, 0}, Region(RECT{0, 0, WIDTH, HEIGHT}));
    const Knob knob;
    for (auto _ : state) {
        // The buffer is made and deleted in each iteration, so its cost is part of the result.
        const HDC dc = CreateCompatibleDC(window);
        // Compatible with the window, not with dc: a new memory context holds a monochrome bitmap,
        // and the buffer would become monochrome too.
        const HBITMAP buffer = CreateCompatibleBitmap(window, WIDTH, HEIGHT);
        SelectObject(dc, buffer);
        DrawEditor(dc, knob);
        BitBlt(window, 0, 0, WIDTH, HEIGHT, dc, 0, 0, SRCCOPY);
        // The context goes first, for it still holds the buffer.
        DeleteDC(dc);
        DeleteObject(buffer);
    }
    DeleteWindowDC(window);
}
BENCHMARK(RepaintBuffered)->Unit(benchmark::kMillisecond);

void StretchImage(benchmark::State& state) {
    const auto screen =
        std::make_shared<Picture>(Picture{WIDTH, HEIGHT, std::vector<uint32_t>(WIDTH * HEIGHT)});
    const HDC dc = CreateWindowDC(nullptr, screen, {0, 0}, Region(RECT{0, 0, WIDTH, HEIGHT}));
    const Knob knob;
    // HALFTONE averages source pixels instead of dropping some, which is the costlier way to
    // stretch.
    SetStretchBltMode(dc, HALFTONE);
    const int size = static_cast<int>(state.range(0));
    for (auto _ : state) {
        StretchBlt(dc, 0, 0, size, size, knob.dc, 0, 0, Knob::SIZE, Knob::SIZE, SRCCOPY);
    }
    DeleteWindowDC(dc);
}
// One size below the 48 pixels of the source and one far above, as shrinking and enlarging are
// different work.
BENCHMARK(StretchImage)->Arg(20)->Arg(400)->Unit(benchmark::kMillisecond);

} // namespace
