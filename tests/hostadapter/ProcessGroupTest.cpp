#include "hostadapter/HostNames.h"

#include <gtest/gtest.h>

using namespace KorvoExt::RTASPlugin;

TEST(HostNames, GiveUpWhatIsMissedLeast) {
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
    EXPECT_EQ(BuildHostNames("Wendrel's Tessel Mixer (Stereo)"),
              "Wendrel's Tessel Mixer S\nWDTesselMxr(Str)\nWDTlM(S)");
}
