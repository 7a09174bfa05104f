#include "Korvo/Core/CLifeMark.h"
#include "Korvo/GUI/Native/NativeTargets.h"
#include "Korvo/GUI/Native/Win32Events.h"
#include "Korvo/GUI/PrivateEvents.h"

#include <gtest/gtest.h>

#include <memory>

using namespace Korvo::Core;
using namespace Korvo::GUI;

namespace {

// Packs two 16-bit halves as Windows does. A negative number keeps just its low 16 bits, so -5
// travels as 0xFFFB and the decoder has to restore the sign; otherwise it would read 65531.
constexpr LPARAM MakeParam(int low, int high) { return (low & 0xFFFF) | (high & 0xFFFF) << 16; }

CWin32NativeEvent Make(UINT message, WPARAM wParam, LPARAM lParam = 0) {
    return {nullptr, message, wParam, lParam};
}

// A window that answers the question for wanted keys, and remembers what it was given.
class CQuestionedWindow : public virtual IWindowProc {
public:
    void WindowProc(INativeEvent& event) override {
        lastMessage = event.GetMessageNumber();
        // Other messages are recorded but left without a result.
        if (lastMessage == WM_GETDLGCODE) event.SetResult(wanted);
    }
    LRESULT wanted = 0;
    UINT lastMessage = 0;
};

} // namespace

TEST(EventsTest, DecodeMouseMessages) {
    CWin32NativeEvent native = Make(WM_MOUSEMOVE, MK_LBUTTON | MK_XBUTTON2, MakeParam(-5, 25));
    const CWin32MouseEvent event(native);
    EXPECT_EQ(event.GetPosition(), C2DPoint(-5, 25)); // left of the window
    EXPECT_TRUE(event.IsButtonDown(MouseButtonLeft));
    EXPECT_FALSE(event.IsButtonDown(MouseButtonRight));
    EXPECT_TRUE(event.IsButtonDown(MouseButtonExtra));
    EXPECT_FALSE(event.IsButtonDown(4));
    EXPECT_FALSE(event.IsKeyDown(3));
    // The offset is added to the position, (-5 + 5, 25 - 20) = (0, 5), while the buttons are
    // passed through.
    const Private::CTranslatedMouseEvent translated(event, {5, -20});
    EXPECT_EQ(translated.GetPosition(), C2DPoint(0, 5));
    EXPECT_TRUE(translated.IsAnyButtonDown());

    // Shift and Control share the same word as the buttons, so they must be masked out of this
    // question.
    CWin32NativeEvent keysOnly = Make(WM_MOUSEMOVE, MK_SHIFT | MK_CONTROL);
    EXPECT_FALSE(CWin32MouseEvent(keysOnly).IsAnyButtonDown());

    // One step is 120 units and the remainder is dropped towards zero: -119 gives 0, where
    // rounding down would give -1.
    const struct { int delta, steps; } wheel[] = {{120, 1}, {-240, -2}, {60, 0}, {-119, 0}, {360, 3}};
    for (const auto& turn : wheel) {
        CWin32NativeEvent message = Make(WM_MOUSEWHEEL, static_cast<WPARAM>(MakeParam(0, turn.delta)));
        EXPECT_EQ(CWin32MouseWheelEvent(message).GetWheelSteps(), turn.steps) << turn.delta;
    }
}

TEST(EventsTest, DecodeKeysAndTheRest) {
    // Character messages carry a character and no key, key messages the reverse. That holds even
    // for 13, which as a character is not reported as the Return key.
    const struct {
        UINT message;
        WPARAM wParam;
        int key;
        char character;
    } keys[] = {{WM_CHAR, 'a', KeyNone, 'a'},
                {WM_CHAR, 13, KeyNone, 13},
                {WM_KEYDOWN, VK_RETURN, KeyReturn, IKeyEvent::NoChar},
                {WM_KEYUP, VK_NEXT, KeyPageDown, IKeyEvent::NoChar},
                {WM_KEYDOWN, VK_CONTROL, KeyOther, IKeyEvent::NoChar},
                {WM_KEYDOWN, 'E', KeyOther, IKeyEvent::NoChar}};
    for (const auto& key : keys) {
        // The low word of the last argument is the repeat count.
        CWin32NativeEvent message = Make(key.message, key.wParam, 3);
        const CWin32KeyEvent event(message);
        EXPECT_EQ(event.GetKey(), key.key);
        EXPECT_EQ(event.GetChar(), key.character);
        EXPECT_EQ(event.GetRepeatCount(), 3);
    }

    CWin32NativeEvent size = Make(WM_SIZE, 0, MakeParam(640, 480));
    EXPECT_EQ(CWin32SizeEvent(size).GetSize(), C2DPoint(640, 480));
    // Although 2 is not zero, it does not count as enabled.
    CWin32NativeEvent enable = Make(WM_ENABLE, 2);
    EXPECT_FALSE(CWin32EnableEvent(enable).IsEnabled());
}

// The keys that dialogs leave to a control, by what it answers when asked.
TEST(EventsTest, NativeControlsSayWhichKeysTheyWant) {
    // Each case pairs the answer to WM_GETDLGCODE with keys the control should get and keys that
    // stay with the dialog. A push button takes just the space bar of those tried, and being the
    // default button adds Return. Wanting characters and arrows still leaves Return, Escape and
    // Tab to the dialog, whereas wanting all keys claims even those.
    const struct {
        const char* control;
        LRESULT wanted;
        std::vector<int> keys, others;
    } cases[] = {
        {"edit box",
         DLGC_HASSETSEL | DLGC_WANTCHARS | DLGC_WANTARROWS,
         {VK_SPACE, VK_LEFT, VK_DELETE, 'A'},
         {VK_RETURN, VK_ESCAPE, VK_TAB}},
        {"push button", DLGC_BUTTON | DLGC_UNDEFPUSHBUTTON, {VK_SPACE}, {VK_RETURN, VK_UP, VK_TAB, 'A'}},
        {"default button", DLGC_BUTTON | DLGC_DEFPUSHBUTTON, {VK_SPACE, VK_RETURN}, {VK_ESCAPE}},
        {"hungry control", DLGC_WANTALLKEYS, {VK_ESCAPE, VK_TAB, VK_F1}, {}},
        {"picture", 0, {}, {VK_SPACE, VK_LEFT, VK_RETURN, 'A'}},
    };
    CQuestionedWindow window;
    CNativeKeyboardTarget target(window);
    for (const auto& test : cases) {
        window.wanted = test.wanted;
        // Every call asks the window anew, so the answer set just before applies to the same
        // target.
        const auto wants = [&target](int key) {
            CWin32NativeEvent message = Make(WM_KEYDOWN, static_cast<WPARAM>(key));
            return target.WantsKey(CWin32KeyEvent(message));
        };
        for (const int key : test.keys)
            EXPECT_TRUE(wants(key)) << test.control << " " << key;
        for (const int key : test.others)
            EXPECT_FALSE(wants(key)) << test.control << " " << key;
    }

    CNativeMouseTarget mouse(window);
    CWin32NativeEvent leave = Make(WM_MOUSELEAVE, 0);
    mouse.OnMouseLeave(leave);
    // The window last saw a different message, so this value proves that the mouse message reached
    // it.
    EXPECT_EQ(window.lastMessage, UINT(WM_MOUSELEAVE));
}

TEST(LifeMarkTest, WatchesLearnOfTheEnd) {
    // Held by a pointer so that it can end before its watches. One watch comes and goes between
    // the other two, which must not disturb the remaining one.
    auto mark = std::make_unique<CLifeMark>();
    const CLifeMark::CWatch outer(*mark);
    { const CLifeMark::CWatch passing(*mark); }
    const CLifeMark::CWatch inner(*mark);
    EXPECT_TRUE(outer.IsAlive() && inner.IsAlive());
    // The watches are destroyed after this, so their destructors have to cope with a mark that no
    // longer exists.
    mark.reset();
    EXPECT_FALSE(outer.IsAlive() || inner.IsAlive());
}
