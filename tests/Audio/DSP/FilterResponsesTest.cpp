/*
 * Checks the functions that describe filters by their gain or phase over frequency, and the
 * conversion to decibels. Expected values come from sections simple enough to work out by hand, at
 * zero, at a quarter and at half of the sample rate. Further tests write such a function to a data
 * object, have the factory create a new one from the type id, and compare what both evaluate to.
 * Incomplete or impossible stored data has to be reported as a failure.
 */
#include "Korvo/Audio/DSP/Algorithm/FilterResponses.h"
#include "Korvo/Audio/DSP/Algorithm/CBandGain.h"
#include "Korvo/Audio/DSP/Algorithm/CTodBFunction.h"
#include "Korvo/Runtime/CObjectsFactory.h"
#include "Korvo/Serialization/CMemDataObject.h"

#include <gtest/gtest.h>

#include <memory>

using namespace Korvo::Audio::DSP::Algorithm;
using Korvo::Math::IFunction;
using Korvo::Serialization::CMemDataObject;

namespace {

TEST(FilterResponses, FollowTheSections) {
    CBiquadGain biquad;
    EXPECT_EQ(0, biquad.Evaluate(0));
    biquad.inputCoeff0 = 1;
    biquad.invSampleRate = 1.0 / 32768;
    // 16384 is half the sample rate, the last frequency with a response; above it the gain is 0.
    EXPECT_EQ(1, biquad.Evaluate(16384));
    EXPECT_EQ(0, biquad.Evaluate(16385));

    CMonoQuadGain first;
    first.inputCoeff0 = 1;
    first.outputCoeff1 = 0.5;
    first.invSampleRate = 1.0 / 32768;
    // The feedback is added, so the gain is 1 / |1 - 0.5 z^-1|. At zero z^-1 is 1 and gives 1 /
    // 0.5 = 2; at half the sample rate it is -1 and gives 1 / 1.5.
    EXPECT_FLOAT_EQ(2, first.Evaluate(0));
    EXPECT_FLOAT_EQ(1 / 1.5f, first.Evaluate(16384));

    // z^-1 turns by a quarter at a quarter of the sample rate; the denominator takes its sign the other way
    // round.
    CMonoQuadPhaseShift phase;
    phase.inputCoeff1 = 1;
    phase.outputCoeff1 = 1;
    phase.invSampleRate = 1.0 / 32768;
    EXPECT_FLOAT_EQ(0.25f - 0.125f, phase.Evaluate(8192));

    CFilterCascadeGainResponse cascade;
    // Without any stage the product is empty, hence 1 at whatever frequency.
    EXPECT_EQ(1, cascade.Evaluate(20000));
    cascade.useOddStage = true;
    cascade.oddFilter = first;
    cascade.biquads.SetSize(2, false);
    biquad.inputCoeff0 = 3;
    cascade.biquads[0] = cascade.biquads[1] = biquad;
    // The stages multiply: 2 from the odd one and 3 from each of two biquads.
    EXPECT_FLOAT_EQ(18, cascade.Evaluate(0));
}

TEST(FilterResponses, ComeBackFromStorageByTheirClass) {
    CFilterCascadeGainResponse cascade;
    cascade.biquads.SetSize(2, false);
    // A delay alone does not change the magnitude, so this section has a gain of 0.25 and the
    // other a gain of 4. Their product is 1 only if both coefficients come back, as a lost one
    // would leave 0.
    cascade.biquads[1].inputCoeff2 = 0.25;
    cascade.biquads[1].invSampleRate = cascade.biquads[0].invSampleRate = 1e-5;
    cascade.biquads[0].inputCoeff0 = 4;
    CMemDataObject data;
    ASSERT_TRUE(cascade.Serialize(data));

    std::unique_ptr<IFunction> read(
        static_cast<IFunction*>(Korvo::Runtime::CObjectsFactory::GetInstance().CreateObject(
            cascade.GetTypeId(), IFunction::ClassId())));
    ASSERT_TRUE(read);
    EXPECT_TRUE(read->DeSerialize(data));
    EXPECT_EQ(1, read->Evaluate(100));
    // The factory gives null when the class asked for does not provide the requested interface.
    EXPECT_FALSE(Korvo::Runtime::CObjectsFactory::GetInstance().CreateObject(CBiquadGain::ClassId(),
                                                                             CBiquadPhaseShift::ClassId()));
}

TEST(BandGain, ComesBackFromStorageAsFilterResponses) {
    CBandGain gain;
    gain.invSampleRate = 1.0 / 40000;
    gain.crossovers.SetSize(2, false);
    gain.crossovers[0] = {1, 3}; // at a quarter of the sample rate
    gain.crossovers[1] = {0.01, 4};
    for (const bool hasUpperCrossover : {false, true}) {
        gain.hasUpperCrossover = hasUpperCrossover;
        CMemDataObject data;
        ASSERT_TRUE(gain.Serialize(data));
        // The type id that the band gain reports decides what is created here, and that object
        // must be able to read what the band gain wrote.
        const std::unique_ptr<IFunction> read(Korvo::Runtime::CreateObject<IFunction>(gain.GetTypeId()));
        ASSERT_TRUE(read && read->DeSerialize(data));
        for (const float frequency : {20.0f, 1000.0f, 5000.0f, 10000.0f, 15000.0f})
            EXPECT_NEAR(gain.Evaluate(frequency), read->Evaluate(frequency), 1e-6) << frequency;
    }
    // Keeps the comparison above from passing merely because both sides are zero.
    EXPECT_GT(gain.Evaluate(1000), 0);
}

// Stored state may come from anyone.
TEST(FilterResponses, DoNotTrustAStoredCount) {
    for (int count : {-1, 2000000000}) {
        // Writes a count and no filters after it, so a reader that goes by the count finds nothing
        // to read.
        struct Biquads : virtual Korvo::Serialization::ISerialize {
            int count;
            bool Serialize(Korvo::Serialization::IWriteDataStream& stream) const override {
                return stream.WriteInt("filterCount", count);
            }
        } biquads;
        biquads.count = count;
        CMemDataObject data;
        data.WriteObject("biquads", biquads);
        CFilterCascadeGainResponse cascade;
        EXPECT_FALSE(cascade.DeSerialize(data));
        EXPECT_EQ(0, cascade.biquads.GetSize());
    }
}

TEST(TodBFunction, StaysWithinItsBounds) {
    CTodBFunction function;
    // 20 * log10(x) is cut at 200 dB on either side: 1e-12 would be -240 and 1e12 would be 240.
    // Zero and negative input, which have no logarithm, take the lower bound.
    for (const auto& [x, dB] : {std::pair{0.0f, -200.0f},
                                {-1.0f, -200.0f},
                                {1e-12f, -200.0f},
                                {1.0f, 0.0f},
                                {10.0f, 20.0f},
                                {1e12f, 200.0f}})
        EXPECT_FLOAT_EQ(dB, function.Evaluate(x));

    CMemDataObject data;
    data.WriteFloat("maxdB", 6);
    // Loading reports failure because other fields are absent, yet the one that was there takes
    // effect: 10 would be 20 dB and is now cut to 6, while the lower bound stays at -200.
    EXPECT_FALSE(function.DeSerialize(data));
    const std::unique_ptr<IFunction> clone(function.Clone());
    EXPECT_EQ(6, clone->Evaluate(10));
    EXPECT_EQ(-200, clone->Evaluate(0));
}

} // namespace
