/*
 * Writes model files into a test library, opens plug-ins on them and checks how the models' values
 * travel: into the saved state and back, from a shared model to an instance's own, and from the
 * plug-in's parameters into the model. ModelParam reads and writes a parameter through the invoker
 * of its model's thread. Where a file changes between sessions, a fresh plug-in is opened for each
 * version and only the saved text is carried over.
 */
#include "Korvo/SkinEngine/Model/ModelLookups.h"
#include "tests/Audio/Plugin/TestPlugin.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

namespace Korvo::Audio::Plugin {
namespace {

using SkinEngine::ISkinModel;

// A parameter of a model, which lives on the thread of the models.
class ModelParam {
public:
    // The model must not be null, and the id is kept as a bare pointer, so its text has to outlive
    // this object. The callers pass literals.
    ModelParam(ISkinModel* model, const char* id) : model_(*model), id_(id) {}
    void Set(float value) {
        value_ = value;
        Run(&ModelParam::DoSet);
    }
    // value_ carries the result back from the other thread. It is read right after Run, which
    // therefore relies on Invoke with true returning only once the command has run.
    float Get() {
        Run(&ModelParam::DoGet);
        return value_;
    }

private:
    void Run(void (ModelParam::*method)()) {
        model_.GetThreadInvoker()->Invoke(new Core::TCommand<ModelParam>(this, method), true);
    }
    // Looked up anew for each access and dereferenced at once, so the id has to name a parameter
    // that the model holds.
    DataModel::Objects::ICaptureParam& Find() { return *FindParamById(id_, model_.GetObjects()); }
    void DoSet() { Find().SetValue(value_); }
    void DoGet() { value_ = Find().GetValue(); }

    ISkinModel& model_;
    const char* id_;
    float value_ = 0;
};

TEST(PluginModelTest, ItsValuesBelongToTheState) {
    // A model with an id is stored under that id, and one without under "model": the state holds
    // <model><mixer> in the first round and <model><model> in the second.
    for (const std::string name : {"mixer", ""}) {
        TestLibrary library;
        library.Write("model.model", "<MODEL id='" + name +
                                         "'><PARAM id='band' max='7' default='2' "
                                         "persistent='true'/></MODEL>");
        TestInstance plugin(library);
        ASSERT_TRUE(plugin.core.GetModel().GetModel());
        ModelParam band(plugin.core.GetModel().GetModel(), "band");
        band.Set(5);
        const std::string state = plugin.Save();
        const std::string key = name.empty() ? "model" : name;
        EXPECT_NE(state.find("<model><" + key + ">"), std::string::npos) << state;
        // Moves away from the saved 5, so that the load has something to bring back.
        band.Set(6);
        plugin.Load(state);
        EXPECT_EQ(band.Get(), 5);
        EXPECT_EQ(plugin.Save(), state);
        // A state that says nothing about the parameter resets it to its default of 2 rather than
        // leaving the 5.
        plugin.Load("<Preset><model/></Preset>");
        EXPECT_EQ(band.Get(), 2);
    }
}

TEST(PluginModelTest, FilesWithErrorsAreLeftOut) {
    // In turn: an element that isn't closed, a wrong root, a parameter without an id, a formula
    // that doesn't parse, a link from an input the plug-in doesn't have, and an empty file.
    const char* files[] = {
        "<MODEL><PARAM id='a'></MODEL>",
        "<SKIN/>",
        "<MODEL><PARAM/></MODEL>",
        "<MODEL><FORMULA_PARAM id='a' formula='1 +* 2' exposed='true'/></MODEL>",
        "<MODEL><PARAM_LINK from='dsp.input99' to='dsp.input1'/></MODEL>",
        "",
    };
    for (const char* file : files) {
        TestLibrary library;
        library.Write("model.model", file);
        // The same text serves as the instance's own model and as the shared one, so both ways of
        // loading are covered.
        library.Write("shared.model", file);
        const TestInstance plugin(library);
        const IAudioPluginModel& model = *plugin.core.GetConnections().GetModel();
        EXPECT_FALSE(model.GetModel()) << file;
        EXPECT_FALSE(model.GetSharedModel()) << file;
        // A plug-in without a model still saves, with an empty model element.
        EXPECT_NE(plugin.Save().find("<model />"), std::string::npos) << file;
    }
}

// Somebody edits the file, makes a mistake, opens and saves a project meanwhile, and mends it.
TEST(PluginModelTest, ValuesOutliveAMistakeInTheFile) {
    for (const char* mistake : {"<PARAM id='x'>", "<PARAM/>", "<PARAM_LINK from='typo' to='band'/>"}) {
        const std::string start = "<MODEL id='mixer'><PARAM id='band' max='7' persistent='true'/>\n";
        TestLibrary library;
        std::string state;
        // Three sessions in a row: a good file, the same one with the mistake, and the good one
        // again. The state saved by each is loaded by the next.
        for (const char* content : {"", mistake, ""}) {
            library.Write("model.model", start + content + "</MODEL>");
            TestInstance plugin(library);
            // Only the first session sets the value. The others have to hand it on unchanged, even
            // the one whose file has the mistake.
            if (state.empty()) {
                ModelParam(plugin.core.GetModel().GetModel(), "band").Set(5);
            } else {
                plugin.Load(state);
                EXPECT_EQ(plugin.Save(), state) << mistake;
            }
            state = plugin.Save();
            const CoreUtilities::CMemMessageLog messages = plugin.core.GetModel().TakeMessages();
            // Messages are expected exactly when the file has a mistake, so the two good sessions
            // must leave none.
            EXPECT_EQ(messages.GetCount(0) > 0, *content != 0) << mistake;
            if (*content) {
                const std::string first(messages.GetEntries()[0].text);
                EXPECT_NE(first.find("line 2"), std::string::npos) << first;
                EXPECT_NE(first.find("model.model"), std::string::npos) << first;
            }
        }
        EXPECT_NE(state.find("<name>band</name><value>5</value>"), std::string::npos) << state;
    }
}

// The project is opened where the file is missing, or can't be read as far as the model's name.
TEST(PluginModelTest, ValuesOutliveAFileThatIsGone) {
    const std::string file = "<MODEL id='my mixer'><PARAM id='band' max='7' persistent='true'/></MODEL>";
    TestLibrary library;
    library.Write("model.model", file);
    std::string state;
    {
        TestInstance plugin(library);
        ModelParam(plugin.core.GetModel().GetModel(), "band").Set(5);
        state = plugin.Save();
    }
    // An empty file, an id without quotes, which isn't well-formed XML, and a marker that makes
    // the loop delete the file it has just written.
    for (const char* content : {"", "<MODEL id=my mixer/>", "missing"}) {
        library.Write("model.model", content);
        if (std::string(content) == "missing")
            std::filesystem::remove(library.GetFiles().root / "model.model");
        TestInstance plugin(library);
        plugin.Load(state);
        EXPECT_EQ(plugin.Save(), state) << content;
        // The values kept for the unreadable model belong to the state that brought them, so
        // loading another state has to drop them. The check looks for the name with its space
        // written as _x20_, as an XML element name can't contain a space.
        plugin.Load("<Preset><model/></Preset>");
        EXPECT_EQ(plugin.Save().find("my_x20_mixer"), std::string::npos) << "another state has its own";
    }
}

TEST(PluginModelTest, AllInstancesShareOneModel) {
    TestLibrary library;
    library.Write("shared.model",
                  "<MODEL id='all'><PARAM id='zoom' max='9' exposed='true' persistent='true'/></MODEL>");
    // The instance's own model refers to the shared parameter by the shared model's id, "all",
    // followed by the parameter's.
    library.Write("model.model", "<MODEL><PARAM id='own' max='9' persistent='true'/>"
                                 "<PARAM_LINK from='all.zoom' to='own'/></MODEL>");
    // Held by pointer so that it can go before the second instance.
    auto first = std::make_unique<TestInstance>(library);
    const TestInstance second(library);
    ISkinModel* shared = first->core.GetModel().GetSharedModel();
    ASSERT_TRUE(shared);
    IAudioPluginModel& model = *second.core.GetConnections().GetModel();
    EXPECT_EQ(model.GetSharedModel(), shared);
    // The shared model was obtained through the first instance, but the second uses it too, so it
    // has to survive this and still pass its values on.
    first.reset();
    ModelParam(shared, "zoom").Set(4);
    EXPECT_EQ(ModelParam(model.GetModel(), "own").Get(), 4);
}

// The model's objects react to the plug-in's parameters, and whoever listens hears of it.
TEST(PluginModelTest, ModelsAreBuiltAroundThePlugin) {
    TestLibrary library;
    // The constant is replaced by the number of input parameters, 4, so the 12 that is set below
    // arrives in the mirror limited to 4.
    library.Write(
        "model.model",
        "<MODEL refresh_time_ms='10'><PARAM id='mirror' min='-99' max='$PLUGIN_INPUT_PARAMS_COUNT$' "
        "persistent='true'/><PARAM_LINK from='dsp.input1' to='mirror'/></MODEL>");
    TestInstance plugin(library);
    struct Flag : Core::INotify {
        void Notify() const override { isSet = true; }
        // Atomic because the notification may come from another thread than the one that checks
        // it, and mutable because Notify is const.
        mutable std::atomic<bool> isSet{false};
    } changed;
    IAudioPluginModel& model = *plugin.core.GetConnections().GetModel();
    ASSERT_TRUE(model.GetModel());
    model.GetFirstRelayEvents().AddListener(changed);
    plugin.inputs.GetAt(1)->SetValue(12);
    ModelParam mirror(model.GetModel(), "mirror");
    // The link works in the background, so the value is polled for up to 500 times 10 ms, about
    // five seconds, and the loop ends as soon as it arrives.
    for (int i = 0; i < 500 && mirror.Get() != 4; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(mirror.Get(), 4); // its maximum, the number of parameters
    EXPECT_TRUE(changed.isSet);
    // The listener is destroyed before the plug-in, being declared after it, so it has to be
    // removed while both exist.
    model.GetFirstRelayEvents().RemoveListener(&changed);
    // mirror holds a reference to the model fetched earlier, so it isn't used after loading again.
    plugin.core.GetModel().LoadModel();
    EXPECT_TRUE(model.GetModel());
}

} // namespace
} // namespace Korvo::Audio::Plugin
