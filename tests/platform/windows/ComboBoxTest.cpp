// Drop-down lists: what is chosen, and in which order the parent hears of it.
#include "controltesting.h"

namespace {

// The constructor body can already use the list because combo is initialised with the members,
// before the body runs. The notes are emptied last, so a test sees only what it causes itself.
class ComboBoxes : public ControlTest {
protected:
    ComboBoxes() {
        for (const char* item : {"Zero", "One", "Two", "Three"}) {
            Ask(combo, CB_ADDSTRING, 0, reinterpret_cast<LPARAM>(item));
        }
        // Item 1, "One", is the starting point on which the expected indices of the tests build.
        Ask(combo, CB_SETCURSEL, 1);
        TakeNotes();
    }

    // A click on an item of the open list.
    void Pick(int index) { Click(combo, 20, FIELD + 1 + index * ROW + ROW / 2); }
    // Opening leaves notes too, SETFOCUS among them the first time. They are thrown away so that
    // the next TakeNotes holds only what follows.
    void Open() {
        Click(combo, 20, 10);
        TakeNotes();
    }
    int GetSelected() { return static_cast<int>(Ask(combo, CB_GETCURSEL)); }

    // Pick adds one pixel for the border of the list and aims at the middle of a row: item 2 is
    // hit at 23 + 1 + 2 * 19 + 9 = 71.
    static constexpr int FIELD = 23, ROW = 19; // in the usual font
    HWND combo = Add("combo", "ComboBox", "", WS_TABSTOP | WS_VSCROLL | CBS_DROPDOWNLIST, {10, 10, 110, 200},
                     WS_EX_CLIENTEDGE);
};

} // namespace

TEST_F(ComboBoxes, TellOfTheEndBeforeTheChange) {
    std::vector<int> selections;
    // The selection is read inside each notification. That all three read 2 shows that the new
    // item is set before the first of them is sent.
    onNotify = [&](HWND, int) { selections.push_back(GetSelected()); };
    Click(combo, 20, 10);
    EXPECT_EQ("combo:SETFOCUS combo:DROPDOWN", TakeNotes());
    EXPECT_TRUE(Ask(combo, CB_GETDROPPEDSTATE));
    // The click that opened the list has pushed entries as well.
    selections.clear();
    Pick(2);
    EXPECT_EQ("combo:SELENDOK combo:CLOSEUP combo:SELCHANGE", TakeNotes());
    EXPECT_EQ((std::vector<int>{2, 2, 2}), selections);
    EXPECT_EQ("Two", GetText(combo));
    // The same item again is no change.
    Open();
    Pick(2);
    EXPECT_EQ("combo:SELENDOK combo:CLOSEUP", TakeNotes());
    EXPECT_EQ(nullptr, GetCapture());
}

TEST_F(ComboBoxes, TakeAPressThatIsDraggedIntoTheList) {
    // The release is at 23 + 1 + 57 + 5 = 86, five pixels into row 3, so one press and release
    // both opens the list and chooses.
    Drag(combo, {20, 10}, {20, FIELD + 1 + 3 * ROW + 5});
    EXPECT_EQ("combo:SETFOCUS combo:DROPDOWN combo:SELENDOK combo:CLOSEUP combo:SELCHANGE", TakeNotes());
    EXPECT_EQ(3, GetSelected());
}

TEST_F(ComboBoxes, FollowTheKeys) {
    SetFocus(combo);
    TakeNotes();
    struct Case {
        std::vector<int> keys;
        int selected;
        const char* notes;
    };
    // The steps build on each other, so their order matters. While the list is closed, a key that
    // changes the item sends SELENDOK first. While it is open, each arrow sends only SELCHANGE,
    // and SELENDOK waits for Return. Keys that change nothing, such as Down on the last item,
    // leave no note.
    for (const Case& step : std::vector<Case>{
             {{VK_DOWN}, 2, "combo:SELENDOK combo:SELCHANGE"},
             {{VK_END}, 3, "combo:SELENDOK combo:SELCHANGE"},
             {{VK_DOWN}, 3, ""},
             {{'O'}, 1, "combo:SELENDOK combo:SELCHANGE"},
             {{VK_F4, VK_DOWN, VK_DOWN}, 3, "combo:DROPDOWN combo:SELCHANGE combo:SELCHANGE"},
             {{VK_RETURN}, 3, "combo:SELENDOK combo:CLOSEUP"},
             {{VK_F4, VK_ESCAPE}, 3, "combo:DROPDOWN combo:SELENDCANCEL combo:CLOSEUP"},
             {{VK_RETURN, VK_ESCAPE}, 3, ""},
         }) {
        Press(step.keys);
        EXPECT_EQ(step.selected, GetSelected());
        EXPECT_EQ(step.notes, TakeNotes());
    }
}

TEST_F(ComboBoxes, AreDismissedFromOutside) {
    const size_t handles = Desktop::CountHandles();
    const HWND other = Add("other", "Button", "", 0, {200, 10, 250, 30});
    const char* dismissed = "combo:SELENDCANCEL combo:CLOSEUP";
    Open();
    // Neither other:CLICKED nor a KILLFOCUS is expected: the click is used up by closing the list.
    Click(other, 5, 5);
    EXPECT_EQ(dismissed, TakeNotes());
    Open();
    Click(combo, 20, 10);
    EXPECT_EQ(dismissed, TakeNotes());
    Open();
    SetCapture(frame);
    EXPECT_EQ(dismissed, TakeNotes());
    // Without this the frame would keep the capture, and the click of the next Open would go
    // there.
    ReleaseCapture();
    Open();
    // The list closes before the loss of the focus is told.
    SetFocus(other);
    EXPECT_EQ(std::string(dismissed) + " combo:KILLFOCUS", TakeNotes());
    EXPECT_EQ(1, GetSelected());
    DestroyWindow(other);
    EXPECT_EQ(handles, Desktop::CountHandles());
}

TEST_F(ComboBoxes, StayAsHighAsTheirField) {
    const auto getHeight = [this] {
        RECT place = {};
        GetWindowRect(combo, &place);
        return place.bottom - place.top;
    };
    EXPECT_EQ(FIELD, getHeight());
    // The height given here is that of field and open list together: 23 + 2 for the borders + 2 *
    // 19 = 63, room for two of the four items.
    MoveWindow(combo, 10, 10, 100, FIELD + 2 + 2 * ROW, TRUE);
    EXPECT_EQ(FIELD, getHeight());
    // The list takes the rest, so now it has to scroll.
    Open();
    const int below = FIELD + 2 + 2 * ROW;
    // One pixel past those 63 the face of the parent has to show, so the list ends where it was
    // told to.
    EXPECT_EQ(GetSysColor(COLOR_BTNFACE), GetColour(combo, 20, below + 1));
    EXPECT_EQ(GetSysColor(COLOR_HIGHLIGHT), GetColour(combo, 60, FIELD + 1 + ROW + 2));
    Press({VK_END});
    // The same spot, the second visible row, was item 1 before and is item 3 now, so the list has
    // scrolled by two. Picking the first visible row then gives item 2.
    EXPECT_EQ(GetSysColor(COLOR_HIGHLIGHT), GetColour(combo, 60, FIELD + 1 + ROW + 2));
    Pick(0);
    EXPECT_EQ(2, GetSelected());
}

TEST_F(ComboBoxes, KeepUpWithItemsThatComeWhileTheListIsOpen) {
    Open();
    Ask(combo, CB_ADDSTRING, 0, reinterpret_cast<LPARAM>("Four"));
    Pick(4);
    EXPECT_EQ("Four", GetText(combo));
    // With five items the last index is 4. An index past it is refused and also clears the
    // selection, which empties the text.
    EXPECT_EQ(CB_ERR, Ask(combo, CB_SETCURSEL, 5));
    EXPECT_EQ("", GetText(combo));
}

TEST_F(ComboBoxes, MayGoInTheirOwnNotification) {
    const size_t handles = Desktop::CountHandles();
    // Each round destroys the control from within another notification, so the code that sent it
    // goes on with a window that is gone.
    for (const int fatal : {CBN_DROPDOWN, CBN_SELENDOK, CBN_SELCHANGE}) {
        const HWND doomed = Add("doomed", "ComboBox", "", CBS_DROPDOWNLIST, {200, 10, 300, 200});
        Ask(doomed, CB_ADDSTRING, 0, reinterpret_cast<LPARAM>("Item"));
        onNotify = [&](HWND control, int code) {
            if (code == fatal) {
                DestroyWindow(control);
            }
        };
        Click(doomed, 20, 10);
        // The click goes through the frame because the control may have been destroyed by the
        // first one. At y = 38 it is 28 below the top of the control, inside its first row.
        Click(frame, 220, 10 + FIELD + 5);
        EXPECT_FALSE(IsWindow(doomed));
        EXPECT_EQ(handles, Desktop::CountHandles());
    }
}

TEST_F(ComboBoxes, KeepTheWholeClickThatDismissesTheList) {
    Open();
    // The press closes the list, and its release must not reach the frame alone, so nothing may be
    // recorded.
    EXPECT_EQ("", Record(" LBUTTONUP ", [this] { Click(frame, 300, 100); }));
    EXPECT_FALSE(Ask(combo, CB_GETDROPPEDSTATE));
}
