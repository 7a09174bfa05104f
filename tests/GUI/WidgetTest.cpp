#include "TestWidgets.h"

#include "Korvo/GUI/IKeyboardTarget.h"

#include <algorithm>
#include <memory>
#include <thread>

using namespace Korvo::Core;
using namespace Korvo::GUI;

class WidgetTest : public GUITest {
protected:
    void SetUp() override { widget = std::make_unique<CPlainWidget>(Red, false, &diary); }
    void Put() { widget->Put(GetFrame(), {20, 30, 100, 50}); }

    CMouseDiary diary;
    std::unique_ptr<CPlainWidget> widget;
};

TEST_F(WidgetTest, ShowsItselfAndTakesTheMouse) {
    Put();
    Settle();
    EXPECT_EQ(GetColour({20, 30}), 0xC80000u);
    EXPECT_EQ(GetColour({119, 79}), 0xC80000u);
    EXPECT_NE(GetColour({120, 79}), 0xC80000u);

    MoveTo({50, 50});
    MoveTo({60, 50});
    EXPECT_EQ(diary.Take(), "enter move move");
    EXPECT_TRUE(widget->IsMouseOver());
    Press({60, 50});
    EXPECT_TRUE(widget->HasFocus());
    MoveTo({300, 300}); // outside
    Release();
    EXPECT_EQ(diary.Take(), "move down move drag up click leave");
    EXPECT_FALSE(widget->IsMouseOver());
}

TEST_F(WidgetTest, KeepsWhatItWasToldUntilThereIsAWindow) {
    int changes = 0;
    struct CCounter : INotify {
        explicit CCounter(int& countValue) : count(countValue) {}
        void Notify() const override { ++count; }
        int& count;
    } const counter(changes);
    widget->GetVisibilityEvents().AddListener(counter);
    widget->GetEnabledEventProvider().AddListener(counter);

    EXPECT_EQ(widget->GetSize(), C2DPoint());
    widget->Show(false);
    widget->Show(false);
    widget->Enable(false);
    widget->Enable(false);
    EXPECT_EQ(changes, 2);
    widget->Move({-5, -5});
    Put();
    EXPECT_FALSE(widget->IsVisible());
    EXPECT_FALSE(IsWindowEnabled(widget->GetHandle()));
    EXPECT_EQ(widget->GetSize(), C2DPoint(100, 50));
    EXPECT_EQ(widget->GetPositionInParent(), C2DPoint(20, 30));

    widget->Show(true);
    EXPECT_FALSE(widget->IsVisible()); // posted
    Settle();
    EXPECT_TRUE(widget->IsVisible());
    widget->SetPosition({40, 60});
    widget->SetSize({10, 20});

    // A second window takes over what the first one had.
    widget->Destroy();
    EXPECT_FALSE(widget->IsCreated());
    EXPECT_TRUE(widget->CreateChild(GetFrame()));
    EXPECT_EQ(widget->GetPosition(), C2DPoint(40, 60));
    EXPECT_EQ(widget->GetSize(), C2DPoint(10, 20));
    EXPECT_TRUE(widget->IsVisible());
}

// A framed parent: positions are those in its client area, however often a window is made.
TEST_F(WidgetTest, StaysInPlaceInsideAFramedParent) {
    const HWND framed = CreateWindowExA(WS_EX_CLIENTEDGE, "GUITest", "", WS_CHILD | WS_VISIBLE, 5, 5, 300,
                                        200, frame, nullptr, nullptr, nullptr);
    for (int i = 0; i < 3; ++i) {
        widget->Destroy();
        EXPECT_TRUE(widget->CreateChild(*CWidgetAdapter::FromHandle(framed)));
        widget->SetPosition(i ? widget->GetPositionInParent() : C2DPoint(2, 2));
        EXPECT_EQ(widget->GetPositionInParent(), C2DPoint(2, 2));
        EXPECT_EQ(widget->GetPosition(), C2DPoint(4, 4)); // from the frame's corner
    }
}

TEST_F(WidgetTest, AnotherThreadMayShowAndEnable) {
    Put();
    std::thread([this] {
        widget->Enable(false);
        widget->Enable(true);
        widget->Enable(false);
        widget->Show(false);
    }).join();
    EXPECT_TRUE(IsWindowEnabled(widget->GetHandle()));
    Settle();
    EXPECT_FALSE(IsWindowEnabled(widget->GetHandle()));
    EXPECT_FALSE(widget->IsVisible());
}

// Whatever a handler does to its own widget: nothing crashes, and no press stays without its button-up.
TEST_F(WidgetTest, HandlersMayDoAnythingToTheirWidget) {
    const std::map<std::string, std::function<void()>> deeds = {
        {"delete", [this] { widget.reset(); }},
        {"destroy", [this] { widget->Destroy(); }},
        {"hide", [this] { widget->Show(false); }},
        {"disable", [this] { widget->Enable(false); }},
        {"shrink",
         [this] {
             widget->SetSize({0, 0});
         }},
        {"give the mouse away", [this] { SetCapture(frame); }},
        {"open a menu",
         [this] {
             const HMENU menu = CreatePopupMenu();
             TrackPopupMenu(menu, 0, 200, 200, 0, frame, nullptr);
             DestroyMenu(menu);
         }},
        {"wait for the button", [] {
             Desktop::ReleaseButton(Desktop::Button::Left);
             Settle(); // as a dialog does
         }}};
    for (const char* entry : {"enter", "move", "down", "drag", "up", "click", "leave"}) {
        for (const auto& [name, deed] : deeds) {
            SCOPED_TRACE(name + " in " + entry);
            MoveTo({300, 300});
            widget = std::make_unique<CPlainWidget>(Red, false, &diary);
            Put();
            Settle();
            diary.Take();
            diary.reactions = {{entry, [&, &deed = deed, once = std::make_shared<bool>(true)] {
                                    if (std::exchange(*once, false)) deed();
                                }}};
            MoveTo({50, 50});
            Press({55, 50});
            MoveTo({60, 50});
            MoveTo({70, 50});
            Release();
            if (GetCapture() == frame) ReleaseCapture();
            EXPECT_EQ(GetCapture(), nullptr);
            MoveTo({300, 300});
            const std::string entries = diary.Take();
            if (widget) {
                const size_t press = entries.rfind("down");
                EXPECT_TRUE(press == std::string::npos || entries.find("up", press) != std::string::npos)
                    << entries;
                EXPECT_FALSE(widget->IsMouseOver()) << entries;
            }
            diary.reactions.clear();
        }
    }
}

// Another window takes the mouse during a drag. Buttons step on a release inside, so the mouse leaves first.
TEST_F(WidgetTest, AGestureEndsWithoutAClickWhenTheMouseIsTaken) {
    Put();
    Settle();
    Press({50, 50});
    diary.Take();
    SetCapture(frame);
    EXPECT_EQ(diary.Take(), "leave up");
    ReleaseCapture();
    MoveTo({60, 50});
    Release();
    EXPECT_EQ(diary.Take(), "enter move up");
}

namespace {

class CKeyDiary : public virtual IKeyboardTarget {
public:
    void OnKeyDown(const IKeyEvent& event) override {
        taken += event.GetKey() == KeyNone ? std::string(1, event.GetChar()) : "v";
    }
    void OnKeyUp(const IKeyEvent&) override { taken += "^"; }
    void OnHotKey(const IHotKeyEvent&) override {}
    bool WantsKey(const IKeyEvent& event) override { return !isDeaf && event.GetKey() != KeyReturn; }
    void OnFocusGained(const IEvent&) override { taken += "+"; }
    void OnFocusLost(const IEvent&) override { taken += "-"; }
    std::string taken;
    bool isDeaf = false;
};

class CKeyWidget : public CCustomWidget {
public:
    CKeyDiary keys;

protected:
    IKeyboardTarget& GetNativeKeyboardTarget() override { return keys; }
};

} // namespace

TEST_F(WidgetTest, UnwantedKeysGoOnToTheParent) {
    CKeyWidget parent, child;
    parent.SetSize({50, 50});
    parent.CreateChild(GetFrame());
    child.CreateChild(parent);
    child.SetFocus(true);
    Type("x");
    EXPECT_EQ(child.keys.taken, "+vx^");
    EXPECT_EQ(parent.keys.taken, "");
    child.keys.isDeaf = true;
    Type("y");
    EXPECT_EQ(parent.keys.taken, "vy^"); // once
    Desktop::LogMessages(true);
    PressKey(VK_RETURN);
    const std::vector<MSG> log = Desktop::TakeMessageLog();
    Desktop::LogMessages(false);
    EXPECT_TRUE(std::any_of(log.begin(), log.end(), [this](const MSG& message) {
        return message.hwnd == frame && message.message == WM_KEYDOWN && message.wParam == VK_RETURN;
    }));
    child.SetFocus(false);
    EXPECT_EQ(child.keys.taken.back(), '-');
}

TEST_F(WidgetTest, TimersRunWhileThereIsAWindow) {
    struct CCount : ICommand {
        void Execute() override { ++count; }
        int count = 0;
    } timer;
    ICommand* command = &timer;
    widget->GetTimerProvider().AddTimer(50, command);
    widget->GetTimerProvider().AddTimer(50, nullptr); // nothing to run
    Wait(60);
    EXPECT_EQ(timer.count, 0);
    Put();
    Wait(60);
    EXPECT_EQ(timer.count, 1);
    widget->Destroy();
    Wait(60);
    Put();
    Wait(60);
    EXPECT_EQ(timer.count, 2);
    widget->GetTimerProvider().RemoveTimer(command, false);
    Wait(60);
    EXPECT_EQ(timer.count, 2);
}

TEST_F(WidgetTest, EveryForeignWindowHasOneAdapter) {
    const auto make = [this] {
        return CreateWindowExA(0, "GUITest", "", WS_CHILD, 0, 0, 9, 9, frame, nullptr, nullptr, nullptr);
    };
    Put();
    EXPECT_EQ(CWidgetAdapter::FromHandle(widget->GetHandle()), widget.get());
    EXPECT_EQ(CWidgetAdapter::FromHandle(nullptr), nullptr);
    const size_t handles = Desktop::CountHandles();
    const HWND foreign = make();
    IWidget* const adapter = CWidgetAdapter::FromHandle(foreign);
    EXPECT_EQ(CWidgetAdapter::FromHandle(foreign), adapter);
    EXPECT_EQ(adapter->GetParentWidget(), &GetFrame());
    const auto children = GetFrame().CreateChildIterator();
    children->First();
    EXPECT_EQ(&children->GetCurrent(), widget.get()); // new widgets lie on top, others below
    children->Next();
    EXPECT_EQ(&children->GetCurrent(), adapter);
    children->Next();
    EXPECT_TRUE(children->IsEnd());
    adapter->Destroy(); // and the adapter with it
    EXPECT_FALSE(IsWindow(foreign));
    EXPECT_EQ(Desktop::CountHandles(), handles);

    // When the library is unloaded, the windows stay as they were.
    const HWND other = make();
    const LONG_PTR procedure = GetWindowLongPtrA(other, GWLP_WNDPROC);
    CWidgetAdapter::FromHandle(other);
    EXPECT_NE(GetWindowLongPtrA(other, GWLP_WNDPROC), procedure);
    CWidgetAdapter::ReleaseAll();
    EXPECT_EQ(GetWindowLongPtrA(other, GWLP_WNDPROC), procedure);
    EXPECT_TRUE(IsWindow(other) && IsWindow(frame));
}
