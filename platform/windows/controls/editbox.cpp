/*
 * Edits one line of text that the window itself stores and GetText fetches whenever it is needed;
 * the object adds the selection, the scroll offset and one step of undo. Handle passes input to
 * OnKey, OnCharacter and OnPress, which end in Replace for changes and in MoveCaret or Select for
 * the caret. Replace and Undo go through SetText, which stores the text, places the caret, scrolls
 * and tells the parent. The selection has to fit the stored text, because ScrollToCaret and Draw
 * use it as an index into the edges.
 */
#include "editbox.h"

#include "codepage.h"
#include "drawing/shapes.h"
#include "windowing/clipboard.h"
#include "windowing/windowframe.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int MARGIN = 2;
// Bounds what Replace adds, counted in bytes. WM_SETTEXT and Undo don't pass through this check.
constexpr int LIMIT = 30000; // characters
constexpr UINT_PTR BLINK_TIMER = 1;
constexpr UINT BLINK_PERIOD = 530;

// What Ctrl makes of the letters.
enum ControlCharacter { SELECT_ALL = 1, COPY = 3, PASTE = 22, CUT = 24, UNDO = 26 };

// The high bit means down and makes the SHORT negative. The state is that of the message being
// handled, not of this instant.
bool IsDown(int key) { return GetKeyState(key) < 0; }

} // namespace

// Calls DefWindowProcA directly, since a WM_SETTEXT sent to the window would come back through
// Handle and overwrite the undo text. The text is stored before the caret is used because
// ScrollToCaret looks the caret up in the edges of the stored text. The parent hears last, when
// text, caret and scrolling agree.
void EditBox::SetText(const std::string& text, int caret) {
    DefWindowProcA(GetWindow(), WM_SETTEXT, 0, reinterpret_cast<LPARAM>(text.c_str()));
    selection_ = {caret, caret};
    ScrollToCaret();
    ShowCaret();
    Notify(EN_UPDATE);
    Notify(EN_CHANGE);
}

void EditBox::Replace(std::string added, Change change) {
    const std::string text = GetText();
    const int first = selection_.GetFirst(), last = selection_.GetLast();
    // The selection makes room, as it is about to go: with 29998 bytes of which 3 are selected, 5
    // may come in. Whatever is over is cut off the end.
    const int room = LIMIT - (static_cast<int>(text.size()) - (last - first));
    added.resize(std::min(added.size(), static_cast<size_t>(std::max(room, 0))));
    if (added.empty() && first == last) {
        return;
    }
    // Only the first change of a typing run saves the text. After a paste, typing "abc" saves
    // before the "a", so Undo removes all three letters at once.
    if (change == Change::Other || !isTyping_) {
        earlierText_ = text;
    }
    isTyping_ = change == Change::Typing;
    // What stays reads as before, even when the characters are gone that made the text UTF-8.
    const std::string before = CodePage::MakeReadable(text.substr(0, first), text) + added;
    SetText(before + CodePage::MakeReadable(text.substr(last), text), static_cast<int>(before.size()));
}

// Sets the selection directly, because Select would end the typing run and make each Backspace an
// undo step of its own. An empty range, as with Backspace at the start, changes nothing.
void EditBox::Erase(int first, int last, Change change) {
    selection_ = {first, last};
    Replace("", change);
}

void EditBox::Undo() {
    const std::string text = GetText();
    isTyping_ = false;
    if (text != earlierText_) {
        // The present text becomes the one to go back to, so a second Undo brings the change back.
        const std::string earlier = std::exchange(earlierText_, text);
        SetText(earlier, static_cast<int>(earlier.size()));
    }
}

void EditBox::Copy() const {
    const int first = selection_.GetFirst(), last = selection_.GetLast();
    if (first != last) {
        const std::string text = GetText();
        // The whole text goes along because the selected part alone may lack the characters that
        // decide how its bytes are read.
        SetClipboardText(CodePage::MakeReadable(text.substr(first, last - first), text));
    }
}

void EditBox::Cut() {
    // With nothing selected the clipboard and the undo text stay as they are.
    if (selection_.anchor != selection_.caret) {
        Copy();
        Replace("", Change::Other);
    }
}

void EditBox::Paste() {
    const std::string text = GetClipboardText();
    // There is only one line, so "one\r\ntwo" pastes "one". Text that starts with a line break
    // pastes nothing and leaves the selection alone.
    const std::string line = text.substr(0, text.find_first_of("\r\n"));
    if (!line.empty()) {
        Replace(line, Change::Other);
    }
}

std::vector<int> EditBox::GetEdges() const {
    const std::string text = GetText();
    // One entry more than there are bytes: the first stays 0 and the last is the width of the
    // whole text. Empty text still has one edge, so the caret at 0 can be looked up.
    std::vector<int> edges(text.size() + 1);
    const HDC dc = CreateCompatibleDC(nullptr);
    SelectObject(dc, GetFont());
    SIZE size = {0, 0};
    // With no pointer for the number that fits, the maximum width of 0 is ignored and the extents
    // of all bytes are filled in.
    GetTextExtentExPointA(dc, text.c_str(), static_cast<int>(text.size()), 0, nullptr, edges.data() + 1,
                          &size);
    DeleteDC(dc);
    return edges;
}

int EditBox::FindPosition(int x) const {
    const std::vector<int> edges = GetEdges();
    // The reverse of what Draw does: with a scroll offset of 30, x = 12 is 40 pixels into the
    // text.
    const int wanted = x - MARGIN + scroll_;
    const std::string text = GetText();
    CodePage::CharacterReader character(text);
    while (character.Next()) {
        // The middle of a character decides. If it reaches from 10 to 18, 13 gives the position
        // before it and 14 moves on to the next character.
        if (wanted < (edges[character.begin] + edges[character.end]) / 2) {
            return static_cast<int>(character.begin);
        }
    }
    return static_cast<int>(text.size());
}

// The next place between two characters.
int EditBox::FindCharacter(int position, int direction) const {
    const std::string text = GetText();
    const auto wanted = static_cast<size_t>(position);
    CodePage::CharacterReader character(text);
    while (character.Next()) {
        // With characters at bytes 0-1, 1-3 and 3-4, going right from 1 gives 3 and going left
        // from 3 gives 1. At either end of the text the position comes back unchanged.
        if (character.end > wanted || (direction < 0 && character.end == wanted)) {
            return static_cast<int>(direction < 0 ? character.begin : character.end);
        }
    }
    return position;
}

// The beginning of the word to the left, or of the next one.
int EditBox::FindWord(int position, int direction) const {
    const std::string text = GetText();
    const int end = static_cast<int>(text.size());
    // In "one two", going left from 7 gives 4 and then 0, while going right from 0 gives 4. Only
    // spaces separate words.
    if (direction < 0) {
        while (position > 0 && text[position - 1] == ' ') {
            --position;
        }
        while (position > 0 && text[position - 1] != ' ') {
            --position;
        }
    } else {
        while (position < end && text[position] != ' ') {
            ++position;
        }
        while (position < end && text[position] == ' ') {
            ++position;
        }
    }
    return position;
}

// Limits both ends to the text, so callers may pass positions beyond it. Ends the typing run: what
// is typed after the caret has moved is undone separately. Scrolling is left to MoveCaret.
void EditBox::Select(int anchor, int caret) {
    const int end = static_cast<int>(GetText().size());
    selection_ = {std::clamp(anchor, 0, end), std::clamp(caret, 0, end)};
    isTyping_ = false;
    ShowCaret();
}

void EditBox::MoveCaret(int position, bool extend) {
    Select(extend ? selection_.anchor : position, position);
    ScrollToCaret();
}

void EditBox::ScrollToCaret() {
    const std::vector<int> edges = GetEdges();
    const int width = std::max<int>(GetClient().right - 2 * MARGIN, 0);
    const int caret = edges[selection_.caret];
    // Once it has to scroll, it shows some of what lies ahead.
    if (caret < scroll_) {
        scroll_ = std::max(0, caret - width / 4);
    } else if (caret > scroll_ + width) {
        // With a width of 100, an offset of 0 and the caret at 130, the offset becomes 55, which
        // puts the caret at 75 with a quarter of the width free.
        scroll_ = caret - width + width / 4;
    }
    // Takes the offset back when the text got shorter or the field wider, so that no gap stays on
    // the right while text is hidden on the left.
    scroll_ = std::clamp(scroll_, 0, std::max(0, edges.back() - width));
    Redraw();
}

// Setting the timer again restarts its period, so the caret stays visible while one types or moves
// it. Without the focus no timer is started.
void EditBox::ShowCaret() {
    isCaretShown_ = GetFocus() == GetWindow();
    if (isCaretShown_) {
        SetTimer(GetWindow(), BLINK_TIMER, BLINK_PERIOD, nullptr);
    }
    Redraw();
}

void EditBox::OnKey(int key) {
    const bool withShift = IsDown(VK_SHIFT), withControl = IsDown(VK_CONTROL);
    const int caret = selection_.caret;
    const bool hasSelection = selection_.anchor != caret;
    switch (key) {
    case VK_LEFT:
    case VK_UP:
        // Ctrl goes by words. Otherwise an arrow without Shift drops the selection and puts the
        // caret at its near end, without a further step.
        return MoveCaret(withControl                  ? FindWord(caret, -1)
                         : hasSelection && !withShift ? selection_.GetFirst()
                                                      : FindCharacter(caret, -1),
                         withShift);
    case VK_RIGHT:
    case VK_DOWN:
        return MoveCaret(withControl                  ? FindWord(caret, 1)
                         : hasSelection && !withShift ? selection_.GetLast()
                                                      : FindCharacter(caret, 1),
                         withShift);
    case VK_HOME:
        return MoveCaret(0, withShift);
    case VK_END:
        return MoveCaret(static_cast<int>(GetText().size()), withShift);
    case VK_INSERT:
        if (withControl) {
            Copy();
        } else if (withShift) {
            Paste();
        }
        return;
    case VK_DELETE:
        if (hasSelection) {
            // Counts as a change of its own, so Undo brings back the selection without the typing
            // before it.
            return withShift ? Cut() : Replace("", Change::Other);
        }
        return Erase(caret, withControl ? FindWord(caret, 1) : FindCharacter(caret, 1), Change::Typing);
    default:
        return;
    }
}

void EditBox::OnCharacter(BYTE character) {
    if (character == COPY) {
        return Copy();
    }
    if (character == SELECT_ALL) {
        return Select(0, static_cast<int>(GetText().size()));
    }
    switch (character) {
    case CUT:
        return Cut();
    case PASTE:
        return Paste();
    case UNDO:
        return Undo();
    case VK_BACK:
        if (selection_.anchor != selection_.caret) {
            return Replace("", Change::Other);
        }
        return Erase(FindCharacter(selection_.caret, -1), selection_.caret, Change::Typing);
    default:
        // Drops the remaining control characters, such as Enter and Tab, and 0x7F, which
        // Ctrl+Backspace produces. BYTE is unsigned, so values from 0x80 up get through.
        if (character >= ' ' && character != 0x7F) {
            Replace(std::string(1, static_cast<char>(character)), Change::Typing);
        }
    }
}

void EditBox::OnPress(int x, bool isDouble) {
    if (GetFocus() != GetWindow()) {
        SetFocus(GetWindow());
    }
    const int position = FindPosition(x);
    if (isDouble) {
        // Goes to the start of the next word and back from there, so the space after the word is
        // included: a double click on the "n" of "one two" selects 0 to 4.
        const int end = FindWord(position, 1);
        Select(FindWord(end, -1), end);
        return;
    }
    MoveCaret(position, IsDown(VK_SHIFT));
    // From here WM_MOUSEMOVE extends the selection from the anchor, and the capture keeps those
    // messages coming when the pointer leaves the field.
    isDragging_ = true;
    SetCapture(GetWindow());
}

HBRUSH EditBox::AskBackground(HDC dc) const {
    return AskColours(dc, IsWindowEnabled(GetWindow()) ? WM_CTLCOLOREDIT : WM_CTLCOLORSTATIC);
}

LRESULT EditBox::Handle(UINT message, WPARAM wParam, LPARAM lParam) {
    const int x = static_cast<SHORT>(LOWORD(lParam));
    switch (message) {
    case WM_GETDLGCODE:
        return DLGC_HASSETSEL | DLGC_WANTCHARS | DLGC_WANTARROWS;
    case WM_SETTEXT:
        // Text set from outside can't be undone: the undo text equals the new one, which Undo
        // takes as nothing to do. A null pointer stands for empty text.
        earlierText_ = lParam ? reinterpret_cast<const char*>(lParam) : "";
        isTyping_ = false;
        SetText(std::string(earlierText_), 0);
        return TRUE;
    case WM_KEYDOWN:
        OnKey(static_cast<int>(wParam));
        return 0;
    case WM_CHAR:
        OnCharacter(static_cast<BYTE>(wParam));
        return 0;
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
        OnPress(x, message == WM_LBUTTONDBLCLK);
        return 0;
    case WM_MOUSEMOVE:
        if (isDragging_) {
            MoveCaret(FindPosition(x), true);
        }
        return 0;
    case WM_LBUTTONUP:
        if (isDragging_ && GetCapture() == GetWindow()) {
            // isDragging_ isn't cleared here, since releasing sends WM_CAPTURECHANGED, which does
            // it. That also covers a capture taken away by another window.
            ReleaseCapture();
        }
        return 0;
    case WM_CAPTURECHANGED:
        // lParam is the window that gets the capture. Dragging goes on only if that is this one
        // again.
        isDragging_ &= reinterpret_cast<HWND>(lParam) == GetWindow();
        return 0;
    case WM_SETFOCUS:
        ShowCaret();
        Notify(EN_SETFOCUS);
        return 0;
    case WM_KILLFOCUS:
        KillTimer(GetWindow(), BLINK_TIMER);
        isCaretShown_ = false;
        Redraw();
        Notify(EN_KILLFOCUS);
        return 0;
    case WM_TIMER:
        if (wParam == BLINK_TIMER) {
            isCaretShown_ = !isCaretShown_;
            Redraw();
        }
        return 0;
    // Another width changes how far the text may be scrolled.
    case WM_SIZE:
        ScrollToCaret();
        return 0;
    case WM_PAINT:
        // The frame goes with the colours, which may be others by now.
        DefWindowProcA(GetWindow(), WM_NCPAINT, 1, 0);
        return Control::Handle(message, wParam, lParam);
    case Windowing::WM_EDGEBRUSH:
        return reinterpret_cast<LRESULT>(AskBackground(reinterpret_cast<HDC>(wParam)));

    case EM_GETSEL:
        for (const auto& [target, position] :
             {std::pair(wParam, selection_.GetFirst()), std::pair(WPARAM(lParam), selection_.GetLast())}) {
            // The caller may pass null for either position.
            if (target) {
                *reinterpret_cast<DWORD*>(target) = static_cast<DWORD>(position);
            }
        }
        // Holds just 16 bits of each position, while the pointers receive 32.
        return MAKELPARAM(selection_.GetFirst(), selection_.GetLast());
    case EM_SETSEL: {
        // -1 stands for the end, and as the first position for no selection. Doesn't scroll.
        const int end = static_cast<int>(GetText().size());
        const int first = static_cast<int>(wParam), last = static_cast<int>(lParam);
        first < 0 ? Select(selection_.caret, selection_.caret) : Select(first, last < 0 ? end : last);
        return 0;
    }
    default:
        return Control::Handle(message, wParam, lParam);
    }
}

void EditBox::Draw(HDC dc) {
    const RECT client = GetClient();
    FillRect(dc, &client, AskBackground(dc));

    const std::string text = GetText();
    const std::vector<int> edges = GetEdges();
    const int height = GetLineHeight();
    const int top = (client.bottom - height) / 2, left = MARGIN - scroll_;
    const int first = selection_.GetFirst(), last = selection_.GetLast();
    const bool isFocused = GetFocus() == GetWindow();
    // Always the whole text: how a part of it reads may depend on the rest.
    const auto draw = [&] { TextOutA(dc, left, top, text.c_str(), static_cast<int>(text.size())); };
    const int level = SaveDC(dc);
    IntersectClipRect(dc, MARGIN, 0, client.right - MARGIN + 1, client.bottom);
    SetBkMode(dc, OPAQUE); // the parent's text background
    draw();
    // The second pass draws the same text in the highlight colours, clipped to the selection, so
    // the letters stay exactly where the first pass put them. Without the focus the selection is
    // kept but not shown.
    if (isFocused && first != last) {
        IntersectClipRect(dc, left + edges[first], 0, left + edges[last], client.bottom);
        SetBkColor(dc, GetSysColor(COLOR_HIGHLIGHT));
        SetTextColor(dc, GetSysColor(COLOR_HIGHLIGHTTEXT));
        draw();
    }
    // Takes back the clipping and the highlight colours, so that the caret below gets the text
    // colour that AskBackground had set.
    RestoreDC(dc, level);
    if (isFocused && isCaretShown_) {
        const int x = left + edges[selection_.caret];
        Shapes::Fill(dc, {x, top, x + 1, top + height}, GetTextColor(dc));
    }
}
