// One frame with every control, used from end to end with mouse and keyboard only.
#include "clock.h"
#include "controltesting.h"
#include "TestBitmap.h"

#include <commctrl.h>

namespace {

class Controls : public ControlTest {
protected:
    // How many pixels of the frame look otherwise when it is printed.
    int CountPrintedWrong() {
        const Picture shown = Desktop::GetWindowPicture(frame);
        TestBitmap printed(shown.width, shown.height);
        // The frame draws its border, its background and its children into the bitmap, which is
        // then compared with what the desktop shows.
        Ask(frame, WM_PRINT, reinterpret_cast<WPARAM>(printed.dc),
            PRF_NONCLIENT | PRF_CLIENT | PRF_ERASEBKGND | PRF_CHILDREN);
        int wrong = 0;
        for (int y = 0; y < shown.height; ++y) {
            for (int x = 0; x < shown.width; ++x) {
                const uint32_t seen = shown.pixels[static_cast<size_t>(y) * shown.width + x];
                // The top byte is masked out, so 0xFF102030 and 0x00102030 count as equal and only
                // a difference in colour adds one.
                wrong += ((seen ^ printed.At(x, y)) & 0xFFFFFF) != 0;
            }
        }
        return wrong;
    }
};

} // namespace

TEST_F(Controls, WorkTogetherInAFrame) {
    // Counted before anything is made, so that the last line can show that each control and the
    // menu gave its handles back.
    const size_t handles = Desktop::CountHandles();
    const HWND button = Add("button", "Button", "Menu", WS_TABSTOP, {10, 10, 85, 33});
    const HWND edit = Add("edit", "Edit", "", ES_AUTOHSCROLL, {10, 40, 110, 63}, WS_EX_CLIENTEDGE);
    const HWND list = Add("list", "ComboBox", "", CBS_DROPDOWNLIST, {10, 70, 110, 200}, WS_EX_CLIENTEDGE);
    const HWND box = Add("box", "Button", "Box", BS_AUTOCHECKBOX, {10, 100, 110, 117});
    const HWND tabs = Add("tabs", WC_TABCONTROLA, "", 0, {10, 130, 200, 200});
    for (const char* text : {"One", "Two"}) {
        Ask(list, CB_ADDSTRING, 0, reinterpret_cast<LPARAM>(text));
        TCITEMA item = {};
        item.mask = TCIF_TEXT;
        item.pszText = const_cast<char*>(text);
        // An index past the end appends, so "One" becomes tab 0 and "Two" tab 1.
        Ask(tabs, TCM_INSERTITEMA, 9, reinterpret_cast<LPARAM>(&item));
    }
    const HWND tip =
        CreateWindowExA(0, TOOLTIPS_CLASSA, "", TTS_ALWAYSTIP, 0, 0, 0, 0, button, nullptr, nullptr, nullptr);
    TOOLINFOA tool = {};
    tool.cbSize = sizeof(tool);
    // With this flag uId is taken as a window handle, and the whole button is the tool.
    tool.uFlags = TTF_IDISHWND;
    tool.hwnd = button;
    tool.uId = reinterpret_cast<UINT_PTR>(button);
    tool.lpszText = const_cast<char*>("Opens a menu");
    Ask(tip, TTM_ADDTOOLA, 0, reinterpret_cast<LPARAM>(&tool));
    const HMENU menu = CreatePopupMenu();
    MENUITEMINFOA entry = {};
    entry.cbSize = sizeof(entry);
    entry.fMask = MIIM_STRING | MIIM_ID;
    entry.wID = 7;
    entry.dwTypeData = const_cast<char*>("Entry");
    InsertMenuItemA(menu, 0, TRUE, &entry);

    int chosen = 0;
    onMessage = [&](HWND, UINT message, WPARAM wParam, LPARAM lParam, LRESULT&) {
        // Menus send WM_COMMAND with an lParam of zero, while controls put their handle there.
        // Other messages keep the value found before.
        chosen = message == WM_COMMAND && !lParam ? static_cast<int>(wParam) : chosen;
        return false;
    };
    // A click that opens a menu, whose keys wait already.
    onNotify = [&](HWND control, int) {
        // TrackPopupMenu returns only when the menu is closed, so the keys have to be queued
        // before it is called.
        if (control == button) {
            Desktop::PressKey(VK_DOWN);
            Desktop::PressKey(VK_RETURN);
            TrackPopupMenu(menu, TPM_LEFTBUTTON, 120, 150, 0, frame, nullptr);
        }
    };
    MoveTo(button, 10, 10);
    const MSG move = {button, WM_MOUSEMOVE, 0, MAKELPARAM(10, 10), 0, {0, 0}};
    // The tool doesn't ask the tip to subclass the button, so the tip learns of the mouse only by
    // messages relayed to it.
    Ask(tip, TTM_RELAYEVENT, 0, reinterpret_cast<LPARAM>(&move));
    // The clock is moved by hand, so the delay of the tip passes without waiting.
    Clock::Step(500);
    Settle();
    EXPECT_TRUE(IsWindowVisible(tip));
    Click(button, 10, 10);
    EXPECT_EQ(7, chosen);
    Click(edit, 10, 10);
    Type("5 dB");
    Click(list, 10, 10);
    // Nothing is selected at first, so Down goes to item 0, "One". The list is open, which is why
    // SELCHANGE comes before SELENDOK below.
    Press({VK_DOWN, VK_RETURN});
    Click(box, 5, 8);
    // The click checks the box, the first Space clears it and the second checks it again: three
    // CLICKED notes and a checked box at the end.
    Press({VK_SPACE, VK_SPACE});
    Click(tabs, 50, 10);
    // The four characters of "5 dB" give four pairs of UPDATE and CHANGE. The notes of all
    // controls share one string, so the order between controls is tested too.
    EXPECT_EQ("button:CLICKED edit:SETFOCUS edit:UPDATE edit:CHANGE edit:UPDATE edit:CHANGE edit:UPDATE "
              "edit:CHANGE edit:UPDATE edit:CHANGE edit:KILLFOCUS list:SETFOCUS list:DROPDOWN list:SELCHANGE "
              "list:SELENDOK list:CLOSEUP list:KILLFOCUS box:CLICKED box:CLICKED box:CLICKED "
              "tabs:SELCHANGING tabs:SELCHANGE",
              TakeNotes());
    EXPECT_EQ("5 dB", GetText(edit));
    EXPECT_EQ("One", GetText(list));
    EXPECT_EQ(BST_CHECKED, Ask(box, BM_GETCHECK));
    EXPECT_EQ(1, Ask(tabs, TCM_GETCURSEL));
    // Compared only now, when each control has left its first state: text, selection, check mark
    // and second tab all have to be printed as shown.
    EXPECT_EQ(0, CountPrintedWrong());

    for (const HWND control : {tip, button, edit, list, box, tabs}) {
        DestroyWindow(control);
    }
    // The menu belongs to no window, so destroying the controls doesn't free it.
    DestroyMenu(menu);
    EXPECT_EQ(handles, Desktop::CountHandles());
}

TEST_F(Controls, DialogsMoveFromFieldToField) {
    struct Case {
        std::vector<int> keys;
        int expected;
    };
    // Return presses the button that has the focus, and Space too.
    for (const Case& answer : {Case{{VK_RETURN}, IDYES}, Case{{VK_TAB, VK_RETURN}, IDNO},
                               Case{{VK_TAB, VK_TAB, VK_SPACE}, IDCANCEL}, Case{{VK_ESCAPE}, IDCANCEL}}) {
        // The keys are queued first because MessageBoxA returns only with an answer. The focus
        // starts on Yes, and each Tab moves it one button on, to No and then to Cancel.
        for (const int key : answer.keys) {
            Desktop::PressKey(key);
            Desktop::ReleaseKey(key);
        }
        EXPECT_EQ(answer.expected, MessageBoxA(frame, "Text", "Caption", MB_YESNOCANCEL));
        // Handles what is left of the keys, so that it can't reach the box of the next case.
        Settle();
    }
}
