// What typing, selecting and pasting make of a text, and what the parent hears of it.
#include "controltesting.h"

namespace {

// The box is made together with the fixture and is called "edit" in the notes that TakeNotes
// returns. It is 100 pixels wide, of which the edge takes 2 on each side, so x runs from 0 to 95
// within it.
class EditBoxes : public ControlTest {
protected:
    // The text with "|" where the caret is, or the selection between brackets.
    std::string Show() {
        std::string text = GetText(edit);
        DWORD first = 0, last = 0;
        Ask(edit, EM_GETSEL, reinterpret_cast<WPARAM>(&first), reinterpret_cast<LPARAM>(&last));
        // The later position goes first, since inserting at the earlier one would move it. With 5
        // and 7, "one two" becomes "one two]" and then "one t[wo]".
        text.insert(last, first == last ? "|" : "]");
        return first == last ? text : text.insert(first, "[");
    }

    // Starts anew with the text and the caret at its end.
    void Start(const char* text) {
        SetWindowTextA(edit, text);
        SetFocus(edit);
        Press({VK_END});
        // Throws away what setting the text and the focus has caused, so that a test sees only its
        // own notifications.
        TakeNotes();
    }

    HWND edit =
        Add("edit", "Edit", "first", WS_TABSTOP | ES_AUTOHSCROLL, {10, 10, 110, 33}, WS_EX_CLIENTEDGE);
};

} // namespace

TEST_F(EditBoxes, FollowTheKeys) {
    struct Case {
        // Each inner list is one call of Press, in which a modifier holds for the key after it.
        // The lists follow one another, with the keys released in between.
        std::vector<std::vector<int>> keys;
        const char* expected;
    };
    const std::vector<Case> cases = {
        {{{VK_LEFT, VK_BACK}}, "one t|o"},
        {{{VK_HOME, VK_DELETE}}, "|ne two"},
        {{{VK_CONTROL, VK_LEFT}, {VK_DELETE}}, "one |wo"},
        {{{VK_SHIFT, VK_LEFT}, {VK_SHIFT, VK_LEFT}}, "one t[wo]"},
        {{{VK_SHIFT, VK_HOME}, {VK_LEFT}}, "|one two"},
        {{{VK_SHIFT, VK_HOME}, {VK_RIGHT}}, "one two|"},
        {{{VK_SHIFT, VK_HOME}, {'X'}}, "x|"},
        {{{VK_CONTROL, 'A'}, {VK_BACK}}, "|"},
        {{{VK_HOME}, {VK_BACK}, {VK_LEFT}}, "|one two"},
        {{{VK_DELETE}, {VK_RIGHT}}, "one two|"},
        // What has no character doesn't come into the text.
        {{{VK_RETURN}, {VK_TAB}, {VK_ESCAPE}}, "one two|"},
        {{{VK_CONTROL, 'A'}, {VK_CONTROL, 'C'}, {VK_END}, {VK_CONTROL, 'V'}}, "one twoone two|"},
        {{{VK_SHIFT, VK_LEFT}, {VK_CONTROL, 'X'}, {VK_HOME}, {VK_SHIFT, VK_INSERT}}, "o|one tw"},
        {{{'X'}, {'Y'}, {VK_CONTROL, 'Z'}}, "one two|"},
    };
    for (const Case& sequence : cases) {
        // Every sequence begins with the same text and no selection, whatever the one before has
        // left.
        Start("one two");
        for (const std::vector<int>& keys : sequence.keys) {
            Press(keys);
        }
        EXPECT_EQ(sequence.expected, Show());
    }
}

// As file dialogs put them there.
TEST_F(EditBoxes, KnowTheCharactersOfForeignNames) {
    Start("\u041C\u0443\u0437\u00E9");
    // Cyrillic letters take two bytes each in UTF-8. A key has to remove or pass a whole letter,
    // never half of one.
    Press({VK_BACK});
    Press({VK_LEFT});
    EXPECT_EQ("\u041C\u0443|\u0437", Show());
    Press({VK_LEFT});
    Press({VK_DELETE});
    EXPECT_EQ("\u041C|\u0437", Show());
    Click(edit, 1, 8);
    EXPECT_EQ("|\u041C\u0437", Show());
    Click(edit, 12, 8);
    EXPECT_EQ("\u041C|\u0437", Show());
    Start("\u00E9\u041C");
    Press({VK_BACK});
    // Without the Cyrillic letter everything fits the code page again, and the text comes back
    // with one byte for the accented letter instead of two.
    EXPECT_EQ("\xE9|", Show());
    Start("\u00E9\u041C");
    // Copies the accented letter while the text around it still needs UTF-8, then pastes it over
    // everything. It must arrive as the same single byte as above.
    for (const std::vector<int>& keys : std::vector<std::vector<int>>{
             {VK_HOME}, {VK_SHIFT, VK_RIGHT}, {VK_CONTROL, 'C'}, {VK_CONTROL, 'A'}, {VK_CONTROL, 'V'}})
        Press(keys);
    EXPECT_EQ("\xE9|", Show());
}

TEST_F(EditBoxes, TellOfEachChange) {
    Start("a");
    // The literal is split because "b" is a hexadecimal digit and would otherwise belong to the
    // escape.
    Type("\xB5"
         "b");
    EXPECT_EQ("edit:UPDATE edit:CHANGE edit:UPDATE edit:CHANGE", TakeNotes());
    EXPECT_EQ("a\xB5"
              "b|",
              Show());
    // So does a text from outside; moving and selecting change nothing.
    SetWindowTextA(edit, "new");
    EXPECT_EQ("edit:UPDATE edit:CHANGE", TakeNotes());
    Press({VK_END});
    // There is nothing after the caret to delete, so this isn't a change either.
    Press({VK_DELETE});
    Ask(edit, EM_SETSEL, 0, -1);
    EXPECT_EQ("", TakeNotes());
    EXPECT_EQ("[new]", Show());
    // Nor does Undo bring back what the program has replaced.
    Press({VK_CONTROL, 'Z'});
    EXPECT_EQ("", TakeNotes());

    const HWND next = Add("next", "Edit", "", 0, {10, 40, 110, 60});
    SetFocus(next);
    // The parent hears of the loss before the gain.
    EXPECT_EQ("edit:KILLFOCUS next:SETFOCUS", TakeNotes());
}

TEST_F(EditBoxes, SelectWithTheMouse) {
    Start("one two");
    Drag(edit, {1, 8}, {95, 8});
    EXPECT_EQ("[one two]", Show());
    Click(edit, 95, 8);
    EXPECT_EQ("one two|", Show());
    // Two clicks at one place count as a double click, which takes the word together with the
    // space after it.
    Click(edit, 6, 8);
    Click(edit, 6, 8);
    EXPECT_EQ("[one ]two", Show());
    // Dragging captures the mouse, and the capture must be gone once the button is up.
    EXPECT_EQ(nullptr, GetCapture());
}

TEST_F(EditBoxes, ScrollToTheCaret) {
    Start("");
    Type("a text that is much longer than the box in which it stands");
    // The text is seen up to its end: the caret stands right of the middle.
    Press({VK_SHIFT, VK_LEFT});
    int last = 0;
    for (int x = 0; x < 96; ++x) {
        // Ends up as the rightmost highlighted column. More than 48 is beyond the middle of the 96
        // columns.
        last = GetColour(edit, x, 3) == GetSysColor(COLOR_HIGHLIGHT) ? x : last;
    }
    EXPECT_GT(last, 48);
    Press({VK_HOME});
    EXPECT_EQ(RGB(0, 0, 0), GetColour(edit, 2, 9)); // the caret at the very left
    Click(edit, 1, 8);
    // The click comes after scrolling back, so the left edge must stand for the first character
    // again, not for one in the middle of the text.
    EXPECT_EQ('|', Show()[0]);
}

TEST_F(EditBoxes, TakeTheColoursOfTheirParent) {
    const HBRUSH brush = CreateSolidBrush(RGB(10, 20, 30));
    std::vector<UINT> questions;
    // Answers the box's question for its colours: wParam is the device context to set up, lParam
    // the control, and the result the brush for the background. Other messages return false and go
    // their usual way.
    onMessage = [&](HWND, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result) {
        if ((message == WM_CTLCOLOREDIT || message == WM_CTLCOLORSTATIC) &&
            reinterpret_cast<HWND>(lParam) == edit) {
            questions.push_back(message);
            SetTextColor(reinterpret_cast<HDC>(wParam), RGB(200, 0, 0));
            SetBkColor(reinterpret_cast<HDC>(wParam), RGB(0, 90, 0));
            result = reinterpret_cast<LRESULT>(brush);
            return true;
        }
        return false;
    };
    Start("one");
    EXPECT_EQ(RGB(10, 20, 30), GetColour(edit, 90, 3));
    EXPECT_EQ(RGB(10, 20, 30), GetColour(edit, -1, 3)); // inside the edge
    EXPECT_EQ(RGB(0, 90, 0), GetColour(edit, 5, 4));    // behind the characters
    EXPECT_EQ(WM_CTLCOLOREDIT, questions.back());
    // A disabled box asks with the message for static controls, and still has to use the brush it
    // gets.
    EnableWindow(edit, FALSE);
    Settle();
    EXPECT_EQ(WM_CTLCOLORSTATIC, questions.back());
    EXPECT_EQ(RGB(10, 20, 30), GetColour(edit, 90, 3));
    // The handler refers to local variables and the fixture outlives them, so it has to go before
    // they do.
    onMessage = nullptr;
    DeleteObject(brush);
}

TEST_F(EditBoxes, MayGoInTheirOwnNotification) {
    Start("a");
    onNotify = [](HWND control, int code) {
        if (code == EN_UPDATE) {
            // The box disappears in the middle of handling a character. It must not go on to send
            // EN_CHANGE, and loses the focus on its way out.
            DestroyWindow(control);
        }
    };
    Type("b");
    EXPECT_EQ("edit:UPDATE edit:KILLFOCUS", TakeNotes());
    EXPECT_FALSE(IsWindow(edit));
}
