#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"
#include "Korvo/GUI/CCursor.h"
#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/LightWidgets/CTextLightWidget.h"
#include "tests/Graphics/GraphicsTesting.h"
#include "tests/GUI/GUITesting.h"

#include <functional>
#include <optional>

using namespace Korvo::Core;
using namespace Korvo::Graphics;
using namespace Korvo::GUI;

namespace {

class CPad;
using CListener = std::function<void(CPad&, const std::string&)>;

// Tells the test of every event that reaches it.
class CPad : public CLightWidget {
public:
    CPad(const C2DRectangle& place, const CColor& color, const CListener& listener)
        : graphics_(color, true), control_(*this, listener) {
        graphics_.SetSize(place.GetSize());
        SetPosition(place.GetCorner());
    }

    CColorDrawer& GetGraphics() override { return graphics_; }
    IMouseTarget& GetMouseControl() override { return control_; }
    IKeyboardTarget& GetKeyboardControl() override { return control_; }

    C2DPoint lastPosition;

private:
    struct CControl : public virtual IMouseTarget, public virtual IKeyboardTarget {
        CControl(CPad& target, const CListener& told) : pad(target), listener(told) {}

        void Tell(const std::string& what) const { listener(pad, what); }
        void Tell(const std::string& what, const IMouseEvent& event) const {
            pad.lastPosition = event.GetPosition();
            Tell(what);
        }
        void OnLeftButtonDown(const IMouseEvent& event) override { Tell("down", event); }
        void OnLeftButtonUp(const IMouseEvent& event) override { Tell("up", event); }
        void OnLeftClick(const IMouseEvent& event) override { Tell("click", event); }
        void OnLeftDoubleClick(const IMouseEvent& event) override { Tell("double", event); }
        void OnRightButtonDown(const IMouseEvent& event) override { Tell("DOWN", event); }
        void OnRightButtonUp(const IMouseEvent& event) override { Tell("UP", event); }
        void OnRightClick(const IMouseEvent& event) override { Tell("CLICK", event); }
        void OnRightDoubleClick(const IMouseEvent& event) override { Tell("DOUBLE", event); }
        void OnMouseEnter(const IMouseEvent& event) override { Tell("enter", event); }
        void OnMouseMove(const IMouseEvent& event) override { Tell("move", event); }
        void OnMouseHover(const IMouseEvent& event) override { Tell("hover", event); }
        void OnMouseLeave(const IEvent&) override { Tell("leave"); }
        void OnMouseDrag(const IMouseEvent& event) override { Tell("drag", event); }
        void OnMouseWheel(const IMouseWheelEvent& event) override {
            Tell("wheel" + std::to_string(event.GetWheelSteps()));
        }
        void OnKeyDown(const IKeyEvent&) override { Tell("key"); }
        void OnKeyUp(const IKeyEvent&) override { Tell("keyup"); }
        void OnHotKey(const IHotKeyEvent&) override { Tell("hotkey"); }
        bool WantsKey(const IKeyEvent&) override { return true; }
        void OnFocusGained(const IEvent&) override { Tell("focus"); }
        void OnFocusLost(const IEvent&) override { Tell("blur"); }

        CPad& pad;
        const CListener& listener;
    };

    CColorDrawer graphics_;
    CControl control_;
    CGraphicsConnection connection_{*this};
};

constexpr POINT InKnob = {30, 30}, InBoth = {55, 40}, InButton = {80, 30}, Nowhere = {150, 80},
                Outside = {400, 300};

} // namespace

// Two pads that overlap, on a root that leaves the mouse to the window beneath.
class LightWidgetAdapterTest : public GUITest {
protected:
    LightWidgetAdapterTest() { Build(); }

    void Build() {
        adapter.reset();
        root = new CPad({0, 0, 200, 100}, {230, 230, 230}, listener);
        knob = new CPad({20, 20, 40, 40}, {200, 60, 40}, listener);
        button = new CPad({50, 20, 40, 40}, {40, 90, 200}, listener);
        root->AddChild(*knob, true);
        root->AddChild(*button, true);
        root->SetMouseSensitive(false);
        adapter = std::make_unique<CLightWidgetAdapter>(*root, true);
        adapter->CreateChild(GetFrame());
        Settle();
        log.clear();
    }

    std::string TakeLog() { return std::exchange(log, {}); }

    std::string log;
    CListener listener = [this](CPad& pad, const std::string& what) {
        log += (&pad == knob ? "knob." : &pad == button ? "button." : "other.") + what + " ";
    };
    CPad *root = nullptr, *knob = nullptr, *button = nullptr;
    std::unique_ptr<CLightWidgetAdapter> adapter;
};

TEST_F(LightWidgetAdapterTest, APressHoldsTheMouseUntilItsRelease) {
    MoveTo(InKnob);
    EXPECT_EQ(TakeLog(), "knob.enter knob.move ");
    EXPECT_EQ(knob->lastPosition, C2DPoint(10, 10));
    EXPECT_EQ(knob->GetWidgetState().GetValue(), IWidgetBase::StateMouseOver);
    Press(InKnob);
    EXPECT_EQ(TakeLog(), "knob.move knob.down knob.focus ");
    MoveTo(InButton);
    EXPECT_EQ(TakeLog(), "knob.leave knob.move knob.drag ");
    EXPECT_EQ(knob->GetWidgetState().GetValue(), IWidgetBase::StateFocused);
    MoveTo(Outside);
    EXPECT_EQ(TakeLog(), "knob.move knob.drag ");
    MoveTo(InKnob);
    EXPECT_EQ(TakeLog(), "knob.enter knob.drag ");
    MoveTo(InButton);
    TakeLog();
    Desktop::PressButton(Desktop::Button::Right);
    Release();
    EXPECT_EQ(TakeLog(), "knob.DOWN knob.focus knob.up knob.click ");
    Release(Desktop::Button::Right);
    EXPECT_EQ(TakeLog(), "knob.UP knob.CLICK ");
    EXPECT_EQ(GetCapture(), nullptr);
    MoveTo({InButton.x, InButton.y + 1});
    EXPECT_EQ(TakeLog(), "button.enter ");
}

TEST_F(LightWidgetAdapterTest, TheMouseGoesToWhoeverLiesOnTop) {
    const auto getHit = [this](POINT point) {
        Click(point);
        const std::string events = TakeLog();
        return events.find("knob.click") != std::string::npos     ? "knob"
               : events.find("button.click") != std::string::npos ? "button"
                                                                  : "";
    };
    EXPECT_STREQ(getHit(InBoth), "button");
    EXPECT_STREQ(getHit({50, 30}), "knob"); // edges are outside
    button->Enable(false);
    EXPECT_STREQ(getHit(InBoth), "knob");
    EXPECT_STREQ(getHit(InButton), "");
    button->Enable(true);
    button->Show(false);
    EXPECT_STREQ(getHit(InBoth), "knob");
    button->Show(true);
    adapter->SetMouseSensitive(false);
    EXPECT_STREQ(getHit(InBoth), "");
    adapter->SetMouseSensitive(true);

    // Where no widget takes the mouse, it reaches the window beneath.
    root->SetMouseSensitive(false);
    EXPECT_FALSE(adapter->HitTest({150, 80}));
    EXPECT_TRUE(adapter->HitTest({30, 30}));

    Click(InKnob);
    TakeLog();
    Click(InKnob);
    Clock::Step(50);
    Press(InKnob);
    Release();
    EXPECT_NE(TakeLog().find("knob.double knob.up "), std::string::npos);
}

TEST_F(LightWidgetAdapterTest, KeysGoToTheFocusedWidgetAndTheWheelToTheOneUnderTheMouse) {
    Click(InKnob);
    MoveTo(InButton);
    TakeLog();
    TurnWheel(-2);
    EXPECT_EQ(TakeLog(), "button.wheel-2 ");
    MoveTo(Nowhere);
    TakeLog();
    TurnWheel(1);
    EXPECT_EQ(TakeLog(), "");
    Clock::Step(1000);
    Press(InKnob);
    MoveTo(InButton);
    TakeLog();
    TurnWheel(1);
    EXPECT_EQ(TakeLog(), "knob.wheel1 ") << "in the middle of a drag";
    Release();
    MoveTo({InButton.x, InButton.y + 1});
    TakeLog();
    PressKey('A');
    EXPECT_EQ(TakeLog(), "knob.key knob.key knob.keyup " /* the second one is the character */);
    button->SetFocus(true);
    EXPECT_EQ(TakeLog(), "knob.blur button.focus ");
    EXPECT_EQ(button->GetWidgetState().GetValue(), IWidgetBase::StateMouseOver);

    SetFocus(frame);
    EXPECT_EQ(TakeLog(), "button.blur ");
    EXPECT_FALSE(button->HasFocus());
    SetFocus(adapter->GetHandle()); // nobody gets it before asking
    EXPECT_EQ(TakeLog(), "");
    SetFocus(frame);
    knob->SetFocus(true);
    EXPECT_EQ(TakeLog(), "knob.focus ");
    knob->SetFocus(false);
    EXPECT_EQ(TakeLog(), "knob.blur ");
    EXPECT_FALSE(adapter->HasFocus());

    knob->SetAutoFocus(true);
    MoveTo(InKnob);
    EXPECT_EQ(TakeLog(), "button.leave knob.enter knob.focus ");

    // Nobody sees what they do when it is hidden, alone or with what it lies in.
    for (CPad* hidden : {knob, root}) {
        Desktop::PressKey(VK_UP);
        Settle();
        hidden->Show(false);
        TurnWheel(1);
        PressKey(VK_DOWN);
        Desktop::ReleaseKey(VK_UP);
        Settle();
        EXPECT_EQ(TakeLog(), "knob.key knob.keyup knob.keyup ");
        hidden->Show(true);
    }
}

TEST_F(LightWidgetAdapterTest, TheWindowFollowsItsRootAndTheOtherWayRound) {
    root->SetSize({120, 90});
    EXPECT_EQ(adapter->GetSize(), C2DPoint(120, 90));
    adapter->SetSize({200, 80});
    EXPECT_EQ(root->GetSize(), C2DPoint(200, 80));
    root->Enable(false);
    Settle();
    EXPECT_FALSE(IsWindowEnabled(adapter->GetHandle()));
    EnableWindow(adapter->GetHandle(), TRUE);
    EXPECT_TRUE(root->IsEnabled());

    const auto cursor = CCursor::FromSystemCursor(CursorHand);
    adapter->SetCursor(cursor.get());
    knob->SetCursor(nullptr);
    EXPECT_EQ(root->GetCursor()->GetHandle(), cursor->GetHandle());
    MoveTo(InButton);
    EXPECT_EQ(adapter->GetCursor(), button->GetCursor());
    MoveTo(InKnob);
    EXPECT_EQ(adapter->GetCursor(), nullptr);
}

TEST_F(LightWidgetAdapterTest, PaintsOnlyWhatChanged) {
    auto* text = new LightWidgets::CTextLightWidget;
    text->GetText().SetValue("Half of it");
    text->SetPosition({20, 70});
    text->SetOpacity(0.5f);
    auto* solid = new LightWidgets::CTextLightWidget(false);
    solid->GetText().SetValue("Opaque");
    solid->SetPosition({100, 70});
    root->AddChild(*text, true);
    root->AddChild(*solid, true);
    button->SetOpacity(0.5f);
    Settle();
    SavePicture("light_widgets");
    EXPECT_EQ(GetColour(InKnob), 0xC83C28u);
    EXPECT_EQ(GetColour(InBoth), 0x784B78u);

    knob->Invalidate({3, 4, 5, 6});
    const CSimple2DRegion invalid(C2DRectangle{});
    GetUpdateRgn(adapter->GetHandle(), invalid.GetHandle(), FALSE);
    EXPECT_EQ(invalid.GetBoundingBox(), C2DRectangle(23, 24, 5, 6));
    // What changes behind a hidden window is there when that comes back.
    adapter->Show(false);
    Settle();
    knob->GetGraphics().SetColor({1, 2, 3});
    adapter->Show(true);
    Settle();
    EXPECT_EQ(GetColour(InKnob), 0x010203u);
}

// Whatever a widget does while it is told of something: nothing crashes, and nobody is left with a button
// down.
TEST_F(LightWidgetAdapterTest, WidgetsMayEndOrChangeInAnyOfTheirHandlers) {
    const struct {
        const char* name;
        std::function<void()> act;
    } deeds[] = {
        {"deletes itself", [this] { delete std::exchange(knob, nullptr); }},
        {"empties the tree",
         [this] {
             root->RemoveAllChildren();
             knob = button = nullptr;
         }},
        {"deletes its window",
         [this] {
             knob = button = root = nullptr;
             adapter.reset();
         }},
        {"destroys its window", [this] { adapter->Destroy(); }},
        {"leaves the tree", [this] { root->RemoveChild(*knob); }},
        {"hides", [this] { knob->Show(false); }},
        {"hides its window", [this] { adapter->Show(false); }},
        {"disables its window", [this] { adapter->Enable(false); }},
        {"shrinks",
         [this] {
             knob->SetSize({1, 1});
         }},
        {"loses the mouse", [] { ReleaseCapture(); }},
        {"gives away the focus", [this] { SetFocus(frame); }},
        {"gives the focus to another", [this] { button->SetFocus(true); }},
    };
    const char* events[] = {"enter", "move",  "down", "focus", "leave",  "drag",   "up",   "click",
                            "DOWN",  "CLICK", "UP",   "hover", "double", "wheel1", "blur", "key"};
    for (const auto& deed : deeds) {
        for (const std::string event : events) {
            SCOPED_TRACE(event + ": " + deed.name);
            Build();
            CPad* const first = knob;
            bool isLeftDown = false, isRightDown = false, happened = false;
            listener = [&](CPad& pad, const std::string& what) {
                if (&pad != first) return;
                if (what == "down" || what == "up") isLeftDown = what == "down";
                if (what == "DOWN" || what == "UP") isRightDown = what == "DOWN";
                if (what == event && !std::exchange(happened, true)) deed.act();
            };
            Press(InKnob);
            MoveTo(InButton);
            MoveTo(InKnob);
            Desktop::PressButton(Desktop::Button::Right);
            Release();
            Release(Desktop::Button::Right);
            TurnWheel(1);
            PressKey('A');
            Wait(1000);
            Click(InKnob);
            Press(InKnob);
            Release();
            SetFocus(frame);
            EXPECT_TRUE(happened);
            EXPECT_EQ(GetCapture(), nullptr);
            listener = [](CPad&, const std::string&) {};
            if (first != knob) continue;
            if (knob->GetParent())
                EXPECT_FALSE(isLeftDown || isRightDown);
            else
                delete knob;
        }
    }
}

// Whoever lies under a drag isn't what the mouse is at.
TEST_F(LightWidgetAdapterTest, ADragThatRestsOverAnotherWidgetLeavesThatAlone) {
    Press(InKnob);
    MoveTo(InButton);
    TakeLog();
    Wait(1000);
    EXPECT_EQ(TakeLog(), "");
    MoveTo(Outside);
    Release();
    EXPECT_FALSE(button->IsMouseOver());
}

// Widgets are lit from an enter to a leave, and a press may be the first that comes of the mouse.
TEST_F(LightWidgetAdapterTest, PressesFindTheWidgetThatTheMouseIsAt) {
    const auto press = [this](UINT message, POINT point) {
        SendMessageA(adapter->GetHandle(), message, 0, MAKELPARAM(point.x, point.y));
    };
    press(WM_LBUTTONDOWN, InKnob);
    press(WM_LBUTTONUP, InKnob);
    press(WM_LBUTTONDOWN, InButton);
    press(WM_LBUTTONUP, InButton);
    EXPECT_EQ(TakeLog(),
              "knob.enter knob.down knob.focus knob.up knob.click "
              "knob.leave button.enter button.down knob.blur button.focus button.up button.click ");
    press(WM_MOUSEMOVE, InButton);
    EXPECT_EQ(TakeLog(), "button.move ");

    Press(InKnob);
    MoveTo(Outside);
    Press(Outside, Desktop::Button::Right);
    Release();
    Release(Desktop::Button::Right);
    MoveTo({Outside.x, Outside.y + 1});
    EXPECT_FALSE(knob->IsMouseOver());

    // A drag from elsewhere ends over it, and the next press is faster than any move.
    SetCapture(frame);
    MoveTo(InKnob);
    Desktop::PressButton(Desktop::Button::Left);
    Desktop::ReleaseButton(Desktop::Button::Left);
    ReleaseCapture();
    Settle();
    EXPECT_TRUE(knob->IsMouseOver());
    MoveTo(Outside);
    EXPECT_FALSE(knob->IsMouseOver());
}

TEST_F(LightWidgetAdapterTest, WidgetsMayEndWhenTheyAreChanged) {
    struct CListener {
        void Run() { deed(); }
        std::function<void()> deed;
        TCommand<CListener> command{this, &CListener::Run};
    } end;
    end.deed = [this] { delete std::exchange(knob, nullptr); };
    knob->GetWidgetState().GetValueChangedEventProvider().AddListener(end.command);
    knob->Enable(false);
    EXPECT_FALSE(knob);

    end.deed = [this] { adapter.reset(); };
    root->GetGraphics().GetSizeChangedEvents().AddListener(end.command);
    adapter->SetSize({120, 80});
    EXPECT_FALSE(adapter);
}
