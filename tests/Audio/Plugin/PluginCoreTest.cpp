/*
 * Runs a plug-in core with a logging editor, and another core without a filter, to check what the
 * editor is told, what undo restores and what an empty core still offers. TestEditor writes its
 * connections and its deletion to a string and adds one number to the saved state. The tests
 * compare that string, the saved text and the number with what they expect.
 */
#include "tests/Audio/Plugin/PlainEditor.h"
#include "tests/Audio/Plugin/TestPlugin.h"

#include <gtest/gtest.h>

namespace Korvo::Audio::Plugin {
namespace {

// An editor whose state is one number, and which logs what becomes of it.
class TestEditor : public PlainEditor {
public:
    explicit TestEditor(std::string& log) : log_(log) {}
    ~TestEditor() override { log_ += "deleted "; }
    // The base class isn't called, so no title is set. Connections without input parameters leave
    // no trace in the log.
    void SetConnections(IPluginGUIConnections* connections) override {
        log_ += !connections                                    ? "disconnected "
                : connections->GetInputParams()->GetCount() > 0 ? "connected "
                                                                : "";
    }
    bool Serialize(Serialization::IWriteDataStream& stream) const override {
        return stream.WriteInt("number", number);
    }
    bool DeSerialize(const Serialization::IReadDataStream& stream) override {
        // Set before reading, so that a state without the number gives 1, which differs from the 0
        // of a new editor.
        number = 1;
        return stream.ReadInt("number", number);
    }
    int number = 0;

private:
    std::string& log_;
};

TEST(PluginCoreTest, TheEditorHearsOfEveryConnectionAndItsEnd) {
    // Declared outside the block, as the editor still writes to it from its destructor.
    std::string log;
    {
        TestLibrary library;
        const TestInstance plugin(library, nullptr, std::make_unique<TestEditor>(log));
        EXPECT_EQ(log, "connected ");
    }
    EXPECT_EQ(log, "connected disconnected disconnected deleted ");
}

TEST(PluginCoreTest, UndoBringsBackTheWholeState) {
    std::string log;
    auto owned = std::make_unique<TestEditor>(log);
    // Moving the unique_ptr hands over the editor without relocating it, so this reference stays
    // good while the plug-in keeps the editor.
    TestEditor& editor = *owned;
    TestLibrary library;
    TestInstance plugin(library, nullptr, std::move(owned));
    Serialization::IHistoryManager& history = *plugin.core.GetConnections().GetHistory();
    history.TakeSnapshot();
    const std::string before = plugin.Save();
    plugin.inputs.GetAt(1)->SetValue(3);
    editor.number = 5;
    plugin.Load("<Preset><progName>Other</progName><GUI><number>5</number></GUI><MIDIInputDefault>0"
                "</MIDIInputDefault></Preset>");
    history.TakeSnapshot();
    history.Undo();
    EXPECT_EQ(plugin.Save(), before);
    history.Redo();
    EXPECT_EQ(plugin.core.GetProgramName(), "Other");
    EXPECT_EQ(editor.number, 5);
    plugin.Load("<Preset/>");
    EXPECT_EQ(editor.number, 1); // its default

    // (-i) % 60 runs from 0 down to -59 and starts again, so each snapshot differs from the one
    // before.
    for (int i = 0; i < 200; ++i) {
        plugin.inputs.GetAt(1)->SetValue(static_cast<float>(-i % 60));
        history.TakeSnapshot();
    }
    // Far fewer steps than the 200 snapshots can be undone, as the history is bounded.
    int steps = 0;
    for (; history.CanUndo(); ++steps)
        history.Undo();
    EXPECT_EQ(steps, 127);
}

TEST(PluginCoreTest, WithoutFilterThereIsOnlyBypass) {
    TestLibrary library;
    CAudioPluginInternalsBase core(nullptr, nullptr, nullptr, library, 50);
    ASSERT_EQ(core.GetInputParamsInfos().GetCount(), 1);
    EXPECT_STREQ(core.GetInputParamsInfos().GetAt(0)->GetName(), "Bypass");
    EXPECT_STREQ(core.GetProductInfo().GetName(), "");
    bool applyDefaults = false;
    core.SetSampleRate(0, applyDefaults);
    core.UpdateOutputData();
    Serialization::CXmlDataObject document("Preset");
    EXPECT_TRUE(core.Serialize(document));
    EXPECT_TRUE(core.DeSerialize(document));
}

} // namespace
} // namespace Korvo::Audio::Plugin
