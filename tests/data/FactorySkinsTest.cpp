// The factory skins with the mixers that they are for.
#include "Korvo/Audio/Plugin/ExposePlugin.h"
#include "Korvo/DataModel/Objects/CAction.h"
#include "mixer/CDualVarnixMixer.h"
#include "mixer/CStereoVarnixMixer.h"
#include "mixer/CVarnixMixer.h"
#include "tests/Audio/DSP/TestFilters.h"
#include "tests/Audio/Plugin/TestPlugin.h"
#include "tests/SkinEngine/Elements/SkinFixture.h"

#include <fstream>

using namespace Korvo;
using namespace Korvo::Audio;
using namespace Korvo::Audio::Plugin;

namespace {

// Gives the action names that a skin uses an object to refer to.
struct CNothing : Core::ICommand {
    void Execute() override {}
};

struct Product {
    const char* name;
    // Moved into the plugin's core when the product is opened, so a product can be opened once.
    std::unique_ptr<DSP::IFilter> mixer;
};

class FactorySkins : public SkinTest {
protected:
    // Opens the editor of each product and lets the test use it.
    template <class TUse>
    void ForEachProduct(const TUse& use) {
        Product products[] = {{"tessel_mono", std::make_unique<PluginsFilters::CVarnixMixer>()},
                              {"tessel_dual", std::make_unique<PluginsFilters::CDualVarnixMixer>()},
                              {"tessel_stereo", std::make_unique<PluginsFilters::CStereoVarnixMixer>()}};
        // Mouse positions in the tests are in pixels of this frame, so its size is fixed.
        SetWindowPos(frame, nullptr, 0, 0, 1100, 900, SWP_NOMOVE | SWP_NOZORDER);
        for (Product& product : products) {
            SCOPED_TRACE(product.name);
            TestLibrary library;
            CAudioPluginInternalsBase core(std::move(product.mixer), nullptr, nullptr, library, 50);
            TestControls<DataModel::Objects::ICaptureParam> inputs(core.GetInputParamsInfos());
            TestControls<DataModel::Objects::IConstCaptureParam> outputs(core.GetOutputParamsInfos());
            core.ConnectHost(inputs, outputs);
            EXPECT_TRUE(Open(Install(product.name), core.GetConnections()));
            EXPECT_EQ(GetMessages(), "");
            // A skin that didn't load has already failed the expectations above, and the test has
            // nothing to work with. The loop still goes on to the next product.
            if (window.IsLoaded()) use(product, core);
            // The window belongs to the fixture and outlives the core of this round. Its model
            // refers to the core's connections, so it has to go before they do.
            window.Destroy();
            core.DisconnectHost();
        }
    }
    // Has to come before ForEachProduct, which reads the name when it installs the files.
    void Dress(const char* skin) { skin_ = skin; }
    // What skins call the control of this name.
    std::string Control(const std::string& name) {
        // Goes through dsp.input0, dsp.input1 and so on until the skin has no such object, and
        // compares the parameter's name. The result is the id, not the name, so it can be passed
        // to Set and Get. An unknown name fails the test and gives an empty id.
        for (int i = 0; Has("dsp.input" + std::to_string(i)); ++i)
            if (name == Param("dsp.input" + std::to_string(i)).GetInfo().GetName())
                return "dsp.input" + std::to_string(i);
        ADD_FAILURE() << name;
        return "";
    }

private:
    const char* skin_ = "default.xml";

    // A copy of the files that are installed beside the library.
    std::string Install(const char* product) {
        const std::filesystem::path data =
            std::filesystem::path(TEST_FIXTURES "/../../../data").lexically_normal();
        // The common files go first, so that a product's own file of the same name replaces them.
        // Overwriting is also needed because the folder is shared by the products opened one after
        // another.
        for (const char* part : {"common", product})
            std::filesystem::copy(data / part / "Skins", folder.root,
                                  std::filesystem::copy_options::recursive |
                                      std::filesystem::copy_options::overwrite_existing);
        return NativeFile::GetWindowsPath((folder.root / skin_).string());
    }
    bool Open(const std::string& path, const IPluginGUIConnections& plugin) {
        // The order matters: the constants are set before the skin is parsed for the first time,
        // that parse tells which names the skin uses, and the objects for them must be in the
        // model before OpenSkin builds the elements.
        ExposePluginConstants(window.GetPredefinedVariables(), plugin);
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
    ForEachProduct([&](const Product& product, CAudioPluginInternalsBase& core) {
        for (int i = 0; i < core.GetConnections().GetInputParams()->GetCount(); ++i)
            EXPECT_TRUE(Has("dsp.input" + std::to_string(i))) << "nobody can reach control " << i;
        SavePicture(product.name);
        const Core::C2DPoint size = window.GetSize();
        Set(Control("Bands"), 7);
        SavePicture(std::string(product.name) + "-7");
        EXPECT_EQ(window.GetSize(), size) << "the host's window stays as it is";

        // Seven bands have six crossovers. They are all at their defaults, so none of the marks
        // for a changed value may show.
        for (int i = 1; i < 7; ++i)
            for (const char* field : {"frequency", "slope"})
                EXPECT_FALSE(Get("changed_" + (field + std::to_string(i)) + ".visible")) << field << i;
        // Counted from the lower edge, so that the place moves along with the height of the skin.
        const int field = size.y - 64;
        Drag({201, field}, {201, field - 20});
        // Dragging up by 20 pixels raises the second crossover to somewhere between 600 and 800,
        // and that makes its mark appear.
        EXPECT_NEAR(Get(Control("Freq 2-3")), 700, 100);
        EXPECT_TRUE(Get("changed_frequency2.visible"));
    });
}

// After a preset that mutes the sides, everything read untouched there, and the sound stayed mono.
TEST_F(FactorySkins, TheExampleThatTheManualRecommendsTurnsWhateverIsHeard) {
    Dress("Examples/Halo.xml");
    ForEachProduct([&](const Product&, CAudioPluginInternalsBase& core) {
        for (int i = 0; i < core.GetInputParamsInfos().GetCount(); ++i) {
            const std::string name = core.GetInputParamsInfos().GetAt(i)->GetName();
            // The skin needn't offer the controls with this word in their names; each of the
            // others must be within reach.
            if (name.find("Reset") != std::string::npos) continue;
            EXPECT_TRUE(Has("dsp.input" + std::to_string(i))) << name;
        }
    });
}

TEST_F(FactorySkins, ASoloOutOfUseCanBeSwitchedOff) {
    ForEachProduct([&](const Product&, CAudioPluginInternalsBase&) {
        const std::string solo5 = Control("B5 Solo"), bands = Control("Bands");
        Set(solo5, 1);
        Set(bands, 5);
        EXPECT_FALSE(Get("unused_solo5.visible"));
        // With three bands the fifth is out of use while its solo is still on. The mark has to
        // appear then, as it is what the click below hits to switch the solo off.
        Set(bands, 3);
        EXPECT_TRUE(Get("unused_solo5.visible"));
        Click({579, 346});
        EXPECT_FALSE(Get(solo5));
        EXPECT_FALSE(Get("unused_solo5.visible"));
    });
}

TEST_F(FactorySkins, KnobsThatDoNothingAreDim) {
    // The switches that are on, and whether the knobs of band 2 are dim then. Its own bypass or
    // mute dims them, and so does a solo elsewhere unless band 2 has one too. Mute outweighs solo,
    // and a bypass of everything leaves the knobs as they are.
    const struct {
        std::vector<const char*> switches;
        bool areDim;
    } cases[] = {
        {{}, false},
        {{"B2 Bypass"}, true},
        {{"B2 Mute"}, true},
        {{"B2 Solo"}, false},
        {{"B1 Solo"}, true},
        {{"B7 Solo"}, true}, // not in use
        {{"B1 Solo", "B2 Solo"}, false},
        {{"B2 Solo", "B2 Mute"}, true},
        {{"Bypass", "B2 Bypass"}, false}, // the whole strip is
    };
    ForEachProduct([&](const Product& product, CAudioPluginInternalsBase&) {
        // The dual product has a set of controls for each channel, with the channel's number at
        // the end of the id.
        const bool isDual = std::string(product.name) == "tessel_dual";
        const auto areDim = [&](const char* widget) { return Get(std::string(widget) + ".opacity") < 0.7f; };
        for (const auto& c : cases) {
            std::string scene;
            for (const char* name : c.switches) {
                Set(Control(name), 1);
                scene += std::string(name) + ", ";
            }
            EXPECT_EQ(c.areDim, areDim(isDual ? "controls2_1" : "controls2")) << scene;
            // Back to off, so that the next case starts with no switch on.
            for (const char* name : c.switches)
                Set(Control(name), 0);
        }
        // Leaves only this product's turn; the loop goes on with the next.
        if (!isDual) return;
        Set(Control("B2 Mute Ch2"), 1);
        EXPECT_FALSE(areDim("controls2_1"));
        EXPECT_TRUE(areDim("controls2_2"));
        // The mute button stays bright while the knobs beside it are dim, since it is what brings
        // the sound back.
        EXPECT_FALSE(areDim("controls2_2_mute"));
        Set(Control("B2 Bypass"), 1);
        EXPECT_TRUE(areDim("controls2_2_mute")) << "it silences nothing now";
    });
}

TEST_F(FactorySkins, NothingStaysLitWhereTheMouseHasBeen) {
    ForEachProduct([&](const Product&, CAudioPluginInternalsBase&) {
        // Close to the lower right corner of the 1100 by 900 frame, where the mouse rests for the
        // pictures that are compared.
        const POINT outside = {1090, 890};
        MoveTo(outside);
        const auto before = Desktop::GetClientPicture(frame).pixels;
        // Goes over the window in steps of 12 by 60 pixels. After each step the mouse leaves
        // again, and the picture has to be the same to the pixel as before the first one.
        for (int y = 0; y < window.GetSize().y; y += 12) {
            for (int x = 0; x < window.GetSize().x; x += 60) {
                MoveTo({x, y});
                MoveTo(outside);
                // A failure ends the turn of this product alone, as the assertion returns from the
                // lambda and not from the test.
                ASSERT_TRUE(Desktop::GetClientPicture(frame).pixels == before) << x << ", " << y;
            }
        }
    });
}

TEST_F(FactorySkins, AFullScaleToneReadsZeroOnTheSpectrum) {
    constexpr int Rate = 44100;
    ForEachProduct([&](const Product&, CAudioPluginInternalsBase& core) {
        bool applyDefaults = false;
        core.SetSampleRate(Rate, applyDefaults);
        DSP::IFilter& mixer = core.GetFilter();
        mixer.SetInputParamsValues(DSP::CParamsValues(DSP::GetDefaults(mixer.GetInputParamsInfos())));
        // On a value of the analyzer and between two, where a pixel has few of them and many.
        for (double frequency : {43.1, 1001.0, 1012.0, 7000.0, 12345.0, 19005.0}) {
            std::vector<DSP::Samples> sound(
                static_cast<std::size_t>(mixer.GetProcessInfo().GetInputsInfos().GetCount()),
                DSP::Samples(3 * Rate / 2));
            for (DSP::Samples& channel : sound)
                for (std::size_t i = 0; i < channel.size(); ++i)
                    channel[i] =
                        static_cast<float>(std::sin(2 * M_PI * frequency / Rate * static_cast<double>(i)));
            DSP::CTestStreams streams(sound);
            // Input and output are the same streams, so the sound is processed in place.
            mixer.Process({&streams, &streams, static_cast<int>(sound[0].size()), nullptr});
            // The result takes several steps to the screen: from the mixer to its outputs, from
            // there to the plugin's output data, and then to the window, which gets time for it.
            // The curve is read from the skin's model, so leaving out a step would show an old
            // spectrum.
            mixer.UpdateOutputs();
            core.UpdateOutputData();
            Wait(100);
            const auto* spectrum =
                SkinEngine::FindConstCurveById("spectrum", window.GetSkinUI().GetModel().GetObjects());
            ASSERT_TRUE(spectrum);
            float highest = -200;
            // One reading for each of 1008 columns on a logarithmic scale: column 0 is 20 Hz and
            // column 1007 is 20 * 1000 = 20000 Hz. Taking the highest column as it would be drawn
            // shows whether a narrow peak gets lost between two of them.
            for (int x = 0; x < 1008; ++x)
                highest = std::max(highest, spectrum->GetValue().Evaluate(
                                                static_cast<float>(20 * std::pow(1000, x / 1007.0))));
            EXPECT_NEAR(highest, 0, 1) << frequency;
        }
    });
}
