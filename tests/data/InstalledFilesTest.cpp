#include "mixer/CDualVarnixMixer.h"
#include "mixer/CStereoVarnixMixer.h"
#include "mixer/CVarnixMixer.h"
#include "tests/Audio/Plugin/TestPlugin.h"

#include <gtest/gtest.h>

#include <map>

namespace Korvo::Audio::Plugin {
namespace {

// What is installed beside a library works with that product, and presets turn the right controls.
TEST(InstalledFilesTest, PresetsFitTheProducts) {
    const struct {
        const char* name;
        std::unique_ptr<DSP::IFilter> mixer;
        const char* secondGain;
    } products[] = {{"tessel_mono", std::make_unique<PluginsFilters::CVarnixMixer>(), "B2 Gain"},
                    {"tessel_dual", std::make_unique<PluginsFilters::CDualVarnixMixer>(), "B2 Gain Ch2"},
                    {"tessel_stereo", std::make_unique<PluginsFilters::CStereoVarnixMixer>(), "B2 Gain"}};
    const std::filesystem::path root = std::filesystem::path(TEST_FIXTURES "/../../..").lexically_normal();
    const std::filesystem::path data = root / "data";
    for (const auto& product : products) {
        SCOPED_TRACE(product.name);
        TestLibrary library;
        const std::filesystem::path& folder = library.GetFiles().root;
        std::filesystem::copy(data / product.name / "Presets/factory.presets", folder);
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
        std::map<std::string, std::map<std::string, float>> presets;
        Containers::IVector<IPreset>& list = *core.GetConnections().GetPresets();
        for (int i = 0; i < list.GetCount(); ++i) {
            list.GetAt(i)->Apply();
            presets[list.GetAt(i)->GetName()] = getChanges();
        }
        EXPECT_EQ(presets.size(), 6u);
        EXPECT_TRUE(presets.at("Default").empty());
        EXPECT_EQ(presets.at("Warm").at(product.secondGain), 2);
        EXPECT_EQ(presets.at("Small Radio"),
                  (std::map<std::string, float>{
                      {"Bands", 3}, {"B1 Mute", 1}, {"B3 Mute", 1}, {"Freq 1-2", 300}, {"Freq 2-3", 3400}}));
        core.DisconnectHost();
    }
}

} // namespace
} // namespace Korvo::Audio::Plugin
