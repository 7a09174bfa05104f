// The editor of the stereo mixer opens in less than 150 ms from the second time on. With all meters and
// curves moving, 50 times a second, it costs its thread less than 15 % of a core, even while a crossover is
// dragged.
#include "host/CEditorWindow.h"

#include <benchmark/benchmark.h>

#include <atomic>
#include <chrono>
#include <ctime>
#include <optional>
#include <random>
#include <thread>

namespace {

using namespace std::chrono;

// A window of the host in which an instance shows its editor.
class CEditor {
public:
    explicit CEditor(CHostInstance& instance) : instance_(instance) {}
    ~CEditor() {
        Close();
        DestroyWindow(window_);
    }

    void Open() {
        SHostRect rect;
        instance_.GetEffect().GetViewRect(rect);
        instance_.ShowEditor(window_);
        Desktop::ProcessMessages();
    }
    void Close() { instance_.ShowEditor(nullptr); }
    // Draws everything anew: nothing that was painted before helps.
    void Print() {
        const HDC dc = GetDC(window_);
        SendMessageA(window_, WM_PRINT, reinterpret_cast<WPARAM>(dc),
                     PRF_CLIENT | PRF_ERASEBKGND | PRF_CHILDREN);
        ReleaseDC(window_, dc);
    }

private:
    CHostInstance& instance_;
    const HWND window_ = CreateWindowExA(0, "STATIC", "", WS_POPUP | WS_VISIBLE, 0, 0, 1100, 700, nullptr,
                                         nullptr, nullptr, nullptr);
};

// Nothing of the library is left from the time before.
void BM_FirstEditor(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        {
            const CHostLibrary library(PLUGIN_stereo);
            CHostInstance instance(library);
            CEditor editor(instance);
            state.ResumeTiming();
            editor.Open();
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
}
BENCHMARK(BM_FirstEditor)->Unit(benchmark::kMillisecond);

void BM_OpenEditor(benchmark::State& state) {
    const CHostLibrary library(PLUGIN_stereo);
    CHostInstance instance(library);
    CEditor editor(instance);
    editor.Open();
    for (auto _ : state) {
        state.PauseTiming();
        editor.Close();
        state.ResumeTiming();
        editor.Open();
    }
}
BENCHMARK(BM_OpenEditor)->Unit(benchmark::kMillisecond);

void BM_PrintEditor(benchmark::State& state) {
    const CHostLibrary library(PLUGIN_stereo);
    CHostInstance instance(library);
    CEditor editor(instance);
    editor.Open();
    for (auto _ : state)
        editor.Print();
}
BENCHMARK(BM_PrintEditor)->Unit(benchmark::kMillisecond);

double GetTime(pthread_t thread) {
    clockid_t clock;
    pthread_getcpuclockid(thread, &clock);
    timespec time;
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
}

// Noise in changing loudness, as fast as a host plays it.
void Play(CHostInstance& instance, const std::atomic<bool>& isOver) {
    constexpr int Samples = 441;
    std::minstd_rand random;
    std::vector<float> in(2 * Samples), out(2 * Samples);
    float* inputs[] = {in.data(), in.data() + Samples};
    float* outputs[] = {out.data(), out.data() + Samples};
    auto time = steady_clock::now();
    for (int block = 0; !isOver; ++block) {
        for (float& sample : in)
            sample = 1e-9f * static_cast<float>(random() >> 1) * static_cast<float>(block % 50) / 50;
        instance.Render(inputs, outputs, Samples);
        std::this_thread::sleep_until(time += milliseconds(10));
    }
}

// Without the editor for comparison: it may cost the audio thread nothing.
void BM_MovingEditor(benchmark::State& state) {
    const CHostLibrary library(PLUGIN_stereo);
    CHostInstance instance(library);
    instance.MoveControlToText(instance.FindControl("Bands"), "7");
    std::vector<int> gains;
    for (int band = 1; band <= 7; ++band)
        gains.push_back(instance.FindControl("B" + std::to_string(band) + " Gain"));
    std::optional<CEditorWindow> editor;
    if (state.range(0)) editor.emplace(instance);
    const int crossover = state.range(1) ? instance.FindControl("Freq 1-2") : -1;
    const auto wait = [&](int time) {
        editor ? editor->Wait(time) : std::this_thread::sleep_for(milliseconds(time));
    };
    std::atomic<bool> isOver = false;
    std::thread player([&] { Play(instance, isOver); });
    wait(500);
    double used = 0, rendering = 0, passed = 0;
    for (auto _ : state) {
        const double start = GetTime(pthread_self()), playerStart = GetTime(player.native_handle());
        const auto begin = steady_clock::now();
        for (int i = 0; i < 100; ++i) {
            for (const int gain : gains)
                instance.MoveControl(gain, i * 10'000'000);
            if (crossover >= 0) instance.MoveControl(crossover, i * 10'000'000);
            wait(20);
        }
        used += GetTime(pthread_self()) - start;
        rendering += GetTime(player.native_handle()) - playerStart;
        passed += duration<double>(steady_clock::now() - begin).count();
    }
    isOver = true;
    player.join();
    state.counters["% of a core"] = 100 * used / passed;
    state.counters["% for the sound"] = 100 * rendering / passed;
}
BENCHMARK(BM_MovingEditor)
    ->ArgNames({"open", "crossover"})
    ->ArgsProduct({{0, 1}, {0, 1}})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(3);

} // namespace
