// From the display's events to what a person does on the desktop.
#pragma once

#include <winuser.h>

#include <SDL.h>

#include <string>

namespace ViewerInput {

// What happened in a window that lies at `corner` of the desktop. `zoom` pixels of the display make one of
// the desktop, in both directions.
void PassOn(const SDL_Event& event, POINT corner, double zoom);

// A tooltip closes while the button that was pressed on it is still held, and its display window too. SDL
// lets the button go in no window then, and takes the last place in the old window for one in the next until
// the mouse moves.
class LastPlace {
public:
    // After each event that its own window got, which lies at `corner` of the desktop.
    void Remember(const SDL_Event& event, POINT corner);
    // True for an event at the last place that names another window: what the mouse did is passed on from
    // where it really is.
    bool PassOn(const SDL_Event& event, double zoom) const;

private:
    Uint32 window_ = 0;
    SDL_Point place_ = {-1, -1};
    POINT corner_ = {0, 0};
};

// The display takes the mouse from a window that it hides in the middle of a drag, and the release with it.
// SDL then believes in a held button for ever: it says nothing of the next press either.
class HeldButtons {
public:
    // For each picture, with SDL_BUTTON masks: what SDL knows from its events, and what the display says.
    // `isHere`: the mouse is over one of the program's windows. True while the desktop has a button held.
    bool Update(Uint32 known, Uint32 held, bool isHere);

private:
    static constexpr int PASSING_PICTURES = 6; // the event may still be on its way

    Uint32 released_ = 0; // here only, SDL holds them still
    int lostPictures_ = 0;
};

bool IsPasteKey(const SDL_Event& event);

// A text of other programs; "?" for characters that the desktop doesn't know. Only the minus of a number
// stays as it was, in UTF-8: who reads values knows it.
std::string GetDesktopText(const std::string& utf8);

// The display's cursor that is closest to one of the desktop's (an IDC_ number).
SDL_SystemCursor GetSystemCursor(int number);

} // namespace ViewerInput
