// A mixer as a whole: parts in series that fall silent at the same time, so that the longest tail counts and
// not their sum.
#pragma once

#include "Korvo/Audio/DSP/CFilterChain.h"

namespace PluginsFilters {

class CMixerChain : public Korvo::Audio::DSP::CFilterChain {
public:
    int GetTailLength() const override;

protected:
    CMixerChain() = default;
    CMixerChain(const CMixerChain&) = delete;

    void SetComment(const char* comment); // of the product info
};

} // namespace PluginsFilters
