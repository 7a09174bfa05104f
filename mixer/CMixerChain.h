// A mixer as a whole: parts in series that fall silent at the same time, so that the longest tail counts and
// not their sum.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/CLevelGroup.h"
#include "Korvo/Audio/DSP/CFilterChain.h"

namespace PluginsFilters {

class CMixerChain : public Korvo::Audio::DSP::CFilterChain {
public:
    int GetTailLength() const override;
    void Process(const Korvo::Audio::DSP::CProcessBlock& block) override;
    bool ProcessSilence(const Korvo::Audio::DSP::CProcessBlock& block) override;

protected:
    CMixerChain() = default;
    CMixerChain(const CMixerChain&) = delete;

    void SetComment(const char* comment); // of the product info

    // For the meters of all parts: those of the bands run side by side with that of the output.
    Korvo::Audio::DSP::Algorithm::CLevelGroup meters_;
};

} // namespace PluginsFilters
