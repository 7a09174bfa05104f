/*
 * Reserves every filter for the largest number of bands once; afterwards only the number in use,
 * the orders and the coefficients change. Each method that touches a filter calls LetGo first,
 * because lanes may still hold the state that their last run left.
 */
#include "Korvo/Audio/DSP/Algorithm/TCrossoverBank.h"

namespace Korvo::Audio::DSP::Algorithm {

// Four bands need 3 crossovers and 2 merge all-passes, and all of them start in use; 0 or 1 band
// needs neither. Later calls can't exceed these sizes, since nothing grows again.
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

void TCrossoverBank::SetBandsInUse(int bands) {
    if (crossoversInUse == std::max(bands - 1, 0)) return;
    LetGo();
    // Kept to find the filters that come into use: going from 2 to 4 bands clears crossovers 1 and
    // 2 and merge all-passes 0 and 1.
    const int previousCrossovers = crossoversInUse, previousAllPasses = mergeAllPassesInUse;
    crossoversInUse = std::max(bands - 1, 0);
    mergeAllPassesInUse = std::max(bands - 2, 0);
    // The sound that they last heard may be long gone.
    for (int i = previousCrossovers; i < crossoversInUse; ++i)
        crossovers[static_cast<std::size_t>(i)].ClearState();
    for (int i = previousAllPasses; i < mergeAllPassesInUse; ++i)
        mergeAllPasses[static_cast<std::size_t>(i)].ClearState();
}

void TCrossoverBank::SetOrder(int crossover, int order) {
    LetGo();
    crossovers[static_cast<std::size_t>(crossover)].SetOrder(order);
    // Crossover 0 has no merge all-pass; crossover 2 goes with mergeAllPasses[1].
    if (crossover > 0) mergeAllPasses[static_cast<std::size_t>(crossover - 1)].SetOrder(order);
}

void TCrossoverBank::ClearState() {
    LetGo();
    for (TCrossover& crossover : crossovers)
        crossover.ClearState();
    for (TButterworthFilter<float>& allPass : mergeAllPasses)
        allPass.ClearState();
}

void TCrossoverBank::Design(int crossover, const CDesignAngle& angle) {
    LetGo();
    TCrossover& designed = crossovers[static_cast<std::size_t>(crossover)];
    designed.DesignLowPassAndAllPass(angle);
    if (crossover > 0)
        mergeAllPasses[static_cast<std::size_t>(crossover - 1)].CopyCoefficients(designed.allPass);
}

} // namespace Korvo::Audio::DSP::Algorithm
