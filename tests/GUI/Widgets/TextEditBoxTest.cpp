#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/LightWidgets/CTextLightWidget.h"
#include "Korvo/GUI/Widgets/CButton.h"
#include "Korvo/GUI/Widgets/CTextEditBox.h"
#include "tests/GUI/GUITesting.h"

using namespace Korvo::GUI;
using namespace Korvo::GUI::Widgets;

class TextEditBoxTest : public GUITest {
protected:
    void Put(CTextEditBoxBase& box) {
        box.SetPosition({20, 20});
        box.CreateChild(GetFrame());
    }

    // Takes the keyboard when the mouse comes.
    void PutKnob() {
        knob.GetText().SetValue("Knob");
        knob.SetAutoFocus(true);
        knobsWindow.SetPosition({20, 60});
        knobsWindow.CreateChild(GetFrame());
    }

    Korvo::DataModel::CCaptureText text{"Bass"};
    LightWidgets::CTextLightWidget knob;
    CLightWidgetAdapter knobsWindow{knob, false};
};

TEST_F(TextEditBoxTest, OneGestureLastsAsLongAsTheFocus) {
    CTextEditBoxBase box(text);
    Put(box);
    EXPECT_EQ(box.ReadWindowText(), "Bass");
    Click({30, 30});
    EXPECT_TRUE(text.IsCaptured());
    box.SelectAll();
    Type("Kick");
    EXPECT_STREQ(text.GetValue(), "Kick");
    box.SetChangeOnType(false);
    Type("s");
    EXPECT_STREQ(text.GetValue(), "Kick");
    PressKey(VK_RETURN);
    EXPECT_STREQ(text.GetValue(), "Kicks");
    EXPECT_TRUE(text.IsCaptured());
    text.SetValue("Snare");
    EXPECT_EQ(box.ReadWindowText(), "Snare");
    SetFocus(frame);
    EXPECT_FALSE(text.IsCaptured());
}

// A value with a unit writes its text anew each time: what somebody is typing has to stay as it is.
TEST_F(TextEditBoxTest, TypedTextStaysUntilItIsDone) {
    struct CGain : Korvo::DataModel::CCaptureText {
        CGain() : CCaptureText("0.20 dB") {}
        void SetValue(const char* typed) override {
            char shown[32];
            std::snprintf(shown, sizeof(shown), "%.2f dB", std::atof(typed));
            if (std::string(shown) != GetValue()) CCaptureText::SetValue(shown);
        }
    } gain;
    CTextEditBoxBase box(gain);
    Put(box);
    Click({30, 30});
    box.SelectAll();
    Type("1.5");
    EXPECT_EQ(box.ReadWindowText(), "1.5");
    EXPECT_STREQ(gain.GetValue(), "1.50 dB");
    PressKey(VK_RETURN);
    EXPECT_EQ(box.ReadWindowText(), "1.50 dB");
    box.SelectAll();
    Type("3");
    SetFocus(frame);
    EXPECT_EQ(box.ReadWindowText(), "3.00 dB");
}

// A skin changes the box while somebody types, as by a link from "mouse_over" to "opacity".
TEST_F(TextEditBoxTest, TypedTextOutlivesChangesOfTheLook) {
    const auto box = std::make_unique<CTextEditBoxBase>(text);
    box->SetChangeOnType(false);
    Put(*box);
    Click({30, 30});
    const auto type = [&](const char* typed) {
        SendMessageA(box->GetHandle(), EM_SETSEL, 0, -1);
        Type(typed);
    };
    type("Kick");
    box->SetOpacity(0.5f);
    box->SetTextColor({1, 0, 0});
    box->SetBackgroundColor({0, 1, 0});
    box->BringToFront();
    MoveTo({200, 200});
    EXPECT_EQ(box->ReadWindowText(), "Kick");
    EXPECT_STREQ(text.GetValue(), "Bass");
    PressKey(VK_ESCAPE);
    EXPECT_EQ(box->ReadWindowText(), "Bass");
    type("Kick");
    text.SetValue("Snare");
    EXPECT_EQ(box->ReadWindowText(), "Kick");
    PressKey(VK_ESCAPE);
    EXPECT_EQ(box->ReadWindowText(), "Snare");

    // What every key has written isn't written once more over a text that is newer.
    box->SetChangeOnType(true);
    type("Ki");
    text.SetValue("Snare");
    Type("ck");
    EXPECT_STREQ(text.GetValue(), "Kick");
    text.SetValue("Snare");
    SetFocus(frame);
    EXPECT_STREQ(text.GetValue(), "Snare");
    EXPECT_EQ(box->ReadWindowText(), "Snare");
    box->SetChangeOnType(false);
    Click({30, 30});

    type("Tom");
    box->Show(false);
    Settle();
    EXPECT_STREQ(text.GetValue(), "Tom");
}

// Who types moves the mouse out of the way, and it comes to rest on a knob.
TEST_F(TextEditBoxTest, TheMouseTakesTheKeysWhenTheTextIsDone) {
    PutKnob();
    CTextEditBoxBase box(text);
    Put(box);
    constexpr POINT InBox = {30, 30}, InKnob = {25, 65};
    const auto moveInKnob = [&] {
        MoveTo(InKnob);
        MoveTo({InKnob.x + 1, InKnob.y});
    };
    for (const bool followsMouse : {false, true}) {
        box.SetAutoFocus(followsMouse);
        for (const int key : {VK_RETURN, VK_ESCAPE}) {
            SCOPED_TRACE(key);
            Click(InBox);
            moveInKnob();
            Type("K");
            Desktop::SetForeground(false); // to look something up
            Desktop::SetForeground(true);
            moveInKnob();
            EXPECT_TRUE(box.HasFocus());
            PressKey(key);
            EXPECT_TRUE(box.HasFocus());
            moveInKnob();
            EXPECT_TRUE(knob.HasFocus());
        }
        Click(InBox);
        Click(InKnob);
        EXPECT_TRUE(knob.HasFocus());
    }
    MoveTo(InBox);
    EXPECT_TRUE(box.HasFocus());
    moveInKnob();
    EXPECT_TRUE(knob.HasFocus()) << "the mouse has only passed by";
    MoveTo(InBox);
    Type("K");
    moveInKnob();
    EXPECT_TRUE(box.HasFocus());
}

// Tab goes from a text to a list while the mouse rests on a knob: the arrows are for the list.
TEST_F(TextEditBoxTest, ANudgeOfTheMouseTakesNoKeys) {
    PutKnob();
    CTextEditBoxBase box(text);
    Put(box);
    CButton list;
    list.SetPosition({20, 100});
    list.CreateChild(GetFrame());
    int x = 25;
    const auto nudge = [&] { MoveTo({x = 51 - x, 65}); };
    nudge();
    EXPECT_TRUE(knob.HasFocus());
    list.SetFocus(true);
    nudge();
    EXPECT_TRUE(list.HasFocus());

    Click({30, 30});
    Type("K");
    nudge();
    EXPECT_TRUE(box.HasFocus());
    list.SetFocus(true);
    nudge();
    EXPECT_TRUE(list.HasFocus()) << "the knob was refused for the box";

    SetFocus(frame); // as when a dialog closes
    nudge();
    EXPECT_TRUE(knob.HasFocus());
    Desktop::SetForeground(false);
    Desktop::SetForeground(true);
    Settle();
    nudge();
    EXPECT_TRUE(knob.HasFocus());
}

// A skin is replaced, or the host closes the window, while somebody is typing.
TEST_F(TextEditBoxTest, TheGestureEndsWithTheBox) {
    auto box = std::make_unique<CTextEditBoxBase>(text);
    Put(*box);
    Click({30, 30});
    EXPECT_TRUE(text.IsCaptured());
    box->SetChangeOnType(false);
    box->SelectAll();
    Type("One");
    box->Destroy();
    EXPECT_FALSE(text.IsCaptured());
    EXPECT_STREQ(text.GetValue(), "One");

    Put(*box);
    Click({30, 30});
    EXPECT_TRUE(text.IsCaptured());
    box->SelectAll();
    Type("Two");
    box.reset();
    EXPECT_FALSE(text.IsCaptured());
    EXPECT_STREQ(text.GetValue(), "Two");
}

// As skins have it. The system repaints the control without telling the toolkit.
TEST_F(TextEditBoxTest, ShowsCaretAndSelectionThroughABuffer) {
    CTextEditBoxBase box(text);
    box.SetOpacity(0.5f);
    box.SetOffscreenType(OffscreenDeviceIndependent);
    Put(box);
    Settle();
    Picture before = Desktop::GetClientPicture(frame);
    const auto hasChanged = [&] {
        const Picture old = std::exchange(before, Desktop::GetClientPicture(frame));
        return old.pixels != before.pixels;
    };
    Click({30, 30});
    EXPECT_TRUE(hasChanged()) << "the caret";
    box.SelectAll();
    Settle();
    EXPECT_TRUE(hasChanged()) << "the selection";
}
