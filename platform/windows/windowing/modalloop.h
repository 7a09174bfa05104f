// Loops that take the thread's messages while something waits for a person: a drag, a menu, a dialog.
#pragma once

#include "winuser.h"

#include <functional>

// Captures the mouse for the window and runs until the capture is gone. `take` sees each message first and
// says whether it dealt with it; it ends the loop with ReleaseCapture. When nobody attends the desktop, the
// loop also ends as soon as no message waits.
void RunWhileCaptured(HWND window, const std::function<bool(const MSG& message)>& take);

// Shows a dialog and runs until its window is gone. Tab goes from field to field; Return and Escape are sent
// to the dialog as WM_COMMAND with IDOK and IDCANCEL. When nobody attends the desktop, the dialog gets the
// latter as soon as no message waits; and so it does when the window is gone that asks by it, which may be a
// child (null for none).
void RunDialog(HWND dialog, HWND user);

// To be called when a window has gone.
void CancelDialogsWithoutUser();
