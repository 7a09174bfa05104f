// A whole editor of usual size repaints in less than 10 ms, so that it feels immediate; a meter takes a small
// part of that, for it repaints only itself.
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/ISimple2DRegion.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"
#include "Korvo/GUI/LightWidgets/CBitmapLightWidget.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/LightWidgets/CTextLightWidget.h"
#include "Korvo/GUI/Native/CWidgetAdapter.h"

#include <desktop.h>

#include <benchmark/benchmark.h>

#include <string>

using namespace Korvo::Core;
using namespace Korvo::Graphics;
using namespace Korvo::GUI;

namespace {

constexpr C2DPoint Size(1000, 700), KnobSize(48, 48);

// Opaque inside, soft at its edge, nothing in the corners.
std::unique_ptr<ISharedImage> MakeKnob() {
    CDIBBitmap bitmap(32, KnobSize);
    const auto pixels = static_cast<uint32_t*>(bitmap.GetBits());
    for (int i = 0; i < KnobSize.x * KnobSize.y; ++i) {
        // Measured from the centre in half pixels, which keeps the radius whole: x runs from -48
        // to 46 in steps of 2, and the radius of 24 pixels counts as 48.
        const int x = 2 * (i % KnobSize.x) - KnobSize.x, y = 2 * (i / KnobSize.x) - KnobSize.y;
        const int distance = x * x + y * y, edge = KnobSize.x * KnobSize.y;
        // The squares are compared, so no root is needed. With edge = 2304, the first corner has
        // 2304 + 2304 = 4608 and gets 0, the centre has 0 and gets 255, and the ring from 1728 to
        // 2304 gets 128.
        const uint32_t alpha = distance > edge ? 0 : distance < edge * 3 / 4 ? 255 : 128;
        // The colours are fractions of the alpha, which keeps them premultiplied: 255 gives 127,
        // 85, 127, and 0 clears the whole pixel.
        pixels[i] = alpha << 24 | (alpha / 2) << 16 | (alpha / 3) << 8 | alpha / 2;
    }
    return bitmap.CreateImage();
}

// The page that all lies on. Counts the pixels that it is asked for.
class CPage : public C2DGraphicsBase {
public:
    void Draw(IDrawSurface& surface, const ISimple2DRegion* region) override {
        const C2DRectangle area = GetArea(region);
        // Counts the requested rectangle, not the visible change: a repaint that asks for too much
        // shows up here.
        drawnPixels += area.width * area.height;
        surface.SetBackgroundColor({40, 44, 50});
        surface.FillRectangle(area);
    }
    bool HitTest(const C2DPoint&) const override { return true; }
    // Draw fills all of its area with one colour, so nothing behind the page can show through.
    bool IsTransparent() const override { return false; }

    int64_t drawnPixels = 0;
};

// 200 knobs and 100 texts.
class CEditor {
public:
    CEditor() {
        auto ownedPage = std::make_unique<CPage>();
        // The pointer is taken before the root gets the page, and stays valid as long as the root
        // lives.
        page = ownedPage.get();
        root = std::make_unique<LightWidgets::CGraphicsLightWidget>(std::move(ownedPage));
        root->SetSize(Size);
        const std::unique_ptr<ISharedImage> knob = MakeKnob();
        for (int i = 0; i < 200; ++i) {
            auto widget = std::make_unique<LightWidgets::CBitmapLightWidget>();
            widget->GetGraphics().SetAlphaImage(*knob, nullptr);
            widget->GetGraphics().UpdateSize();
            // 20 columns and 10 rows: knob 42 comes to (100, 140), and the last one ends at (998,
            // 678), just inside the page.
            widget->SetPosition({i % 20 * 50, i / 20 * 70});
            // With true the root owns the widget, which is why the pointer is released here.
            root->AddChild(*widget.release(), true);
        }
        for (int i = 0; i < 100; ++i) {
            auto widget = std::make_unique<LightWidgets::CTextLightWidget>();
            widget->GetText().SetValue(("Gain " + std::to_string(i) + ".5 dB").c_str());
            widget->GetGraphics().SetTextColor({230, 230, 230});
            widget->SetSize({100, 20});
            // The texts fill the gap of 22 pixels below each row of knobs, each as wide as two
            // columns. Number 42, the meter, comes to (200, 328).
            widget->SetPosition({i % 10 * 100, i / 10 * 70 + 48});
            if (i == 42) meter = widget.get();
            root->AddChild(*widget.release(), true);
        }
        frame = CreateWindowExA(0, "STATIC", "", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, 0, 0, Size.x,
                                Size.y, nullptr, nullptr, nullptr, nullptr);
        adapter = std::make_unique<CLightWidgetAdapter>(*root, false);
        adapter->CreateChild(*CWidgetAdapter::FromHandle(frame));
        // Whatever opening the window has queued is painted now, before the count starts again at
        // 0, so that it doesn't enter the average.
        Desktop::ProcessMessages();
        page->drawnPixels = 0;
    }
    // The adapter's window is a child of the frame and shows the root, so it has to go before
    // both. The members would be destroyed only after this body, too late for the frame.
    ~CEditor() {
        adapter.reset();
        DestroyWindow(frame);
    }

    HWND frame;
    CPage* page;
    LightWidgets::CTextLightWidget* meter;
    std::unique_ptr<LightWidgets::CGraphicsLightWidget> root;
    std::unique_ptr<CLightWidgetAdapter> adapter;
};

// Reports the average for one iteration. For comparison, the whole page has 1000 * 700 = 700,000
// pixels and the meter 100 * 20 = 2,000.
void CountPixels(benchmark::State& state, const CEditor& editor) {
    state.counters["pixels"] =
        benchmark::Counter(static_cast<double>(editor.page->drawnPixels), benchmark::Counter::kAvgIterations);
}

void RepaintEditor(benchmark::State& state) {
    CEditor editor;
    for (auto _ : state) {
        editor.root->InvalidateAll();
        // Paints at once what is invalid, without a message loop, so the painting falls into the
        // measured time.
        UpdateWindow(editor.adapter->GetHandle());
    }
    CountPixels(state, editor);
}
BENCHMARK(RepaintEditor)->Unit(benchmark::kMillisecond);

void RepaintMeter(benchmark::State& state) {
    CEditor editor;
    int level = 0;
    for (auto _ : state) {
        // The number grows each time, so the text is never the one already shown.
        editor.meter->GetText().SetValue(std::to_string(++level).c_str());
        UpdateWindow(editor.adapter->GetHandle());
    }
    CountPixels(state, editor);
}
BENCHMARK(RepaintMeter)->Unit(benchmark::kMillisecond);

} // namespace
