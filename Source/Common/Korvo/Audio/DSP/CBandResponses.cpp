#include "Korvo/Audio/DSP/CBandResponses.h"

#include "Korvo/Math/CConstantFunction.h"

#include <initializer_list>

namespace Korvo::Audio::DSP {

using Algorithm::CSection;
using Math::IFunction;

namespace {

template <class T>
void SetOperands(T& operation, std::initializer_list<IFunction*> operands) {
    operation.SetCount(static_cast<int>(operands.size()));
    int index = 0;
    for (IFunction* operand : operands)
        operation.SetFunction(index++, operand);
}

void Take(Algorithm::CFilterCascadeGainResponse& response, const Algorithm::TButterworthFilter<float>& filter,
          double sampleRate) {
    response.useOddStage = filter.IsOdd();
    response.biquads.SetSize(filter.GetCount(), false);
    for (int i = 0; i < filter.GetCount(); ++i) {
        const CSection& section = filter.GetSection(i);
        Algorithm::CBiquadGain& biquad = response.biquads[i];
        biquad.inputCoeff0 = section.b0;
        biquad.inputCoeff1 = section.b1;
        biquad.inputCoeff2 = section.b2;
        biquad.outputCoeff1 = section.c1;
        biquad.outputCoeff2 = section.c2;
        if (sampleRate != 0.0) biquad.invSampleRate = 1.0 / sampleRate;
    }
    const CSection& section = filter.GetFirstOrderSection();
    response.oddFilter.inputCoeff0 = section.b0;
    response.oddFilter.inputCoeff1 = section.b1;
    response.oddFilter.outputCoeff1 = section.c1;
    if (sampleRate != 0.0) response.oddFilter.invSampleRate = 1.0 / sampleRate;
}

} // namespace

CBandResponses::CBandResponses(int maxBands)
    : lowPasses_(static_cast<std::size_t>(maxBands > 0 ? maxBands - 1 : 0)),
      lows_(lowPasses_.size()),
      highs_(lowPasses_.size()),
      bands_(static_cast<std::size_t>(maxBands)) {}

void CBandResponses::Update(const Algorithm::TCrossoverBank& bank, double sampleRate) {
    const std::size_t inUse = static_cast<std::size_t>(bank.crossoversInUse);
    for (std::size_t i = 0; i < lowPasses_.size(); ++i) {
        Algorithm::CFilterCascadeGainResponse& lowPass = lowPasses_[i];
        if (i < inUse) {
            Take(lowPass, bank.crossovers[i].lowPass1, sampleRate);
            SetOperands(highs_[i], {&Math::CConstantFunction::One(), &lows_[i]});
        } else {
            lowPass.useOddStage = true;
            lowPass.biquads.SetSize(0, false);
            lowPass.oddFilter = Algorithm::CMonoQuadGain();
            SetOperands(highs_[i], {&lowPass});
        }
        SetOperands(lows_[i], {&lowPass, &lowPass});
    }
    for (std::size_t band = 0; band < bands_.size(); ++band) {
        if (inUse == 0)
            SetOperands(bands_[band], {&Math::CConstantFunction::One()});
        else if (band == 0)
            SetOperands(bands_[band], {&lows_[0]});
        else if (band < inUse)
            SetOperands(bands_[band], {&highs_[band - 1], &lows_[band]});
        else if (band == inUse)
            SetOperands(bands_[band], {&highs_[band - 1]});
    }
}

} // namespace Korvo::Audio::DSP
