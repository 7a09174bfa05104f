#include "Korvo/Audio/DSP/CBandResponses.h"

namespace Korvo::Audio::DSP {

namespace {

// Each section has it: their b1 is 1 - cos of the angle and their c1 twice the cosine, by the same factor.
double GetCutoff(const Algorithm::TButterworthFilter<float>& lowPass) {
    if (lowPass.GetCount() > 0) {
        const Algorithm::CSection& section = lowPass.GetSection(0);
        return section.b1 / (section.b1 + section.c1);
    }
    const double b0 = lowPass.GetFirstOrderSection().b0; // t / (1 + t)
    return b0 * b0 / ((1.0 - b0) * (1.0 - b0));
}

} // namespace

void CBandResponses::Update(const Algorithm::TCrossoverBank& bank, double sampleRate) {
    for (int band = 0; band <= bank.crossoversInUse; ++band) {
        Algorithm::CBandGain& gain = bands_[static_cast<std::size_t>(band)];
        gain.hasUpperCrossover = band < bank.crossoversInUse;
        gain.crossovers.SetSize(gain.hasUpperCrossover ? band + 1 : band, false);
        for (int i = 0; i < gain.crossovers.GetSize(); ++i) {
            const auto& lowPass = bank.crossovers[static_cast<std::size_t>(i)].lowPass1;
            gain.crossovers[i].cutoff = GetCutoff(lowPass);
            gain.crossovers[i].order = 2 * lowPass.GetCount() + lowPass.IsOdd();
        }
        if (sampleRate != 0.0) gain.invSampleRate = 1.0 / sampleRate;
    }
}

} // namespace Korvo::Audio::DSP
