/*
 * Converts linear values to decibels within two bounds, and stores those bounds.
 */
#include "Korvo/Audio/DSP/Algorithm/CTodBFunction.h"

#include "Korvo/Serialization/IDataStream.h"

#include <cmath>
#include <new>

namespace Korvo::Audio::DSP::Algorithm {

float CTodBFunction::Evaluate(float x) const {
    double dB = mindB_;
    // The logarithm has no finite value at 0, so such x keep the lower bound, as does NaN. 0.5
    // gives about -6.02, and 1e-12 gives -240, which the default bounds raise to -200.
    if (x > 0.0f) dB = std::fmax(20.0 * std::log10(static_cast<double>(x)), dB);
    return static_cast<float>(std::fmin(dB, maxdB_));
}

// Null when memory runs out.
Math::IFunction* CTodBFunction::Clone() const { return new (std::nothrow) CTodBFunction(*this); }

bool CTodBFunction::Serialize(Serialization::IWriteDataStream& stream) const {
    const bool minimum = stream.WriteFloat("mindB", mindB_);
    const bool maximum = stream.WriteFloat("maxdB", maxdB_);
    return minimum && maximum;
}

bool CTodBFunction::DeSerialize(const Serialization::IReadDataStream& stream) {
    const bool minimum = stream.ReadFloat("mindB", mindB_);
    const bool maximum = stream.ReadFloat("maxdB", maxdB_);
    return minimum && maximum;
}

} // namespace Korvo::Audio::DSP::Algorithm
