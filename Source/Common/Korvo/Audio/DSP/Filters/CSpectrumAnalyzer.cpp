/*
 * Feeds each input channel to an FFT analyzer of its own and exposes the analyzers' curves, two
 * for each channel. The parameters set the same transform length, frame count, times and
 * thresholds on all analyzers, and need a sample rate first. Blocks only pass samples on;
 * UpdateOutputCurves later has the bands averaged and flags what changed. Curve infos, curve
 * pointers and dirty flags share one order: instant, then max, channel by channel.
 */
#include "Korvo/Audio/DSP/Filters/CSpectrumAnalyzer.h"

#include "Korvo/Core/CreateOrNull.h"
#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"
#include "Korvo/Math/FunctionsLibrary.h"

#include <algorithm>
#include <atomic>
#include <cmath>

namespace Korvo::Audio::DSP::Filters {

using namespace DataModel::Objects;
using Core::TruncateToInt;

namespace {

enum Param { Precision, Speed, Attack, Release, PeakReset, AbsThreshold, RelThreshold, ParamsCount };

const CParamsInfos& GetParams() {
    static const CParamsInfos infos = [] {
        CParamsInfos params(ParamsCount);
        const auto declare = [&](Param index, const char* name, float min, float max, float value,
                                 const char* unit) {
            params.GetVector()[index] = CParamInfo(name, EParamType::Float, min, max, value, unit, "");
        };
        params.GetVector()[Precision] = CParamInfo("Precision", EParamType::Integer, 1.0f, 10.0f, 7.0f, "",
                                                   "Precision of the audio to frequencies transform.");
        declare(Speed, "Speed", 0.0f, 200.0f, 100.0f, "%");
        declare(Attack, "Attack", 0.0f, 5000.0f, 0.0f, "ms");
        declare(Release, "Release", 0.0f, 5000.0f, 300.0f, "ms");
        declare(PeakReset, "Peak Reset", 0.0f, 60.0f, 0.0f, "dB/s");
        declare(AbsThreshold, "Abs Threshold", -120.0f, 0.0f, -120.0f, "dB");
        declare(RelThreshold, "Rel Threshold", 0.0f, 100.0f, 0.0f, "%");
        return params;
    }();
    return infos;
}

} // namespace

// The threshold is three quarters of the power above, the middle between the two candidates. For
// 12 that power is 16 and the middle 12, so the result is 8, while 13 gives 16. The limit of 2^30
// keeps the doubling from overflowing; larger numbers give 2^30.
int RoundToNearestPowerOfTwo(int number) {
    int power = 1; // the next one above
    while (power <= number && power < (1 << 30))
        power *= 2;
    return number > (power + power / 2) / 2 ? power : power / 2;
}

CSpectrumAnalyzer::CSpectrumAnalyzer(const CSettings& settings)
    : cursor_(settings.channels, 0),
      processInfo_(settings.channels, 0),
      analyzers_(static_cast<std::size_t>(settings.channels)),
      curves_(2 * settings.channels),
      curvesDirtyFlags_(2 * settings.channels) {
    Assign(inputParamsInfos_, GetParams());
    DeclareCurves(settings);
    ConnectCurves();
    RandomizeFramePhase();
}

// A new member has to be added to this list, or the copy won't take it over. Only the size of
// curves_ is taken, because its pointers have to lead to the analyzers of this object.
CSpectrumAnalyzer::CSpectrumAnalyzer(const CSpectrumAnalyzer& other)
    : IFilter(),
      CBaseCoreDSPFilter(other),
      cursor_(other.cursor_),
      processInfo_(other.processInfo_),
      analyzers_(other.analyzers_),
      curves_(other.curves_.GetCount()),
      curvesDirtyFlags_(other.curvesDirtyFlags_) {
    ConnectCurves();
    RandomizeFramePhase();
}

void CSpectrumAnalyzer::DeclareCurves(const CSettings& settings) {
    const auto frequency = [](float min, float max) {
        return CParamInfo("Frequency", EParamType::Float, min, max, min, "Hz", "");
    };
    const CParamInfo gain("Gain", EParamType::Float, settings.mindB, 0.0f, settings.mindB, "dB", "");
    const CCurveInfo kinds[2] = {
        CCurveInfo("Instant Spectrum", frequency(settings.minFrequency, settings.maxFrequency), gain),
        CCurveInfo("Max Spectrum", frequency(10.0f, 22000.0f), gain),
    };
    outputCurvesInfos_.SetCount(2 * settings.channels);
    for (int i = 0; i < outputCurvesInfos_.GetCount(); ++i) {
        CCurveInfo& info = outputCurvesInfos_.GetVector()[i];
        info = kinds[i % 2];
        if (settings.channels > 1) info.AssignName(GetChannelName(info.GetName(), i / 2));
    }
}

// The pointers lead into the elements of analyzers_, so that vector must not be resized afterwards
// without connecting again.
void CSpectrumAnalyzer::ConnectCurves() {
    int next = 0;
    for (const Algorithm::TFFTAnalyzer& analyzer : analyzers_) {
        curves_.GetVector()[next++] = &analyzer.GetInstantCurve();
        curves_.GetVector()[next++] = &analyzer.GetMaxCurve();
    }
}

// Instances that start together would otherwise all transform in the same block. Steps of the golden ratio
// keep any number of them apart.
void CSpectrumAnalyzer::RandomizeFramePhase() {
    static std::atomic<unsigned> instances{0};
    // The fractions run 0, 0.618, 0.236, 0.854 and so on. Copies count as new instances, and all
    // channels of one instance share a phase.
    const double turns = instances++ * 0.61803398874989484820;
    for (Algorithm::TFFTAnalyzer& analyzer : analyzers_) {
        analyzer.SetStartPhase(static_cast<float>(turns - std::floor(turns)));
        analyzer.SetFloor(-200.0f);
    }
}

IFilter* CSpectrumAnalyzer::Clone() const { return Core::CreateOrNull<CSpectrumAnalyzer>(*this); }

const IConstProductInfo& CSpectrumAnalyzer::GetProductInfo() const {
    static const CProductInfo info("Spectrum Analyzer", "1.0", "Copyright (c) Wendrel", "Spectrum Analyzer");
    return info;
}

void CSpectrumAnalyzer::SetInputParamsValues(const IConstParamsValues& values) {
    const double rate = sampleRate_;
    if (rate == 0.0) return;
    const int precision = TruncateToInt(values.GetValue(Precision));
    // Scaling with the rate keeps the time span of a transform about the same. Precision 7 means
    // 2048 samples at 44100 Hz; at 96000 Hz it comes to 4458, which is rounded to 4096.
    const int samples = TruncateToInt(std::ldexp(1.0, precision + 4) * rate / 44100 + 0.5);
    const int length = std::max(RoundToNearestPowerOfTwo(samples), 4);
    const float attack = static_cast<float>(values.GetValue(Attack) * rate * 0.001);
    const float release = static_cast<float>(values.GetValue(Release) * rate * 0.001);
    // About 1 to 20 transforms a second, but none is left out.
    const float frames =
        static_cast<float>(length * (0.095f * static_cast<double>(values.GetValue(Speed)) + 1) / rate);
    // This is the number of transforms begun in the time of one length. 16384 samples at 44100 Hz
    // and a speed of 100 % give 3.9, so 4; 2048 samples give 0.49, which is raised to 1.
    const int framesCount = TruncateToInt(std::max(frames, 1.0f) + 0.5f);
    for (Algorithm::TFFTAnalyzer& analyzer : analyzers_) {
        analyzer.SetupFrames(attack, release, framesCount, rate, length);
        // The threshold is a power, not an amplitude, so 10 dB are a factor of ten: -20 dB gives
        // 0.01.
        analyzer.SetAbsoluteThreshold(
            Math::FunctionsLibrary::Power(10.0f, values.GetValue(AbsThreshold) * 0.1f));
        analyzer.SetRelativeThreshold(values.GetValue(RelThreshold) * 0.01f);
        analyzer.SetMaxDecay(static_cast<float>(values.GetValue(PeakReset) / rate));
    }
}

void CSpectrumAnalyzer::ProcessBlock(const IConstAudioStreams& inputs, IAudioStreams& outputs,
                                     int samplesCount, const IParamsVariations* variations) {
    if (static_cast<std::size_t>(inputs.GetCount()) < analyzers_.size()) return;
    if (variations && variations->GetStepsCount() > 0) SetInputParamsValues(variations->GetStep(0));
    cursor_.Run(inputs, nullptr, samplesCount, [&](const float* const* channels, float* const*, int count) {
        // The pointer is the callback's own copy, so moving it on here doesn't affect the next
        // call, which starts at the first channel again.
        for (Algorithm::TFFTAnalyzer& analyzer : analyzers_)
            analyzer.ProcessSamples(*channels++, count);
    });
}

int CSpectrumAnalyzer::GetTailLength() const {
    // All analyzers get the same setup, so the first one answers for all.
    return analyzers_.empty() ? 0 : analyzers_[0].GetTailLength();
}

void CSpectrumAnalyzer::UpdateOutputCurves() {
    for (std::size_t i = 0; i < analyzers_.size(); ++i) {
        // Without new data both curves of the channel stay unflagged. Otherwise they are flagged
        // together, 2 and 3 for the second channel.
        if (!analyzers_[i].AverageBands()) continue;
        curvesDirtyFlags_.GetVector()[static_cast<int>(2 * i)].SetDirty();
        curvesDirtyFlags_.GetVector()[static_cast<int>(2 * i) + 1].SetDirty();
    }
}

void CSpectrumAnalyzer::ResetState() {
    for (Algorithm::TFFTAnalyzer& analyzer : analyzers_)
        analyzer.Reset();
}

} // namespace Korvo::Audio::DSP::Filters
