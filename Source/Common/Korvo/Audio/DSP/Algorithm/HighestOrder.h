// The highest order of a crossover's filters, and so the number of slopes that a product can offer. It has a
// file of its own because files for other processors read it, which can share no function
// (LaneKernelsImpl.h).
#pragma once

namespace Korvo::Audio::DSP::Algorithm {

constexpr int HighestOrder = 16;

} // namespace Korvo::Audio::DSP::Algorithm
