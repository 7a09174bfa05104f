// A skin of 2,000 widgets opens in less than half a second, and opening and closing take time in proportion
// to the widgets: people write skins by loops, and a long one must not hang the host.
#include "Korvo/GUI/Native/CWidgetAdapter.h"
#include "Korvo/SkinEngine/Model/ISkinModel.h"
#include "Korvo/SkinEngine/Window/CGUISkinWindow.h"
#include "tests/SkinEngine/SkinFolder.h"

#include <desktop.h>

#include <benchmark/benchmark.h>

#include <chrono>
#include <string>

using Korvo::SkinEngine::CGUISkinWindow;

namespace {

// Knobs with tooltips, buttons, menus, texts and values, half of them in the items of a collection.
std::string MakeSkin(int64_t widgets) {
    // Exactly five widgets, not counting the tooltip: the division by 10 below relies on it.
    const std::string five =
        "<INVISIBLE_PARAM_KNOB param_id='gain' width='8' height='8'><TOOLTIP "
        "text='Gain'/></INVISIBLE_PARAM_KNOB>"
        "<INVISIBLE_PARAM_BUTTON param_id='gain' width='8' height='8'/>"
        "<INVISIBLE_PARAM_MENU_BUTTON param_id='gain' width='8' height='8'/>"
        "<TEXT value='Gain' width='30' height='12'/><PARAM_TEXT param_id='gain' width='30' height='12'/>";
    // Five widgets in each row of the loop and five in each item of the collection: 500 gives 50
    // of both, 50 * 5 * 2 = 500. Other numbers are rounded down to a multiple of 10.
    const std::string count = std::to_string(widgets / 10);
    return "<SKIN width='900' height='600'><PARAM id='gain' max='10'/>"
           "<COLUMN><REPEAT count='" +
           count + "'><ROW>" + five +
           "</ROW></REPEAT></COLUMN>"
           "<COLLECTION id='strips' count='" +
           count + "'><ROW id='row'>" + five + "</ROW></COLLECTION></SKIN>";
}

// Owns the parent window, so that it is destroyed on each way out of the benchmark, also after a
// failure.
class CFrame {
public:
    CFrame()
        : window(CreateWindowExA(0, "STATIC", "", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, 0, 0, 900, 600,
                                 nullptr, nullptr, nullptr, nullptr)) {}
    ~CFrame() { DestroyWindow(window); }

    const HWND window;
};

enum class EStep { Open, Close };

// Both steps run in each iteration, for a skin can't be closed before it is open. The parameter
// only selects which of the two times is reported.
template <EStep Step>
void Skin(benchmark::State& state) {
    SkinFolder folder;
    const std::string path = folder.Write("skin.xml", MakeSkin(state.range(0)));
    const CFrame frame;
    for (auto _ : state) {
        CGUISkinWindow window;
        const auto start = std::chrono::steady_clock::now();
        // The skin is opened only if the first parse succeeds, and both calls count as opening.
        if (!window.PreParseSkin(path.c_str()) ||
            !window.OpenSkin(path.c_str(), *Korvo::GUI::CWidgetAdapter::FromHandle(frame.window))) {
            state.SkipWithError("The skin doesn't open");
            // The texts of the recorded dialogs tell why the skin was refused.
            for (const Desktop::DialogRecord& box : Desktop::TakeDialogRecords())
                fprintf(stderr, "%s\n", box.text.c_str());
            break;
        }
        // The messages that opening leaves in the queue belong to its time, not to that of
        // closing.
        Desktop::ProcessMessages();
        const auto opened = std::chrono::steady_clock::now();
        // Called explicitly, so that closing lies between two clock readings instead of in the
        // destructor.
        window.Destroy();
        const auto closed = std::chrono::steady_clock::now();
        const std::chrono::duration<double> time = Step == EStep::Open ? opened - start : closed - opened;
        state.SetIterationTime(time.count());
    }
    state.SetComplexityN(state.range(0));
}

} // namespace

// Between the ends the range takes the powers of 4: 500, 1024, 4096 and 8000 widgets. The times
// set by hand replace the library's own, and the growth is fitted to them.
BENCHMARK(Skin<EStep::Open>)
    ->RangeMultiplier(4)
    ->Range(500, 8000)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Complexity();
BENCHMARK(Skin<EStep::Close>)
    ->RangeMultiplier(4)
    ->Range(500, 8000)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Complexity();
