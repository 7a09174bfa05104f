/*
 * Checks that the lane kernels of different processor generations agree exactly: the same seeded
 * noise is split into bands and merged again with generation 0 and with each later one, and the
 * outputs must be equal. ProcessNoise takes one bank through a whole run while its crossovers get
 * new orders on the way. Two compared runs differ in nothing but their kernels, so a mismatch
 * points at these.
 */
#include "Korvo/Audio/DSP/Algorithm/CCrossoverLanes.h"

#include <gtest/gtest.h>

#include <random>

using namespace Korvo::Audio::DSP::Algorithm;

namespace {

// One block after another through a bank whose crossovers change their orders, each its own or all
// the same even one.
std::vector<float> ProcessNoise(CCrossoverLanes& lanes, int bands, int blockLength, bool alike) {
    std::mt19937 random(1);
    std::uniform_real_distribution<float> noise(-1.0f, 1.0f);
    TCrossoverBank bank(HighestOrder, 7);
    bank.SetBandsInUse(bands);
    std::vector<CLaneSamples> samples(7);
    std::vector<float*> streams;
    for (CLaneSamples& stream : samples) {
        stream.SetSamplesCount(blockLength);
        streams.push_back(stream.GetSamples());
    }
    std::vector<float> sum, output(static_cast<std::size_t>(blockLength));
    for (int block = 0; block < 960 / blockLength; ++block) {
        for (int i = 0; i < bands - 1; ++i) {
            const float angle = 0.01f * static_cast<float>((i + 1) * (i + 1));
            // The order changes every second block. With alike, 1 + block / 2 * 2 is odd, so the
            // order comes out even as long as HighestOrder is even: block 4 gives 1 + 5 %
            // HighestOrder. Otherwise neighbours lie five steps apart before the remainder is
            // taken.
            bank.SetOrder(i, 1 + (alike ? 1 + block / 2 * 2 : i * 5 + block / 2) % HighestOrder);
            bank.Design(i, CDesignAngle(angle));
        }
        float* input = lanes.GetInput(blockLength);
        for (int i = 0; i < blockLength; ++i)
            input[i] = noise(random);
        const CFlushDenormals flush;
        lanes.Split(bank, streams.data(), blockLength);
        lanes.Merge(bank, streams.data(), output.data(), blockLength);
        sum.insert(sum.end(), output.begin(), output.end());
    }
    return sum;
}

TEST(CrossoverLanes, GiveTheSameBitsOnEveryProcessor) {
    for (int bands = 2; bands <= 7; ++bands)
        for (int blockLength : {33, 160})
            for (bool alike : {false, true}) {
                CCrossoverLanes oldest(*GetLaneKernels(0));
                const std::vector<float> expected = ProcessNoise(oldest, bands, blockLength, alike);
                // A null pointer ends the list of generations.
                for (int generation = 1; GetLaneKernels(generation); ++generation) {
                    CCrossoverLanes lanes(*GetLaneKernels(generation));
                    EXPECT_EQ(expected, ProcessNoise(lanes, bands, blockLength, alike))
                        << bands << " bands, " << blockLength;
                }
            }
}

} // namespace
