// Small filters to build others from, what drives them, and what judges their sound.
#pragma once

#include "Korvo/Audio/DSP/CAudioStream.h"
#include "Korvo/Audio/DSP/CBaseCoreDSPFilter.h"
#include "Korvo/Audio/DSP/CProcessInfo.h"
#include "Korvo/Audio/DSP/MultibandParams.h"
#include "Korvo/Audio/DSP/TMultibandFromFilterBase.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"

#include <gtest/gtest.h>

#include <cmath>
#include <complex>
#include <cstring>
#include <random>
#include <vector>

namespace Korvo::Audio::DSP {

using Samples = std::vector<float>;

// Streams over vectors of samples.
class CTestStreams : public CAudioStreams {
public:
    // The streams point into the vectors, which therefore have to outlive them and must not be
    // resized meanwhile. A negative count means the rest: first = 40 in a vector of 400 gives 360
    // samples.
    explicit CTestStreams(std::vector<Samples>& channels, int first = 0, int count = -1)
        : CAudioStreams(Create(channels, first, count), static_cast<int>(channels.size()), true) {}

private:
    static CAudioStream* Create(std::vector<Samples>& channels, int first, int count) {
        auto* streams = new CAudioStream[channels.size()];
        for (std::size_t i = 0; i < channels.size(); ++i)
            streams[i].SetBuffer(channels[i].data() + first,
                                 count < 0 ? static_cast<int>(channels[i].size()) - first : count);
        return streams;
    }
};

// The same seed gives the same noise again. The channels are filled one after the other from one
// generator, so they differ from each other, and the first doesn't depend on how many follow.
inline std::vector<Samples> MakeNoise(int channels, int count, unsigned seed = 1) {
    std::mt19937 random(seed);
    std::uniform_real_distribution<float> samples(-1.0f, 1.0f);
    std::vector<Samples> noise(static_cast<std::size_t>(channels), Samples(static_cast<std::size_t>(count)));
    for (Samples& channel : noise)
        for (float& sample : channel)
            sample = samples(random);
    return noise;
}

// The magnitude of an impulse response at a frequency, in dB.
inline double GetLevel(const Samples& response, double frequency, double rate) {
    const std::complex<double> turn = std::polar(1.0, -2 * M_PI * frequency / rate);
    std::complex<double> sum = 0, position = 1;
    for (float sample : response) {
        sum += static_cast<double>(sample) * position;
        position *= turn;
    }
    return 20 * std::log10(std::abs(sum));
}

// Bits, so that a NaN or a negative zero can't pass as equal.
inline testing::AssertionResult AreSame(const Samples& expected, const Samples& actual) {
    for (std::size_t i = 0; i < expected.size(); ++i)
        if (std::memcmp(&expected[i], &actual[i], sizeof(float)) != 0)
            return testing::AssertionFailure()
                   << "sample " << i << ": " << expected[i] << " and " << actual[i];
    return testing::AssertionSuccess();
}

// A linear gain on all channels with a tail, which counts its calls.
template <int channels>
class TTestStrip : public CBaseCoreDSPFilter {
public:
    TTestStrip() {
        CParamsInfos params(1);
        params.GetVector()[0] = DataModel::Objects::CParamInfo(
            "Factor", DataModel::Objects::EParamType::Float, 0.0f, 10.0f, 1.0f, "", "");
        Assign(inputParamsInfos_, params);
        tailLength_ = 1000;
    }

    // The copy takes the factor and the counters along, and the caller has to delete it.
    IFilter* Clone() const override { return new TTestStrip(*this); }
    const DataModel::Objects::IConstProductInfo& GetProductInfo() const override {
        static const DataModel::Objects::CProductInfo info("Strip", "1", "", "");
        return info;
    }
    const IProcessInfo& GetProcessInfo() const override {
        static const CProcessInfo info(channels, channels);
        return info;
    }
    void SetInputParamsValues(const IConstParamsValues& values) override { factor = values.GetValue(0); }

    float factor = 1.0f;
    // Counted once for a block, whatever the number of channels: a stereo block of 512 adds 512.
    int processed = 0; // samples
    int silent = 0;

protected:
    using CBaseCoreDSPFilter::ProcessBlock;
    void OnSilence(int samplesCount) override { silent += samplesCount; }
    void ProcessBlock(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount,
                      const IParamsVariations* variations) override {
        // Only step 0, the values at the start of the block, is used; later steps are ignored, so
        // the gain is constant within a block.
        if (variations && variations->GetStepsCount() > 0) SetInputParamsValues(variations->GetStep(0));
        processed += samplesCount;
        // Each output sample depends on the input sample at the same place alone, so inputs and
        // outputs may be the same streams.
        for (int channel = 0; channel < channels; ++channel)
            for (int i = 0; i < samplesCount; ++i)
                outputs.GetAt(channel)->GetSamples()[i * outputs.GetAt(channel)->GetStride()] =
                    inputs.GetAt(channel)->GetSamples()[i * inputs.GetAt(channel)->GetStride()] * factor;
    }
};

// A multiband filter with a test strip for its bands, in the default settings.
template <int channels>
class TTestMultiband : public TMultibandFromFilterBase<TTestStrip<channels>> {
public:
    TTestMultiband() : TMultibandFromFilterBase<TTestStrip<channels>>(CMultibandSettings()) {}
    IFilter* Clone() const override { return new TTestMultiband(*this); }
};

// A filter with values for its parameters, as the plug-in drives it.
template <class TFilter>
struct TDriven {
    // Has to stay above the values: members are initialised in the order of their declaration, and
    // the defaults are read from the filter.
    TFilter filter;
    CParamsValues values{GetDefaults(filter.GetInputParamsInfos())};

    // Gives the filter its sample rate first and then the default parameters, so a test starts
    // from a filter that is ready to process.
    explicit TDriven(double rate) {
        bool applyDefaults = false;
        filter.SetSampleRate(rate, applyDefaults);
        Apply();
    }
    void Apply() { filter.SetInputParamsValues(values); }

    // In place, in blocks of this many samples.
    void Process(std::vector<Samples>& channels, int blockLength, int first = 0, int count = -1) {
        // The length comes from the first channel, so the others must be at least as long.
        if (count < 0) count = static_cast<int>(channels[0].size()) - first;
        for (int done = 0; done < count; done += blockLength) {
            // The last block takes what is left: 50000 samples in blocks of 512 are 97 full ones
            // and one of 336. The block length must be above 0, or the loop would never end.
            const int length = std::min(blockLength, count - done);
            CTestStreams streams(channels, first + done, length);
            filter.Process({&streams, &streams, length, nullptr});
        }
    }
};

} // namespace Korvo::Audio::DSP
