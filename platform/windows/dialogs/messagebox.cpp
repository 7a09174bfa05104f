// Message boxes.
#include "dialoganswers.h"
#include "dialogwindow.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int MARGIN = 20;
constexpr int ICON = 32;
constexpr int WIDEST_TEXT = 420;
constexpr int NARROWEST = 240;
constexpr UINT BUTTONS_MASK = 0x0F;
constexpr UINT ICON_MASK = 0xF0;

// The order matters: the last button stands for Escape, and the first answers an IDOK that the box
// does not offer. Types without a case get a single OK.
std::vector<DialogButton> GetButtons(UINT type) {
    switch (type & BUTTONS_MASK) {
    case MB_OKCANCEL:
        return {{"OK", IDOK}, {"Cancel", IDCANCEL}};
    case MB_YESNO:
        return {{"Yes", IDYES}, {"No", IDNO}};
    case MB_YESNOCANCEL:
        return {{"Yes", IDYES}, {"No", IDNO}, {"Cancel", IDCANCEL}};
    default:
        return {{"OK", IDOK}};
    }
}

// What stands for Escape and the close box: the last button, which changes nothing.
int GetDismissal(UINT type) { return GetButtons(type).back().id; }

// A null sign means no icon; the colour is then not used.
struct Icon {
    COLORREF colour;
    const char* sign;
};

Icon GetIcon(UINT type) {
    switch (type & ICON_MASK) {
    case MB_ICONERROR:
        return {RGB(200, 45, 40), "\xD7"};
    case MB_ICONWARNING:
        return {RGB(232, 160, 0), "!"};
    case MB_ICONQUESTION:
        return {RGB(0, 103, 192), "?"};
    case MB_ICONINFORMATION:
        return {RGB(0, 103, 192), "i"};
    default:
        return {0, nullptr};
    }
}

// A disc with smooth edges on a white ground.
void DrawDisc(HDC dc, int left, int top, COLORREF colour) {
    constexpr double RADIUS = ICON / 2.0;
    for (int y = 0; y < ICON; ++y) {
        for (int x = 0; x < ICON; ++x) {
            // Distances go from pixel centre to disc centre. The cover falls from 1 to 0 across
            // one pixel at the edge: with radius 16, a distance of 16 gives 0.5, and a red of 45
            // mixes to 255 - 105 = 150.
            const double distance = std::hypot(x + 0.5 - RADIUS, y + 0.5 - RADIUS);
            const double cover = std::min(std::max(RADIUS - distance + 0.5, 0.0), 1.0);
            const auto mix = [cover](int channel) {
                return static_cast<int>(255 + (channel - 255) * cover + 0.5);
            };
            if (cover > 0) {
                SetPixel(dc, left + x, top + y,
                         RGB(mix(GetRValue(colour)), mix(GetGValue(colour)), mix(GetBValue(colour))));
            }
        }
    }
}

class MessageBoxWindow : public DialogWindow {
public:
    // GetSize and GetButtons are given the parameters because text_ and type_ do not exist yet
    // while the base is built.
    MessageBoxWindow(HWND owner, const std::string& text, const char* caption, UINT type)
        : DialogWindow(owner, caption, GetSize(text, type), GetButtons(type)), text_(text), type_(type) {}

    int GetAnswer() const { return answer_; }

protected:
    void OnCommand(int id, int) override {
        const auto buttons = GetButtons(type_);
        const bool isButton = std::any_of(buttons.begin(), buttons.end(),
                                          [id](const DialogButton& button) { return button.id == id; });
        // In a Yes/No box IDOK answers Yes and IDCANCEL answers No, so the caller gets the id of a
        // button that was offered.
        answer_ = isButton ? id : id == IDOK ? buttons[0].id : GetDismissal(type_);
        Close();
    }

    void Draw(HDC dc) override {
        const Icon icon = GetIcon(type_);
        RECT area = {MARGIN, MARGIN, MARGIN + WIDEST_TEXT, MARGIN + 10000};
        if (icon.sign) {
            DrawDisc(dc, MARGIN, MARGIN, icon.colour);
            DrawSign(dc, icon.sign);
            area.left += ICON + MARGIN * 3 / 4;
            // The right edge moves too, so the text wraps at the width that GetSize measured.
            area.right = area.left + WIDEST_TEXT;
            // One line stands beside the middle of the disc.
            area.top += std::max(0, (ICON - MeasureDialogText(text_, WIDEST_TEXT).cy) / 2);
        }
        DrawTextA(dc, text_.c_str(), -1, &area, DT_WORDBREAK | DT_EDITCONTROL | DT_NOPREFIX);
    }

    HWND GetFirstField() const override {
        const HWND first = DialogWindow::GetFirstField();
        // Counts on the second button directly following the first in z-order.
        return type_ & MB_DEFBUTTON2 ? ::GetWindow(first, GW_HWNDNEXT) : first;
    }

private:
    static SIZE GetSize(const std::string& text, UINT type) {
        const SIZE size = MeasureDialogText(text, WIDEST_TEXT);
        const int icon = GetIcon(type).sign ? ICON + MARGIN * 3 / 4 : 0;
        // A text of 100 by 13 with an icon gives max(240, 100 + 47 + 40) = 240 and max(13, 32) +
        // 40 = 72.
        return {std::max(NARROWEST, size.cx + icon + 2 * MARGIN),
                std::max(size.cy, icon ? ICON : 0) + 2 * MARGIN};
    }

    static void DrawSign(HDC dc, const char* sign) {
        LOGFONTA description = {};
        description.lfHeight = -22;
        description.lfWeight = FW_BOLD;
        description.lfQuality = ANTIALIASED_QUALITY;
        const HFONT font = CreateFontIndirectA(&description);
        const HGDIOBJ previous = SelectObject(dc, font);
        const COLORREF colour = SetTextColor(dc, RGB(255, 255, 255));
        RECT place = {MARGIN, MARGIN, MARGIN + ICON, MARGIN + ICON};
        DrawTextA(dc, sign, -1, &place, DT_CENTER | DT_VCENTER | DT_SINGLELINE);
        // Draw writes the text with the same dc next, so colour and font go back; the font must be
        // out of the dc before it is deleted.
        SetTextColor(dc, colour);
        SelectObject(dc, previous);
        DeleteObject(font);
    }

    const std::string text_;
    const UINT type_;
    // Declared after type_, which it is made from. A box that closes without a command answers as
    // for Escape.
    int answer_ = GetDismissal(type_);
};

} // namespace

int MessageBoxA(HWND owner, LPCSTR text, LPCSTR caption, UINT type) {
    const std::string shownText = text ? text : "", shownCaption = caption ? caption : "Error";
    int answer = 0;
    // An answer given beforehand stands in for the user, and no window opens. Both ways lead to
    // Record.
    if (const auto given = DialogAnswers::TakeForMessageBox()) {
        answer = *given;
    } else {
        MessageBoxWindow box(owner, shownText, shownCaption.c_str(), type);
        box.Run();
        answer = box.GetAnswer();
    }
    DialogAnswers::Record({Desktop::DialogRecord::Kind::MessageBox, owner, shownCaption, shownText, type,
                           std::to_string(answer)});
    return answer;
}
