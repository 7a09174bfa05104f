// What a repaint of the editor consists of, on the 32-bit bitmaps that widgets are drawn into.
#include "Korvo/Core/TValue.h"
#include "Korvo/Graphics/Drawers/CImageGraphics.h"
#include "Korvo/Graphics/Drawers/CTextDrawer.h"
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

#include <benchmark/benchmark.h>

#include <cmath>
#include <vector>

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

constexpr C2DPoint SIZE(1000, 700);

void Texts(benchmark::State& state) {
    CDIBBitmap screen(32, SIZE);
    const std::unique_ptr<IDrawSurface> surface = screen.CreateDrawSurface();
    TValue<const char*> text("Gain 12.5 dB");
    CTextDrawer drawer(text);
    drawer.SetTransparentBackground(true);
    for (auto _ : state)
        drawer.Draw(*surface, nullptr);
}
BENCHMARK(Texts);

void SmoothCurve(benchmark::State& state) {
    CDIBBitmap screen(32, SIZE);
    const std::unique_ptr<IDrawSurface> surface = screen.CreateDrawSurface();
    std::vector<C2DFloatPoint> points;
    // One point for each column. The curve swings between y = 50 and 650, inside the bitmap, and
    // makes about eight waves, as one takes 2 * pi / 0.05, or some 126 pixels.
    for (int x = 0; x < SIZE.x; ++x)
        points.emplace_back(static_cast<float>(x), 350 + 300 * std::sin(static_cast<float>(x) * 0.05f));
    for (auto _ : state)
        surface->DrawPolyline(points.data(), SIZE.x);
}
BENCHMARK(SmoothCurve);

void TiledBackground(benchmark::State& state) {
    CDIBBitmap screen(32, SIZE);
    const std::unique_ptr<IDrawSurface> surface = screen.CreateDrawSurface();
    const int tileSize = static_cast<int>(state.range(0));
    const CDIBBitmap tile(32, {tileSize, tileSize});
    CImageGraphics graphics;
    graphics.SetImage(*tile.CreateImage(), nullptr);
    graphics.SetMode(CImageGraphics::ModeTiled);
    // The size is that of the screen, not of the tile, so the tile has to be repeated.
    graphics.SetSize(SIZE);
    for (auto _ : state)
        graphics.Draw(*surface, nullptr);
}
// From many tiny tiles to a few large ones: 1 pixel needs 700,000 of them, 30 pixels need 34 * 24
// = 816 with the last column and row cut off, and 200 pixels need 5 * 4 = 20.
BENCHMARK(TiledBackground)->Arg(1)->Arg(30)->Arg(200);

} // namespace
