/*
 * Evaluates digital filter sections of first and second order at a frequency in Hz, and stores and
 * restores their coefficients. A section turns the frequency into an angle by its own
 * invSampleRate and puts that into two polynomials, whose moduli give the gain and whose arguments
 * give the phase shift. Above half the sample rate a section gives 0. A cascade multiplies the
 * gains of its sections and works out their common angle just once.
 */
#include "Korvo/Audio/DSP/Algorithm/FilterResponses.h"

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/CreateOrNull.h"
#include "Korvo/Serialization/IDataStream.h"

#include <cmath>
#include <complex>

namespace Korvo::Audio::DSP::Algorithm {

namespace {

using Complex = std::complex<double>;

constexpr double Pi = 3.14159265358979323846;

// The angle of a frequency in radians for each sample, unless it lies above half the sample rate.
bool GetAngle(float frequency, double invSampleRate, double& w) {
    const double f = frequency * invSampleRate;
    w = 2.0 * Pi * f;
    // Half the sample rate itself is still inside: 24000 Hz at 48000 gives f = 0.5 and w = Pi.
    // Written as a negation, so that NaN counts as inside and shows in the result.
    return !(f > 0.5);
}

bool GetNarrowAngle(float frequency, double invSampleRate, double& w) {
    const bool inside = GetAngle(frequency, invSampleRate, w);
    // The rounding matters at half the sample rate: Pi as a float lies just above Pi, so that the
    // sine comes out slightly negative, and GetTurn goes by signs.
    w = static_cast<float>(w);
    return inside;
}

// e^jw, which takes longer than all the rest, and its square.
struct CAngle {
    double cos1, sin1, cos2, sin2;
};

// The double angle formulas save a second sine and cosine. A w of Pi / 2 gives 0, 1 and then -1,
// 0.
CAngle MakeAngle(double w) {
    const double x = std::cos(w), y = std::sin(w);
    return {x, y, x * x - y * y, 2.0 * x * y};
}

// a0 + a1 e^jw + a2 e^2jw
Complex GetPolynomial(const CAngle& angle, double a0, double a1, double a2) {
    // Delays are usually written with e^-jw. For real coefficients the positive exponent gives the
    // conjugate: the modulus is the same, the argument has the opposite sign.
    return {a0 + a1 * angle.cos1 + a2 * angle.cos2, a1 * angle.sin1 + a2 * angle.sin2};
}

// a0 + a1 e^jw
Complex GetPolynomial(double w, double a0, double a1) { return {a0 + a1 * std::cos(w), a1 * std::sin(w)}; }

double GetSquaredModulus(const Complex& value) {
    return value.real() * value.real() + value.imag() * value.imag();
}

double GetModulus(const Complex& value) { return std::sqrt(GetSquaredModulus(value)); }

// The argument in turns, from 0 up to 1.
double GetTurn(const Complex& value) {
    const double modulus = GetModulus(value);
    if (modulus == 0.0) return 0.0;
    // Rounding can take the quotient just past 1, where acos gives NaN. It covers only half a
    // turn, so the sign of the imaginary part picks the other half: j gives 0.25, and -j gives 1 -
    // 0.25 = 0.75.
    const double turn = std::acos(std::fmax(-1.0, std::fmin(1.0, value.real() / modulus))) / (2.0 * Pi);
    return value.imag() < 0.0 ? 1.0 - turn : turn;
}

struct CField {
    const char* key;
    double value;
};

// Goes on after a failure, so that the remaining fields are still written, and reports it at the
// end.
template <std::size_t n>
bool Write(Serialization::IWriteDataStream& stream, const CField (&fields)[n]) {
    bool written = true;
    for (const CField& field : fields)
        written &= stream.WriteDouble(field.key, field.value);
    return written;
}

// The sections of a cascade as one stored object.
constexpr int MaxStoredFilters = 1024; // stored state may come from anywhere

class CStoredBiquads : public virtual Serialization::ISerialize {
public:
    // Keeps a reference only: the sections have to outlive this object, which is made for a single
    // call.
    explicit CStoredBiquads(const Core::TDynamicVector<CBiquadGain>& biquads) : biquads_(biquads) {}

    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        bool written = stream.WriteInt("filterCount", biquads_.GetSize());
        Core::CCharString key;
        for (int i = 0; i < biquads_.GetSize(); ++i) {
            SetKey(key, i);
            written &= stream.WriteObject(key, biquads_[i]);
        }
        return written;
    }

    // Used for writing and reading, so that the keys can't drift apart. The key starts anew each
    // time, and one string serves the whole loop.
    static void SetKey(Core::CCharString& key, int index) {
        Core::CCharString number;
        Core::ToString(number, index, false);
        key = "filter";
        key.Append(number, false);
    }

private:
    const Core::TDynamicVector<CBiquadGain>& biquads_;
};

class CRestoredBiquads : public virtual Serialization::IDeSerialize {
public:
    explicit CRestoredBiquads(Core::TDynamicVector<CBiquadGain>& biquads) : biquads_(biquads) {}

    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        int count = 0;
        // Checked before the size is set: a negative count or one of 1025 leaves the sections as
        // they were.
        if (!stream.ReadInt("filterCount", count) || count < 0 || count > MaxStoredFilters) return false;
        biquads_.SetSize(count, true);
        bool read = true;
        Core::CCharString key;
        for (int i = 0; i < count; ++i) {
            CStoredBiquads::SetKey(key, i);
            // A section that can't be read doesn't stop the others. After false, some of them may
            // hold new values.
            read &= stream.ReadObject(key, biquads_[i]);
        }
        return read;
    }

private:
    Core::TDynamicVector<CBiquadGain>& biquads_;
};

} // namespace

// The keys are part of the stored format and have to match those in DeSerialize.
bool CBiquadFrequencyResponse::Serialize(Serialization::IWriteDataStream& stream) const {
    return Write(stream, {{"inputCoeff0", inputCoeff0},
                          {"inputCoeff1", inputCoeff1},
                          {"inputCoeff2", inputCoeff2},
                          {"outputCoeff1", outputCoeff1},
                          {"outputCoeff2", outputCoeff2},
                          {"invSampleRate", invSampleRate}});
}

bool CBiquadFrequencyResponse::DeSerialize(const Serialization::IReadDataStream& stream) {
    bool read = stream.ReadDouble("inputCoeff0", inputCoeff0);
    read &= stream.ReadDouble("inputCoeff1", inputCoeff1);
    read &= stream.ReadDouble("inputCoeff2", inputCoeff2);
    read &= stream.ReadDouble("outputCoeff1", outputCoeff1);
    read &= stream.ReadDouble("outputCoeff2", outputCoeff2);
    read &= stream.ReadDouble("invSampleRate", invSampleRate);
    return read;
}

bool CMonoQuadFrequencyResponse::Serialize(Serialization::IWriteDataStream& stream) const {
    return Write(stream, {{"inputCoeff0", inputCoeff0},
                          {"inputCoeff1", inputCoeff1},
                          {"outputCoeff1", outputCoeff1},
                          {"invSampleRate", invSampleRate}});
}

bool CMonoQuadFrequencyResponse::DeSerialize(const Serialization::IReadDataStream& stream) {
    bool read = stream.ReadDouble("inputCoeff0", inputCoeff0);
    read &= stream.ReadDouble("inputCoeff1", inputCoeff1);
    read &= stream.ReadDouble("outputCoeff1", outputCoeff1);
    read &= stream.ReadDouble("invSampleRate", invSampleRate);
    return read;
}

// Feedback coefficients are those that a section adds to its output, hence the minus signs in the
// denominator. Dividing the squared moduli first takes one square root instead of two.
static float GetGain(const CBiquadGain& biquad, const CAngle& angle) {
    const Complex numerator =
        GetPolynomial(angle, biquad.inputCoeff0, biquad.inputCoeff1, biquad.inputCoeff2);
    const Complex denominator = GetPolynomial(angle, 1.0, -biquad.outputCoeff1, -biquad.outputCoeff2);
    return static_cast<float>(std::sqrt(GetSquaredModulus(numerator) / GetSquaredModulus(denominator)));
}

float CBiquadGain::Evaluate(float frequency) const {
    double w;
    return GetAngle(frequency, invSampleRate, w) ? GetGain(*this, MakeAngle(w)) : 0.0f;
}

float CMonoQuadGain::Evaluate(float frequency) const {
    double w;
    if (!GetNarrowAngle(frequency, invSampleRate, w)) return 0.0f;
    const Complex numerator = GetPolynomial(w, inputCoeff0, inputCoeff1);
    const Complex denominator = GetPolynomial(w, 1.0, -outputCoeff1);
    return static_cast<float>(GetModulus(numerator) / GetModulus(denominator));
}

// In turns, as the plain difference of two values from 0 to 1. It isn't wrapped: 0.1 and 0.9 give
// -0.8.
float CBiquadPhaseShift::Evaluate(float frequency) const {
    double w;
    if (!GetNarrowAngle(frequency, invSampleRate, w)) return 0.0f;
    const CAngle angle = MakeAngle(w);
    return static_cast<float>(GetTurn(GetPolynomial(angle, inputCoeff0, inputCoeff1, inputCoeff2)) -
                              GetTurn(GetPolynomial(angle, 1.0, outputCoeff1, outputCoeff2)));
}

float CMonoQuadPhaseShift::Evaluate(float frequency) const {
    double w;
    if (!GetNarrowAngle(frequency, invSampleRate, w)) return 0.0f;
    return static_cast<float>(GetTurn(GetPolynomial(w, inputCoeff0, inputCoeff1)) -
                              GetTurn(GetPolynomial(w, 1.0, outputCoeff1)));
}

Math::IFunction* CBiquadGain::Clone() const { return Core::CreateOrNull<CBiquadGain>(*this); }
Math::IFunction* CMonoQuadGain::Clone() const { return Core::CreateOrNull<CMonoQuadGain>(*this); }
Math::IFunction* CBiquadPhaseShift::Clone() const { return Core::CreateOrNull<CBiquadPhaseShift>(*this); }
Math::IFunction* CMonoQuadPhaseShift::Clone() const { return Core::CreateOrNull<CMonoQuadPhaseShift>(*this); }
Math::IFunction* CFilterCascadeGainResponse::Clone() const {
    return Core::CreateOrNull<CFilterCascadeGainResponse>(*this);
}

float CFilterCascadeGainResponse::Evaluate(float frequency) const {
    // A cascade without any section has a gain of 1 at every frequency, even above half the sample
    // rate.
    float gain = useOddStage ? oddFilter.Evaluate(frequency) : 1.0f;
    if (biquads.GetSize() == 0) return gain;
    // The sections of a filter run at the same rate.
    const double invSampleRate = biquads[0].invSampleRate;
    double w;
    const bool isInside = GetAngle(frequency, invSampleRate, w);
    const CAngle angle = MakeAngle(w);
    // The shared angle holds only for sections with the rate of the first one; any other works out
    // its own.
    for (const CBiquadGain& biquad : biquads)
        gain *= biquad.invSampleRate != invSampleRate ? biquad.Evaluate(frequency)
                : isInside                            ? GetGain(biquad, angle)
                                                      : 0.0f;
    return gain;
}

bool CFilterCascadeGainResponse::Serialize(Serialization::IWriteDataStream& stream) const {
    bool written = stream.WriteObject("biquads", CStoredBiquads(biquads));
    written &= stream.WriteBool("useOddStage", useOddStage);
    written &= stream.WriteObject("oddFilter", oddFilter);
    return written;
}

bool CFilterCascadeGainResponse::DeSerialize(const Serialization::IReadDataStream& stream) {
    // Reads straight into the cascade's own sections, so a failure further on doesn't bring the
    // old ones back.
    CRestoredBiquads restored(biquads);
    bool read = stream.ReadObject("biquads", restored);
    read &= stream.ReadBool("useOddStage", useOddStage);
    read &= stream.ReadObject("oddFilter", oddFilter);
    return read;
}

} // namespace Korvo::Audio::DSP::Algorithm
