/*
 * Collects windowed samples in one or more overlapping frames, transforms each full one and
 * smooths its powers into bins that all frames share. ProcessSamples drives this through
 * FinishFrame; AverageBands later turns the bins into the two curves, so several frames may finish
 * between two updates. SetupFrames has to come first, as it makes the frames, the window and the
 * bins. Finished frames, a Reset and changed thresholds set newData_, which AverageBands clears.
 */
#include "Korvo/Audio/DSP/Algorithm/TFFTAnalyzer.h"

#include "Korvo/Audio/DSP/Algorithm/GetSharedTables.h"
#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/Math/FunctionsLibrary.h"

#include <algorithm>
#include <cmath>

namespace Korvo::Audio::DSP::Algorithm {

using Core::TruncateToInt;
using Math::FunctionsLibrary::Power;

namespace {

constexpr double HighestFrequency = 22000.0; // Hz

// The interpolation reads one sample in front of the first, which stays 0, and two behind the last.
void FillGuards(Math::CSplineTable& table) {
    const int count = table.GetCount();
    if (count > 0) std::fill_n(table.GetSamples() + count, 2, table.GetSamples()[count - 1]);
}

// The part of a bin that is left after one transform. One finishes every length / framesCount
// samples, and 20 dB are a factor of 100 in power, hence the half. Length 1024, 2 frames and a
// time of 5120 give 10^-0.2 = 0.63, and the 10 transforms in that time leave 10^-2. A time of 0
// would divide by zero, so it means no smoothing.
float GetCoefficient(int length, int framesCount, float time) {
    constexpr double Ln10 = 2.30258509299404568402;
    const float halfTime = static_cast<float>(framesCount) * time * 0.5f;
    return time == 0.0f ? 0.0f : static_cast<float>(std::exp(static_cast<double>(length) * -Ln10 / halfTime));
}

struct CHannWindow : std::vector<double> {
    explicit CHannWindow(int length) : std::vector<double>(static_cast<std::size_t>(length)) {
        for (std::size_t i = 0; i < size(); ++i)
            (*this)[i] =
                0.5 - 0.5 * std::cos(static_cast<double>(i) * 2 * 3.14159265358979323846 / (length - 1));
    }
};

} // namespace

void TFFTAnalyzer::SetupFrames(float attack, float release, int framesCount, double sampleRate, int length) {
    framesCount = std::max(framesCount, 1);
    const bool newLength = length != GetLength();
    if (newLength || static_cast<std::size_t>(framesCount) != frames_.size()) {
        newData_ = true;
        transform_.SetCount(length);
        frames_.resize(static_cast<std::size_t>(framesCount));
        for (int i = 0; i < framesCount; ++i) {
            CFFTLocalData& frame = frames_[static_cast<std::size_t>(i)];
            frame.buffer.resize(static_cast<std::size_t>(length));
            frame.position = GetStart(i, 0);
        }
    }
    if (newLength) window_ = GetSharedTables<CHannWindow>(length);
    // At 44100 Hz and length 2048 this makes 1022 + 1 bins. A low sample rate can ask for more
    // bins than the transform has; FinishFrame leaves those at 0.
    SetBinsCount(TruncateToInt(length / sampleRate * HighestFrequency + 0.5) + 1, sampleRate);

    releaseTime_ = release;
    releaseCoefficient_ = GetCoefficient(length, framesCount, release);
    attackCoefficient_ = GetCoefficient(length, framesCount, attack);
    if (!newLength) return;
    Reset();
    // Reset leaves the curves alone, so the maximum held for the old length has to be replaced
    // here.
    max_.GetTable() = instant_.GetTable();
}

// A negative position counts the samples that a frame still waits. Length 1024 and 4 frames give
// 0, -256, -512 and -768, each lowered further by the delay.
int TFFTAnalyzer::GetStart(int frame, int delay) const {
    return -(frame * GetLength() / static_cast<int>(frames_.size()) + delay);
}

void TFFTAnalyzer::SetBinsCount(int count, double sampleRate) {
    if (static_cast<std::size_t>(count) == bins_.size()) return;
    newData_ = true;
    bins_.assign(static_cast<std::size_t>(count), 0.0f);
    for (CCurve* curve : {&instant_, &max_}) {
        Math::CSplineTable& table = curve->GetTable();
        table.SetCount(count);
        // A little more than the frequency of the last bin; skins are drawn for this axis.
        table.SetMax(static_cast<float>(sampleRate) / static_cast<float>(GetLength() - 1) *
                     static_cast<float>(count));
        std::fill_n(table.GetSamples(), count, floordB_);
        FillGuards(table);
    }
}

void TFFTAnalyzer::ProcessSamples(const float* samples, int count) {
    const CSpectrumKernels& kernels = GetSpectrumKernels();
    const int length = GetLength();
    samplesSinceUpdate_ += count;
    while (count > 0 && !frames_.empty()) {
        // Up to the end of the first frame that is complete.
        int run = count;
        for (const CFFTLocalData& frame : frames_)
            run = std::min(run, length - frame.position);
        for (CFFTLocalData& frame : frames_) {
            // A frame at position -256 skips 256 samples of a run of 768 and windows the other 512
            // into places 0 to 511. If the wait outlasts the run, nothing is left to window and
            // the position stays negative, which is why it is limited to 0 for the pointers.
            const int skipped = std::clamp(-frame.position, 0, run);
            frame.position += skipped;
            kernels.applyWindow(samples + skipped, window_->data() + std::max(frame.position, 0),
                                frame.buffer.data() + std::max(frame.position, 0), run - skipped);
            frame.position += run - skipped;
            if (frame.position == length) FinishFrame(frame);
        }
        samples += run;
        count -= run;
    }
}

void TFFTAnalyzer::FinishFrame(CFFTLocalData& frame) {
    newData_ = true;
    frame.position = 0;
    double* data = frame.buffer.data();
    transform_.RealForward(data);

    const int half = GetLength() / 2;
    const int count = std::min(half + 1, static_cast<int>(bins_.size()));
    // The window has a mean of a half, so that a full-scale sine reads -6 dB.
    const double points = static_cast<double>(window_->size());
    // A sine of amplitude 1 reaches a magnitude of about points / 4 in its bin; squared and times
    // 4 / points^2, that is 1/4.
    const CPowerSmoothing smoothing = {4.0 / (points * points), attackCoefficient_, releaseCoefficient_};
    const CSpectrumKernels& kernels = GetSpectrumKernels();
    // The first and the last bin have no imaginary part; the transform keeps both in the first place.
    const double first[2] = {data[0], 0.0}, last[2] = {data[1], 0.0};
    kernels.smooth(first, bins_.data(), 1, smoothing);
    // Bins 1 to half - 1 lie in pairs from data + 2 on. The one at half isn't among them and
    // follows only if there are enough bins.
    kernels.smooth(data + 2, bins_.data() + 1, std::min(count, half) - 1, smoothing);
    if (count > half) kernels.smooth(last, bins_.data() + half, 1, smoothing);
}

float TFFTAnalyzer::GetThreshold() const {
    const float floor = Power(10.0f, 0.1f * floordB_);
    const float threshold = std::max(absoluteThreshold_, floor);
    if (relativeThreshold_ == 0.0f) return threshold;
    // Not below the floor, so that the logarithm never gets 0. There has to be at least one bin,
    // which AverageBands checks.
    const float largest = std::max(floor, *std::max_element(bins_.begin(), bins_.end()));
    // Twice the decibels of a power; the floor is doubled below to match, and the factor 0.05
    // takes both back. Floor -120, largest bin 1 and a relative threshold of 0.5 give 10^-6, which
    // is -60 dB and halfway.
    const float decibels = 20.0f * std::log10(largest);
    const float relative =
        Power(10.0f, ((decibels - 2.0f * floordB_) * relativeThreshold_ + 2.0f * floordB_) * 0.05f);
    // Rounding must not put the threshold above all bins.
    return std::max(threshold, std::min(relative, largest));
}

bool TFFTAnalyzer::AverageBands() {
    // The samples go on counting here, so the maximum makes up for its fall at the next update.
    if (!newData_) return false;
    newData_ = false;
    const int count = static_cast<int>(bins_.size());
    if (count > 0) {
        float* instant = instant_.GetTable().GetSamples();
        float* max = max_.GetTable().GetSamples();
        GetSpectrumKernels().toDecibels(bins_.data(), instant, count, GetThreshold(), floordB_);
        // With 0.001 dB per sample and 4800 samples since the last update, the maximum may fall by
        // 4.8 dB.
        const float decay = maxDecay_ * static_cast<float>(samplesSinceUpdate_);
        for (int i = 0; i < count; ++i)
            max[i] = std::max(instant[i], max[i] - decay);
        FillGuards(instant_.GetTable());
        FillGuards(max_.GetTable());
    }
    samplesSinceUpdate_ = 0;
    return true;
}

// A start phase takes effect only here. The curves keep their shape until the next AverageBands.
void TFFTAnalyzer::Reset() {
    std::fill(bins_.begin(), bins_.end(), 0.0f);
    const int delay = TruncateToInt(static_cast<float>(GetLength()) * startPhase_);
    for (std::size_t i = 0; i < frames_.size(); ++i)
        frames_[i].position = GetStart(static_cast<int>(i), delay);
    samplesSinceUpdate_ = 0;
    newData_ = true;
}

int TFFTAnalyzer::GetTailLength() const {
    const float range = std::fabs(floordB_);
    // The release time is for 20 dB, so a floor of -120 dB takes 6 of them.
    const int release = TruncateToInt(releaseTime_ * range * 0.05f);
    // A decay near 0 would make the tail endless or divide by zero; it adds nothing instead.
    const int decay = maxDecay_ > 0.00001f ? TruncateToInt(range / maxDecay_) : 0;
    return std::max(release, decay) + 2 * GetLength();
}

} // namespace Korvo::Audio::DSP::Algorithm
