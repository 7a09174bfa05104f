/*
 * Keeps a copy of the old crossovers running beside the new ones and blends the two by a position
 * counted in samples. Split blends the bands, Merge sums these with the old crossovers, and Mix
 * blends that sum into the new output. The position stands still until Advance, so each channel of
 * a block gets the same fade.
 */
#include "Korvo/Audio/DSP/CCrossoverFade.h"

#include "Korvo/Audio/DSP/StreamFunctions.h"

#include <algorithm>
#include <cmath>

namespace Korvo::Audio::DSP {

void CCrossoverFade::Reserve(int maxBands, int samplesCount) {
    const std::size_t count = static_cast<std::size_t>(maxBands);
    ramps_.resize(count);
    bands_.resize(count);
    bandSamples_.resize(count);
    for (std::size_t i = 0; i < count; ++i) {
        bands_[i].SetSamplesCount(samplesCount);
        bandSamples_[i] = bands_[i].GetSamples();
    }
    lanes_.GetInput(samplesCount);
    sum_.SetSamplesCount(samplesCount);
    silence_.resize(static_cast<std::size_t>(samplesCount));
}

void CCrossoverFade::Start(const std::vector<Algorithm::TCrossoverBank>& banks, int warmUp, float step) {
    if (step == 0.0f) return;
    banks_ = banks;
    step_ = step;
    // A step of 0.25 gives a length of 4, with new parts of 0, 0.25, 0.5 and 0.75.
    length_ = static_cast<int>(std::ceil(1.0f / step));
    position_ = -warmUp;
}

void CCrossoverFade::Fade(const float* from, const float* to, float* result, int samplesCount) const {
    const int position = position_;
    const float step = step_;
#pragma GCC ivdep
    for (int i = 0; i < samplesCount; ++i) {
        // Negative positions clamp to 0, so only the old signal is heard during the warm-up; past
        // the end only the new one is.
        const float part = std::min(std::max(static_cast<float>(position + i) * step, 0.0f), 1.0f);
        result[i] = (to[i] - from[i]) * part + from[i];
    }
}

void CCrossoverFade::Split(int channel, const IAudioStream& input, float* const* bands, int bandsCount,
                           int samplesCount) {
    CopySound(input, lanes_.GetInput(samplesCount), samplesCount);
    lanes_.Split(banks_[static_cast<std::size_t>(channel)], ramps_.data(), bandSamples_.data(), samplesCount);
    // `bands` needs room for the larger of both counts: going from 3 bands to 2, bands[2] is still
    // written, fading to silence.
    for (int i = 0; i < std::max(bandsCount, GetBandsCount()); ++i)
        Fade(i < GetBandsCount() ? bandSamples_[static_cast<std::size_t>(i)] : silence_.data(),
             i < bandsCount ? bands[i] : silence_.data(), bands[i], samplesCount);
}

void CCrossoverFade::Merge(int channel, const float* const* bands, int samplesCount) {
    lanes_.Merge(banks_[static_cast<std::size_t>(channel)], ramps_.data(), bands, sum_.GetSamples(),
                 samplesCount);
}

void CCrossoverFade::Mix(float* output, int samplesCount) const {
    Fade(sum_.GetSamples(), output, output, samplesCount);
}

void CCrossoverFade::Advance(int samplesCount) { position_ = std::min(position_ + samplesCount, length_); }

} // namespace Korvo::Audio::DSP
