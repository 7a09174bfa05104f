/*
 * Decodes the parameters of window messages when they are asked for: the events store no values,
 * and each getter reads the native event anew. The modifiers are the exception, as they come from
 * the key state of the thread. Whoever makes an event must pick the class that fits the message,
 * because only the key event looks at the message number.
 */
#include "Korvo/GUI/Native/Win32Events.h"

namespace Korvo::GUI {

namespace {

// The words are signed, since points left of or above the main screen are negative: 0xFFF6 is -10,
// not 65526.
int GetLowWord(LPARAM value) { return static_cast<SHORT>(LOWORD(value)); }
int GetHighWord(LPARAM value) { return static_cast<SHORT>(HIWORD(value)); }

// As of the last message that the thread took.
bool IsModifierDown(int modifier) {
    // Indexed by the modifier, so the order must be that of the constants.
    const int keys[] = {VK_MENU, VK_SHIFT, VK_CONTROL};
    if (modifier < ModifierAlt || modifier > ModifierControl) return false;
    // Leaves out the lowest bit, which tells whether a key is toggled: 0xFF81 is down, 0x0001 is
    // not.
    return (GetKeyState(keys[modifier]) & 0xFF80) != 0;
}

int GetKeyCode(WPARAM virtualKey) {
    switch (virtualKey) {
    case VK_RETURN:
        return KeyReturn;
    case VK_SPACE:
        return KeySpace;
    case VK_TAB:
        return KeyTab;
    case VK_ESCAPE:
        return KeyEscape;
    case VK_SHIFT:
        return KeyShift;
    case VK_MENU:
        return KeyAlt;
    case VK_UP:
        return KeyUp;
    case VK_DOWN:
        return KeyDown;
    case VK_LEFT:
        return KeyLeft;
    case VK_RIGHT:
        return KeyRight;
    case VK_PRIOR:
        return KeyPageUp;
    case VK_NEXT:
        return KeyPageDown;
    case VK_DELETE:
        return KeyDelete;
    case VK_BACK:
        return KeyBackspace;
    default:
        return KeyOther;
    }
}

} // namespace

Core::C2DPoint CWin32PositionEvent::GetPosition() const {
    return {GetLowWord(native_.GetLParam()), GetHighWord(native_.GetLParam())};
}

Core::C2DPoint CWin32MouseEvent::GetPosition() const {
    return {GetLowWord(native_.GetLParam()), GetHighWord(native_.GetLParam())};
}

bool CWin32MouseEvent::IsKeyDown(int modifier) const { return IsModifierDown(modifier); }

bool CWin32MouseEvent::IsButtonDown(int button) const {
    // In the order of the button constants, which index it. Both extra buttons count as one.
    const WPARAM flags[] = {MK_LBUTTON, MK_RBUTTON, MK_MBUTTON, MK_XBUTTON1 | MK_XBUTTON2};
    return button >= MouseButtonLeft && button <= MouseButtonExtra && (native_.GetWParam() & flags[button]);
}

bool CWin32MouseEvent::IsAnyButtonDown() const {
    return (native_.GetWParam() & (MK_LBUTTON | MK_RBUTTON | MK_MBUTTON | MK_XBUTTON1 | MK_XBUTTON2)) != 0;
}

int CWin32MouseWheelEvent::GetWheelSteps() const {
    // The upper word is signed and the division drops the remainder: 240 gives 2, -120 gives -1
    // and 60 gives 0.
    return static_cast<SHORT>(HIWORD(native_.GetWParam())) / WHEEL_DELTA;
}

bool CWin32MouseWheelEvent::IsKeyDown(int modifier) const { return IsModifierDown(modifier); }

int CWin32KeyEvent::GetKey() const {
    // The wParam of a WM_CHAR is a character and must not be looked up as a virtual key: '%' is
    // 0x25, which is also VK_LEFT.
    return native_.GetMessageNumber() == WM_CHAR ? static_cast<int>(KeyNone)
                                                 : GetKeyCode(native_.GetWParam());
}

char CWin32KeyEvent::GetChar() const {
    return native_.GetMessageNumber() == WM_CHAR ? static_cast<char>(native_.GetWParam()) : NoChar;
}

bool CWin32KeyEvent::IsKeyDown(int modifier) const { return IsModifierDown(modifier); }

int CWin32KeyEvent::GetRepeatCount() const { return LOWORD(native_.GetLParam()); }

// This is a plain virtual key, not translated by GetKeyCode as in CWin32KeyEvent.
int CWin32HotKeyEvent::GetHotKey() const { return HIWORD(native_.GetLParam()); }

int CWin32HotKeyEvent::GetHotKeyModifiers() const { return LOWORD(native_.GetLParam()); }

Core::C2DPoint CWin32SizeEvent::GetSize() const {
    return {GetLowWord(native_.GetLParam()), GetHighWord(native_.GetLParam())};
}

bool CWin32EnableEvent::IsEnabled() const { return native_.GetWParam() == 1; }

Core::C2DRectangle CWin32OpenEvent::GetRect() const {
    // The structure belongs to the sender and is there only while the creation message is handled.
    const auto& creation = *reinterpret_cast<const CREATESTRUCTA*>(native_.GetLParam());
    return {creation.x, creation.y, creation.cx, creation.cy};
}

} // namespace Korvo::GUI
