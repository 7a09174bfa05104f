// The strip of a stereo pair: a gain, a spread from mono (-1) over unchanged to the mere difference of both
// sides (1), and a pan that takes away from the side that it points away from.
#pragma once

#include "mixer/TChannelStrip.h"

#include "Korvo/Math/FunctionsLibrary.h"

#include <cmath>

namespace PluginsFilters {

class CStereoMix {
public:
    struct CStep {
        float gain = 1.0f;
        float spread = 0.0f;
        float pan = 0.0f;

        void Advance(const CStep& next) {
            gain *= next.gain;
            spread += next.spread;
            pan += next.pan;
        }
    };
    // One more moves those behind it: see TChannelStrip.h.
    enum Param { Gain, Spread, Pan, MaxReset };
    static constexpr int Channels = 2;
    static constexpr int ParamsCount = MaxReset + 1;
    static CStep Convert(const DSP::IConstParamsValues& values, bool) {
        return {Korvo::Math::FunctionsLibrary::FromdB(values.GetValue(Gain)), 0.01f * values.GetValue(Spread),
                0.01f * values.GetValue(Pan)};
    }

    explicit CStereoMix(const CStep& step) {
        const float normalized =
            1.0f / (1.0f + std::fabs(step.pan)) * (1.0f / (1.0f + std::fabs(step.spread))) * step.gain;
        spread_ = step.spread;
        left_ = (1.0f - step.pan) * normalized;
        right_ = (1.0f + step.pan) * normalized;
    }
    void Process(const float* const* in, float* const* out, int first, int end) const {
        const CStereoMix mix = *this;
        const float *x1 = in[0], *x2 = in[1];
        float *y1 = out[0], *y2 = out[1];
#pragma GCC ivdep
        for (int i = first; i < end; ++i) {
            const float left = x1[i] - mix.spread_ * x2[i], right = x2[i] - mix.spread_ * x1[i];
            y1[i] = mix.left_ * left;
            y2[i] = mix.right_ * right;
        }
    }

private:
    float spread_;
    float left_;
    float right_;
};

class CStereoMixerChannel;
extern template class TChannelStrip<CStereoMixerChannel, CStereoMix>;

class CStereoMixerChannel : public TChannelStrip<CStereoMixerChannel, CStereoMix> {
public:
    CStereoMixerChannel();
    CStereoMixerChannel(const CStereoMixerChannel& other) = default;

    const Korvo::DataModel::Objects::IConstProductInfo& GetProductInfo() const override;

protected:
    void GetResponses(float* responses) const override; // without the spread
};

} // namespace PluginsFilters
