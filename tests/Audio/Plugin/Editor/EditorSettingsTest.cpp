// The settings windows behind the editor's menu.
#include "EditorFixture.h"

namespace Korvo::Audio::Plugin {

class EditorSettingsTest : public EditorTest {
protected:
    static constexpr const char* MIDIInputPage = "MIDI Input";

    // Opens a settings window and presses buttons in it, by their texts. The page's switch has none. When it
    // has closed and something else asks, there may be one more thing to do.
    void Edit(const char* item, const std::vector<std::string>& buttons,
              const std::function<void()>& afterwards = nullptr) {
        WhenItAsks([=] {
            Settle();
            char title[100] = "";
            GetWindowTextA(GetActiveWindow(), title, sizeof(title));
            lastTitle = title;
            const HWND dialog = GetActiveWindow();
            Press(dialog, buttons);
            WhenItAsks(afterwards);
        });
        Choose({item});
    }
    void Press(HWND dialog, const std::vector<std::string>& buttons) {
        for (const std::string& text : buttons) {
            if (text == MIDIInputPage) {
                POINT tab = {90, 12};
                ClientToScreen(FindControl(dialog, "SysTabControl32", ""), &tab);
                ScreenToClient(frame, &tab);
                Click(tab);
                continue;
            }
            const HWND button = FindControl(dialog, "Button", text);
            EXPECT_TRUE(button) << text;
            SendMessageA(button, BM_CLICK, 0, 0);
        }
    }
    void ChangeRefreshRate(HWND dialog) { // from 50 Hz to 25
        const HWND rate = FindControl(dialog, "Edit", "50");
        SetFocus(rate);
        SendMessageA(rate, EM_SETSEL, 0, -1);
        Type("25");
    }
    // The first that was made and can be seen.
    static HWND FindControl(HWND parent, const std::string& className, const std::string& text) {
        HWND child = GetWindow(parent, GW_CHILD);
        for (child = GetWindow(child, GW_HWNDLAST); child; child = GetWindow(child, GW_HWNDPREV)) {
            char kind[100] = "", title[100] = "";
            GetClassNameA(child, kind, sizeof(kind));
            GetWindowTextA(child, title, sizeof(title));
            if (!IsWindowVisible(child)) continue;
            if (kind == className && text == title) return child;
            if (const HWND found = FindControl(child, className, text)) return found;
        }
        return nullptr;
    }
    std::string lastTitle;
};

TEST_F(EditorSettingsTest, OnlyAcceptedOnesComeBack) {
    const IPluginGUIConnections& connections = plugin->core.GetConnections();
    IAudioPluginDefaultSettings& global = *connections.GetDefaultSettings();
    IMIDICCSetting& own = *connections.GetMIDIController()->GetMIDIInputCCSettings().GetAt(1);
    const std::string other = WriteSkin("other.xml", "Other");
    Show();

    // The user's own skin, for all instances.
    for (const char* button : {"Cancel", "Ok"}) {
        Desktop::AnswerFileDialog(other);
        Edit("Global Settings...", {"Browse...", button});
        EXPECT_EQ(lastTitle, "Test Filter Global Settings");
        EXPECT_EQ(GetSkin(), button == std::string("Ok") ? "Other" : "Factory");
    }
    EXPECT_EQ(global.GetSkinFile(), other.c_str());
    EXPECT_NE(library.Read("global.pref").find("other.xml"), std::string::npos);

    // The preset's.
    Desktop::AnswerFileDialog(GetPath("default.xml"));
    Edit("Preset Settings...", {"", "Browse...", "Ok"});
    EXPECT_EQ(lastTitle, "Test Filter Current Preset Settings");
    EXPECT_EQ(GetSkin(), "Factory");
    EXPECT_EQ(global.GetSkinFile(), other.c_str());
    Choose({"Undo"});
    EXPECT_EQ(GetSkin(), "Other");

    // A preset that follows the user's MIDI settings has no say in them.
    own.SetCCNumber(99);
    Edit("Preset Settings...", {"Ok"});
    EXPECT_EQ(own.GetCCNumber(), 1);
    const auto flags = {connections.GetMIDIInputUseDefault(), connections.GetMIDIOutputUseDefault(),
                        connections.GetAutomationOutputUseDefault()};
    for (Core::TIValue<bool>* flag : flags)
        flag->SetValue(false);
    own.SetCCNumber(99);
    IMIDICCSetting& ownOutput = *connections.GetMIDIController()->GetMIDIOutputCCSettings().GetAt(1);
    ownOutput.SetCCNumber(98);
    IAutomationSetting& ownAutomation =
        *connections.GetMIDIController()->GetAutomationOutputSettings().GetAt(1);
    ownAutomation.Enable(false);
    Edit("Preset Settings...", {"Ok"});
    EXPECT_EQ(own.GetCCNumber(), 99);
    EXPECT_EQ(ownOutput.GetCCNumber(), 98);
    EXPECT_FALSE(ownAutomation.IsEnabled());
    for (const Core::TIValue<bool>* flag : flags)
        EXPECT_FALSE(flag->GetValue());
    Edit("Preset Settings...", {MIDIInputPage, "", "Ok"});
    EXPECT_EQ(own.GetCCNumber(), 1);
    EXPECT_TRUE(connections.GetMIDIInputUseDefault()->GetValue());
}

// "/home/me/other.xml", and the next day the skin is still there.
TEST_F(EditorSettingsTest, ASkinsPathIsReadAndTypedAsOnTheDisk) {
    IAudioPluginDefaultSettings& global = *plugin->core.GetConnections().GetDefaultSettings();
    const std::string other = WriteSkin("other.xml", "Other");
    Show();
    for (const char* item : {"Preset Settings...", "Global Settings..."}) {
        const bool isGlobal = item[0] == 'G';
        WhenItAsks([&] {
            Settle();
            const HWND dialog = GetActiveWindow();
            if (!isGlobal) Press(dialog, {""});
            const HWND path = FindControl(dialog, "Edit", library.GetFiles().root / "default.xml");
            SetFocus(path);
            SendMessageA(path, EM_SETSEL, 0, -1);
            Type((library.GetFiles().root / "other.xml").c_str());
            Press(dialog, {"Ok"});
        });
        Choose({item});
        EXPECT_EQ(GetSkin(), "Other") << item;
        const std::string saved = plugin->Save();
        editor().Close();
        EXPECT_TRUE(plugin->Load(saved));
        global.Load();
        Show();
        EXPECT_EQ(GetSkin(), "Other") << item;
        EXPECT_EQ(global.GetSkinFile() == other.c_str(), isGlobal);
        if (!isGlobal) Choose({"Use Global Skin"});
    }
}

// Both instances' windows are open, the second one's on top, when the first one's Ok is pressed.
TEST_F(EditorSettingsTest, OkCountsAtOnceBesideAnotherInstancesWindow) {
    constexpr int Aside = 900, Below = 600; // so that no window covers another
    struct COther {
        COther(TestLibrary& library, const std::function<void()>& opened)
            : plugin(library, nullptr, std::make_unique<CAudioPluginSkinGUI>()), whenItAsks(opened) {
            GUI::CWidgetAdapter::FromHandle(host)->GetEnabledEventProvider().AddListener(enabled);
            plugin.core.GetEditor()->Open(host);
            plugin.core.GetEditor()->Show(true);
        }
        ~COther() { DestroyWindow(host); }
        void OnEnabled() {
            if (!IsWindowEnabled(host)) whenItAsks();
        }
        const HWND host =
            CreateWindowExA(0, "GUITest", "", WS_POPUP | WS_VISIBLE | WS_CLIPCHILDREN, 100 + Aside,
                            100 + Below, 200, 100, nullptr, nullptr, nullptr, nullptr);
        TestInstance plugin;
        std::function<void()> whenItAsks;
        Core::TCommand<COther> enabled{this, &COther::OnEnabled};
    };
    IAudioPluginDefaultSettings& global = *plugin->core.GetConnections().GetDefaultSettings();
    const std::string skin = WriteSkin("other.xml", "Other");
    Show();
    for (const char* item : {"Preset Settings...", "Global Settings..."}) {
        const bool isGlobal = item[0] == 'G';
        HWND first = nullptr;
        COther other(library, [&] {
            Later([&] {
                Settle();
                const HWND second = GetActiveWindow();
                ASSERT_NE(second, first);
                Press(first, {"Ok"});
                Settle();
                EXPECT_TRUE(IsWindow(second));
                EXPECT_TRUE(IsWindowEnabled(frame));
                EXPECT_EQ(GetSkin(), "Other");
                EXPECT_EQ(plugin->Save().find("other.xml") == std::string::npos, isGlobal);
                ChangeRefreshRate(second);
                Press(second, {"Ok"});
            });
        });
        WhenItAsks([&] {
            Settle();
            first = GetActiveWindow();
            Desktop::AnswerFileDialog(skin);
            if (!isGlobal) Press(first, {""});
            Press(first, {"Browse..."});
            Desktop::AnswerMenu({"Global Settings..."});
            Click({Empty.x + Aside, Empty.y + Below}, Desktop::Button::Right);
        });
        Choose({item});
        EXPECT_EQ(GetSkin(), "Other");
        EXPECT_EQ(global.GetSkinFile() == skin.c_str(), isGlobal);
        EXPECT_EQ(global.GetRefreshRate(), 25);
        global.SetRefreshRate(50);
        if (!isGlobal) Choose({"Use Global Skin"});
    }
}

TEST_F(EditorSettingsTest, WhatNobodyTouchesStays) {
    IAudioPluginDefaultSettings& global = *plugin->core.GetConnections().GetDefaultSettings();
    CMIDICCSettings input(4), output(2);
    CAutomationSettings automation(2);
    input.GetAt(1)->SetCurve(DataModel::Objects::ValueCurveExp3);
    output.GetAt(1)->SetCCNumber(71);
    automation.GetAt(0)->Enable(false);
    automation.GetAt(1)->Enable(true);
    const auto check = [&] {
        CMIDICCSettings savedInput(4), savedOutput(2);
        CAutomationSettings savedAutomation(2);
        global.GetInputCCSettings(savedInput);
        global.GetOutputCCSettings(savedOutput);
        global.GetAutomationSettings(savedAutomation);
        EXPECT_EQ(savedInput.GetAt(1)->GetCurve(), DataModel::Objects::ValueCurveExp3);
        EXPECT_EQ(savedOutput.GetAt(1)->GetCCNumber(), 71);
        EXPECT_FALSE(savedAutomation.GetAt(0)->IsEnabled());
        EXPECT_TRUE(savedAutomation.GetAt(1)->IsEnabled());
        EXPECT_EQ(global.GetRefreshRate(), 29.97);
    };
    global.SetInputCCSettings(input);
    global.SetOutputCCSettings(output);
    global.SetAutomationSettings(automation);
    global.SetRefreshRate(29.97);
    check();
    Show();
    Edit("Global Settings...", {"Ok"});
    check();
}

// Another program saves its own while the window is open.
TEST_F(EditorSettingsTest, OkWritesOnlyWhatWasChangedInTheWindow) {
    OtherProgram other(library, *plugin);
    Show();
    WhenItAsks([&] {
        Settle();
        other.Map(2, 99);
        EXPECT_TRUE(other.Save());
        ChangeRefreshRate(GetActiveWindow());
        Press(GetActiveWindow(), {"Ok"});
    });
    Choose({"Global Settings..."});
    other.Update();
    EXPECT_EQ(other.GetController(2), 99);
    EXPECT_EQ(other.GetRefreshRate(), 25);
    EXPECT_EQ(plugin->core.GetMIDIController().GetMIDIInputCCSettings().GetAt(2)->GetCCNumber(), 99);

    // It chooses another skin in the place of one that goes.
    other.SetSkinFile(WriteSkin("other.xml", "Other").c_str());
    EXPECT_TRUE(other.Save());
    std::filesystem::remove(library.GetFiles().root / "default.xml");
    editor().Close();
    Show();
    EXPECT_EQ(GetDialogs(), "");
    EXPECT_EQ(GetSkin(), "Other");
}

TEST_F(EditorSettingsTest, TellsWhenTheyCantBeWritten) {
    std::filesystem::create_directory(library.GetFiles().root / "global.pref"); // in the file's place
    Show();
    EXPECT_EQ(GetDialogs(), "") << "nothing is lost yet";
    Desktop::AnswerFileDialog(WriteSkin("other.xml", "Other"));
    Edit("Global Settings...", {"Browse...", "Ok"});
    EXPECT_NE(GetDialogs().find("Save Global Settings Error: Could not save global settings file.\n"),
              std::string::npos);
    EXPECT_EQ(GetSkin(), "Other");
}

// Their next change replaces the file, with all that it held.
TEST_F(EditorSettingsTest, TellsOnceWhenTheyCantBeRead) {
    library.Write("global.pref", "<GlobalSettings>\n<version>3</versio>");
    plugin->core.GetConnections().GetDefaultSettings()->Load();
    editor().Open(frame);
    editor().Close(); // before anybody saw it
    Settle();
    EXPECT_EQ(GetDialogs(), "");
    Show();
    EXPECT_EQ(GetDialogs(),
              "Load Global Settings Error: Could not read global settings file. The defaults are "
              "in use.\n");
    EXPECT_EQ(GetSkin(), "Factory");
    editor().Close();
    Show();
    EXPECT_EQ(GetDialogs(), "");
}

TEST_F(EditorSettingsTest, ThePlugInMayEndWithTheMessageAboutTheirSkin) {
    library.Write("broken.xml", "<SKIN><ROW></SKIN>");
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"Preset Settings...", {"", "Browse...", "Ok"}}, {"Global Settings...", {"Browse...", "Ok"}}};
    for (const auto& [item, buttons] : cases) {
        plugin = nullptr;
        plugin = std::make_unique<TestInstance>(library, nullptr, std::make_unique<CAudioPluginSkinGUI>());
        Show();
        Desktop::AnswerFileDialog(GetPath("broken.xml"));
        Edit(item, buttons, [this] { plugin.reset(); });
        EXPECT_FALSE(plugin);
    }
}

// What a person changes in a skin belongs to the preset from then on.
TEST_F(EditorSettingsTest, SkinsMayShowThePresetsMIDISettings) {
    const IPluginGUIConnections& connections = plugin->core.GetConnections();
    IMIDICCSetting& input = *connections.GetMIDIController()->GetMIDIInputCCSettings().GetAt(1);
    IMIDICCSetting& output = *connections.GetMIDIController()->GetMIDIOutputCCSettings().GetAt(0);
    library.Write("midi.xml",
                  "<SKIN width='100' height='50'><ROW>"
                  "<IMAGE_PARAM_KNOB param_id='midi.input1.cc' image='knob.png' images_count='3'/>"
                  "<IMAGE_PARAM_BUTTON param_id='midi.output0.enabled' image='knob.png' "
                  "images_count='2'/>"
                  "<INVISIBLE_ACTION_BUTTON action_id='ResetPresetMIDISettings' width='20' "
                  "height='20'/></ROW></SKIN>");
    const auto getFlags = [&] {
        return std::pair(connections.GetMIDIInputUseDefault()->GetValue(),
                         connections.GetMIDIOutputUseDefault()->GetValue());
    };
    EXPECT_TRUE(plugin->Load("<Preset><GUI><useDefault>0</useDefault><skinFile>" + GetPath("midi.xml") +
                             "</skinFile></GUI></Preset>"));
    Show();
    EXPECT_EQ(GetDialogs(), "");
    EXPECT_EQ(getFlags(), std::pair(true, true));
    Drag({30, 25}, {30, 5});
    EXPECT_NE(input.GetCCNumber(), 1);
    EXPECT_EQ(getFlags(), std::pair(false, true));
    Click({50, 25});
    EXPECT_TRUE(output.IsEnabled());
    EXPECT_EQ(getFlags(), std::pair(false, false));
    Click({70, 25});
    EXPECT_EQ(input.GetCCNumber(), 1);
    EXPECT_FALSE(output.IsEnabled());
    EXPECT_EQ(getFlags(), std::pair(true, true));
    Choose({"Undo"});
    EXPECT_TRUE(output.IsEnabled());
}

} // namespace Korvo::Audio::Plugin
