#include "Korvo/GUI/Native/KeyboardUse.h"

namespace Korvo::GUI {

namespace {

bool isWanted = false; // by a widget that was refused for a held key

// One that repeats what it does. Shift and its like do nothing alone, and Return and Escape end something.
bool IsKeyHeld() {
    for (int key = VK_SPACE; key <= 0xFE; ++key) {
        const bool isModifier = key >= VK_LSHIFT && key <= VK_RMENU;
        if (!isModifier && GetKeyState(key) < 0) return true;
    }
    return false;
}

// The host's own texts answer, too.
bool IsTyping() {
    const HWND focus = GetFocus();
    return focus && SendMessageA(focus, WM_GETDLGCODE, 0, 0) & DLGC_HASSETSEL;
}

} // namespace

bool MayTakeKeyboard() {
    if (IsTyping()) return false;
    isWanted = IsKeyHeld();
    return !isWanted;
}

bool IsKeyboardFree(HWND window) {
    const HWND focus = GetFocus();
    if (!focus || focus == window) return true;
    constexpr LONG Control = WS_CHILD | WS_TABSTOP; // the others around the window only hold it
    return IsChild(focus, window) && (GetWindowLongA(focus, GWL_STYLE) & Control) != Control;
}

void OfferKeyboard() {
    if (!isWanted || IsKeyHeld()) return;
    isWanted = false;
    POINT place = {};
    GetCursorPos(&place);
    SetCursorPos(place.x, place.y); // is a move for the window there
}

} // namespace Korvo::GUI
