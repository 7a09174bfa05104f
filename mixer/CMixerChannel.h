// The strip of one band of the mono mixer: a gain.
#pragma once

#include "mixer/TChannelStrip.h"

#include "Korvo/Math/FunctionsLibrary.h"

namespace PluginsFilters {

class CGainMix {
public:
    struct CStep {
        float gain = 1.0f;

        void Advance(const CStep& next) { gain *= next.gain; }
    };
    // One more moves those behind it: see TChannelStrip.h.
    enum Param { Gain, MaxReset };
    static constexpr int Channels = 1;
    static constexpr int ParamsCount = MaxReset + 1;
    static CStep Convert(const DSP::IConstParamsValues& values, bool) {
        return {Korvo::Math::FunctionsLibrary::FromdB(values.GetValue(Gain))};
    }

    explicit CGainMix(const CStep& step) : gain_(step.gain) {}
    void Process(const float* const* in, float* const* out, int first, int end) const {
        const float* x = in[0];
        float* y = out[0];
        if (gain_ == 1.0f && x == y) return; // as in most bands
#pragma GCC ivdep
        for (int i = first; i < end; ++i)
            y[i] = gain_ * x[i];
    }

private:
    float gain_;
};

class CMixerChannel;
extern template class TChannelStrip<CMixerChannel, CGainMix>;

class CMixerChannel : public TChannelStrip<CMixerChannel, CGainMix> {
public:
    CMixerChannel();
    CMixerChannel(const CMixerChannel& other); // with meters that stand still until a sample rate is set

    const Korvo::DataModel::Objects::IConstProductInfo& GetProductInfo() const override;

protected:
    void GetResponses(float* responses) const override { responses[0] = GetStep().gain; }
};

} // namespace PluginsFilters
