/*
 * Checks the spectrum analyzer from its parts up to its curves. The transform is compared with a
 * sum written out directly, the decibel kernels with log10, and the analyzer with the levels that
 * sines of known size must show. Its fixture runs a mono analyzer at 44100 Hz: Set changes a
 * parameter, Play feeds a sine, Update brings the output curves up to date and Read evaluates one
 * at a bin. Smoothing and maxima carry over from one Play to the next.
 */
#include "Korvo/Audio/DSP/Algorithm/TFFT.h"
#include "Korvo/Audio/DSP/Filters/CSpectrumAnalyzer.h"
#include "TestFilters.h"

#include <gtest/gtest.h>

#include <complex>
#include <memory>

namespace Korvo::Audio::DSP::Algorithm {

// A constant in a namespace is local to its source file unless it is declared extern; this
// declaration lets the test name the SSE2 kernels beside those that GetSpectrumKernels returns.
extern const CSpectrumKernels SpectrumKernelsSSE2;

} // namespace Korvo::Audio::DSP::Algorithm

using namespace Korvo::Audio::DSP;
using Algorithm::TFFT;
using Filters::CSpectrumAnalyzer;

namespace {

// Gives the result in the packed order of the real transform: real and imaginary parts alternate,
// with a positive sign in the exponent. For 4 samples that is the real part of bin 0, the real
// part of bin 2, then both parts of bin 1.
std::vector<double> GetPlainTransform(const std::vector<double>& samples) {
    const std::size_t n = samples.size();
    std::vector<double> result(n);
    for (std::size_t k = 0; k <= n / 2; ++k) {
        std::complex<double> sum = 0;
        // The product j * k is taken modulo n, which leaves the angle the same but small, so that
        // long transforms lose no precision in it.
        for (std::size_t j = 0; j < n; ++j)
            sum += samples[j] *
                   std::polar(1.0, 2 * M_PI * static_cast<double>(j * k % n) / static_cast<double>(n));
        if (k == n / 2) {
            // Real input leaves bins 0 and n / 2 without an imaginary part, so the last bin fits
            // into the slot that bin 0 doesn't need.
            result[1] = sum.real();
        } else {
            result[2 * k] = sum.real();
            if (k > 0) result[2 * k + 1] = sum.imag();
        }
    }
    return result;
}

// One object for all lengths, which grow and shrink.
TEST(FFT, TransformsEveryLength) {
    TFFT<double> transform;
    for (int length : {4, 8, 2048, 16, 32, 1024, 64, 4096, 128}) {
        const Samples noise = MakeNoise(1, length)[0];
        std::vector<double> samples(noise.begin(), noise.end());
        const std::vector<double> expected = GetPlainTransform(samples);
        transform.SetCount(length);
        transform.RealForward(samples.data());
        for (std::size_t i = 0; i < samples.size(); ++i)
            ASSERT_NEAR(expected[i], samples[i], 1e-10) << length << ", " << i;
    }
}

TEST(SpectrumKernels, GiveDecibelsOfEveryPower) {
    Samples powers, decibels(2000);
    // Powers from 1e-25 up to nearly 1e5. The first 334 lie below the limit of 1e-20 and have to
    // give the floor of -200, which is also the value in decibels of the limit itself.
    for (int i = 0; i < 2000; ++i)
        powers.push_back(static_cast<float>(std::pow(10.0, -25 + i * 0.015)));
    for (const auto& kernels : {Algorithm::SpectrumKernelsSSE2, Algorithm::GetSpectrumKernels()}) {
        kernels.toDecibels(powers.data(), decibels.data(), 2000, 1e-20f, -200);
        for (std::size_t i = 0; i < powers.size(); ++i)
            ASSERT_NEAR(powers[i] >= 1e-20f ? 10 * std::log10(powers[i]) : -200, decibels[i], 3e-5);
    }
}

struct MonoAnalyzer : CSpectrumAnalyzer {
    MonoAnalyzer() : CSpectrumAnalyzer(CSettings()) {}
};

// The values are indices into the input parameters, so their order matters.
enum Param { Precision, Speed, Attack, Release, PeakReset, AbsThreshold, RelThreshold };
enum Curve { Instant, Max };

struct SpectrumAnalyzer : TDriven<MonoAnalyzer>, testing::Test {
    SpectrumAnalyzer() : TDriven<MonoAnalyzer>(44100) {}

    void Set(Param param, float value) {
        values.SetValue(param, value);
        Apply();
    }
    // A sine in the middle of a bin of 2048.
    void Play(int bin, float level, int count, int blockLength = 512) {
        std::vector<Samples> sound = {Samples(static_cast<std::size_t>(count))};
        // A whole number of periods fits into 2048 samples. A sound of 3 * 2048 therefore ends
        // where it began, and the next Play goes on without a jump.
        for (std::size_t i = 0; i < sound[0].size(); ++i)
            sound[0][i] =
                level * static_cast<float>(std::sin(2 * M_PI * bin * static_cast<double>(i) / 2048));
        Process(sound, blockLength);
    }
    // Tells whether either curve has changed since the last call, and clears both flags for the
    // next one.
    bool Update() {
        filter.UpdateOutputs();
        bool changed = false;
        for (Curve curve : {Instant, Max}) {
            changed |= filter.GetOutputCurvesDirtyFlags().GetAt(curve)->IsDirty();
            filter.GetOutputCurvesDirtyFlags().GetAt(curve)->ClearDirty();
        }
        return changed;
    }
    // The axis runs a little high: value k of 1023 lies at k / 1022 of the end.
    float Read(Curve curve, int bin) {
        // Bin 100 is read at about 2156.5 Hz, although its sine lies at 2153.3 Hz.
        const double end = 44100.0 / 2047 * 1023;
        return filter.GetOutputCurves().GetValue(curve).Evaluate(static_cast<float>(end * bin / 1022));
    }
};

TEST_F(SpectrumAnalyzer, ShowsASineAtItsPlace) {
    Set(Release, 0);
    Play(100, 1, 3 * 2048);
    EXPECT_TRUE(Update());
    // No sound came in between, so a second update must not mark the curves as changed.
    EXPECT_FALSE(Update());
    EXPECT_NEAR(-6.02, Read(Instant, 100), 0.02);
    EXPECT_NEAR(-12.04, Read(Instant, 101), 0.05); // the window's own width
    EXPECT_LT(Read(Instant, 110), -80);
    EXPECT_EQ(-200, Read(Instant, 900));
}

TEST_F(SpectrumAnalyzer, HidesWhatLiesBelowItsThresholds) {
    Set(Release, 0);
    const auto play = [&] {
        std::vector<Samples> sound = {Samples(3 * 2048)};
        for (std::size_t i = 0; i < sound[0].size(); ++i)
            sound[0][i] = static_cast<float>(std::sin(2 * M_PI * 100 * static_cast<double>(i) / 2048) +
                                             0.01 * std::sin(2 * M_PI * 500 * static_cast<double>(i) / 2048));
        Process(sound, 512);
        Update();
    };
    play();
    // The second sine is 40 dB below the first, which reads -6.02.
    EXPECT_NEAR(-46.02, Read(Instant, 500), 0.1);
    Set(AbsThreshold, -40);
    play();
    EXPECT_EQ(-200, Read(Instant, 500));
    // Opens the absolute threshold again, so that what vanishes below is hidden by the relative
    // one.
    Set(AbsThreshold, -120);
    // Rounding must not hide the largest bin as well.
    for (int level = 1; level < 40; ++level) {
        // At 100 only the largest bin may stay; its neighbour, 6 dB lower, has to go. The quietest
        // sine, 0.025, still reads about -38 dB, well above the -60 asked for.
        Set(RelThreshold, 100);
        Play(100, 0.025f * static_cast<float>(level), 3 * 2048);
        Update();
        ASSERT_GT(Read(Instant, 100), -60);
        ASSERT_EQ(-200, Read(Instant, 101));
    }
}

TEST_F(SpectrumAnalyzer, ItsMaximumFallsAsFastAsItIsTold) {
    Set(Release, 0);
    for (const auto& [speed, fall] : {std::pair{0.0f, 0.0f}, {30.0f, 30.0f}}) {
        Set(PeakReset, speed);
        Play(100, 1, 3 * 2048);
        Update();
        EXPECT_NEAR(-6.02, Read(Max, 100), 0.02);
        // One second of silence, so the maximum falls by the speed itself: not at all, and then by
        // 30 dB.
        Play(100, 0, 44100);
        Update();
        EXPECT_NEAR(-6.02 - fall, Read(Max, 100), 0.02);
        EXPECT_EQ(-200, Read(Instant, 100));
    }
}

TEST_F(SpectrumAnalyzer, SmoothsItsBins) {
    Play(100, 1, 3 * 2048);
    Play(100, 0, 6615); // half of the release time: 10 dB, for each whole frame
    Update();
    // 6615 samples are 0.15 s. From -6 dB a fall of 10 gives -16, and the tolerance allows for the
    // part of a frame that isn't counted yet.
    EXPECT_NEAR(-16, Read(Instant, 100), 4);
    EXPECT_GT(Read(Instant, 100), -20);
}

TEST_F(SpectrumAnalyzer, BlocksOfAnyLengthGiveTheSameSpectrum) {
    Set(Precision, 10); // four frames that overlap
    std::vector<float> levels;
    for (int blockLength : {1, 7, 512, 50000}) {
        bool applyDefaults = false;
        filter.SetSampleRate(44100, applyDefaults); // starts anew
        Play(100, 0.5f, 50000, blockLength);
        Update();
        levels.push_back(filter.GetOutputCurves().GetValue(Instant).Evaluate(2153));
        EXPECT_EQ(levels[0], levels.back());
        // Equal levels alone would prove little if the spectra were all empty.
        EXPECT_GT(levels[0], -40);
    }
}

TEST_F(SpectrumAnalyzer, RecoversFromWhatIsNoSound) {
    std::vector<Samples> sound = {Samples(4096, std::numeric_limits<float>::infinity())};
    sound[0][7] = std::nanf("");
    // This one is finite, but its square is beyond the range of a float.
    sound[0][8] = 3e38f;
    Process(sound, 512);
    Set(Release, 0);
    Play(100, 1, 3 * 2048);
    Update();
    // An infinity or NaN left in the smoothed bins would still show here.
    EXPECT_NEAR(-6.02, Read(Instant, 100), 0.02);
}

TEST(SpectrumAnalyzers, AnswerBeforeTheyHaveASampleRate) {
    CSpectrumAnalyzer::CSettings settings;
    settings.channels = 2;
    const CSpectrumAnalyzer analyzer(settings);
    // With two curves for each channel, index 2 is the first curve of the second channel. The
    // clone belongs to the test, which frees it through the pointer.
    const std::unique_ptr<Korvo::Math::IFunction> curve(analyzer.GetOutputCurves().GetValue(2).Clone());
    EXPECT_EQ(0, curve->Evaluate(1000));
    EXPECT_STREQ("Instant Spectrum(1)", analyzer.GetOutputCurvesInfos().GetAt(2)->GetName());
}

// 3072 is just halfway between 2048 and 4096 and goes down; 3073 goes up. In the same way 3 gives
// 2 and 6 gives 4.
TEST(SpectrumAnalyzers, RoundTheirLengthDownFromTheMiddle) {
    const int cases[][2] = {{0, 0}, {1, 1},       {2, 2},       {3, 2},      {6, 4},
                            {7, 8}, {2229, 2048}, {3072, 2048}, {3073, 4096}};
    for (const auto& [number, power] : cases)
        EXPECT_EQ(power, Filters::RoundToNearestPowerOfTwo(number)) << number;
}

} // namespace
