// The factory skins with the mixers that they are for.
#include "Korvo/Audio/Plugin/ExposePlugin.h"
#include "Korvo/DataModel/Objects/CAction.h"
#include "mixer/CDualVarnixMixer.h"
#include "mixer/CStereoVarnixMixer.h"
#include "mixer/CVarnixMixer.h"
#include "tests/Audio/Plugin/TestPlugin.h"
#include "tests/SkinEngine/Elements/SkinFixture.h"

#include <fstream>

using namespace Korvo;
using namespace Korvo::Audio;
using namespace Korvo::Audio::Plugin;

namespace {

struct CNothing : Core::ICommand {
    void Execute() override {}
};

class FactorySkins : public SkinTest {
protected:
    // A copy of the files that are installed beside the library.
    std::string Install(const char* product) {
        const std::filesystem::path data =
            std::filesystem::path(TEST_FIXTURES "/../../../data").lexically_normal();
        for (const char* part : {"common", product})
            std::filesystem::copy(data / part / "Skins", folder.root,
                                  std::filesystem::copy_options::recursive |
                                      std::filesystem::copy_options::overwrite_existing);
        return NativeFile::GetWindowsPath((folder.root / "default.xml").string());
    }
    bool Open(const std::string& path, const IPluginGUIConnections& plugin) {
        SkinEngine::ISkinModelExposure* exposure = window.PreParseSkin(path.c_str());
        if (!exposure) return false;
        SkinEngine::ISkinModel& model = window.GetSkinUI().GetModel();
        ExposePluginObjects(plugin, model, exposure, {});
        for (const char* action : {"OpenMenu", "Undo", "Redo"})
            if (exposure->IsExposed(action))
                model.AddAction(action, new DataModel::Objects::CAction(new CNothing, true), true);
        const bool result = window.OpenSkin(path.c_str(), GetFrame());
        Wait(100);
        return result;
    }
};

} // namespace

TEST_F(FactorySkins, OpenWithoutAMessageAndFollowTheBands) {
    const struct {
        const char* name;
        std::unique_ptr<DSP::IFilter> mixer;
        const char* bands;
        const char* frequency; // of the second crossover, 400 Hz
    } products[] = {
        {"tessel_mono", std::make_unique<PluginsFilters::CVarnixMixer>(), "dsp.input1", "dsp.input14"},
        {"tessel_dual", std::make_unique<PluginsFilters::CDualVarnixMixer>(), "dsp.input2", "dsp.input25"},
        {"tessel_stereo", std::make_unique<PluginsFilters::CStereoVarnixMixer>(), "dsp.input1",
         "dsp.input18"}};
    SetWindowPos(frame, nullptr, 0, 0, 1100, 900, SWP_NOMOVE | SWP_NOZORDER);
    for (const auto& product : products) {
        SCOPED_TRACE(product.name);
        TestLibrary library;
        CAudioPluginInternalsBase core(std::unique_ptr<DSP::IFilter>(product.mixer->Clone()), nullptr,
                                       nullptr, library, 50);
        TestControls<DataModel::Objects::ICaptureParam> inputs(core.GetInputParamsInfos());
        TestControls<DataModel::Objects::IConstCaptureParam> outputs(core.GetOutputParamsInfos());
        core.ConnectHost(inputs, outputs);
        EXPECT_TRUE(Open(Install(product.name), core.GetConnections()));
        EXPECT_EQ(GetMessages(), "");
        for (int i = 0; i < core.GetConnections().GetInputParams()->GetCount(); ++i)
            EXPECT_TRUE(Has("dsp.input" + std::to_string(i))) << "nobody can reach control " << i;
        SavePicture(product.name);
        const Core::C2DPoint size = window.GetSize();
        if (window.IsLoaded()) Set(product.bands, 7);
        SavePicture(std::string(product.name) + "-7");
        EXPECT_EQ(window.GetSize(), size) << "the host's window stays as it is";
        const int field = size.y - 64;
        Drag({201, field}, {201, field - 20});
        EXPECT_NEAR(Get(product.frequency), 700, 100);
        window.Destroy();
        core.DisconnectHost();
    }
}
