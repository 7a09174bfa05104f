// Steady tones while settings change. Nobody may hear more of a change than the change.
#include "mixer/CDualVarnixMixer.h"
#include "mixer/CStereoVarnixMixer.h"
#include "mixer/CVarnixMixer.h"
#include "tests/Audio/DSP/TestFilters.h"

#include <gtest/gtest.h>

#include <string>

using namespace PluginsFilters;
using namespace Korvo::Audio::DSP;

namespace {

// Names stand for all parameters that begin like that, such as the gains of both channels.
using Settings = std::vector<std::pair<std::string, float>>;

// One band more than there are frequencies: {350, 400, 2000} gives "Bands" 4 and the crossovers
// "1-2", "2-3" and "3-4", all with the same slope. Settings that the caller passes come first in
// the list.
Settings MakeBands(std::vector<float> frequencies, int slope, Settings settings = {}) {
    settings.push_back({"Bands", static_cast<float>(frequencies.size() + 1)});
    for (std::size_t i = 0; i < frequencies.size(); ++i) {
        const std::string bands = std::to_string(i + 1) + "-" + std::to_string(i + 2);
        settings.push_back({"Freq " + bands, frequencies[i]});
        settings.push_back({"Slope " + bands, static_cast<float>(slope)});
    }
    return settings;
}

// One case: the settings before, those that arrive one after the other, and the tone that is heard
// meanwhile.
struct Change {
    const char* name;
    Settings before;
    std::vector<Settings> steps; // 60 of them in a second
    double tone;                 // Hz
};

// Equal ratios rather than equal distances, as a knob for frequencies moves. From 25 to 200 in 30
// steps, each is about 1.072 times the one before. The starting value is left out, since it is in
// force already.
std::vector<Settings> Drag(const char* name, float from, float to, int count) {
    std::vector<Settings> steps;
    for (int i = 1; i <= count; ++i)
        steps.push_back(
            {{name, from * std::pow(to / from, static_cast<float>(i) / static_cast<float>(count))}});
    return steps;
}

// The tones lie near the crossovers that move or in the band that changes, where a fault would be
// loudest. "B1 Gain" reaches both channels where each has its own, but "Gain" doesn't reach "B1
// Gain", since names are compared from their beginning.
const Change changes[] = {
    {"a crossover falls", MakeBands({350, 400, 2000}, 16), {{{"Freq 1-2", 60}}}, 80},
    {"a crossover is dragged up", MakeBands({25, 400, 2000}, 16), Drag("Freq 1-2", 25, 200, 30), 40},
    {"a crossover is dragged down", MakeBands({200, 400, 2000}, 4), Drag("Freq 1-2", 200, 25, 10), 50},
    {"a slope turns", MakeBands({80, 400, 2000}, 4), {{{"Slope 1-2", 16}}}, 80},
    {"more bands", MakeBands({80, 400, 2000}, 8), {{{"Bands", 7}}}, 1000},
    {"a single band", MakeBands({80, 100, 120}, 12), {{{"Bands", 1}}}, 100},
    {"another change on the way",
     MakeBands({60, 400, 2000}, 16),
     {{{"Freq 1-2", 300}}, {{"Slope 2-3", 3}}},
     70},
    {"a preset", MakeBands({2000}, 4), {{{"Freq 1-2", 30}, {"B1 Gain", 12}}}, 400},
    {"a preset with a mute", MakeBands({2000}, 16), {{{"Freq 1-2", 30}, {"B1 Mute", 1}}}, 400},
    {"a gain behind low crossovers", MakeBands({60, 80, 100}, 16), {{{"B1 Gain", 12}}}, 45},
    {"gains that balance", MakeBands({2000}, 4), {{{"B1 Gain", 12}, {"Gain", -12}}}, 200},
    {"the other band alone",
     MakeBands({40, 80, 2000}, 16, {{"B1 Solo", 1}}),
     {{{"B1 Solo", 0}, {"B2 Solo", 1}}},
     40},
    {"middle and side", MakeBands({80, 400, 2000}, 16), {{{"M/S", 1}}}, 60},
};

constexpr double rate = 16000; // enough for these tones, and quick

template <class TMixer>
class Changes : public testing::Test {
protected:
    TDriven<TMixer> driven{rate};
    const int channels = driven.filter.GetProcessInfo().GetInputsInfos().GetCount();

    // Values are collected first and applied once, so that all settings of a step arrive together.
    // A name that fits no parameter is passed over, which lets the same table serve mixers with
    // different parameters.
    void Set(const Settings& settings) {
        const IParamsInfos& infos = driven.filter.GetInputParamsInfos();
        for (int i = 0; i < infos.GetCount(); ++i)
            for (const auto& [name, value] : settings)
                if (std::string(infos.GetAt(i)->GetName()).rfind(name, 0) == 0)
                    driven.values.SetValue(i, value);
        driven.Apply();
    }

    // Goes on from call to call.
    void Play(double tone, double seconds, int blockLength) {
        // The length is cut to whole samples: a sixtieth of a second is 266 of them. Since
        // position isn't reset, the tone has no jump between calls that could be taken for a
        // click.
        std::vector<Samples> sound(static_cast<std::size_t>(channels),
                                   Samples(static_cast<std::size_t>(seconds * rate)));
        for (std::size_t i = 0; i < sound[0].size(); ++i, ++position)
            for (Samples& channel : sound)
                channel[i] = static_cast<float>(std::sin(2 * M_PI * tone * position / rate + 1));
        driven.Process(sound, blockLength);
        // Makes the channels after the test has cleared the list; later calls leave it as it is.
        played.resize(sound.size());
        for (std::size_t channel = 0; channel < sound.size(); ++channel)
            played[channel].insert(played[channel].end(), sound[channel].begin(), sound[channel].end());
    }

    int position = 0;
    std::vector<Samples> played;
};

using Products = testing::Types<CVarnixMixer, CDualVarnixMixer, CStereoVarnixMixer>;
TYPED_TEST_SUITE(Changes, Products);

// The level at every sample: that of the sine through it and the sample a quarter of a period before.
Samples GetLevels(const Samples& sound, double tone) {
    // At 80 Hz this is 50 samples and the angle a right one. At least one sample, because an angle
    // of 0 would divide by zero.
    const std::size_t quarter = static_cast<std::size_t>(std::max(1.0, rate / tone / 4));
    const double angle = 2 * M_PI * tone / rate * static_cast<double>(quarter);
    Samples levels(sound.size());
    // For a sine of level A, the root below is A times the sine of the angle, whatever the phase.
    // This also holds where a quarter isn't a whole number of samples. The first levels stay 0,
    // having no partner.
    for (std::size_t i = quarter; i < sound.size(); ++i) {
        const double a = sound[i], b = sound[i - quarter];
        levels[i] =
            static_cast<float>(std::sqrt(a * a + b * b - 2 * a * b * std::cos(angle)) / std::sin(angle));
    }
    return levels;
}

TYPED_TEST(Changes, AreHeardTogetherAndNothingElseIs) {
    for (const Change& change : changes)
        for (const int blockLength : {16, 512}) {
            // All cases share one filter, so the values go back to those of a new one before the
            // case sets its own.
            this->driven.values = TDriven<TypeParam>(rate).values;
            this->Set(change.before);
            this->played.clear();
            this->Play(change.tone, 0.6, blockLength);
            // The first 0.6 seconds let the old settings settle; judging starts here, where the
            // first step arrives.
            const std::size_t first = this->played[0].size();
            for (const Settings& step : change.steps) {
                this->Set(step);
                this->Play(change.tone, 1.0 / 60, blockLength);
            }
            // The last step has 50 ms to take effect. With a single step that is 800 samples after
            // first; with 30 steps the 29 before it are added.
            const std::size_t inForce =
                first +
                static_cast<std::size_t>(rate * (static_cast<double>(change.steps.size() - 1) / 60 + 0.05));
            this->Play(change.tone, 0.5, blockLength);
            for (const Samples& sound : this->played) {
                const Samples levels = GetLevels(sound, change.tone);
                // A floor for both levels, so that a mute on either side doesn't lead to a
                // division by nearly nothing.
                const float silence = 1e-3f;
                const float before = std::max(levels[first], silence),
                            after = std::max(levels.back(), silence);
                float peak = 0, late = 0;
                int hole = 0, longestHole = 0;
                for (std::size_t i = first; i < sound.size(); ++i) {
                    peak = std::max(peak, std::fabs(sound[i]));
                    // A hole is a run of samples at less than half of the quieter level. It counts
                    // only if there is sound both before and after; a mute is no hole. The longest
                    // may last 10 ms, which is 160 samples.
                    hole = levels[i] < std::min(before, after) / 2 && std::min(before, after) > silence
                               ? hole + 1
                               : 0;
                    longestHole = std::max(longestHole, hole);
                    if (i > inForce)
                        late = std::max(late, std::fabs(std::max(levels[i], silence) - after) / after);
                }
                // Compares the samples themselves with the louder of the two levels, so that a
                // single click shows.
                EXPECT_LT(peak, 1.12f * std::max(before, after)) << change.name << " in " << blockLength;
                EXPECT_LT(longestHole, 0.01 * rate) << change.name << " in " << blockLength;
                EXPECT_LT(late, 0.12f) << change.name << " in " << blockLength;
            }
        }
}

// Meters and the spectrum hear what is heard.
TYPED_TEST(Changes, MetersGoOn) {
    this->Play(400, 0.5, 64);
    const auto read = [&](int index) { return this->driven.filter.GetOutputParamsValues().GetValue(index); };
    // The last three values belong to the output's last channel: the current peak comes first, the
    // largest so far last.
    const int outputPeak = this->driven.filter.GetOutputParamsValues().GetCount() - 3;
    this->driven.filter.UpdateOutputs();
    const float largest = read(outputPeak + 2); // when the sound began
    for (int step = 0; step < 30; ++step) {
        // The crossover moves from the tone at 400 Hz up to 690 Hz while its slope switches
        // between 16 and 4.
        this->Set(
            {{"Freq 2-3", 400.0f + 10 * static_cast<float>(step)}, {"Slope 2-3", step % 2 ? 4.0f : 16.0f}});
        this->Play(400, 1.0 / 60, 64);
        this->driven.filter.UpdateOutputs();
        EXPECT_NEAR(0, read(outputPeak), 0.6);
        // Exactly equal: not one of the changes may have pushed the peak above that of the
        // beginning.
        EXPECT_EQ(largest, read(outputPeak + 2));
        // The last curve is the spectrum. At ten times the tone's frequency there is nothing
        // unless the changes click.
        const ICurves& curves = this->driven.filter.GetOutputCurves();
        EXPECT_LT(curves.GetValue(curves.GetCount() - 1).Evaluate(4000), -60);
    }
}

} // namespace
