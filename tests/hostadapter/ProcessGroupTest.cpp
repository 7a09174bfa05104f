// What the host learns about a plug-in before it makes an instance.
#include "hostadapter/AbbreviateName.h"
#include "hostadapter/CRTASProcessGroup.h"

#include <gtest/gtest.h>

using namespace KorvoExt::RTASPlugin;

// The cases show the order in which characters go, from the right each time: blanks first, then
// small vowels, then others. "Alpha Beta Gamma" at 14 has lost both blanks, at 12 the two vowels
// of "Gamma" too. A doubled letter goes before the end is cut: "ABBA CDDC" at 7 gives up a D.
TEST(ProcessGroupTest, NamesGiveUpWhatIsMissedLeast) {
    const struct {
        const char* name;
        int length;
        const char* abbreviated;
    } cases[] = {
        {"Alpha Beta Gamma", 16, "Alpha Beta Gamma"},
        {"Alpha Beta Gamma", 15, "Alpha BetaGamma"},
        {"Alpha Beta Gamma", 14, "AlphaBetaGamma"},
        {"Alpha Beta Gamma", 12, "AlphaBetaGmm"},
        {"Alpha Beta Gamma", 8, "AlphBtGm"},
        {"Sound Editor (Mono)", 16, "SoundEditor(Mon)"},
        {"Sound Editor (Mono)", 8, "SndEr(M)"},
        {"Sound Editor (Mono)", 4, "SE(M"},
        {"AB12 CD34", 6, "AB12CD"},
        {"ABBA CDDC", 7, "ABBACDC"},
        {"ABBA CDDC", 6, "ABACDC"},
        {"short", 31, "short"},
        {"", 0, ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(AbbreviateName(c.length, c.name), c.abbreviated) << c.name << " at " << c.length;
}

TEST(ProcessGroupTest, TellsNamesAndChannels) {
    // The three names that are expected below have 24, 16 and 8 characters and are joined by line
    // breaks.
    const Korvo::DataModel::Objects::CProductInfo product("Wendrel's Tessel Mixer (Stereo)", "", "", "");
    // A side without channels takes the count of the other: 0 in and 2 out becomes 2 and 2. With
    // none on either side it is 2 and 2 as well. Nine inputs are told as 0 with a stem of -1.
    const struct {
        int inputs, outputs;                                // of the signal path
        int hostInputs, inputStem, hostOutputs, outputStem; // as the host sees them
    } cases[] = {{2, 2, 2, 1, 2, 1}, {0, 2, 2, 1, 2, 1},  {1, 0, 1, 0, 1, 0}, {0, 0, 2, 1, 2, 1},
                 {5, 6, 5, 5, 6, 6}, {7, 8, 7, 8, 8, 10}, {9, 4, 0, -1, 4, 3}};
    for (const auto& c : cases) {
        SCOPED_TRACE(std::to_string(c.inputs) + " in, " + std::to_string(c.outputs) + " out");
        CRTASProcessGroup group(nullptr, 7, product, Korvo::Audio::DSP::CProcessInfo(c.inputs, c.outputs));
        group.CreateEffectTypes();
        EXPECT_STREQ(group.GetNames(), "Wendrel's Tessel Mixer S\nWDTesselMxr(Str)\nWDTlM(S)");
        // An assertion, since the next line reads the first element.
        ASSERT_EQ(group.GetTypes().size(), 1u);
        const CEffectTypeRTAS& type = *group.GetTypes()[0];
        EXPECT_STREQ(type.GetNames(), group.GetNames());
        EXPECT_EQ(type.GetTypeId(), 7);
        EXPECT_EQ(type.GetGroup(), &group);
        EXPECT_EQ(type.GetInputs(), c.hostInputs);
        EXPECT_EQ(type.GetInputStem(), c.inputStem);
        EXPECT_EQ(type.GetOutputs(), c.hostOutputs);
        EXPECT_EQ(type.GetOutputStem(), c.outputStem);
    }
}
