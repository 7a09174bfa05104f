// The magnitude of each band of a multiband filter as a function of the frequency in Hz: the low part of the
// crossover above the band times the high part of the one below it. The functions are made once and only
// retuned, so that display curves can point at them.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/FilterResponses.h"
#include "Korvo/Audio/DSP/Algorithm/TCrossoverBank.h"
#include "Korvo/Math/TFunctionsOperation.h"

#include <vector>

namespace Korvo::Audio::DSP {

class CBandResponses {
public:
    explicit CBandResponses(int maxBands);

    void Update(const Algorithm::TCrossoverBank& bank, double sampleRate);
    const Math::IFunction& GetBand(int band) const { return bands_[static_cast<std::size_t>(band)]; }

private:
    using Product = Math::TFunctionsOperation<Math::FunctionsLibrary::Product>;
    using Difference = Math::TFunctionsOperation<Math::FunctionsLibrary::Difference>;

    std::vector<Algorithm::CFilterCascadeGainResponse> lowPasses_; // one for each crossover
    std::vector<Product> lows_;                                    // the low-pass runs twice
    std::vector<Difference> highs_;                                // what the low part leaves of 1
    std::vector<Product> bands_;
};

} // namespace Korvo::Audio::DSP
