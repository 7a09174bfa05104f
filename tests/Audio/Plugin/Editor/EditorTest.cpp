// The editor as the host and a person see it.
#include "EditorFixture.h"

namespace Korvo::Audio::Plugin {

TEST_F(EditorTest, AKnobMovesTheControlAndCanBeUndoneAndSaved) {
    Show();
    int touches = 0;
    struct CCount : Core::INotify {
        explicit CCount(int& value) : count(value) {}
        void Notify() const override { ++count; }
        int& count;
    } touched(touches);
    plugin->inputs.GetAt(1)->GetBeginCaptureEventProvider().AddListener(touched);
    Drag(Knob, {40, -5});
    EXPECT_GT(GetGain(), -6);
    EXPECT_EQ(touches, 1);
    Drag(Own, {60, -5});
    const float moved = GetGain();
    const std::string saved = plugin->Save();
    Choose({"Undo"});
    EXPECT_EQ(GetGain(), moved) << "a step for each gesture";
    EXPECT_NE(plugin->Save(), saved);
    Choose({"Undo"});
    EXPECT_EQ(GetGain(), -6);
    EXPECT_FALSE(history().CanUndo());
    Choose({"Redo"});
    EXPECT_EQ(GetGain(), moved);

    editor().Close();
    EXPECT_TRUE(plugin->Load(saved));
    EXPECT_EQ(plugin->Save(), saved) << "also while it is closed";
    Show();
    EXPECT_EQ(plugin->Save(), saved);
    SavePicture("editor");
}

TEST_F(EditorTest, TheSkinsOwnButtonsUndoAndRedo) {
    library.Write("default.xml",
                  "<SKIN width='100' height='50'><ROW>"
                  "<IMAGE_PARAM_KNOB param_id='dsp.input1' image='knob.png' images_count='3'/>"
                  "<INVISIBLE_ACTION_BUTTON action_id='Undo' width='20' height='20'/>"
                  "<INVISIBLE_ACTION_BUTTON action_id='Redo' width='20' height='20'/></ROW></SKIN>");
    Show();
    Drag({30, 25}, {30, 5});
    const float moved = GetGain();
    Click({50, 25});
    Settle();
    EXPECT_EQ(GetGain(), -6);
    Click({70, 25});
    Settle();
    EXPECT_EQ(GetGain(), moved);
    EXPECT_NE(moved, -6);
}

// Automation, a control surface, another state: what the host sets is no step of its own.
TEST_F(EditorTest, UndoTakesBackTheGestureAndNotWhatTheHostDidBefore) {
    Show();
    Drag(Own, {60, -5});
    plugin->inputs.GetAt(1)->SetValue(3);
    Drag(Own, {60, 55});
    Choose({"Undo"});
    EXPECT_EQ(GetGain(), 3);
    plugin->inputs.GetAt(1)->SetValue(5);
    Choose({"Undo"});
    EXPECT_EQ(GetGain(), -6);
    Choose({"Redo"});
    EXPECT_EQ(GetGain(), 5) << "as it was left";

    MoveTo(Knob);
    Type("d");
    EXPECT_EQ(GetGain(), -6);
    Choose({"Undo"});
    EXPECT_EQ(GetGain(), 5) << "a key is a step, too";
}

TEST_F(EditorTest, UndoTakesBackAWholeTurnOfTheWheel) {
    Show();
    plugin->inputs.GetAt(1)->SetValue(-60);
    Wait(100);
    MoveTo(Knob);
    TurnWheel(1);
    const float middle = GetGain();
    TurnWheel(1);
    Clock::Step(1000);
    TurnWheel(-1);
    EXPECT_EQ(GetGain(), middle);
    Choose({"Undo"});
    EXPECT_GT(GetGain(), middle);
    Choose({"Undo"});
    EXPECT_EQ(GetGain(), -60);
}

TEST_F(EditorTest, MovesToTheHostsWindowAndFollowsItsSkinsSize) {
    int width = 0, height = 0, sizes = 0;
    struct CCount : Core::INotify {
        explicit CCount(int& value) : count(value) {}
        void Notify() const override { ++count; }
        int& count;
    } resized(sizes);
    editor().GetSizeChangedEvents().AddListener(resized);
    EXPECT_FALSE(editor().Open(nullptr));
    const HWND helper = CreateWindowExA(0, "STATIC", "", 0, 0, 0, 10, 10, nullptr, nullptr, nullptr, nullptr);
    EXPECT_TRUE(editor().Open(helper));
    editor().GetSize(width, height);
    EXPECT_EQ(std::make_pair(width, height), std::make_pair(100, 50));
    const HWND window = editor().GetWindowHandle();
    WriteSkin("default.xml", "Changed meanwhile");
    Show();
    EXPECT_EQ(editor().GetWindowHandle(), window);
    EXPECT_EQ(GetSkin(), "Factory") << "not loaded again";
    DestroyWindow(helper);
    EXPECT_TRUE(IsWindowVisible(window));

    sizes = 0;
    Desktop::AnswerFileDialog(WriteSkin("wide.xml", "Wide", 200));
    Choose({"Set Preset Skin..."});
    editor().GetSize(width, height);
    EXPECT_EQ(width, 200);
    EXPECT_GT(sizes, 0);
    editor().Close();
    EXPECT_FALSE(editor().GetWindowHandle());
    editor().GetSizeChangedEvents().RemoveListener(&resized);
}

// Nothing is left, and nothing crashes, whatever is open when the host ends the plug-in or closes the editor.
TEST_F(EditorTest, TheHostMayCloseItWhileSomethingIsOpen) {
    const std::vector<std::string> openers[] = {
        {"Set Preset Skin..."}, {"Load Preset..."}, {"Save Preset..."}, {"About"}, {"Preset Settings..."}, {},
        {"Global Settings..."},
    };
    size_t handles = 0;
    for (const bool endsPlugin : {false, true})
        for (const auto& opener : openers) {
            SCOPED_TRACE(opener.empty() ? "menu" : opener[0]);
            if (!plugin)
                plugin =
                    std::make_unique<TestInstance>(library, nullptr, std::make_unique<CAudioPluginSkinGUI>());
            Show();
            const auto close = [&] { endsPlugin ? plugin.reset() : editor().Close(); };
            if (opener.empty()) {
                // The release posts the menu; what is posted after that comes when it is open.
                const HWND skin = GetWindow(editor().GetWindowHandle(), GW_CHILD);
                for (const UINT message : {WM_RBUTTONDOWN, WM_RBUTTONUP})
                    SendMessageA(skin, message, 0, MAKELPARAM(Empty.x, Empty.y));
                Later([&] {
                    EXPECT_TRUE(IsWindowVisible(GetCapture()));
                    close();
                });
            } else {
                WhenItAsks(close);
                Choose(opener);
            }
            Settle();
            EXPECT_FALSE(plugin && editor().GetWindowHandle());
            if (!handles) handles = Desktop::CountHandles();
        }
    EXPECT_LE(Desktop::CountHandles(), handles);
}

} // namespace Korvo::Audio::Plugin
