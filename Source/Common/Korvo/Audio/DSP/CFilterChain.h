// Parts in series. The first one with outputs reads the chain's inputs, all later ones work in place on the
// outputs; a part without outputs, such as an analyzer, reads what is there when its turn comes.
#pragma once

#include "Korvo/Audio/DSP/CAggregateFilter.h"

namespace Korvo::Audio::DSP {

class CFilterChain : public CAggregateFilter {
public:
    CFilterChain() = default;
    CFilterChain(const CFilterChain& other) = default;

    IFilter* Clone() const override;
    int GetTailLength() const override; // the sums over all parts
    int GetLatency() const override;
    void Process(const CProcessBlock& block) override;
    bool ProcessSilence(const CProcessBlock& block) override;
};

} // namespace Korvo::Audio::DSP
