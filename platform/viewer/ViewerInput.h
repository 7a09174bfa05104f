// From the display's events to what a person does on the desktop.
#pragma once

#include <SDL.h>

namespace ViewerInput {

void PassOn(const SDL_Event& event);

// The display's cursor that is closest to one of the desktop's (an IDC_ number).
SDL_SystemCursor GetSystemCursor(int number);

} // namespace ViewerInput
