// What skins show when the mouse rests.
#include "SkinFixture.h"

#include <commctrl.h>

namespace {

// The constructor writes a 30 by 30 image before each test body runs, because gtest builds a new
// fixture for every test. LoadTooltip can therefore name knob.png without any preparation of its
// own.
class TooltipElementsTest : public SkinTest {
protected:
    TooltipElementsTest() { WriteImage("knob.png", {30, 30}, 0x808080); }

    // A knob with that in it.
    void LoadTooltip(const std::string& element) {
        // The element is passed without its angle brackets, which are added here. The row puts the
        // knob at x 0 to 29 and a plain image without a tooltip at 30 to 59, so a test can compare
        // x = 15 with x = 40.
        Load("<PARAM id='gain' min='-24' max='24' default='6' unit='dB' name='Gain'/>"
             "<STRING id='s' default='Of the model'/>"
             "<ROW><IMAGE_PARAM_KNOB param_id='gain' image='knob.png'><" +
             element + "/></IMAGE_PARAM_KNOB><IMAGE image='knob.png'/></ROW>");
    }
    // The default of 600 ms is longer than the 500 ms after which a tooltip without delay_ms
    // appears. The result is null when no tip shows by then.
    HWND PointAt(POINT point, int milliseconds = 600) {
        MoveTo(point);
        Wait(milliseconds);
        return FindTip();
    }
    // Reads one fixed pixel near the start of the picture; at() throws if the tip has 500 pixels
    // or fewer.
    static uint32_t GetCornerColour(HWND tip) { return Desktop::GetClientPicture(tip).pixels.at(500); }
    // Of the tip that can be seen.
    std::string GetText() const {
        char text[99] = "";
        TOOLINFOA tool = {};
        tool.cbSize = sizeof(tool);
        tool.lpszText = text;
        // The tool is the window that the light widgets lie in.
        for (tool.hwnd = window.GetHandle(); tool.hwnd && !*text;
             tool.hwnd = GetWindow(tool.hwnd, GW_CHILD)) {
            // A tool is found by its window and its id together, and here the id is the window
            // handle itself. The loop goes down through the first children until one of them
            // yields a text; if none does, the result is empty.
            tool.uId = reinterpret_cast<UINT_PTR>(tool.hwnd);
            SendMessageA(FindTip(), TTM_GETTEXTA, sizeof(text), reinterpret_cast<LPARAM>(&tool));
        }
        return text;
    }
};

} // namespace

TEST_F(TooltipElementsTest, ShowWhatTheyAreToldTo) {
    // The delay is 500 where the element gives none. The third case shows two precedences:
    // string_id wins over text, and a background colour turns the requested balloon into a plain
    // tip.
    const struct {
        const char* element;
        int delay; // until the tooltip has to be there
        const char* text;
        bool isBalloon;
        COLORREF background;
    } cases[] = {
        {"TOOLTIP text='Plain'", 500, "Plain", false, GetSysColor(COLOR_INFOBK)},
        {"TOOLTIP text='Round' tip_style='balloon' font_size='150%'", 500, "Round", true,
         GetSysColor(COLOR_INFOBK)},
        {"TOOLTIP string_id='s' text='Ignored' tip_style='balloon' background_color='#102030'", 500,
         "Of the model", false, RGB(0x10, 0x20, 0x30)},
        {"PARAM_TOOLTIP param_id='gain' content='{name}: {value} {unit}' value_format='+.1' "
         "background_color='#343A45' text_color='#EEF1F6' delay_ms='60'",
         60, "Gain: +6.0 dB", false, RGB(0x34, 0x3A, 0x45)},
    };
    for (const auto& c : cases) {
        LoadTooltip(c.element);
        // First rests on the neighbouring image for the full delay, so a tip that ignores the
        // mouse position would be noticed.
        MoveTo({40, 10});
        Wait(c.delay);
        EXPECT_FALSE(FindTip()) << c.element;
        MoveTo({15, 10});
        // Stops one millisecond short of the delay; the single millisecond below has to bring the
        // tip.
        Wait(c.delay - 1);
        EXPECT_FALSE(FindTip()) << c.element;
        Wait(1);
        const HWND tip = FindTip();
        ASSERT_TRUE(tip) << c.element;
        EXPECT_EQ(GetText(), c.text);
        EXPECT_EQ((GetWindowLongA(tip, GWL_STYLE) & TTS_BALLOON) != 0, c.isBalloon) << c.element;
        EXPECT_EQ(SendMessageA(tip, TTM_GETTIPBKCOLOR, 0, 0), c.background) << c.element;
        // The distance from the start of the array is the index of the case, which gives the
        // pictures the names tooltip0 to tooltip3.
        SavePicture("tooltip" + std::to_string(&c - cases));
    }
    // The skin of the last case is still loaded and its tip still open, so a new value has to
    // rewrite the visible text.
    Set("gain", -3);
    EXPECT_EQ(GetText(), "Gain: -3.0 dB") << "while it is shown";
}

TEST_F(TooltipElementsTest, CostNothingBeforeTheyAreNeeded) {
    const auto countHandles = [&](const char* tooltip) {
        std::string knobs;
        for (int i = 0; i < 300; ++i)
            knobs += std::string("<IMAGE image='knob.png'>") + tooltip + "</IMAGE>";
        Load(knobs);
        return Desktop::CountHandles();
    };
    // The same 300 images without tooltips give the baseline, so 300 tooltips together may add one
    // handle at most.
    const size_t without = countHandles("");
    EXPECT_LE(countHandles("<TOOLTIP text='Text'/>"), without + 1); // their font
}

TEST_F(TooltipElementsTest, ShowWhereTheMouseRests) {
    // Three images of 40 pixels stand side by side, so x = 10, 50 and 90 lie in the first, second
    // and third.
    WriteImage("a.png", {40, 40}, 0x4080C0);
    Load(
        "<PARAM id='gain' max='9' unit='dB' name='Gain' default='3'/><STRING id='text' default='String'/>"
        "<ROW><IMAGE image='a.png'><TOOLTIP text='Two&#10;lines' background_color='#112233' "
        "text_color='#FFFFFF' delay_ms='100' show_time_ms='1000'/></IMAGE>"
        "<IMAGE image='a.png'><PARAM_TOOLTIP param_id='gain' content='{name}: {text_value} {unit}' "
        "tip_style='balloon'/></IMAGE>"
        "<IMAGE image='a.png'><TOOLTIP string_id='text' show_on_click='true' font_size='20'/></IMAGE></ROW>");
    EXPECT_FALSE(PointAt({10, 10}, 90));
    // Together with the 90 ms before, the mouse has rested for 110 ms, past the delay of 100.
    // Moving to the same point again must not restart the wait.
    HWND tip = PointAt({10, 10}, 20);
    ASSERT_TRUE(tip);
    // The mask removes the top byte, which is not part of the colour.
    EXPECT_EQ(GetCornerColour(tip) & 0xFFFFFF, 0x112233u);
    SavePicture("tooltip");
    // The tip goes by itself after its show_time_ms, though the mouse has not moved.
    EXPECT_FALSE(PointAt({10, 10}, 1000));

    tip = PointAt({50, 10});
    ASSERT_TRUE(tip);
    RECT before = {}, after = {};
    GetWindowRect(tip, &before);
    Set("gain", 8.25f);
    GetWindowRect(tip, &after);
    EXPECT_TRUE(IsWindowVisible(tip));
    // A press closes this tip, which has no show_on_click; the third image has it and shows its
    // tip again after a click.
    Press({50, 10});
    EXPECT_FALSE(FindTip());
    Release();

    EXPECT_TRUE(PointAt({90, 10}));
    EXPECT_FALSE(PointAt({300, 300}, 1));
    MoveTo({90, 10});
    Press({90, 10});
    Release();
    EXPECT_TRUE(PointAt({90, 10}));
    // The tip must not outlive the window it belongs to.
    window.Destroy();
    EXPECT_FALSE(FindTip());
}
