/*
 * Works out the gain of one band in closed form, and writes the same curve as a product of filter
 * responses. Evaluate multiplies one factor for each crossover: the doubled low-pass for the one
 * above the band, one minus it for those below. Serialize builds the same factors from the
 * sections that MakeLowPass designs, so the two have to change together.
 */
#include "Korvo/Audio/DSP/Algorithm/CBandGain.h"

#include "Korvo/Audio/DSP/Algorithm/FilterResponses.h"
#include "Korvo/Audio/DSP/Algorithm/TButterworthFilter.h"
#include "Korvo/Core/CreateOrNull.h"
#include "Korvo/Math/CConstantFunction.h"

#include <algorithm>
#include <cmath>

namespace Korvo::Audio::DSP::Algorithm {

namespace {

// Squares x once for each bit of the exponent and multiplies where the bit is set: 5 is binary
// 101, which gives x * x^4. An exponent of 0 gives 1.
double GetPower(double x, int exponent) {
    double power = 1.0;
    for (; exponent > 0; exponent /= 2, x *= x)
        if (exponent % 2 != 0) power *= x;
    return power;
}

CFilterCascadeGainResponse MakeLowPass(const CBandGain::CCrossover& crossover, double invSampleRate) {
    CDesignAngle angle;
    // Both follow from the squared tangent of half the angle: a cutoff of 1 gives cosine 0 and
    // sine 1, a quarter of the sample rate.
    angle.cosine = (1.0 - crossover.cutoff) / (1.0 + crossover.cutoff);
    angle.sine = 2.0 * std::sqrt(crossover.cutoff) / (1.0 + crossover.cutoff);
    TButterworthFilter<float> filter(crossover.order);
    filter.DesignLowPass(angle);
    const auto take = [invSampleRate](auto& response, const CSection& section) {
        response.inputCoeff0 = section.b0;
        response.inputCoeff1 = section.b1;
        response.outputCoeff1 = section.c1;
        response.invSampleRate = invSampleRate;
    };
    CFilterCascadeGainResponse response;
    response.useOddStage = filter.IsOdd();
    take(response.oddFilter, filter.GetFirstOrderSection());
    response.biquads.SetSize(filter.GetCount(), false);
    for (int i = 0; i < filter.GetCount(); ++i) {
        take(response.biquads[i], filter.GetSection(i));
        response.biquads[i].inputCoeff2 = filter.GetSection(i).b2;
        response.biquads[i].outputCoeff2 = filter.GetSection(i).c2;
    }
    return response;
}

} // namespace

float CBandGain::Evaluate(float frequency) const {
    const double tangent = std::tan(Pi * std::min(frequency * invSampleRate, 0.5));
    double gain = 1.0;
    for (int i = 0; i < crossovers.GetSize(); ++i) {
        // At the cutoff the ratio is 1, so that low is 1 / (1 + 1) = 0.5 whatever the order, and
        // the high part is 0.5 too.
        const double ratio = tangent * tangent / crossovers[i].cutoff;
        const double low = 1.0 / (1.0 + GetPower(ratio, crossovers[i].order));
        gain *= IsAbove(i) ? low : 1.0 - low;
    }
    return static_cast<float>(gain);
}

Math::IFunction* CBandGain::Clone() const { return Core::CreateOrNull<CBandGain>(*this); }

bool CBandGain::Serialize(Serialization::IWriteDataStream& stream) const {
    CStored stored(crossovers.GetSize() + 1, true);
    // Gives the product a factor even when there are no crossovers.
    stored.SetFunction(0, new Math::CConstantFunction(1.0f));
    for (int i = 0; i < crossovers.GetSize(); ++i) {
        const CFilterCascadeGainResponse lowPass = MakeLowPass(crossovers[i], invSampleRate);
        auto* const low = new CStored(2, true);
        low->SetFunction(0, lowPass.Clone());
        low->SetFunction(1, lowPass.Clone());
        stored.SetFunction(i + 1, low);
        if (IsAbove(i)) continue;
        auto* const high = new Math::TFunctionsOperation<Math::FunctionsLibrary::Difference>(2, true);
        high->SetFunction(0, new Math::CConstantFunction(1.0f));
        // A clone, since low itself already went to stored, where high takes its slot next.
        high->SetFunction(1, low->Clone());
        stored.SetFunction(i + 1, high);
    }
    return stored.Serialize(stream);
}

} // namespace Korvo::Audio::DSP::Algorithm
