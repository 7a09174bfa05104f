// The strip of two independent channels: each has a gain, a pan and a mute of its own, and both are mixed
// into two outputs. A pan keeps the full gain on the side that it points to. Mutes are factors that may stand
// anywhere between off and on.
#pragma once

#include "mixer/TChannelStrip.h"

#include "Korvo/Math/FunctionsLibrary.h"

#include <cmath>

namespace PluginsFilters {

class CDualMix {
public:
    struct CStep {
        float gain[2] = {1.0f, 1.0f};
        float pan[2] = {-1.0f, 1.0f}; // -1: only the first output, 1: only the second
        float unmute[2] = {1.0f, 1.0f};

        void Advance(const CStep& next) {
            for (int i = 0; i < 2; ++i) {
                gain[i] *= next.gain[i];
                pan[i] += next.pan[i];
                unmute[i] += next.unmute[i];
            }
        }
    };
    // One more moves those behind it: see TChannelStrip.h.
    enum Param { Gain1, Gain2, Pan1, Pan2, Mute1, Mute2, MaxReset };
    static constexpr int Channels = 2;
    static constexpr int ParamsCount = MaxReset + 1;
    static CStep Convert(const DSP::IConstParamsValues& values, bool isIncrement) {
        CStep step;
        for (int i = 0; i < 2; ++i) {
            step.gain[i] = Korvo::Math::FunctionsLibrary::FromdB(values.GetValue(Gain1 + i));
            step.pan[i] = 0.01f * values.GetValue(Pan1 + i);
            step.unmute[i] = (isIncrement ? 0.0f : 1.0f) - values.GetValue(Mute1 + i);
        }
        return step;
    }

    explicit CDualMix(const CStep& step) {
        for (int i = 0; i < 2; ++i) {
            const float normalized = step.gain[i] / (1.0f + std::fabs(step.pan[i]));
            unmute_[i] = step.unmute[i];
            toFirst_[i] = (1.0f - step.pan[i]) * normalized;
            toSecond_[i] = (1.0f + step.pan[i]) * normalized;
        }
    }
    void Process(const float* const* in, float* const* out, int first, int end) const {
        const CDualMix mix = *this;
        const float *x1 = in[0], *x2 = in[1];
        float *y1 = out[0], *y2 = out[1];
#pragma GCC ivdep
        for (int i = first; i < end; ++i) {
            const float a = mix.unmute_[0] * x1[i], b = mix.unmute_[1] * x2[i];
            y1[i] = mix.toFirst_[0] * a + mix.toFirst_[1] * b;
            y2[i] = mix.toSecond_[0] * a + mix.toSecond_[1] * b;
        }
    }

    float GetGainToFirst() const { return (toFirst_[0] + toFirst_[1]) * unmute_[0]; }
    float GetGainToSecond() const { return (toSecond_[0] + toSecond_[1]) * unmute_[1]; }

private:
    float unmute_[2];
    float toFirst_[2];
    float toSecond_[2];
};

class CDualMixerChannel;
extern template class TChannelStrip<CDualMixerChannel, CDualMix>;

class CDualMixerChannel : public TChannelStrip<CDualMixerChannel, CDualMix> {
public:
    CDualMixerChannel();
    CDualMixerChannel(const CDualMixerChannel& other) = default;

    const Korvo::DataModel::Objects::IConstProductInfo& GetProductInfo() const override;

protected:
    void GetResponses(float* responses) const override;
};

} // namespace PluginsFilters
