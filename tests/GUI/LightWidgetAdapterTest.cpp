#include "Korvo/Graphics/CColorDrawer.h"
#include "Korvo/GUI/CLightWidgetAdapter.h"
#include "Korvo/GUI/IEvent.h"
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
        ConnectGraphics();
    }
    ~CPad() override { DisconnectGraphics(); }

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
    EXPECT_EQ(TakeLog(), "knob.down knob.focus ");
    MoveTo(InButton);
    EXPECT_EQ(TakeLog(), "knob.leave knob.move knob.drag ");
    EXPECT_EQ(knob->GetWidgetState().GetValue(), IWidgetBase::StateFocused);
    MoveTo(Outside);
    EXPECT_EQ(TakeLog(), "knob.move knob.drag ");
    MoveTo(InKnob);
    EXPECT_EQ(TakeLog(), "knob.enter knob.drag ");
    MoveTo(InButton);
    TakeLog();
    Press(InButton, Desktop::Button::Right);
    Release();
    EXPECT_EQ(TakeLog(), "knob.DOWN knob.up knob.click ");
    Release(Desktop::Button::Right);
    EXPECT_EQ(TakeLog(), "knob.UP knob.CLICK ");
    EXPECT_EQ(GetCapture(), nullptr);
    MoveTo({InButton.x, InButton.y + 1});
    EXPECT_EQ(TakeLog(), "button.enter ");
}
