/*
 * Compares three mixers with a table of what each one publishes: the numbers of ports, inputs,
 * outputs and curves, and the names at chosen indices. One loop puts every row through the same
 * checks, first the counts, then the names. The mixers are asked straight after construction, with
 * no values set and no sound played, so their lists have to be complete by then.
 */
#include "mixer/CDualVarnixMixer.h"
#include "mixer/CStereoVarnixMixer.h"
#include "mixer/CVarnixMixer.h"
#include "tests/Audio/DSP/TestFilters.h"

#include <gtest/gtest.h>

#include <memory>

using namespace PluginsFilters;
using namespace Korvo::Audio::DSP;

namespace {

// Skins, the host and stored sessions know all of these by their places. For skins and the host, "Bypass"
// stands before them.
TEST(Products, PublishWhatSkinsAddressByIndex) {
    // The chosen places mostly mark where blocks begin and end. Something inserted ahead of one
    // shifts it and fails its name: in the first mixer "B7 Max Peak" at 20 has to be followed by
    // the overall "Peak" at 21.
    struct Place {
        int index;
        const char* name;
    };
    // A plain array builds each row in place. A std::vector filled from a braced list would have
    // to copy the rows, which unique_ptr forbids.
    const struct {
        std::unique_ptr<IFilter> mixer;
        int ports, inputs, outputs, curves;
        std::vector<Place> inputPlaces, outputPlaces, curvePlaces;
    } products[] = {
        {std::make_unique<CVarnixMixer>(),
         1,
         51,
         24,
         9,
         {{0, "Bands"},
          {4, "B1 Gain"},
          {6, "Freq 1-2"},
          {47, "B7 Reset Max"},
          {48, "Gain"},
          {49, "Max Peak Reset"},
          {50, "Analysis"}},
         {{0, "B1 Peak"}, {20, "B7 Max Peak"}, {21, "Peak"}, {22, "Peak Hold"}, {23, "Peak Max"}},
         {{0, ""}, {8, "Instant Spectrum"}}},
        {std::make_unique<CDualVarnixMixer>(),
         2,
         92,
         48,
         11,
         {{0, "M/S"},
          {1, "Bands"},
          {5, "B1 Gain Ch1"},
          {11, "B1 Reset Max"},
          {84, "Gain Ch1"},
          {90, "Reset Max"},
          {91, "Analysis"}},
         {{0, "B1 Peak Ch1"}, {41, "B7 Max Peak Ch2"}, {42, "Peak Ch1"}, {47, "Max Peak Ch2"}},
         {{0, ""}, {9, "Instant Spectrum(0)"}, {10, "Instant Spectrum(1)"}}},
        {std::make_unique<CStereoVarnixMixer>(),
         2,
         66,
         48,
         11,
         {{0, "Bands"},
          {4, "B1 Gain"},
          {5, "B1 Spread"},
          {6, "B1 Pan"},
          {7, "B1 Reset Max"},
          {62, "Gain"},
          {63, "Spread"},
          {64, "Reset Max"},
          {65, "Analysis"}},
         {{0, "B1 Peak(L)"}, {41, "B7 Max Peak(R)"}, {42, "Peak(L)"}, {47, "Max Peak(R)"}},
         {{0, ""}, {9, "Instant Spectrum(0)"}, {10, "Instant Spectrum(1)"}}},
    };
    for (const auto& product : products) {
        IFilter& mixer = *product.mixer;
        EXPECT_EQ(product.ports, mixer.GetProcessInfo().GetInputsInfos().GetCount());
        EXPECT_EQ(product.ports, mixer.GetProcessInfo().GetOutputsInfos().GetCount());
        EXPECT_EQ(product.inputs, mixer.GetInputParamsInfos().GetCount())
            << "ARCHITECTURE.md says what another number does to stored files and sessions";
        EXPECT_EQ(product.outputs, mixer.GetOutputParamsInfos().GetCount());
        // Descriptions and values are separate lists read with the same index, so both need the
        // same length. The curves below are checked in the same way.
        EXPECT_EQ(product.outputs, mixer.GetOutputParamsValues().GetCount());
        EXPECT_EQ(product.curves, mixer.GetOutputCurvesInfos().GetCount());
        EXPECT_EQ(product.curves, mixer.GetOutputCurves().GetCount());
        for (const Place& place : product.inputPlaces)
            EXPECT_STREQ(place.name, mixer.GetInputParamsInfos().GetAt(place.index)->GetName());
        for (const Place& place : product.outputPlaces)
            EXPECT_STREQ(place.name, mixer.GetOutputParamsInfos().GetAt(place.index)->GetName());
        for (const Place& place : product.curvePlaces)
            EXPECT_STREQ(place.name, mixer.GetOutputCurvesInfos().GetAt(place.index)->GetName());
    }
}

} // namespace
