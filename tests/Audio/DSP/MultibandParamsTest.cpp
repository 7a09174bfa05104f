/*
 * Checks the parameters that a multiband declares around those of its band filter: where each one
 * lies, what it is called, how a slope reads as text, and which default frequencies the crossovers
 * get for a given number of bands. Declare builds the list, and CMultibandLayout supplies the
 * indices the tests look it up with.
 */
#include "TestFilters.h"

#include <gtest/gtest.h>

#include <cstring>
#include <memory>
#include <string>

using namespace Korvo::Audio::DSP;

namespace {

CParamsInfos Declare(int bands, int significantDigits = 2) {
    CMultibandDeclaration declaration;
    declaration.significantDigits = significantDigits;
    CParamsInfos target;
    // The strip is a temporary and gone after this statement, so the target must not depend on it
    // for the names and defaults read later.
    DeclareCrossoverParams(target, declaration, TTestStrip<1>().GetInputParamsInfos(), bands);
    return target;
}

TEST(MultibandParams, LieWhereTheirLayoutSays) {
    const CParamsInfos infos = Declare(7);
    const CMultibandLayout layout(1);
    // One for the number of bands, 7 * 4 for bypass, mute, solo and factor of each band, and 6 * 2
    // for frequency and slope of each crossover: 1 + 28 + 12 = 41.
    EXPECT_EQ(41, infos.GetCount());
    const std::pair<int, const char*> names[] = {
        {layout.GetBands(), "Bands"},           {layout.GetBypass(0), "B1 Bypass"},
        {layout.GetMute(1), "B2 Mute"},         {layout.GetSolo(6), "B7 Solo"},
        {layout.GetBandParams(6), "B7 Factor"}, {layout.GetFrequency(0), "Freq 1-2"},
        {layout.GetSlope(5), "Slope 6-7"},
    };
    for (const auto& [index, name] : names)
        EXPECT_STREQ(name, infos.GetAt(index)->GetName());
    EXPECT_EQ(4, infos.GetAt(0)->GetDefault());

    const auto& slope = *infos.GetAt(layout.GetSlope(0));
    // Each order adds 6 dB per octave, so order 4 reads 24 and order 16 reads 96.
    for (const auto& [value, text] :
         {std::pair{1.0f, "6 dB/oct"}, {4.0f, "24 dB/oct"}, {16.0f, "96 dB/oct"}}) {
        char* shown = nullptr;
        slope.GetValueToText()->ToText(value, shown);
        // ToText allocates the text and leaves it to the caller, hence the owner that frees it as
        // an array.
        EXPECT_STREQ(text, std::unique_ptr<char[]>(shown).get());
    }
}

TEST(MultibandParams, SpreadTheCrossovers) {
    // There is one crossover fewer than bands. The first stays at 80 Hz, and the others depend on
    // the number of bands.
    const std::pair<int, std::vector<float>> cases[] = {{7, {80, 400, 2000, 3900, 7800, 16000}},
                                                        {5, {80, 760, 2900, 11000}},
                                                        {4, {80, 1300, 5400}},
                                                        {3, {80, 3400}},
                                                        {2, {80}}};
    for (const auto& [bands, frequencies] : cases) {
        const CParamsInfos infos = Declare(bands);
        for (std::size_t i = 0; i < frequencies.size(); ++i)
            EXPECT_EQ(frequencies[i],
                      infos.GetAt(CMultibandLayout(1).GetFrequency(static_cast<int>(i)))->GetDefault());
    }
    // Without rounding the second crossover of seven bands lies at 398.1 Hz; two significant
    // digits make it the 400 above.
    EXPECT_NEAR(398.1, Declare(7, 0).GetAt(CMultibandLayout(1).GetFrequency(1))->GetDefault(), 0.1);
}

} // namespace
