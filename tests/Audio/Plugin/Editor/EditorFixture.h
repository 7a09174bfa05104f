// The editor with a plug-in behind it and a host's window around it, used as a person uses it.
//
//     class PresetsTest : public EditorTest {};
//     TEST_F(PresetsTest, UndoTakesThemBack) {
//         Show();
//         Choose({"Factory Presets", "Loud"});
//         Choose({"Undo"});
#pragma once

#include "Korvo/Audio/Plugin/Editor/CAudioPluginSkinGUI.h"
#include "tests/Audio/Plugin/TestPlugin.h"
#include "tests/GUI/GUITesting.h"

#include <functional>

namespace Korvo::Audio::Plugin {

class EditorTest : public GUITest {
protected:
    // The factory skin: a knob for "Gain", and one for a value of its own.
    static constexpr POINT Knob = {40, 25}, Own = {60, 25}, Empty = {90, 45};

    EditorTest() {
        Picture picture;
        picture.width = 20;
        picture.height = 60;
        for (int i = 0; i < picture.width * picture.height; ++i)
            picture.pixels.push_back(0x7F0000u * (i / 400));
        WritePicture(picture, (library.GetFiles().root / "knob.png").string());
        WriteSkin("default.xml", "Factory");
        Desktop::TakeDialogRecords();
        Desktop::TakeOpenedDocuments();
        GetFrame().GetEnabledEventProvider().AddListener(enabled_);
    }
    ~EditorTest() override {
        GetFrame().GetEnabledEventProvider().RemoveListener(&enabled_);
        EXPECT_FALSE(answer_) << "nothing has opened";
    }

    std::string WriteSkin(const char* file, const std::string& name, int width = 100) {
        library.Write(file, "<SKIN name='" + name + "' width='" + std::to_string(width) +
                                "' height='50'><PARAM id='own' max='1' persistent='true'/><ROW>"
                                "<IMAGE_PARAM_KNOB param_id='dsp.input1' image='knob.png' images_count='3'/>"
                                "<IMAGE_PARAM_KNOB param_id='own' image='knob.png' images_count='3'/>"
                                "</ROW></SKIN>");
        return GetPath(file);
    }
    std::string GetPath(const std::string& file) const {
        return std::string(library.GetFiles().GetDataFolder()) + "\\" + file;
    }

    // Where the host shows it.
    void Show() {
        EXPECT_TRUE(editor().Open(frame));
        editor().Show(true);
        Settle();
    }
    IPluginGUI& editor() { return *plugin->core.GetEditor(); }
    Serialization::IHistoryManager& history() { return *plugin->core.GetConnections().GetHistory(); }
    float GetGain() { return plugin->inputs.GetAt(1)->GetValue(); }

    // Right-clicks, and takes an item of the menu; none dismisses it. What the menu opens gets the answers
    // that are queued.
    void Choose(const std::vector<std::string>& path) {
        Desktop::AnswerMenu(path);
        Click(Empty, Desktop::Button::Right);
        Settle();
    }
    // Runs in the next loop that takes messages, be it that of a dialog.
    void Later(const std::function<void()>& action) {
        struct CCall : Core::ICommand {
            explicit CCall(std::function<void()> value) : action(std::move(value)) {}
            void Execute() override { action(); }
            std::function<void()> action;
        };
        GetFrame().GetThreadInvoker().InvokeAsync(new CCall(action), true);
    }
    // Runs once a window of the editor keeps the person from the host's.
    void WhenItAsks(const std::function<void()>& action) { answer_ = action; }
    // What was shown since the last call: "title: text", a line for each.
    static std::string GetDialogs() {
        std::string dialogs;
        for (const Desktop::DialogRecord& box : Desktop::TakeDialogRecords())
            if (box.kind != Desktop::DialogRecord::Kind::Menu)
                dialogs += box.caption + ": " + box.text.substr(0, box.text.find('\n')) + "\n";
        return dialogs;
    }
    // The name of the skin that is shown, as the about box tells it.
    std::string GetSkin() {
        Desktop::TakeDialogRecords();
        Choose({"About"});
        for (const Desktop::DialogRecord& box : Desktop::TakeDialogRecords()) {
            const std::size_t name = box.text.find("\nSkin: ");
            if (name != std::string::npos)
                return box.text.substr(name + 7, box.text.find('\n', name + 1) - name - 7);
        }
        return "";
    }

    TestLibrary library;
    std::unique_ptr<TestInstance> plugin =
        std::make_unique<TestInstance>(library, nullptr, std::make_unique<CAudioPluginSkinGUI>());

private:
    void OnEnabled() {
        if (answer_ && !IsWindowEnabled(frame)) Later(std::exchange(answer_, nullptr));
    }
    std::function<void()> answer_;
    Core::TCommand<EditorTest> enabled_{this, &EditorTest::OnEnabled};
};

} // namespace Korvo::Audio::Plugin
