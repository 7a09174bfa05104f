// Widgets with auto focus take the keyboard as soon as the mouse is at them, but not from somebody who is
// using it. On the user-interface thread.
#pragma once

#include <windows.h>

namespace Korvo::GUI {

// False while somebody types a text or holds a key: then only a click moves the keyboard.
bool MayTakeKeyboard();

// Whether no other control than the given window has it, as when somebody has come back from a dialog or from
// another program.
bool IsKeyboardFree(HWND window);

// A key came up. Whoever was refused because of it asks again, although the mouse rests.
void OfferKeyboard();

} // namespace Korvo::GUI
