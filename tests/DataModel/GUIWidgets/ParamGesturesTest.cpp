// What the host hears when a person uses a widget: one touch, the values, and one release, whatever happens
// in between.
#include "WidgetTesting.h"

#include "Korvo/DataModel/GUIWidgets/CGUIImageParamKnob.h"
#include "Korvo/DataModel/GUIWidgets/CGUIParamTextControl.h"
#include "Korvo/DataModel/GUIWidgets/CSkinLinearParamSlider.h"
#include "Korvo/DataModel/GUIWidgets/ParamButtons.h"
#include "Korvo/DataModel/GUIWidgets/ParamMenuButtons.h"

#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/Graphics/Surfaces/TextMeasuring.h"

#include <limits>

using namespace Korvo::DataModel::GUIWidgets;
using Korvo::Graphics::CColor;

namespace {

constexpr CColor RED(255, 0, 0), GREEN(0, 255, 0), BLUE(0, 0, 255), WHITE(255, 255, 255);

class ParamGesturesTest : public WidgetTest {
protected:
    // 40 by 40 pixels at (100, 100).
    std::unique_ptr<Korvo::GUI::CLightWidgetAdapter> ShowKnob() {
        knob.GetGraphics().GetCatalog().SetImage(PushableWidget::Normal, *MakeStrip(40, 40, {RED, GREEN}),
                                                 nullptr);
        for (const auto state :
             {PushableWidget::Focused, PushableWidget::MouseOver, PushableWidget::Pushed}) {
            knob.GetGraphics().GetCatalog().SetImage(state, *MakeStrip(40, 40, {BLUE, WHITE}), nullptr);
        }
        knob.GetGraphics().FitToImages();
        knob.GetControl().SetStepsCount(-1);
        return Show(knob, {100, 100});
    }

    // Quickly: the second press is a double click.
    void ClickTwice(POINT point) const {
        Click(point);
        Press(point);
        Release();
    }

    CGUIImageParamKnob knob{&param};
};

} // namespace

TEST_F(ParamGesturesTest, KnobTurnsWithTheMouse) {
    const auto host = ShowKnob();
    EXPECT_EQ(GetColour({120, 120}), 0xFF0000u);
    Press({120, 120});
    EXPECT_EQ(GetColour({120, 120}), 0x0000FFu); // pushed
    MoveTo({120, 90});                           // outside
    EXPECT_EQ(GetColour({120, 120}), 0xFFFFFFu); // the other frame
    Release();
    EXPECT_EQ(log.Take(), "begin 0.7 end");
    SavePicture("knob");
}

TEST_F(ParamGesturesTest, ShiftMakesTheDragFinerWithoutAJump) {
    const auto host = ShowKnob();
    Press({120, 120});
    MoveTo({120, 114});
    Desktop::PressKey(VK_SHIFT);
    Settle();
    MoveTo({120, 108});
    Desktop::ReleaseKey(VK_SHIFT);
    Settle();
    MoveTo({120, 102});
    Release();
    EXPECT_EQ(log.Take(), "begin 0.3 0.31 0.41 end");
}

// Each of these is done while the button is held.
TEST_F(ParamGesturesTest, DragsGoOnFromStepsAndResets) {
    const auto host = ShowKnob();
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[this] {
             Press({120, 90}, Desktop::Button::Right);
             Release(Desktop::Button::Right);
         },
         "begin 0.7 0.2 0.3 end"},
        {[] { Type("d"); }, "begin 0.7 0.2 0.3 end"},
        {[this] { TurnWheel(-3); }, "begin 0.7 0.65 0.75 end"},
    };
    for (const auto& [act, heard] : cases) {
        param.SetValue(0.2f);
        Wait(1000); // no double click
        log.Take();
        Press({120, 120});
        MoveTo({120, 90});
        act();
        MoveTo({120, 84});
        Release();
        EXPECT_EQ(log.Take(), heard);
    }
}

TEST_F(ParamGesturesTest, OtherWaysToTurnAKnob) {
    const struct {
        const char* name;
        std::function<void()> action;
        const char* heard;
    } cases[] = {
        {"the right button brings the default back",
         [this] {
             Click({120, 120}, Desktop::Button::Right);
         },
         "begin 0.2 end"},
        {"so does Alt and a click",
         [this] {
             Desktop::PressKey(VK_MENU);
             Click({120, 120});
             Desktop::ReleaseKey(VK_MENU);
             Settle();
         },
         "begin 0.2 end"},
        {"the wheel",
         [this] {
             MoveTo({120, 120});
             TurnWheel(3);
         },
         "begin 0.55 end"},
        {"plus comes without a release", [] { Type("+"); }, "begin 0.5167 end"},
        {"plus behind Shift",
         [] {
             Desktop::PressKey(VK_SHIFT);
             Type("+");
             Desktop::ReleaseKey(VK_SHIFT);
         },
         "begin 0.5167 end"},
        {"a page", [] { PressKey(VK_PRIOR); }, "begin 0.5833 end"},
        {"so does D", [] { Type("d"); }, "begin 0.2 end"},
        {"a key that is held while the focus goes",
         [this] {
             Desktop::PressKey(VK_UP);
             Settle();
             SetFocus(frame);
             Settle();
             Desktop::ReleaseKey(VK_UP);
             Settle();
         },
         "begin 0.5167 end"},
    };
    const auto host = ShowKnob();
    for (const auto& test : cases) {
        MoveTo({120, 120});
        knob.SetFocus(true);
        param.SetValue(0.5f);
        log.Take();
        test.action();
        EXPECT_EQ(log.Take(), test.heard) << test.name;
    }
}

// What is typed or automated may lie between the positions of a control, or beyond its ends.
TEST_F(ParamGesturesTest, ValuesStayUntilTheHandChoosesAnotherPosition) {
    const auto stay = [](POINT point) {
        ClientToScreen(GetActiveWindow(), &point);
        Desktop::MoveMouse(point.x, point.y);
        Settle();
    };
    const auto drag = [this](int pixels) { Drag({120, 120}, {120, 120 - pixels}); };
    const struct {
        const char* name;
        float value;
        std::function<void()> action;
        const char* heard;
    } cases[] = {
        {"a click", 0.73f,
         [&] {
             Press({120, 120});
             stay({120, 120});
             Release();
         },
         "begin end"},
        {"a drag too short for the next position", 0.73f, [&] { drag(-1); }, "begin end"},
        {"a longer one", 0.73f, [&] { drag(4); }, "begin 0.8 end"},
        {"a longer one and back", 0.73f,
         [&] {
             Press({120, 120});
             MoveTo({120, 116});
             MoveTo({120, 120});
             Release();
         },
         "begin 0.8 0.73 end"},
        {"as far as it goes, from nearly there", 0.99f, [&] { drag(20); }, "begin 1 end"},
        {"Shift goes up before the button", 0.73f,
         [&] {
             Desktop::PressKey(VK_SHIFT);
             Press({120, 120});
             MoveTo({120, 108});
             Desktop::ReleaseKey(VK_SHIFT);
             stay({120, 108});
             Release();
         },
         "begin 0.74 end"},
        {"automation moves it under a resting hand", 0.73f,
         [&] {
             Press({120, 120});
             param.SetValue(0.9f);
             stay({120, 120});
             Release();
         },
         "begin 0.9 end"},
        {"lower than the lowest position, by key", 0.1f, [] { PressKey(VK_DOWN); }, "begin end"},
        {"by the wheel", 0.1f, [] { TurnWheel(-1); }, "begin end"},
        {"by a drag", 0.1f, [&] { drag(-5); }, "begin end"},
    };
    const auto host = ShowKnob();
    knob.GetControl().SetStepsCount(21);
    knob.GetControl().SetZoom(2); // 0.5 to 1
    knob.GetControl().SetOffset(1);
    for (const auto& test : cases) {
        Clock::Step(1000);
        MoveTo({120, 120});
        knob.SetFocus(true);
        param.SetValue(test.value);
        log.Take();
        test.action();
        EXPECT_EQ(log.Take(), test.heard) << test.name;
    }
}

// Skins connect their knobs to other parameters, say those of another band, at any time.
TEST_F(ParamGesturesTest, DragGoesOnWithAnotherParameterFromItsValue) {
    TestParam other(0, 1, 0.8f);
    log.Watch(other.GetBeginCaptureEventProvider(), "other");
    CGUIParamTextControl text(&param, false);
    const auto host = Show(text, {100, 100});
    Press({105, 105});
    MoveTo({105, 99});
    text.Connect(&other);
    MoveTo({105, 93});
    Release();
    EXPECT_EQ(log.Take(), "begin 0.3 end other");
    EXPECT_FLOAT_EQ(other.GetValue(), 0.9f);
    EXPECT_FALSE(other.IsCaptured());
}

// What takes the mouse away in the middle of a drag lets go of the parameter.
TEST_F(ParamGesturesTest, DragsEndWhateverHappens) {
    std::unique_ptr<Korvo::GUI::CLightWidgetAdapter> host;
    const struct {
        const char* name;
        std::function<void()> interrupt;
    } cases[] = {
        {"somebody else takes the mouse", [this] { SetCapture(frame); }},
        {"the window is disabled", [&host] { host->Enable(false); }},
        {"the window goes", [&host] { host->Destroy(); }},
        {"the widget goes", [&host] { host = nullptr; }},
    };
    for (const auto& test : cases) {
        CGUIImageParamKnob held(&param);
        SetImages(held.GetGraphics().GetCatalog(), *MakeStrip(40, 40, {RED, GREEN}));
        held.GetGraphics().FitToImages();
        held.GetControl().SetStepsCount(-1);
        host = Show(held, {100, 100});
        param.SetValue(0.5f);
        log.Take();
        Press({120, 120});
        MoveTo({120, 126});
        test.interrupt();
        Settle();
        MoveTo({120, 132});
        EXPECT_EQ(log.Take(), "begin 0.4 end") << test.name;
        EXPECT_FALSE(held.GetState().IsPushed()) << test.name;
        Release();
        ReleaseCapture();
        host = nullptr;
        EXPECT_EQ(log.Take(), "") << test.name;
    }
}

TEST_F(ParamGesturesTest, SliderJumpsAndFollowsTheMouse) {
    CSkinLinearParamSlider slider(&param);
    SetImages(slider.GetGraphics().GetTrack().GetNormalImages(), *MakeStrip(100, 10, {RED}));
    SetImages(slider.GetGraphics().GetTrack().GetSelectedImages(), *MakeStrip(100, 10, {GREEN}));
    slider.SetHorizontal(true);
    slider.GetGraphics().FitToImages();
    const auto host = Show(slider, {50, 50});
    EXPECT_EQ(GetColour({60, 55}), 0x00FF00u);
    EXPECT_EQ(GetColour({80, 55}), 0xFF0000u);
    Press({100, 55});
    MoveTo({110, 55});
    Release();
    EXPECT_EQ(log.Take(), "begin 0.5 0.6 end");
}

// Only what changed is painted.
TEST_F(ParamGesturesTest, SliderLeavesNothingBehind) {
    for (const bool isHorizontal : {true, false}) {
        CSkinLinearParamSlider slider(&param);
        CSkinParamLinearSliderGraphics& graphics = slider.GetGraphics();
        const int width = isHorizontal ? 100 : 10, height = 110 - width;
        SetImages(graphics.GetTrack().GetNormalImages(), *MakeStrip(width, height, {RED}));
        SetImages(graphics.GetTrack().GetSelectedImages(), *MakeStrip(width, height, {GREEN}));
        SetImages(graphics.GetThumb().GetCatalog(), *MakeStrip(7, 7, {BLUE}));
        graphics.GetTrack().SetMarginBefore(5);
        graphics.GetTrack().SetMarginAfter(9);
        slider.SetHorizontal(isHorizontal);
        graphics.FitToImages();
        const auto host = Show(slider, {50, 50});
        for (const float value : {0.3f, 0.31f, 0.8f, 0.1f, 0.0f, 0.05f, 1.0f, 0.97f, 0.5f}) {
            param.SetValue(value);
            Settle();
            const Picture moved = Desktop::GetClientPicture(host->GetHandle());
            host->InvalidateAll();
            Settle();
            EXPECT_EQ(Desktop::GetClientPicture(host->GetHandle()).pixels, moved.pixels) << value;
        }
    }
}

TEST_F(ParamGesturesTest, ButtonsStepOnARelease) {
    CGUIImageParamButton button(&param);
    SetImages(button.GetGraphics().GetCatalog(), *MakeStrip(20, 20, {RED, GREEN, BLUE}));
    button.GetGraphics().SetImagesCount(3);
    button.GetGraphics().FitToImages();
    param.SetValue(0);
    const auto host = Show(button, {50, 50});
    log.Take();
    const auto expect = [this](const char* name, const char* heard) { EXPECT_EQ(log.Take(), heard) << name; };
    Click({60, 60});
    Click({60, 60});
    Click({60, 60});
    expect("round", "begin 0.5 end begin 1 end begin 0 end");
    ClickTwice({60, 60});
    Click({60, 60});
    expect("quickly", "begin 0.5 end begin 1 end begin 0 end");
    Drag({60, 60}, {90, 60});
    expect("released outside", "begin end");
    Clock::Step(1000);
    Press({60, 60});
    MoveTo({90, 60});
    MoveTo({60, 60});
    Release();
    expect("out and back", "begin end begin 0.5 end");
    button.SetLoop(false);
    Click({60, 60});
    Click({60, 60});
    expect("stays at the end", "begin 1 end begin end");
    PressKey(VK_RETURN);
    expect("by key", "begin end");
    for (const char letter : {'d', 'D'}) {
        param.SetValue(0.5f);
        log.Take();
        Desktop::PressKey('D', letter);
        Desktop::ReleaseKey('D');
        Settle();
        expect("to the default", "begin 0.2 end");
    }
    param.SetValue(1);
    log.Take();
    Press({60, 60});
    button.Enable(false);
    Release();
    expect("disabled while held", "begin end");
    EXPECT_FALSE(button.GetState().IsPushed());
}

TEST_F(ParamGesturesTest, SwitchesHoldTheParameter) {
    CGUIInvisibleParamToggleSwitch button(&param);
    button.GetGraphics().SetSize({20, 20});
    param.SetValue(0);
    const auto host = Show(button, {50, 50});
    log.Take();
    Press({60, 60});
    EXPECT_EQ(log.Take(), "begin 1");
    MoveTo({90, 60});
    EXPECT_EQ(log.Take(), "0 end");
    MoveTo({60, 60});
    Release();
    EXPECT_EQ(log.Take(), "begin 1 0 end");
    ClickTwice({60, 60});
    EXPECT_EQ(log.Take(), "begin 1 0 end begin 1 0 end");

    // Automation leaves values between the two, before and while it is held.
    param.SetValue(0.5f);
    Press({60, 60});
    param.SetValue(0.2f);
    Release();
    EXPECT_EQ(log.Take(), "0.5 begin 1 0.2 0 end");

    // A key that is let go of elsewhere doesn't come back with the mouse.
    Desktop::PressKey(VK_RETURN);
    Settle();
    MoveTo({90, 60});
    Desktop::ReleaseKey(VK_RETURN);
    Settle();
    MoveTo({60, 60});
    EXPECT_EQ(log.Take(), "begin 1 0 end");
}

TEST_F(ParamGesturesTest, DialogsTakeTypedValues) {
    CGUIParamTextControl text(&param, false);
    const auto host = Show(text, {50, 50});
    const auto open = [this] {
        ClickTwice({60, 55});
        Wait(0);
        log.Take();
    };
    open();
    Type("0.75\r");
    Settle();
    EXPECT_FLOAT_EQ(param.GetValue(), 0.75f);
    EXPECT_FALSE(param.IsCaptured());
    open();
    if (const char* folder = std::getenv("TESSEL_PICTURES"))
        WritePicture(Desktop::GetScreen(), std::string(folder) + "/dialog.png");
    Type("0.1");
    PressKey(VK_ESCAPE);
    EXPECT_FLOAT_EQ(param.GetValue(), 0.75f);
    EXPECT_FALSE(param.IsCaptured());
    open();
    Type("0.3");
    SetFocus(frame); // the person turns to something else
    Settle();
    EXPECT_FLOAT_EQ(param.GetValue(), 0.3f);
    EXPECT_FALSE(param.IsCaptured());

    const auto knobsHost = ShowKnob();
    knob.SetFocus(true);
    Type("e");
    Type("0.6\r");
    EXPECT_FLOAT_EQ(param.GetValue(), 0.6f);
    EXPECT_FALSE(param.IsCaptured());
}

TEST_F(ParamGesturesTest, DialogsSayWhoseValueTheyTake) {
    const char* const name = "Gain of the second channel";
    TestParam other(0, 1, 0.5f, name, "dB");
    CGUIParamTextControl text(&other, false);
    const auto host = Show(text, {50, 50});
    ClickTwice({60, 55});
    constexpr int CloseButton = 33;
    RECT place = {};
    GetWindowRect(GetActiveWindow(), &place);
    EXPECT_GE(place.right - place.left - CloseButton,
              Korvo::Graphics::MeasureText(name, {}, -1, &Korvo::Graphics::GetDefaultGUIFont()).x);
    PressKey(VK_ESCAPE);
}

// The mouse slips from one gain to the next while the keys are for the first.
TEST_F(ParamGesturesTest, KeysStayWhereTheyAreUsed) {
    TestParam first(-60, 60, 0, "Gain", "dB"), second(-60, 60, 0, "Gain", "dB");
    CGUIParamTextControl firstText(&first, false), secondText(&second, false);
    const auto firstHost = Show(firstText, {50, 50}), secondHost = Show(secondText, {50, 100});
    constexpr POINT InFirst = {60, 55}, InSecond = {60, 105};

    MoveTo(InFirst);
    Type("e1");
    first.SetValue(3); // by a controller
    Type("2");
    MoveTo(InSecond);
    Type("\r");
    EXPECT_EQ(first.GetValue(), 12);
    first.SetValue(9);
    PressKey(VK_UP); // the mouse rests there all the time
    EXPECT_EQ(second.GetValue(), 2);

    MoveTo(InFirst);
    const auto hold = [] {
        Desktop::PressKey(VK_UP);
        Settle();
    };
    hold();
    MoveTo(InSecond);
    hold();
    EXPECT_EQ(first.GetValue(), 13);
    EXPECT_EQ(second.GetValue(), 2);
    Desktop::ReleaseKey(VK_UP);
    Settle();
    hold();
    EXPECT_EQ(second.GetValue(), 4);
    Click(InFirst);
    hold();
    EXPECT_EQ(first.GetValue(), 13) << "with a key that was pressed for the second one";
    Desktop::ReleaseKey(VK_UP);
    PressKey(VK_UP);
    EXPECT_EQ(first.GetValue(), 15);
}

// A knob and the number below it are for the same gain.
TEST_F(ParamGesturesTest, ADragIsTouchedAlthoughAKeyIsHeld) {
    TestParam gain(-60, 60, 0, "Gain", "dB");
    CGUIParamTextControl upper(&gain, false), lower(&gain, false);
    const auto upperHost = Show(upper, {50, 50}), lowerHost = Show(lower, {50, 100});
    MoveTo({60, 55});
    Desktop::PressKey(VK_UP);
    Settle();
    Press({60, 105});
    EXPECT_TRUE(gain.IsCaptured());
    Desktop::ReleaseKey(VK_UP);
    Release();
    EXPECT_FALSE(gain.IsCaptured());
}

// A controller moves the gain between the keys of somebody who types another one.
TEST_F(ParamGesturesTest, AMovingValueTurnsNoMinusIntoAPlus) {
    TestParam gain(-60, 60, 0, "Gain", "dB");
    CGUIParamTextControl text(&gain, false);
    const auto host = Show(text, {50, 50});
    MoveTo({60, 55});
    const struct {
        const char *before, *after;
        float expected;
    } cases[] = {{"e-", "60\r", -60}, {"e-1", "2\r", -12}, {"e", "\r", 3}, {"e-1", "\x1B", 3}};
    for (const auto& c : cases) {
        gain.SetValue(-6);
        Type(c.before);
        gain.SetValue(3);
        Type(c.after);
        EXPECT_EQ(gain.GetValue(), c.expected) << c.before << " " << c.after;
    }
}

// One touch for each thing a hand does, also with a dialog beside.
TEST_F(ParamGesturesTest, DialogsKeepOutOfOtherGestures) {
    CGUIParamTextControl text(&param, false);
    const auto textHost = Show(text, {50, 50});
    const auto host = ShowKnob();
    const struct {
        const char* name;
        std::function<void()> action;
        const char* heard;
    } cases[] = {
        {"asked for in the middle of a drag",
         [this] {
             Press({120, 120});
             MoveTo({120, 114});
             Type("e");
             PressKey(VK_ESCAPE);
             MoveTo({120, 108});
             Release();
         },
         "begin 0.6 0.7 end"},
        {"in that of another widget",
         [&] {
             Press({120, 120});
             MoveTo({120, 114});
             text.SetFocus(true);
             Type("e");
             PressKey(VK_ESCAPE);
             MoveTo({120, 108});
             Release();
         },
         "begin 0.6 0.7 end"},
        {"left for a drag",
         [this] {
             ClickTwice({130, 130});
             Type("0.3");
             Press({110, 110});
             MoveTo({110, 104});
             Release();
         },
         "begin end begin 0.3 end begin 0.4 end"},
        {"open while the wheel turns the knob, and its text",
         [this] {
             ClickTwice({130, 130});
             MoveTo({110, 110});
             TurnWheel(3);
             MoveTo({55, 55});
             TurnWheel(3);
             Type("0.3\r");
         },
         "begin end begin 0.55 0.6 0.3 end"},
        {"left for a drag elsewhere",
         [this] {
             Type("e0.3");
             Press({55, 55});
             MoveTo({55, 49});
             Release();
         },
         "begin 0.3 end begin 0.4 end"},
    };
    for (const auto& test : cases) {
        Clock::Step(1000);
        MoveTo({120, 120});
        knob.SetFocus(true);
        param.SetValue(0.5f);
        log.Take();
        test.action();
        EXPECT_EQ(log.Take(), test.heard) << test.name;
    }
}

// The value lies between two entries. The nearer one has the tick, and can be chosen like the others.
TEST_F(ParamGesturesTest, MenusSetWhatIsChosen) {
    CGUIInvisibleParamDropDownList list(&param);
    list.GetControl().SetStepsCount(5);
    list.SetSize({20, 20});
    const auto host = Show(list, {50, 50});
    Desktop::AnswerMenu({"0.25 dB"});
    Click({60, 60});
    Desktop::AnswerMenu({});
    Click({60, 60});
    EXPECT_EQ(log.Take(), "begin 0.25 end begin end");
    Desktop::TakeDialogRecords();
}

TEST_F(ParamGesturesTest, ListsAreTurnedLikeKnobs) {
    CGUIInvisibleParamDropDownList list(&param);
    list.GetControl().SetStepsCount(5);
    list.SetSize({20, 20});
    const auto host = Show(list, {50, 50});
    MoveTo({60, 60});
    param.SetValue(0.5f);
    log.Take();
    TurnWheel(1);
    PressKey(VK_DOWN);
    Type("-+");
    Type("e1\r");
    list.SetFocus(true);
    Type("d");
    EXPECT_EQ(log.Take(),
              "begin 0.75 end begin 0.5 end begin 0.25 end begin 0.5 end begin 1 end begin 0.2 end");
}

// The host closes the editor, or the skin shows another parameter, while somebody types.
TEST_F(ParamGesturesTest, TypedValuesCountWhenTheirDialogIsCutOff) {
    for (const bool widgetEnds : {true, false}) {
        auto text = std::make_unique<CGUIParamTextControl>(&param, false);
        auto host = Show(*text, {50, 50});
        ClickTwice({60, 55});
        Wait(0);
        log.Take();
        Type("0.3");
        Korvo::DataModel::Objects::CCaptureParam other;
        if (!widgetEnds) text->Connect(&other);
        host = nullptr;
        text = nullptr;
        EXPECT_EQ(log.Take(), "0.3 end") << widgetEnds;
        EXPECT_EQ(other.GetValue(), 0);
        param.SetValue(0);
    }
}

// Skins may ask for any number of images and positions, and for any place.
TEST_F(ParamGesturesTest, AbsurdSettingsDoNoHarm) {
    const auto use = [this](Korvo::GUI::ILightWidget& widget) {
        const auto host = Show(widget, {100, 100});
        Drag({110, 105}, {140, 90});
        widget.SetFocus(true);
        TurnWheel(1);
        PressKey(VK_PRIOR);
        EXPECT_FALSE(param.IsCaptured());
        EXPECT_TRUE(param.GetValue() >= 0 && param.GetValue() <= 1) << param.GetValue();
    };
    for (const int number : {0, 1, -1, -1000000, 1000000, std::numeric_limits<int>::max()}) {
        SCOPED_TRACE(number);
        CGUIImageParamKnob turned(&param);
        SetImages(turned.GetGraphics().GetCatalog(), *MakeStrip(40, 40, {RED, GREEN}));
        turned.GetGraphics().SetImagesCount(number);
        turned.SetPixelRange(number);
        turned.GetControl().SetFineRatio(number);
        turned.SetSize({40, 40});
        use(turned);
        turned.GetControl().SetStepsCount(number);
        use(turned);

        const int pixels = std::min(number, 1000000); // skins read no more
        CSkinLinearParamSlider slider(&param);
        SetImages(slider.GetGraphics().GetTrack().GetNormalImages(), *MakeStrip(100, 10, {RED}));
        SetImages(slider.GetGraphics().GetTrack().GetSelectedImages(), *MakeStrip(100, 10, {GREEN}));
        SetImages(slider.GetGraphics().GetThumb().GetCatalog(), *MakeStrip(10, 10, {BLUE}));
        slider.GetGraphics().GetTrack().SetMarginBefore(pixels);
        slider.GetGraphics().GetTrack().SetMarginAfter(pixels);
        slider.GetGraphics().SetThumbCenter({pixels, pixels});
        slider.GetGraphics().SetBackgroundCenter({pixels, pixels});
        slider.GetGraphics().FitToImages();
        slider.SetSize({100, 20});
        use(slider);
    }
}

// A "remove this band" button takes its own widget away, when its parameter moves or when it looks pressed.
TEST_F(ParamGesturesTest, WidgetsMayGoInTheirOwnGesture) {
    struct CRemover {
        void Remove() {
            if (!button || button->GetState().IsPushed() != isPressed) return;
            host = nullptr;
            button = nullptr;
        }
        bool isPressed; // when it goes
        std::unique_ptr<CGUIInvisibleParamToggleSwitch> button;
        std::unique_ptr<Korvo::GUI::CLightWidgetAdapter> host = {};
    };
    for (const bool byParam : {true, false}) {
        for (const bool isPressed : {true, false}) {
            SCOPED_TRACE(std::to_string(byParam) + std::to_string(isPressed));
            CRemover remover{isPressed, std::make_unique<CGUIInvisibleParamToggleSwitch>(&param)};
            remover.button->GetGraphics().SetSize({20, 20});
            remover.host = Show(*remover.button, {50, 50});
            MoveTo({60, 60});
            const Korvo::Core::TCommand<CRemover> remove(&remover, &CRemover::Remove);
            (byParam ? param.GetValueChangedEventProvider()
                     : remover.button->GetState().GetValueChangedEventProvider())
                .AddListener(remove);
            Click({60, 60});
            param.GetValueChangedEventProvider().RemoveListener(&remove);
            EXPECT_FALSE(remover.button);
            EXPECT_FALSE(param.IsCaptured());
            EXPECT_LT(param.GetValue(), 1); // nobody could let go of it any more
        }
    }
}

// The menu's own loop lets the host close the editor.
TEST_F(ParamGesturesTest, WidgetsMayGoWhileTheirMenuIsOpen) {
    struct CRemover {
        void RemoveSoon() { invoker.InvokeAsync(&remove, false); }
        void Remove() {
            host = nullptr;
            button = nullptr;
        }
        Korvo::System::IThreadInvoker& invoker;
        std::unique_ptr<CGUIInvisibleParamDropDownList> button;
        std::unique_ptr<Korvo::GUI::CLightWidgetAdapter> host = {};
        Korvo::Core::TCommand<CRemover> remove{this, &CRemover::Remove};
    } remover{GetFrame().GetThreadInvoker(), std::make_unique<CGUIInvisibleParamDropDownList>(&param)};
    remover.button->GetControl().SetStepsCount(3);
    remover.button->SetSize({20, 20});
    remover.host = Show(*remover.button, {50, 50});
    const Korvo::Core::TCommand<CRemover> open(&remover, &CRemover::RemoveSoon);
    param.GetBeginCaptureEventProvider().AddListener(open);
    Click({60, 60});
    param.GetBeginCaptureEventProvider().RemoveListener(&open);
    EXPECT_FALSE(remover.button);
    EXPECT_EQ(log.Take(), "begin end");
}
