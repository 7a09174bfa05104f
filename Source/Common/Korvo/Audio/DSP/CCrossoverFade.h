// Another number of bands or another slope makes other filters of the crossovers, which would start with a
// click. Here the crossovers of before go on while the new ones warm up unheard and then fade in: first in
// what each band gets, and then in how the bands are summed. For each channel of a block:
//
//     fade_.Split(channel, input, bands, bandsCount, samplesCount);  // after the new crossovers did
//     fade_.Merge(channel, bands, samplesCount);                     // before they do
//     fade_.Mix(output, samplesCount);                               // and after it
//
// Audio thread only.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/CCrossoverLanes.h"
#include "Korvo/Audio/DSP/IAudioStream.h"

#include <vector>

namespace Korvo::Audio::DSP {

class CCrossoverFade {
public:
    // Room for such crossovers and blocks; neither Start nor a block allocates then.
    void SetBanks(const std::vector<Algorithm::TCrossoverBank>& banks) { banks_ = banks; }
    void Reserve(int maxBands, int samplesCount);

    // With the crossovers as they are before the change. Nobody hears the new ones for `warmUp` samples,
    // since filters that begin anew ring at first. `step` is the part of the fade for one sample.
    void Start(const std::vector<Algorithm::TCrossoverBank>& banks, int warmUp, float step);
    void End() { position_ = length_; }
    bool IsRunning() const { return position_ < length_; }
    int GetBandsCount() const { return IsRunning() ? banks_[0].crossoversInUse + 1 : 0; }

    // Bands that only one side has fade from or to silence.
    void Split(int channel, const IAudioStream& input, float* const* bands, int bandsCount, int samplesCount);
    void Merge(int channel, const float* const* bands, int samplesCount);
    void Mix(float* output, int samplesCount) const;
    void Advance(int samplesCount); // after all channels

private:
    void Fade(const float* from, const float* to, float* result, int samplesCount) const;

    int position_ = 0; // in samples, below 0 during the warm-up
    int length_ = 0;
    float step_ = 0.0f;
    std::vector<Algorithm::TCrossoverBank> banks_; // one for each channel
    Algorithm::CCrossoverLanes lanes_;
    std::vector<Algorithm::CDesignRamp> ramps_; // they stand still
    std::vector<Algorithm::CLaneSamples> bands_;
    std::vector<float*> bandSamples_;
    Algorithm::CLaneSamples sum_;
    std::vector<float> silence_;
};

} // namespace Korvo::Audio::DSP
