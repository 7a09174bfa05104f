/*
 * Applies the factory presets of each product to a plugin built from its real mixer and looks at
 * the controls that the host would see. For each preset it collects what differs from the defaults
 * and checks that the bands out of use are set like the highest one in use. One preset is compared
 * in full, so a value that lands on the wrong control is noticed.
 */
#include "mixer/CDualVarnixMixer.h"
#include "mixer/CStereoVarnixMixer.h"
#include "mixer/CVarnixMixer.h"
#include "tests/Audio/Plugin/TestPlugin.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <functional>
#include <map>

namespace Korvo::Audio::Plugin {
namespace {

// What is installed beside a library works with that product, and presets turn the right controls.
TEST(InstalledFilesTest, PresetsFitTheProducts) {
    const struct {
        const char* name;
        std::unique_ptr<DSP::IFilter> mixer;
        // What "Less Mud" changes in this product besides the settings common to them all; the
        // dual mixer has its gains once for each channel.
        std::map<std::string, float> lessMud;
    } products[] = {
        {"tessel_mono", std::make_unique<PluginsFilters::CVarnixMixer>(), {{"B2 Gain", -3}, {"Gain", -1.5f}}},
        {"tessel_dual",
         std::make_unique<PluginsFilters::CDualVarnixMixer>(),
         {{"B2 Gain Ch1", -3}, {"B2 Gain Ch2", -3}, {"Gain Ch1", -1.5f}, {"Gain Ch2", -1.5f}}},
        {"tessel_stereo",
         std::make_unique<PluginsFilters::CStereoVarnixMixer>(),
         {{"B2 Gain", -3}, {"Gain", -1.5f}}}};
    const std::filesystem::path root = std::filesystem::path(TEST_FIXTURES "/../../..").lexically_normal();
    const std::filesystem::path data = root / "data";
    for (const auto& product : products) {
        SCOPED_TRACE(product.name);
        TestLibrary library;
        const std::filesystem::path& folder = library.GetFiles().root;
        // The presets have to lie in the library's folder before the plugin is built on that
        // library.
        std::filesystem::copy(data / product.name / "Presets/factory.presets", folder);
        // The table is const, so its mixer can't be moved out; the plugin gets a clone to own.
        CAudioPluginInternalsBase core(std::unique_ptr<DSP::IFilter>(product.mixer->Clone()), nullptr,
                                       nullptr, library, 50);
        TestControls<DataModel::Objects::ICaptureParam> inputs(core.GetInputParamsInfos());
        TestControls<DataModel::Objects::IConstCaptureParam> outputs(core.GetOutputParamsInfos());
        core.ConnectHost(inputs, outputs);

        const auto getChanges = [&] { // the controls that are off their defaults
            std::map<std::string, float> changes;
            for (int i = 0; i < inputs.GetCount(); ++i)
                if (inputs.GetAt(i)->GetValue() != inputs.GetVector()[i].GetInfo().GetDefault())
                    changes[inputs.GetVector()[i].GetInfo().GetName()] = inputs.GetAt(i)->GetValue();
            return changes;
        };
        // With one band more it sounds like before: that one divides the highest one, and does the same.
        const auto expectLikeBefore = [&] {
            std::map<int, std::map<std::string, float>> strips;
            std::vector<float> crossovers;
            int bands = 0;
            for (int i = 0; i < inputs.GetCount(); ++i) {
                const std::string name = inputs.GetVector()[i].GetInfo().GetName();
                const float value = inputs.GetAt(i)->GetValue();
                if (name == "Bands") bands = static_cast<int>(value);
                if (name.rfind("Freq ", 0) == 0) crossovers.push_back(value);
                // Sorts settings by band: "B2 Gain Ch1" becomes "Gain Ch1" of band 2. The digit
                // keeps out "Bands", which begins with a B as well.
                if (name[0] == 'B' && std::isdigit(name[1])) strips[name[1] - '0'][name.substr(3)] = value;
            }
            // Looks for a neighbour that is not greater than the one before it, so two equal
            // crossovers fail as well as falling ones.
            EXPECT_EQ(std::adjacent_find(crossovers.begin(), crossovers.end(), std::greater_equal<>()),
                      crossovers.end());
            // With three bands, the strips 3 to 7 have to be alike, since raising the number of
            // bands brings the next of them into use.
            for (int band = bands; band <= 7; ++band)
                EXPECT_EQ(strips.at(band), strips.at(bands)) << band;
        };
        std::map<std::string, std::map<std::string, float>> presets;
        Containers::IVector<IPreset>& list = *core.GetConnections().GetPresets();
        for (int i = 0; i < list.GetCount(); ++i) {
            // The presets are applied one after another to the same plugin. Whatever one of them
            // leaves unset would keep the value of the one before and appear among the changes.
            list.GetAt(i)->Apply();
            presets[list.GetAt(i)->GetName()] = getChanges();
            SCOPED_TRACE(list.GetAt(i)->GetName());
            expectLikeBefore();
        }
        // Counts different names, since presets of the same name share an entry in the map.
        EXPECT_GE(presets.size(), 12u);
        EXPECT_TRUE(presets.at("Default").empty());
        std::map<std::string, float> expected = product.lessMud;
        expected.insert({{"Bands", 3}, {"Freq 1-2", 160}, {"Freq 2-3", 450}});
        // The whole map is compared, so a control changed beyond the expected ones fails too.
        EXPECT_EQ(presets.at("Less Mud"), expected);
        core.DisconnectHost();
    }
}

} // namespace
} // namespace Korvo::Audio::Plugin
