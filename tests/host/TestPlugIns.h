// The three plug-ins as files, a home folder of the tests' own, and noise to feed them.
//
//     CHostLibrary library(TestPlugIns[0].path);
//     CHostInstance instance(library);
//     TestSound sound(instance, 512);
//     instance.Render(sound.inputs, sound.outputs, 512);
#pragma once

#include "host/CHostInstance.h"

#include <cmath>
#include <filesystem>
#include <ostream>
#include <random>

struct TestPlugIn {
    const char* name;
    const char* path;
    int controls, channels;

    friend void PrintTo(const TestPlugIn& plugIn, std::ostream* out) { *out << plugIn.name; }
};
constexpr TestPlugIn TestPlugIns[] = {
    {"Mono", PLUGIN_mono, 76, 1}, {"Dual", PLUGIN_dual, 141, 2}, {"Stereo", PLUGIN_stereo, 115, 2}};

// Where the plug-ins keep the user's settings, gone at the end of the program.
std::filesystem::path GetTestHome();

// The buffers of an instance's channels, filled with new noise at each call of Fill.
class TestSound {
public:
    TestSound(const CHostInstance& instance, int samples, int seed = 1)
        : in_(instance.GetInputs(), std::vector<float>(samples)),
          out_(instance.GetOutputs(), std::vector<float>(samples)),
          random_(seed) {
        for (auto& channel : in_)
            inPointers_.push_back(channel.data());
        for (auto& channel : out_)
            outPointers_.push_back(channel.data());
        inputs = inPointers_.data();
        outputs = outPointers_.data();
        Fill();
    }
    void Fill() {
        std::uniform_real_distribution<float> noise(-0.5f, 0.5f);
        for (std::size_t i = 0; i < in_[0].size(); ++i)
            for (auto& channel : in_)
                channel[i] = noise(random_);
    }
    // The greatest sample of the outputs; infinite when one is no number.
    float GetPeak() const {
        float peak = 0;
        for (const auto& channel : out_)
            for (const float sample : channel)
                peak = std::isfinite(sample) ? std::max(peak, std::abs(sample)) : INFINITY;
        return peak;
    }
    const std::vector<float>& GetOutput(int channel) const { return out_[channel]; }

    float** inputs;
    float** outputs;

private:
    std::vector<std::vector<float>> in_, out_;
    std::vector<float*> inPointers_, outPointers_;
    std::mt19937 random_;
};

inline int32_t GetRandomControlValue(std::mt19937& random) { return static_cast<int32_t>(random()); }
