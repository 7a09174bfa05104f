/*
 * Puts named controls on a frame window, drives them with pointer and keyboard input through
 * Desktop, and gathers the notifications they send back as text. Notes pile up over several
 * actions until TakeNotes empties them. The input helpers settle before they return, so a test can
 * read notes, text or pixels straight after. HandleFrame writes each note while the control is
 * still waiting for its answer, and onNotify runs at that same moment.
 */
#include "controltesting.h"

#include "clock.h"

#include <commctrl.h>

namespace {

// Keyed by class as well as code because each class numbers its codes separately: 1 is
// CBN_SELCHANGE from a combo box but BN_PAINT from a button.
const std::map<std::pair<std::string, int>, std::string> NOTIFICATIONS = {
    {{"Button", BN_CLICKED}, "CLICKED"},
    {{"Edit", EN_SETFOCUS}, "SETFOCUS"},
    {{"Edit", EN_KILLFOCUS}, "KILLFOCUS"},
    {{"Edit", EN_CHANGE}, "CHANGE"},
    {{"Edit", EN_UPDATE}, "UPDATE"},
    {{"ComboBox", CBN_SELCHANGE}, "SELCHANGE"},
    {{"ComboBox", CBN_SETFOCUS}, "SETFOCUS"},
    {{"ComboBox", CBN_KILLFOCUS}, "KILLFOCUS"},
    {{"ComboBox", CBN_DROPDOWN}, "DROPDOWN"},
    {{"ComboBox", CBN_CLOSEUP}, "CLOSEUP"},
    {{"ComboBox", CBN_SELENDOK}, "SELENDOK"},
    {{"ComboBox", CBN_SELENDCANCEL}, "SELENDCANCEL"},
    {{WC_TABCONTROLA, TCN_SELCHANGING}, "SELCHANGING"},
    {{WC_TABCONTROLA, TCN_SELCHANGE}, "SELCHANGE"},
};

std::string GetClass(HWND window) {
    char name[64] = "";
    GetClassNameA(window, name, sizeof(name));
    return name;
}

POINT ToScreen(HWND control, int x, int y) {
    POINT point = {x, y};
    ClientToScreen(control, &point);
    return point;
}

} // namespace

ControlTest::ControlTest() {
    Clock::Freeze();
    frame = tested.Create("frame", POPUP | WS_CLIPCHILDREN, {100, 100, 500, 400});
    // Set after Create, so the frame's creation messages get the default processing. When
    // onMessage returns true, HandleFrame is skipped: nothing is noted and onNotify doesn't run.
    tested.handle = [this](HWND window, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result) {
        return (onMessage && onMessage(window, message, wParam, lParam, result)) ||
               HandleFrame(window, message, wParam, lParam, result);
    };
    SetFocus(frame);
    Settle();
}

ControlTest::~ControlTest() {
    // Must come before the members go: names_ and notes_ are destroyed ahead of `tested`, and
    // HandleFrame still uses them if a control notifies while it is being destroyed.
    DestroyWindow(frame);
    Desktop::MoveMouse(-1, -1);
    Settle();
    Clock::Resume();
}

// What the test's own functions refer to is gone by now, but the windows aren't.
void ControlTest::TearDown() {
    onMessage = nullptr;
    onNotify = nullptr;
}

bool ControlTest::HandleFrame(HWND window, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result) {
    if (message == WM_ERASEBKGND) {
        RECT client = {};
        GetClientRect(window, &client);
        // The window class has no background brush, so the default processing would fill nothing.
        // For this message wParam is the device context.
        FillRect(reinterpret_cast<HDC>(wParam), &client, GetSysColorBrush(COLOR_BTNFACE));
        result = TRUE;
        return true;
    }
    // A WM_COMMAND from a menu or an accelerator has no control handle in lParam and goes on to
    // the default processing.
    if ((message != WM_COMMAND && message != WM_NOTIFY) || !lParam) {
        return false;
    }
    const bool isCommand = message == WM_COMMAND;
    const auto header = reinterpret_cast<const NMHDR*>(lParam);
    const HWND control = isCommand ? reinterpret_cast<HWND>(lParam) : header->hwndFrom;
    // Tab control codes are negative numbers in an unsigned field; as int they match the keys of
    // NOTIFICATIONS.
    const int code = isCommand ? HIWORD(wParam) : header->code;
    const auto name = NOTIFICATIONS.find({GetClass(control), code});
    // For a button named "ok", code 0 adds "ok:CLICKED" and the unlisted code 6 adds "ok:6". Until
    // Add has stored the name, an entry starts with its colon.
    notes_ += (notes_.empty() ? "" : " ") + names_[control] + ":" +
              (name == NOTIFICATIONS.end() ? std::to_string(code) : name->second);
    if (onNotify) {
        onNotify(control, code);
    }
    // The result stays 0, which lets a tab control go ahead after TCN_SELCHANGING.
    return true;
}

HWND ControlTest::Add(const char* name, const char* className, const char* text, DWORD style,
                      const RECT& place, DWORD extendedStyle) {
    const HWND control =
        CreateWindowExA(extendedStyle, className, text, CHILD | style, place.left, place.top,
                        place.right - place.left, place.bottom - place.top, frame, nullptr, nullptr, nullptr);
    names_[control] = name;
    Settle();
    return control;
}

std::string ControlTest::TakeNotes() { return std::exchange(notes_, ""); }

void ControlTest::MoveTo(HWND control, int x, int y) {
    const POINT point = ToScreen(control, x, y);
    Desktop::MoveMouse(point.x, point.y);
    Settle();
}

void ControlTest::Click(HWND control, int x, int y) {
    const POINT point = ToScreen(control, x, y);
    Desktop::Click(point.x, point.y);
    Settle();
}

void ControlTest::Drag(HWND control, POINT from, POINT to) {
    // Both ends are converted before any input, so a control that moves during the drag doesn't
    // shift the end point.
    const POINT first = ToScreen(control, from.x, from.y), last = ToScreen(control, to.x, to.y);
    Desktop::MoveMouse(first.x, first.y);
    Desktop::PressButton(Desktop::Button::Left);
    Desktop::MoveMouse(last.x, last.y);
    Desktop::ReleaseButton(Desktop::Button::Left);
    Settle();
}

void ControlTest::Press(const std::vector<int>& keys) {
    std::vector<int> held;
    for (const int key : keys) {
        Desktop::PressKey(key);
        // Modifiers stay down until the next ordinary key is released: {VK_SHIFT, VK_TAB, VK_TAB}
        // gives Shift+Tab and then a plain Tab. End the list with an ordinary key.
        if (key == VK_SHIFT || key == VK_CONTROL || key == VK_MENU) {
            held.push_back(key);
            continue;
        }
        Desktop::ReleaseKey(key);
        for (const int modifier : held) {
            Desktop::ReleaseKey(modifier);
        }
        held.clear();
    }
    Settle();
}

void ControlTest::Type(const char* text) {
    Desktop::Type(text);
    Settle();
}

std::string ControlTest::GetText(HWND control) {
    char text[256] = "";
    GetWindowTextA(control, text, sizeof(text));
    return text;
}

COLORREF ControlTest::GetColour(HWND control, int x, int y) {
    const POINT point = ToScreen(control, x, y);
    return GetColour(Desktop::GetScreen(), point.x, point.y);
}

COLORREF ControlTest::GetColour(const Picture& picture, int x, int y) {
    const uint32_t pixel = picture.pixels.at(static_cast<size_t>(y) * picture.width + x);
    // The picture has red in the high byte, COLORREF in the low one: 0xFF8000 becomes RGB(255,
    // 128, 0), which is 0x0080FF.
    return RGB(pixel >> 16 & 0xFF, pixel >> 8 & 0xFF, pixel & 0xFF);
}
