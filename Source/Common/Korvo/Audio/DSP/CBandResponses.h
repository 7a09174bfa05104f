// The magnitude of each band of a multiband filter as a function of the frequency in Hz. The functions are
// made once and only retuned, so that display curves can point at them.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/CBandGain.h"
#include "Korvo/Audio/DSP/Algorithm/TCrossoverBank.h"

#include <vector>

namespace Korvo::Audio::DSP {

class CBandResponses {
public:
    explicit CBandResponses(int maxBands) : bands_(static_cast<std::size_t>(maxBands)) {}

    void Update(const Algorithm::TCrossoverBank& bank, double sampleRate);
    const Math::IFunction& GetBand(int band) const { return bands_[static_cast<std::size_t>(band)]; }

private:
    std::vector<Algorithm::CBandGain> bands_;
};

} // namespace Korvo::Audio::DSP
