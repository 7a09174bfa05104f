#include "mixer/CDualVarnixMixer.h"
#include "mixer/CStereoVarnixMixer.h"
#include "mixer/CVarnixMixer.h"
#include "tests/Audio/DSP/TestFilters.h"
#include "tests/Support/AllocationCounter.h"

#include <gtest/gtest.h>

#include <complex>
#include <cstring>
#include <limits>

using namespace PluginsFilters;
using namespace Korvo::Audio::DSP;

namespace {

template <class TMixer>
class Mixers : public testing::Test {
protected:
    using Driven = TDriven<TMixer>;

    static int GetChannels(const Driven& driven) {
        return driven.filter.GetProcessInfo().GetInputsInfos().GetCount();
    }
    static int Find(Driven& driven, const std::string& name) {
        const IParamsInfos& infos = driven.filter.GetInputParamsInfos();
        for (int i = 0; i < infos.GetCount(); ++i)
            if (name == infos.GetAt(i)->GetName()) return i;
        ADD_FAILURE() << name;
        return 0;
    }
    static void Set(Driven& driven, const std::string& name, float value) {
        driven.values.SetValue(Find(driven, name), value);
        driven.Apply();
    }
    static void SetBands(Driven& driven, int bands, int slope) {
        for (int i = 1; i < bands; ++i)
            Set(driven, "Slope " + std::to_string(i) + "-" + std::to_string(i + 1),
                static_cast<float>(slope));
        Set(driven, "Bands", static_cast<float>(bands));
    }
};

using Products = testing::Types<CVarnixMixer, CDualVarnixMixer, CStereoVarnixMixer>;
TYPED_TEST_SUITE(Mixers, Products);

// The magnitude of an impulse response at a frequency, in dB.
double GetLevel(const Samples& response, double frequency, double rate) {
    const std::complex<double> turn = std::polar(1.0, -2 * M_PI * frequency / rate);
    std::complex<double> sum = 0, position = 1;
    for (float sample : response) {
        sum += static_cast<double>(sample) * position;
        position *= turn;
    }
    return 20 * std::log10(std::abs(sum));
}

TYPED_TEST(Mixers, AreFlatAtRest) {
    const int settings[][2] = {{1, 4}, {2, 1}, {3, 5}, {4, 4}, {5, 2}, {6, 16}, {7, 8}, {7, 1}, {7, 16}};
    for (double rate : {44100.0, 48000.0, 96000.0})
        for (const auto& [bands, slope] : settings) {
            TDriven<TypeParam> driven(rate);
            this->SetBands(driven, bands, slope);
            std::vector<Samples> sound(static_cast<std::size_t>(this->GetChannels(driven)), Samples(32768));
            for (Samples& channel : sound)
                channel[0] = 1;
            driven.Process(sound, 1024);
            for (const Samples& channel : sound)
                for (double frequency = 20; frequency < 20000; frequency *= 2.5)
                    EXPECT_NEAR(0, GetLevel(channel, frequency, rate), 0.01)
                        << bands << " bands, slope " << slope << ", " << frequency << " Hz at " << rate;
        }
}

} // namespace
