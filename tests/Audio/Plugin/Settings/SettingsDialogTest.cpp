// The settings window in the hands of a person: only mouse and keys.
#include "Korvo/Audio/Plugin/CAutomationSetting.h"
#include "Korvo/Audio/Plugin/CMIDICCMessage.h"
#include "Korvo/Audio/Plugin/CMIDICCSetting.h"
#include "Korvo/Audio/Plugin/Settings/CPluginSettingsDialog.h"
#include "Korvo/Containers/TCollection.h"
#include "Korvo/DataModel/CCaptureText.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/Serialization/CMemDataObject.h"
#include "tests/Audio/Plugin/TestPlugin.h"
#include "tests/GUI/GUITesting.h"

#include <commctrl.h>

#include <functional>
#include <optional>

namespace Korvo::Audio::Plugin {

using Containers::TCollection;
using DataModel::Objects::CCaptureParam;
using DataModel::Objects::CParamInfo;
using DataModel::Objects::EParamType;

namespace {

constexpr int FrameCorner = 100; // of the test's window on the screen

using CParams = TCollection<CCaptureParam, DataModel::Objects::IConstCaptureParam>;

void Describe(CParams& params) {
    for (int i = 0; i < params.GetCount(); ++i) {
        const std::string band = "B" + std::to_string(i / 4 + 1);
        const CParamInfo infos[] = {
            {(band + " Gain").c_str(), EParamType::Float, -60, 12, 0, "dB", ""},
            {(band + " Mute").c_str(), EParamType::Boolean, 0, 1, 0, "", ""},
            {(band + " Pan Ch2").c_str(), EParamType::Float, -100, 100, 0, "%", ""},
            {(band + " Max Peak Ch2").c_str(), EParamType::Float, -90, 12, -90, "dB", ""},
        };
        params.GetAt(i)->GetInfo().CopyFrom(infos[i % 4]);
    }
}

} // namespace

class SettingsDialogTest : public GUITest {
protected:
    SettingsDialogTest() {
        Describe(inputs);
        Describe(outputs);
        for (int i = 0; i < inputs.GetCount(); ++i) {
            midiInput.GetAt(i)->SetMin(inputs.GetAt(i)->GetInfo().GetMin());
            midiInput.GetAt(i)->SetMax(inputs.GetAt(i)->GetInfo().GetMax());
        }
    }
    ~SettingsDialogTest() override { dialog.reset(); }

    void OpenGlobal() {
        dialog.emplace(lastMessage, skinFile, inputs, midiInput, midiOutput, automation, &refreshRate,
                       nullptr, nullptr, nullptr, nullptr, outputs);
        Show("Tessel Global Settings");
    }
    void OpenPreset() {
        dialog.emplace(lastMessage, skinFile, inputs, midiInput, midiOutput, automation, nullptr,
                       &useGlobalSkin, &useGlobalInput, &useGlobalOutput, &useGlobalAutomation, outputs);
        Show("Tessel Current Preset Settings");
    }
    void Show(const char* title) {
        dialog->Show(false);
        ASSERT_TRUE(dialog->Create(frame));
        dialog->SetTitle(title);
        GUI::CWindowBase::CenterWindow(*dialog);
        dialog->DeSerialize(state);
        dialog->Show(true);
        Settle();
    }

    // The controls of a class that are on the screen, in the order of their making.
    std::vector<HWND> FindControls(const std::string& className, HWND parent = nullptr) const {
        std::vector<HWND> found;
        HWND child = GetWindow(parent ? parent : dialog->GetHandle(), GW_CHILD);
        for (child = GetWindow(child, GW_HWNDLAST); child; child = GetWindow(child, GW_HWNDPREV)) {
            char name[64] = "";
            GetClassNameA(child, name, sizeof(name));
            if (!IsWindowVisible(child)) continue;
            if (className == name) found.push_back(child);
            const std::vector<HWND> inner = FindControls(className, child);
            found.insert(found.end(), inner.begin(), inner.end());
        }
        return found;
    }
    // A point of the window's client area, as GUITest takes them.
    static POINT At(HWND window, int x, int y) {
        POINT point = {x, y};
        ClientToScreen(window, &point);
        return {point.x - FrameCorner, point.y - FrameCorner};
    }
    void ClickControl(HWND control) const { Click(At(control, 8, 8)); }
    void ClickButton(const std::string& text) const {
        for (const HWND button : FindControls("Button")) {
            char title[32] = "";
            GetWindowTextA(button, title, sizeof(title));
            if (text == title) return ClickControl(button);
        }
        FAIL() << "no button " << text;
    }
    void SelectTab(int x) const { Click(At(FindControls("SysTabControl32").at(0), x, 12)); }
    void Replace(HWND box, const char* text) const {
        Click(At(box, 5, 5));
        PressKey(VK_HOME);
        Desktop::PressKey(VK_SHIFT);
        PressKey(VK_END);
        Desktop::ReleaseKey(VK_SHIFT);
        Type(text);
    }
    void TypeInto(HWND box, const char* text) const {
        Replace(box, text);
        PressKey(VK_RETURN);
    }
    void Look(const char* picture) const {
        Settle();
        if (const char* folder = std::getenv("TESSEL_PICTURES"))
            WritePicture(Desktop::GetWindowPicture(dialog->GetHandle()),
                         std::string(folder) + "/" + picture + ".png");
    }

    static constexpr int ParamsCount = 24;
    static constexpr int MIDIInputTab = 80, MIDIOutputTab = 150, AutomationTab = 230;

    CParams inputs{ParamsCount}, outputs{ParamsCount};
    TCollection<CMIDICCSetting, IMIDICCSetting> midiInput{ParamsCount}, midiOutput{ParamsCount};
    TCollection<CAutomationSetting, IAutomationSetting> automation{ParamsCount};
    CMIDICCMessage lastMessage;
    DataModel::CCaptureText skinFile{"C:\\Skins\\default.xml"};
    Core::TValue<double> refreshRate{29.97};
    Core::TValue<bool> useGlobalSkin{true}, useGlobalInput{false}, useGlobalOutput{true},
        useGlobalAutomation{false};
    Serialization::CMemDataObject state;
    std::optional<CPluginSettingsDialog> dialog;
};

TEST_F(SettingsDialogTest, GeneralPageOfAllInstances) {
    OpenGlobal();
    const std::vector<HWND> boxes = FindControls("Edit");
    ASSERT_EQ(boxes.size(), 2u);
    Look("settings_global_general");
    TypeInto(boxes[0], "C:\\Skins\\other.xml");
    EXPECT_STREQ(skinFile.GetValue(), "C:\\Skins\\other.xml");
    Click(At(boxes[1], 5, 5));
    Click(At(boxes[0], 5, 5)); // without typing
    EXPECT_EQ(refreshRate.GetValue(), 29.97);

    const struct {
        const char* typed;
        double rate;
    } cases[] = {{"0", 1},    {"1000", 500}, {"25", 25},    {"abc", 25},
                 {"nan", 25}, {"inf", 25},   {"1e999", 25}, {"60 Hz", 60}};
    for (const auto& test : cases) {
        TypeInto(boxes[1], test.typed);
        EXPECT_EQ(refreshRate.GetValue(), test.rate) << test.typed;
    }

    const TestLibrary library;
    library.Write("found.xml", "<Skin/>");
    const std::string found = std::string(library.GetFiles().GetDataFolder()) + "\\found.xml";
    Desktop::AnswerFileDialog(found);
    const std::string shown = library.GetFiles().root / "found.xml";
    ClickButton("Browse...");
    EXPECT_EQ(skinFile.GetValue(), shown);
    ClickButton("Browse..."); // and thinks better of it
    EXPECT_EQ(skinFile.GetValue(), shown);
    EXPECT_EQ(Desktop::TakeDialogRecords().back().text, found);
}

TEST_F(SettingsDialogTest, GeneralPageOfAPreset) {
    OpenPreset();
    const std::vector<HWND> boxes = FindControls("Edit");
    ASSERT_EQ(boxes.size(), 1u);
    EXPECT_FALSE(IsWindowEnabled(boxes[0]));
    Look("settings_preset_general");
    ClickControl(FindControls("Button").at(0));
    EXPECT_FALSE(useGlobalSkin.GetValue());
    EXPECT_TRUE(IsWindowEnabled(boxes[0]));
}

TEST_F(SettingsDialogTest, LearnsOneRowAtATime) {
    OpenGlobal();
    SelectTab(MIDIInputTab);
    Look("settings_midi_input");
    const auto clickLearn = [this](int row) { ClickControl(FindControls("Button").at(2 + 2 * row)); };
    const auto get = [this](int row) {
        return std::pair(midiInput.GetAt(row)->GetChannel(), midiInput.GetAt(row)->GetCCNumber());
    };
    using CPair = std::pair<int, int>;

    lastMessage.Set(CMIDICCMessage(3, 7, 100), false);
    clickLearn(0);
    EXPECT_EQ(get(0), CPair(3, 7));
    clickLearn(2);
    lastMessage.Set(CMIDICCMessage(16, 74, 1), false);
    EXPECT_EQ(get(0), CPair(3, 7));
    EXPECT_EQ(get(2), CPair(16, 74));
    Look("settings_learning");

    midiInput.GetAt(2)->SetCCNumber(1);
    lastMessage.Set(CMIDICCMessage(16, 74, 1), true); // once more
    EXPECT_EQ(get(2), CPair(16, 74));
    clickLearn(2);
    lastMessage.Set(CMIDICCMessage(5, 5, 5), false);
    EXPECT_EQ(get(2), CPair(16, 74));
    EXPECT_FALSE(midiInput.GetAt(2)->IsEnabled());
}

TEST_F(SettingsDialogTest, LearnWaitsForTheFirstMessage) {
    IMIDICCSetting& setting = *midiInput.GetAt(0);
    setting.SetCCNumber(11);
    OpenGlobal();
    SelectTab(MIDIInputTab);
    ClickControl(FindControls("Button").at(2));
    EXPECT_EQ(setting.GetCCNumber(), 11);
    lastMessage.Set(CMIDICCMessage(3, 0, 100), false);
    EXPECT_EQ(setting.GetChannel(), 3);
    EXPECT_EQ(setting.GetCCNumber(), 0);
}

TEST_F(SettingsDialogTest, EditsRowsAndAllOfThem) {
    midiInput.GetAt(1)->SetCurve(DataModel::Objects::ValueCurveExp3);
    OpenGlobal();
    SelectTab(MIDIInputTab);
    EXPECT_EQ(midiInput.GetAt(1)->GetCurve(), DataModel::Objects::ValueCurveExp3); // opening writes nothing

    const std::vector<HWND> boxes = FindControls("Edit"), lists = FindControls("ComboBox");
    TypeInto(boxes.at(0), "9");
    TypeInto(boxes.at(1), "99");
    TypeInto(boxes.at(2), "300");
    EXPECT_EQ(midiInput.GetAt(0)->GetChannel(), 16);
    EXPECT_EQ(midiInput.GetAt(0)->GetCCNumber(), 127);
    EXPECT_EQ(midiInput.GetAt(ParamsCount - 1)->GetChannel(), 9);
    ClickControl(FindControls("Button").at(0));
    EXPECT_TRUE(midiInput.GetAt(ParamsCount - 1)->IsEnabled());
    ClickControl(lists.at(0));
    Type("s"); // "Slow"
    PressKey(VK_RETURN);
    EXPECT_EQ(midiInput.GetAt(ParamsCount - 1)->GetCurve(), DataModel::Objects::ValueCurveExp);
    ClickControl(lists.at(1));
    PressKey(VK_DOWN);
    PressKey(VK_RETURN);
    EXPECT_EQ(midiInput.GetAt(0)->GetCurve(), DataModel::Objects::ValueCurveSquare);
    EXPECT_EQ(SendMessageA(lists[0], CB_GETCURSEL, 0, 0), 7); // rows don't write back

    // The end of the range, in dB, is dragged like a knob.
    const POINT maximum = At(lists.at(1), 200, 10);
    Drag(maximum, {maximum.x, maximum.y + 50});
    EXPECT_EQ(midiInput.GetAt(0)->GetMax(), -24);
    Look("settings_midi_edited");
}

// In a small window over this one, which may be closed meanwhile.
TEST_F(SettingsDialogTest, EndsOfTheRangeAreTyped) {
    OpenGlobal();
    SelectTab(MIDIInputTab);
    const POINT minimum = At(FindControls("ComboBox").at(1), 120, 10);
    const auto openField = [&] {
        Click(minimum);
        Press(minimum);
        Release();
    };
    openField();
    Type("-20.5");
    PressKey(VK_RETURN);
    EXPECT_EQ(midiInput.GetAt(0)->GetMin(), -20.5f);
    openField();
    Type("-3");
    PressKey(VK_ESCAPE);
    EXPECT_EQ(midiInput.GetAt(0)->GetMin(), -20.5f);
    EXPECT_TRUE(dialog->IsCreated());
    openField();
    dialog->Destroy();
    Settle();
    EXPECT_FALSE(dialog->RunModal());
}

TEST_F(SettingsDialogTest, GlobalSettingsDisableTheTable) {
    OpenPreset();
    SelectTab(MIDIOutputTab);
    for (const HWND box : FindControls("Edit"))
        EXPECT_FALSE(IsWindowEnabled(box));
    Look("settings_preset_disabled");
    ClickControl(FindControls("Button").at(0));
    EXPECT_FALSE(useGlobalOutput.GetValue());
    for (const HWND box : FindControls("Edit"))
        EXPECT_TRUE(IsWindowEnabled(box));
}

TEST_F(SettingsDialogTest, SwitchesAutomation) {
    automation.GetAt(1)->Enable(false);
    OpenPreset();
    SelectTab(AutomationTab);
    Look("settings_automation");
    const std::vector<HWND> boxes = FindControls("Button"); // the page's switch, all, each
    ClickControl(boxes.at(1));
    EXPECT_TRUE(automation.GetAt(1)->IsEnabled());
    ClickControl(boxes.at(1));
    EXPECT_FALSE(automation.GetAt(ParamsCount - 1)->IsEnabled());
    ClickControl(boxes.at(3));
    EXPECT_TRUE(automation.GetAt(1)->IsEnabled());
    EXPECT_EQ(SendMessageA(boxes[1], BM_GETCHECK, 0, 0), BST_UNCHECKED);
}

TEST_F(SettingsDialogTest, TheWheelScrollsWhereverTheMouseIsClicked) {
    OpenGlobal();
    SelectTab(MIDIInputTab);
    const HWND box = FindControls("Edit").at(1);
    const POINT before = At(box, 0, 0);
    TurnWheel(-1); // the tab has the focus
    EXPECT_EQ(At(box, 0, 0).y, before.y - 20);
    ClickControl(box);
    TurnWheel(-2);
    EXPECT_EQ(At(box, 0, 0).y, before.y - 60);
    Click(At(FindControls("ComboBox").at(5), -15, 10)); // between the controls
    TurnWheel(-1);
    EXPECT_EQ(At(box, 0, 0).y, before.y - 80);
}

TEST_F(SettingsDialogTest, TheWheelTurnsOnlyWhatLiesUnderTheMouse) {
    OpenGlobal();
    SelectTab(MIDIInputTab);
    const HWND list = FindControls("ComboBox").at(1);
    const POINT minimum = At(list, 120, 10);
    Drag(minimum, {minimum.x, minimum.y - 5});
    const float dragged = midiInput.GetAt(0)->GetMin();
    MoveTo(At(list, -15, 10)); // between the controls
    TurnWheel(-1);
    EXPECT_EQ(At(list, 0, 10).y, minimum.y - 20);
    EXPECT_EQ(midiInput.GetAt(0)->GetMin(), dragged);
    MoveTo(At(list, 120, 10));
    TurnWheel(1);
    EXPECT_GT(midiInput.GetAt(0)->GetMin(), dragged);
    EXPECT_EQ(At(list, 0, 10).y, minimum.y - 20);

    // The page goes on scrolling although controls come under the mouse.
    std::vector<float> before;
    for (int i = 0; i < ParamsCount; ++i)
        before.push_back(midiInput.GetAt(i)->GetMin());
    const POINT between = At(list, 120, 10 + 14);
    MoveTo(between);
    for (int i = 0; i < 10; ++i) {
        TurnWheel(-1);
        Clock::Step(100);
    }
    EXPECT_EQ(At(list, 0, 10).y, minimum.y - 20 * 11);
    for (int i = 0; i < ParamsCount; ++i)
        EXPECT_EQ(midiInput.GetAt(i)->GetMin(), before[i]);
}

TEST_F(SettingsDialogTest, ATableIsFilledWithKeysAlone) {
    midiInput.GetAt(0)->SetCurve(DataModel::Objects::ValueCurveLog3);
    OpenGlobal();
    SelectTab(MIDIInputTab);
    const std::vector<HWND> boxes = FindControls("Edit"), lists = FindControls("ComboBox");
    ClickControl(boxes.at(1));
    PressKey(VK_TAB);
    Type("45");
    PressKey(VK_TAB);
    PressKey(VK_SPACE);
    EXPECT_EQ(midiInput.GetAt(0)->GetCCNumber(), 45);
    EXPECT_TRUE(midiInput.GetAt(0)->IsEnabled());
    SetFocus(lists.at(1));
    for (int curve = 1; curve <= DataModel::Objects::ValueCurveExp3; ++curve) {
        PressKey(VK_DOWN);
        EXPECT_EQ(midiInput.GetAt(0)->GetCurve(), curve);
    }

    const HWND page = GetParent(GetParent(boxes.at(1)));
    RECT shown = {};
    GetClientRect(page, &shown);
    const auto expectFocusInSight = [&] {
        const int top = At(GetFocus(), 0, 0).y - At(page, 0, 0).y;
        EXPECT_TRUE(top >= 0 && top < shown.bottom - 10) << top;
    };
    for (int row = 1; row < ParamsCount; ++row) {
        for (int column = 0; column < 5; ++column)
            PressKey(VK_TAB);
        expectFocusInSight();
    }
    for (int column = 0; column < 5; ++column)
        PressKey(VK_TAB);
    expectFocusInSight(); // the first row again
}

TEST_F(SettingsDialogTest, TabGoesThroughTabsPageAndButtons) {
    OpenGlobal();
    PressKey(VK_RIGHT); // the focus begins on the tabs
    const std::vector<HWND> boxes = FindControls("Edit"), buttons = FindControls("Button");
    ASSERT_GT(boxes.size(), 2u);
    const HWND tabs = GetFocus();
    std::vector<HWND> order;
    do {
        PressKey(VK_TAB);
        order.push_back(GetFocus());
    } while (GetFocus() != tabs && order.size() < 1000);
    ASSERT_EQ(order.size(), boxes.size() + buttons.size() + FindControls("ComboBox").size() + 1);
    EXPECT_EQ(order[0], boxes[0]);
    EXPECT_EQ(order[order.size() - 2], buttons.back());

    Desktop::PressKey(VK_SHIFT);
    PressKey(VK_TAB);
    PressKey(VK_TAB);
    Desktop::ReleaseKey(VK_SHIFT);
    PressKey(VK_RETURN);
    EXPECT_TRUE(dialog->RunModal()); // "Ok"
}

TEST_F(SettingsDialogTest, OnlyOkAcceptsAndTheTabIsRemembered) {
    const struct {
        const char* name;
        std::function<void()> close;
        bool isAccepted;
    } cases[] = {
        {"Ok", [this] { ClickButton("Ok"); }, true},
        {"Cancel", [this] { ClickButton("Cancel"); }, false},
        {"Escape", [] { PressKey(VK_ESCAPE); }, false},
        {"Escape in a box",
         [this] {
             Replace(FindControls("Edit").at(1), "5");
             PressKey(VK_ESCAPE);
         },
         false},
        {"the frame's button", [this] { SendMessageA(dialog->GetHandle(), WM_CLOSE, 0, 0); }, false},
        {"Ok while a number is being typed",
         [this] {
             Replace(FindControls("Edit").at(1), "12");
             ClickButton("Ok");
             EXPECT_EQ(midiInput.GetAt(0)->GetChannel(), 12);
         },
         true},
    };
    OpenGlobal();
    SelectTab(MIDIInputTab);
    for (const auto& test : cases) {
        ASSERT_EQ(FindControls("ComboBox").size(), ParamsCount + 1u) << test.name;
        test.close();
        EXPECT_FALSE(dialog->IsCreated()) << test.name;
        EXPECT_EQ(dialog->RunModal(), test.isAccepted) << test.name;
        EXPECT_TRUE(dialog->Serialize(state));
        OpenGlobal();
    }
}

TEST_F(SettingsDialogTest, ShowsOnlyThePagesThatHaveSettings) {
    TCollection<CMIDICCSetting, IMIDICCSetting> none(0);
    TCollection<CAutomationSetting, IAutomationSetting> one(1);
    dialog.emplace(lastMessage, skinFile, inputs, none, none, one, &refreshRate, nullptr, nullptr, nullptr,
                   nullptr, outputs);
    state.WriteInt("v", 0);
    state.WriteInt("tab", 3); // from a plug-in with more of them
    Show("Settings");
    EXPECT_EQ(SendMessageA(FindControls("SysTabControl32").at(0), TCM_GETITEMCOUNT, 0, 0), 1);
    EXPECT_EQ(FindControls("Edit").size(), 2u);
}

// The host may close everything while a person still looks for a skin, or at the window itself.
TEST_F(SettingsDialogTest, EndsWithItsOwner) {
    class CEnd : public Core::ICommand {
    public:
        explicit CEnd(std::optional<CPluginSettingsDialog>& target) : dialog_(target) {}
        void Execute() override { dialog_.reset(); }

    private:
        std::optional<CPluginSettingsDialog>& dialog_;
    };
    size_t handles = 0;
    for (int times = 0; times < 4; ++times) {
        OpenPreset();
        SelectTab(times % 2 ? MIDIInputTab : AutomationTab);
        GUI::CWidgetAdapter::FromHandle(frame)->GetThreadInvoker().InvokeAsync(new CEnd(dialog), true);
        EXPECT_FALSE(dialog->RunModal());
        EXPECT_FALSE(dialog.has_value());
        Settle();
        if (times == 1) handles = Desktop::CountHandles();
    }
    EXPECT_EQ(Desktop::CountHandles(), handles);
}

} // namespace Korvo::Audio::Plugin
