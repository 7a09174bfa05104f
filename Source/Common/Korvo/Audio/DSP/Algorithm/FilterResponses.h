// Frequency responses of digital filter sections over the frequency in Hz, as functions that can be
// published, cloned and stored. Sections compute y = b0 x + b1 x1 + b2 x2 + a1 y1 + a2 y2: the output
// coefficients are added. Above half the sample rate every section is 0.
#pragma once

#include "Korvo/Core/TDynamicVector.h"
#include "Korvo/Math/IFunction.h"

namespace Korvo::Audio::DSP::Algorithm {

class CBiquadFrequencyResponse : public virtual Math::IFunction {
public:
    double inputCoeff0 = 0.0, inputCoeff1 = 0.0, inputCoeff2 = 0.0;
    double outputCoeff1 = 0.0, outputCoeff2 = 0.0;
    double invSampleRate = 0.0; // s

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;
};

class CMonoQuadFrequencyResponse : public virtual Math::IFunction {
public:
    double inputCoeff0 = 0.0, inputCoeff1 = 0.0;
    double outputCoeff1 = 0.0;
    double invSampleRate = 0.0; // s

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;
};

// Magnitudes, linear.
class CBiquadGain : public CBiquadFrequencyResponse {
public:
    static const char* ClassId() { return "{F5A5C4CC-51D6-49ec-A269-A3B2B1E8037E}"; }
    float Evaluate(float frequency) const override;
    Math::IFunction* Clone() const override;
    const char* GetTypeId() const override { return ClassId(); }
};

class CMonoQuadGain : public CMonoQuadFrequencyResponse {
public:
    static const char* ClassId() { return "{6B11EF2E-A2FC-461f-8775-5CAA554B2F35}"; }
    float Evaluate(float frequency) const override;
    Math::IFunction* Clone() const override;
    const char* GetTypeId() const override { return ClassId(); }
};

// Phases in turns, not wrapped. Their denominators take the output coefficients with the opposite sign of the
// magnitudes'; stored curves rely on it.
class CBiquadPhaseShift : public CBiquadFrequencyResponse {
public:
    static const char* ClassId() { return "{EAC674E4-4C25-46bd-8D83-F9BB83604BA7}"; }
    float Evaluate(float frequency) const override;
    Math::IFunction* Clone() const override;
    const char* GetTypeId() const override { return ClassId(); }
};

class CMonoQuadPhaseShift : public CMonoQuadFrequencyResponse {
public:
    static const char* ClassId() { return "{48B0C70A-D795-4688-B588-A030C7283963}"; }
    float Evaluate(float frequency) const override;
    Math::IFunction* Clone() const override;
    const char* GetTypeId() const override { return ClassId(); }
};

// The magnitude of a whole cascade; 1 without sections.
class CFilterCascadeGainResponse : public virtual Math::IFunction {
public:
    static const char* ClassId() { return "{72AD14F5-FAB4-49ca-ADF7-1D4E49DA19FF}"; }

    Core::TDynamicVector<CBiquadGain> biquads;
    bool useOddStage = false;
    CMonoQuadGain oddFilter;

    float Evaluate(float frequency) const override;
    Math::IFunction* Clone() const override;
    const char* GetTypeId() const override { return ClassId(); }
    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;
};

} // namespace Korvo::Audio::DSP::Algorithm
