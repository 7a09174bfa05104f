// Drives a mixer, or only its crossovers, as the plug-in does, and measures what one sample of one channel
// costs. Parameters are found by their names, so that every filter with the multiband parameters can be
// measured:
//
//     BENCHMARK(RunMixer<CVarnixMixer>)->Apply(AddMixerCases);
#pragma once

#include "Korvo/Audio/DSP/CAudioStream.h"
#include "Korvo/Audio/DSP/Descriptions.h"
#include "Korvo/Audio/DSP/IFilter.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <cstring>
#include <random>
#include <string>
#include <vector>

enum class EMixerCase { Steady, MovingGain, MovingFrequency, Silence };

class MixerRun {
public:
    static constexpr double sampleRate = 48000;

    MixerRun(Korvo::Audio::DSP::IFilter& filter, int slope, int blockLength)
        : blockLength_(blockLength),
          filter_(filter),
          values_(Korvo::Audio::DSP::GetDefaults(filter.GetInputParamsInfos())),
          ramp_(2, values_.GetCount()),
          channels_(static_cast<std::size_t>(filter.GetProcessInfo().GetInputsInfos().GetCount())) {
        std::mt19937 random(1);
        std::uniform_real_distribution<float> samples(-0.25f, 0.25f);
        noise_.resize(channels_.size() * GetLength() * blocksOfNoise);
        for (float& sample : noise_)
            sample = samples(random);
        for (std::vector<float>& channel : channels_)
            channel.resize(GetLength());

        bool applyDefaults = false;
        filter_.SetSampleRate(sampleRate, applyDefaults);
        Set("Bands", 7);
        for (int i = 1; i < 7; ++i)
            Set(("Slope " + std::to_string(i) + "-" + std::to_string(i + 1)).c_str(),
                static_cast<float>(slope));
        filter_.SetInputParamsValues(values_);
    }

    int GetChannels() const { return static_cast<int>(channels_.size()); }

    // One block of noise, in place.
    void Process(const Korvo::Audio::DSP::IParamsVariations* variations = nullptr) {
        const float* noise =
            &noise_[static_cast<std::size_t>(block_++ % blocksOfNoise) * GetLength() * channels_.size()];
        for (std::vector<float>& channel : channels_) {
            std::copy_n(noise, blockLength_, channel.data());
            noise += blockLength_;
        }
        Run([&](const Korvo::Audio::DSP::CProcessBlock& block) { filter_.Process(block); }, variations);
    }
    void ProcessSilence() {
        Run([&](const Korvo::Audio::DSP::CProcessBlock& block) { filter_.ProcessSilence(block); }, nullptr);
    }

    // One block in which the parameter moves from one value to the other, and back in the next one.
    void ProcessMoving(const char* name, float from, float to) {
        const int index = Find(name);
        if (block_ % 2 != 0) std::swap(from, to);
        for (int i = 0; i < values_.GetCount(); ++i)
            ramp_.GetStep(0).SetValue(i, values_.GetValue(i));
        ramp_.GetStep(0).SetValue(index, from);
        ramp_.GetStep(1).SetValue(index, (to - from) / static_cast<float>(blockLength_));
        Process(&ramp_);
    }

private:
    static constexpr int blocksOfNoise = 16;

    // The first parameter whose name begins like this.
    int Find(const char* name) const {
        const Korvo::Audio::DSP::IParamsInfos& infos = filter_.GetInputParamsInfos();
        int index = 0;
        while (std::strncmp(infos.GetAt(index)->GetName(), name, std::strlen(name)) != 0)
            ++index;
        return index;
    }
    void Set(const char* name, float value) { values_.SetValue(Find(name), value); }

    template <class F>
    void Run(F process, const Korvo::Audio::DSP::IParamsVariations* variations) {
        Korvo::Audio::DSP::CAudioStream views[2];
        for (std::size_t i = 0; i < channels_.size(); ++i)
            views[i].SetBuffer(channels_[i].data(), blockLength_);
        Korvo::Audio::DSP::CAudioStreams streams(views, GetChannels());
        process({&streams, &streams, blockLength_, variations});
        // The editor's share of the work, 50 times a second.
        refresh_ += blockLength_;
        if (refresh_ < sampleRate / 50) return;
        refresh_ = 0;
        filter_.UpdateOutputs();
    }

    std::size_t GetLength() const { return static_cast<std::size_t>(blockLength_); }

    int blockLength_;
    Korvo::Audio::DSP::IFilter& filter_;
    Korvo::Audio::DSP::CParamsValues values_;
    Korvo::Audio::DSP::CDynamicParamsVariations ramp_;
    std::vector<std::vector<float>> channels_;
    std::vector<float> noise_;
    int block_ = 0;
    int refresh_ = 0;
};

// The arguments are the slope setting, the length of a block and an EMixerCase. "sample" is the time for one
// sample of one channel.
template <class TFilter>
void RunMixer(benchmark::State& state) {
    TFilter filter;
    const int blockLength = static_cast<int>(state.range(1));
    MixerRun run(filter, static_cast<int>(state.range(0)), blockLength);
    const EMixerCase mixerCase = static_cast<EMixerCase>(state.range(2));
    run.Process();
    if (mixerCase == EMixerCase::Silence)
        for (int i = 0; i < 6 * MixerRun::sampleRate / blockLength; ++i)
            run.ProcessSilence();
    for (auto _ : state) {
        switch (mixerCase) {
        case EMixerCase::Steady:
            run.Process();
            break;
        case EMixerCase::MovingGain:
            run.ProcessMoving("B3 Gain", -6, 6);
            break;
        case EMixerCase::MovingFrequency:
            run.ProcessMoving("Freq 3-4", 1000, 1400);
            break;
        case EMixerCase::Silence:
            run.ProcessSilence();
            break;
        }
    }
    const double samples = static_cast<double>(state.iterations()) * blockLength * run.GetChannels();
    state.counters["sample"] =
        benchmark::Counter(samples, benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
    state.SetLabel((const char*[]){"steady", "moving gain", "moving frequency", "silence"}[state.range(2)]);
}

inline void AddMixerCases(benchmark::internal::Benchmark* benchmark) {
    benchmark->ArgsProduct({{2, 4, 8}, {64, 512}, {0, 1, 2, 3}})
        ->ArgNames({"slope", "block", "case"})
        ->Unit(benchmark::kMicrosecond);
}
