// Widgets with auto focus take the keyboard as soon as the mouse is at them, but not from somebody who is
// using it. On the user-interface thread.
#pragma once

namespace Korvo::GUI {

// Somebody types a text or holds a key: now only a click moves the keyboard.
bool IsKeyboardInUse();

} // namespace Korvo::GUI
