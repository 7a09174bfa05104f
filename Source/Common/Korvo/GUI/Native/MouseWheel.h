// The wheel belongs to what lies under the mouse, while the system sends it to the window with the focus. On
// the user-interface thread.
#pragma once

#include "Korvo/GUI/IEvent.h"

namespace Korvo::GUI {

// Hands a wheel message to the window under the mouse, which passes it on to its parents if it has no use for
// it. False for the message on that way, and while somebody holds the mouse: then it is for who has got it.
bool RouteWheel(INativeEvent& event);

// Notches that follow each other without a pause, while the mouse rests, are one series. This is its number
// while a notch is handled, and else 0.
int GetWheelSeries();
// The rest of the series is for this window, whatever it scrolls under the mouse.
void KeepWheelSeries(HWND window);

} // namespace Korvo::GUI
