// From the mouse message to the pixels on the window: a knob has to follow the hand.
#include "Korvo/DataModel/GUIWidgets/CGUIImageParamKnob.h"
#include "Korvo/DataModel/GUIWidgets/Native/CGUIParamTextWidget.h"
#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/Native/CWidgetAdapter.h"
#include "tests/DataModel/TestParam.h"

#include <desktop.h>

#include <benchmark/benchmark.h>

#include <algorithm>

namespace {

using namespace Korvo;

// A strip of 128 half-transparent frames over a picture as large as an editor, and the value as a text.
void DragKnob(benchmark::State& state) {
    constexpr Core::C2DPoint editor(1000, 600), knobSize(64, 64);
    constexpr int frames = 128;
    TestParam param(0, 1, 0, "Gain", "dB");
    DataModel::GUIWidgets::CGUIImageParamKnob knob(&param);
    // The frames stand one below the other: 64 pixels wide and 64 * 128 = 8192 high.
    Graphics::CDIBBitmap strip(32, {knobSize.x, knobSize.y * frames});
    uint32_t* const pixels = static_cast<uint32_t*>(strip.GetBits());
    // Alpha 0x80 with each colour at 0x40: no colour exceeds the alpha, as premultiplied pixels
    // require.
    std::fill_n(pixels, knobSize.x * knobSize.y * frames, 0x80404040u);
    const std::unique_ptr<Graphics::ISharedImage> image = strip.CreateImage();
    // Each state gets the same strip, so the knob has its frames whichever state the drag puts it
    // in.
    for (int i = 0; i < DataModel::GUIWidgets::PushableWidget::StatesCount; ++i)
        knob.GetGraphics().GetCatalog().SetAlphaImage(i, *image, nullptr);
    knob.GetGraphics().SetImagesCount(frames);
    knob.GetGraphics().FitToImages();
    DataModel::GUIWidgets::CGUIParamTextWidget text(&param);
    GUI::LightWidgets::CGraphicsLightWidget page(
        std::make_unique<Graphics::CColorDrawer>(Graphics::CColor(24, 26, 30), false));
    page.SetSize(editor);
    knob.SetPosition({100, 100});
    text.SetPosition({100, 170});
    // The knob and the text are locals of this function, so the page must not take ownership of
    // them.
    page.AddChild(knob, false);
    page.AddChild(text, false);

    const HWND frame = CreateWindowExA(0, "STATIC", "", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, 0, 0,
                                       editor.x, editor.y, nullptr, nullptr, nullptr, nullptr);
    {
        // The inner block ends the adapter before its parent window is destroyed.
        GUI::CLightWidgetAdapter adapter(page, false);
        adapter.CreateChild(*GUI::CWidgetAdapter::FromHandle(frame));
        // The frame lies at the origin of the screen, so screen and page coordinates agree: (130,
        // 130) is inside the knob, which begins at (100, 100).
        Desktop::MoveMouse(130, 130);
        Desktop::PressButton(Desktop::Button::Left);
        Desktop::ProcessMessages();
        bool isUp = false;
        for (auto _ : state) {
            // The pointer goes to y = 100, then back to 130, and so on: each iteration is a real
            // move of 30 pixels.
            isUp = !isUp;
            Desktop::MoveMouse(130, isUp ? 100 : 130);
            Desktop::ProcessMessages();
        }
        // After an odd number of moves the pointer is away from where it pressed, so the value
        // must have left 0. After an even number it is back there, and 0 proves nothing.
        if (param.GetValue() == 0 && isUp) state.SkipWithError("the knob doesn't turn");
        Desktop::ReleaseButton(Desktop::Button::Left);
        Desktop::ProcessMessages();
    }
    DestroyWindow(frame);
}
BENCHMARK(DragKnob)->Unit(benchmark::kMicrosecond);

} // namespace
