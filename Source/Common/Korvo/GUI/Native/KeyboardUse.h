// Widgets with auto focus take the keyboard as soon as the mouse is at them, but not from somebody who is
// using it. On the user-interface thread.
#pragma once

namespace Korvo::GUI {

// Asked by such a widget with each move of the mouse. False while somebody types a text or holds a key: then
// only a click moves the keyboard.
bool MayTakeKeyboard();

// A key came up. Whoever was refused because of it asks again, although the mouse rests.
void OfferKeyboard();

} // namespace Korvo::GUI
