// What the two M/S filters share: two channels in, two channels out, and a formula for each pair of samples.
#pragma once

#include "Korvo/Audio/DSP/CBaseCoreDSPFilter.h"
#include "Korvo/Audio/DSP/CFrameCursor.h"
#include "Korvo/Audio/DSP/CProcessInfo.h"
#include "Korvo/Core/CreateOrNull.h"

namespace Korvo::Audio::DSP::Filters {

// TFilter has a static function Mix, which changes the two samples of one instant.
template <class TFilter>
class TMSFilter : public CBaseCoreDSPFilter {
public:
    IFilter* Clone() const override {
        return Core::CreateOrNull<TFilter>(static_cast<const TFilter&>(*this));
    }
    const IProcessInfo& GetProcessInfo() const override {
        static const CProcessInfo info(2, 2);
        return info;
    }

protected:
    void ProcessBlock(const IConstAudioStreams& inputs, IAudioStreams& outputs, int samplesCount,
                      const IParamsVariations*) override {
        cursor_.Run(inputs, &outputs, samplesCount, [](const float* const* in, float* const* out, int count) {
            for (int i = 0; i < count; ++i) {
                float first = in[0][i], second = in[1][i];
                TFilter::Mix(first, second);
                out[0][i] = first;
                out[1][i] = second;
            }
        });
    }
    using CBaseCoreDSPFilter::ProcessBlock;

private:
    CFrameCursor cursor_{2, 2};
};

} // namespace Korvo::Audio::DSP::Filters
