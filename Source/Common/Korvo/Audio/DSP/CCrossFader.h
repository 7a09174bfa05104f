// A linear fade of 10 ms between two signals, a while it is off and b while it is on. Switched back on the
// way, it returns from where it stands.
#pragma once

#include "Korvo/Audio/DSP/IAudioStream.h"

namespace Korvo::Audio::DSP {

class CCrossFader {
public:
    // Ends a fade at its target. UpdateFadeStep has to follow.
    void SetSampleRate(double rate);
    void UpdateFadeStep();
    void SetOn(bool on);

    void Process(const IConstAudioStreams& a, const IConstAudioStreams& b, IAudioStreams& outputs,
                 int samplesCount);
    // Moves on by a block that nobody hears.
    void Skip(int samplesCount);

    bool IsOn() const { return on_; }
    bool IsFading() const { return fading_; }

private:
    double sampleRate_ = 0.0;
    bool fading_ = false;
    float position_ = 0.0f; // 0: a, 1: b
    float step_ = 0.0f;     // for each sample, towards the end that the switch names
    bool on_ = false;
};

// 1 / (fade time in samples); 0 without a rate or a time. The time is in milliseconds.
float GetFadeStep(double sampleRate, float fadeTime);

} // namespace Korvo::Audio::DSP
