// Buttons that run actions, menus of a parameter's values, and fields for texts.
#include "SkinFixture.h"

#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/Objects/CAction.h"

#include <functional>

using Korvo::DataModel::Objects::CAction;

namespace {

// With the action "Save".
class ActionElementsTest : public SkinTest {
protected:
    // One colour for each state lets a single pixel tell which image is drawn. The markup names
    // just "button.png"; the images for the other states are found by their endings.
    ActionElementsTest() {
        WriteImage("button.png", {40, 20}, 0x4080C0);
        WriteImage("button_disabled.png", {40, 20}, 0x404040);
        WriteImage("button_pushed.png", {40, 20}, 0xFF0000);
    }
    // The window goes before the members of this class are destroyed, as its model still refers to
    // the action "save".
    ~ActionElementsTest() override { window.Destroy(); }
    void AddObjects(Korvo::SkinEngine::ISkinModel& model) override { model.AddAction("Save", &save, false); }

    void Run() {
        // Counted before the hook is called, because the hook may destroy the window whose button
        // is running the action.
        ++runs;
        if (also) also();
    }
    int runs = 0;
    std::function<void()> also;
    Korvo::Core::TCommand<ActionElementsTest> run{this, &ActionElementsTest::Run};
    // Holds the address of "run", which is declared before it and therefore outlives it.
    CAction save{&run, false};
};

} // namespace

TEST_F(ActionElementsTest, RunsWhatIsClicked) {
    // The image button runs "Save" though its action_id names nothing, so "action" comes first. It
    // is 40 wide, which puts x = 60 in the second button.
    Load("<ROW><IMAGE_ACTION_BUTTON id='b' action='Save' action_id='Missing' image='button.png'/>"
         "<INVISIBLE_ACTION_BUTTON action_id='Save' width='30' height='20'/></ROW>");
    EXPECT_EQ(GetColour({10, 10}), 0x4080C0u);
    Click({10, 10});
    EXPECT_EQ(runs, 1);
    Click({60, 10});
    EXPECT_EQ(runs, 2);

    // Only where it began, though it may leave and come back.
    Press({10, 10});
    EXPECT_EQ(GetColour({10, 10}), 0xFF0000u);
    MoveTo({200, 200});
    EXPECT_EQ(GetColour({10, 10}), 0x4080C0u);
    Release();
    EXPECT_EQ(runs, 2);
    Click({10, 10}, Desktop::Button::Right);
    EXPECT_EQ(runs, 2);
    Press({10, 10});
    MoveTo({200, 200});
    MoveTo({10, 10});
    Release();
    EXPECT_EQ(runs, 3);
    // The button has the focus from the clicks before, so the key goes to it.
    PressKey(VK_RETURN);
    EXPECT_EQ(runs, 4);
    // Two fast clicks must run the action twice and not be taken for one double click.
    for (int click = 0; click < 2; ++click) { // quickly
        Press({10, 10});
        Release();
    }
    EXPECT_EQ(runs, 6);
    runs = 4;

    save.Enable(false);
    Settle();
    EXPECT_EQ(GetColour({10, 10}), 0x404040u);
    Click({10, 10});
    EXPECT_EQ(runs, 4);
    save.Enable(true);
    Settle();
    Press({10, 10});
    // Switched off between press and release, the action must run neither by the release nor by
    // the key. Once it is on again, the button must not be left in its pushed image.
    save.Enable(false); // under the finger
    Release();
    PressKey(VK_RETURN); // it still has the focus
    save.Enable(true);
    Settle();
    EXPECT_NE(GetColour({10, 10}), 0xFF0000u);
    EXPECT_EQ(runs, 4);
}

TEST_F(ActionElementsTest, MayEndTheSkinThatItIsIn) {
    // The window is destroyed inside the click or key press of its own button. Two elements, each
    // by mouse and by key, make the four runs expected at the end.
    also = [this] { window.Destroy(); };
    for (const char* element : {"IMAGE_ACTION_BUTTON", "INVISIBLE_ACTION_BUTTON"}) {
        Load(std::string("<") + element + " action='Save' image='button.png' width='40' height='20'/>");
        Click({10, 10});
        EXPECT_FALSE(window.IsLoaded());
        Load(std::string("<") + element + " action='Save' image='button.png' width='40' height='20'/>");
        MoveTo({10, 10});
        PressKey(VK_RETURN);
        EXPECT_FALSE(window.IsLoaded());
    }
    EXPECT_EQ(runs, 4);
}

TEST_F(ActionElementsTest, OfferTheValuesOfAParameter) {
    Load("<PARAM id='slope' type='enumeration' enum_values='12 dB;24 dB;48 dB' default='1'/>"
         "<PARAM id='order' type='integer' max='4' unit='x' default='2'/><PARAM id='gain' max='1'/>"
         "<ROW><IMAGE_PARAM_MENU_BUTTON param_id='slope' image='button.png'/>"
         "<INVISIBLE_PARAM_MENU_BUTTON param_id='order' width='40' height='20' content='{value} {unit}'/>"
         "<INVISIBLE_PARAM_MENU_BUTTON param_id='gain' width='40' height='20'/>"
         "<INVISIBLE_PARAM_MENU_BUTTON param_id='gain' width='40' height='20' positions_count='3' "
         "value_format='.2' content='{value}'/></ROW>");
    const auto choose = [this](POINT point, const std::string& item) {
        // The answer has to be there before the click, since the menu is opened and closed within
        // it. An empty item means that nothing is chosen.
        Desktop::AnswerMenu(item.empty() ? std::vector<std::string>() : std::vector<std::string>{item});
        Click(point);
        const std::vector<Desktop::DialogRecord> records = Desktop::TakeDialogRecords();
        return records.empty() ? "none" : records[0].text;
    };
    EXPECT_EQ(choose({10, 10}, "48 dB"), "12 dB\n24 dB\n48 dB");
    EXPECT_EQ(Get("slope"), 2);
    choose({10, 10}, "");
    EXPECT_EQ(Get("slope"), 2);
    // A right click goes back to the default, entry 1.
    Click({10, 10}, Desktop::Button::Right);
    EXPECT_EQ(Get("slope"), 1);
    // Typing "e" opens a field that takes the focus, so its text is read from the focused window.
    const auto getTyped = [this] {
        Type("e");
        char shown[20] = "";
        GetWindowTextA(GetFocus(), shown, sizeof(shown));
        return std::string(shown);
    };
    EXPECT_EQ(getTyped(), "24 dB");
    Type("48 dB\r");
    EXPECT_EQ(Get("slope"), 2);
    // A maximum of 4 gives five entries, written with the unit as "content" asks; the field for
    // typing shows the bare "3".
    EXPECT_EQ(choose({50, 10}, "3 x"), "0 x\n1 x\n2 x\n3 x\n4 x");
    EXPECT_EQ(Get("order"), 3);
    EXPECT_EQ(getTyped(), "3");
    // The field has to be closed first, or the "d" that resets the parameter would be typed into
    // it.
    PressKey(VK_ESCAPE);
    Type("d");
    EXPECT_EQ(Get("order"), 2);
    // Three positions from 0 to 1 lie at 0, 0.5 and 1. Without positions_count the same parameter
    // has no steps to offer, so no menu opens for it below.
    EXPECT_EQ(choose({130, 10}, "0.50"), "0.00\n0.50\n1.00");
    EXPECT_EQ(Get("gain"), 0.5f);
    Click({90, 10}); // continuous
    EXPECT_TRUE(Desktop::TakeDialogRecords().empty());
}

TEST_F(ActionElementsTest, TakeATextThatIsTyped) {
    Load("<STRING id='name' default='old'/><TEXT_FIELD string_id='name' width='60' height='20'/>");
    // The reference is taken once and read after each change, so typing and resetting must change
    // this same object.
    const auto& text = *Korvo::SkinEngine::FindStringById("name", window.GetSkinUI().GetModel().GetObjects());
    Click({10, 10});
    Type("new\r");
    EXPECT_STREQ(text.GetValue(), "new");
    Click({10, 10}, Desktop::Button::Right);
    EXPECT_STREQ(text.GetValue(), "old");
}
