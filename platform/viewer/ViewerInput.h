// From the display's events to what a person does on the desktop.
#pragma once

#include <winuser.h>

#include <SDL.h>

#include <string>

namespace ViewerInput {

// What happened in a window that lies at `corner` of the desktop. `zoom` pixels of the display make one of
// the desktop, in both directions.
void PassOn(const SDL_Event& event, POINT corner, int zoom);

bool IsPasteKey(const SDL_Event& event);

// A text of other programs; "?" for characters that the desktop doesn't know.
std::string GetDesktopText(const std::string& utf8);

// The display's cursor that is closest to one of the desktop's (an IDC_ number).
SDL_SystemCursor GetSystemCursor(int number);

} // namespace ViewerInput
