#include "Korvo/Audio/DSP/Algorithm/TButterworthFilter.h"

#include <array>
#include <cmath>

namespace Korvo::Audio::DSP::Algorithm {

namespace {

using PoleSines = std::array<std::array<double, HighestOrder / 2>, HighestOrder + 1>;

// Others count on these being Butterworth's: the bands' curves (CBandGain.cpp) and the time until a crossover
// no longer rings (CMultibandFilter::GetWarmUp).
PoleSines ComputePoleSines() {
    PoleSines sines{};
    for (int order = 1; order <= HighestOrder; ++order)
        for (int k = 0; k < order / 2; ++k)
            sines[static_cast<std::size_t>(order)][static_cast<std::size_t>(k)] =
                std::sin((k + 0.5) * (Pi / order));
    return sines;
}

} // namespace

CDesignAngle::CDesignAngle(float w) {
    const double angle = w < Highest ? w : Highest; // also for what isn't a number
    sine = std::sin(angle);
    cosine = std::cos(angle);
}

const double* GetPoleSines(int order) {
    static const PoleSines sines = ComputePoleSines();
    return sines[static_cast<std::size_t>(order)].data();
}

} // namespace Korvo::Audio::DSP::Algorithm
