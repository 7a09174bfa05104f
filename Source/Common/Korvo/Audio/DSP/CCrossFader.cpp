/*
 * Fades between two signals by moving a position from 0 to 1 or back, one signed step a sample. A
 * fade runs over as many blocks as it needs, and otherwise the chosen input is copied.
 */
#include "Korvo/Audio/DSP/CCrossFader.h"

#include "Korvo/Audio/DSP/StreamFunctions.h"

#include <algorithm>

namespace Korvo::Audio::DSP {

void CCrossFader::SetSampleRate(double rate) {
    sampleRate_ = rate;
    fading_ = false;
    position_ = on_ ? 1.0f : 0.0f;
}

void CCrossFader::UpdateFadeStep() {
    step_ = GetFadeStep(sampleRate_, 10.0f);
    // SetOn only flips the sign, so it has to match the switch here.
    if (!on_) step_ = -step_;
}

void CCrossFader::SetOn(bool on) {
    if (on == on_) return;
    on_ = on;
    step_ = -step_;
    fading_ = true;
}

void CCrossFader::Process(const IConstAudioStreams& a, const IConstAudioStreams& b, IAudioStreams& outputs,
                          int samplesCount) {
    if (samplesCount <= 0) return; // an empty block doesn't end a fade
    if (fading_)
        fading_ = CrossFadeStreams(a, b, outputs, samplesCount, position_, step_);
    else
        CopyStreams(on_ ? b : a, outputs, samplesCount);
}

void CCrossFader::Skip(int samplesCount) {
    if (!fading_ || samplesCount <= 0) return;
    // Clamping lands exactly on 0 or 1, which makes the exact comparison below reliable.
    for (int i = 0; i < samplesCount; ++i)
        position_ = std::clamp(position_ + step_, 0.0f, 1.0f);
    fading_ = position_ != 0.0f && position_ != 1.0f;
}

float GetFadeStep(double sampleRate, float fadeTime) {
    // The negated comparisons also turn NaN into 0.
    if (!(sampleRate > 0.0) || !(fadeTime > 0.0f)) return 0.0f;
    constexpr double Second = 0.001f; // the single-precision factor from milliseconds
    return static_cast<float>(1.0 / (sampleRate * (fadeTime * Second)));
}

} // namespace Korvo::Audio::DSP
