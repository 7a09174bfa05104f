#include "Korvo/Audio/DSP/Algorithm/TCrossoverBank.h"

namespace Korvo::Audio::DSP::Algorithm {

TCrossoverBank::TCrossoverBank(int maxOrder, int maxBands)
    : crossovers(static_cast<std::size_t>(std::max(maxBands - 1, 0))),
      crossoversInUse(static_cast<int>(crossovers.size())),
      mergeAllPasses(static_cast<std::size_t>(std::max(maxBands - 2, 0))),
      mergeAllPassesInUse(static_cast<int>(mergeAllPasses.size())) {
    for (TCrossover& crossover : crossovers)
        crossover.Reserve(maxOrder);
    for (TButterworthFilter<float>& allPass : mergeAllPasses) {
        allPass.Reserve(maxOrder);
        allPass.SetOrder(maxOrder);
    }
}

} // namespace Korvo::Audio::DSP::Algorithm
