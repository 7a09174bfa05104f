// How much of a frequency in Hz one band of a multiband filter gets, linear. Each crossover splits what those
// below it left: the band takes their high parts and the low part of the one above it.
//
// A Butterworth low-pass that runs twice needs no sections for its magnitude, so that a band costs one
// tangent whatever the slopes. Display curves ask for thousands of values in each frame.
//
// It is stored as a product of filter responses, as which it comes back.
#pragma once

#include "Korvo/Core/TDynamicVector.h"
#include "Korvo/Math/TFunctionsOperation.h"

namespace Korvo::Audio::DSP::Algorithm {

class CBandGain : public virtual Math::IFunction {
public:
    struct CCrossover {
        double cutoff = 0.0; // of its low-pass: the squared tangent of half the angle
        int order = 0;
    };
    Core::TDynamicVector<CCrossover> crossovers; // from the lowest one up
    bool hasUpperCrossover = false;              // the last one lies above the band
    double invSampleRate = 0.0;                  // s

    float Evaluate(float frequency) const override;
    Math::IFunction* Clone() const override;
    const char* GetTypeId() const override { return CStored::ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream&) override { return false; }

private:
    using CStored = Math::TFunctionsOperation<Math::FunctionsLibrary::Product>;

    bool IsAbove(int crossover) const { return hasUpperCrossover && crossover + 1 == crossovers.GetSize(); }
};

} // namespace Korvo::Audio::DSP::Algorithm
