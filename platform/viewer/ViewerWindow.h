// One window of the desktop in a window of the display. All on the viewer's thread.
#pragma once

#include "desktop.h"

#include <SDL.h>

#include <cmath>
#include <memory>
#include <optional>
#include <string>

// How the desktop lies on the display.
struct ViewerPlace {
    double zoom = 1; // pixels of the display for one of the desktop, in both directions
    SDL_Point origin = {0, 0};

    int Scale(int length) const { return static_cast<int>(std::lround(length * zoom)); } // to the display
    // Small displays may be dense, and skins large: the program's window gets less than the usual zoom if it
    // fits only then, but never so little that nobody can read it.
    static double FitZoom(int usual, SDL_Point screen, SDL_Point program);
};

class ViewerWindow {
public:
    // `program` is the title of the program's window and of those that have none. The `owner`, if there is
    // one, lies beneath.
    ViewerWindow(const Desktop::Layer& layer, const std::string& program, const ViewerPlace& place,
                 const ViewerWindow* owner);

    // Without a frame of its own or an owner, it is the program's: it gets the display's frame, and a person
    // moves it there.
    static bool IsProgram(HWND window);
    bool IsProgram() const { return isProgram_; }
    Uint32 GetId() const { return SDL_GetWindowID(window_.get()); }
    bool IsMinimized() const; // or on another one of the person's desktops
    POINT GetCorner() const { return {layer_.place.left, layer_.place.top}; } // on the desktop
    SDL_Point GetDisplayPlace() const;
    SDL_Rect GetScreen() const; // the part of its display that windows may cover
    // A dialog of the other one, to which a person turns. A click into that one means itself, unless it waits
    // for the dialog; a click on its title bar doesn't.
    bool AnswersFor(const ViewerWindow& other, bool isMouseInside) const;
    void Raise(); // with the keyboard, if the display lets it go
    // Whether the display has left it below its owner all the same. Some displays (Sway) put only new windows
    // on top.
    bool StaysBelow();

    void Update(const Desktop::Layer& layer, const ViewerPlace& place);
    void PassOn(SDL_Event event, const ViewerPlace& place); // to the desktop

private:
    struct Destroyer {
        void operator()(SDL_Window* window) const;
        void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
    };
    void Draw(const ViewerPlace& place);

    Desktop::Layer layer_;
    const bool isProgram_;
    std::unique_ptr<SDL_Window, Destroyer> window_;
    POINT beforeDrag_ = GetCorner(); // where the window was while no button was held
    bool isExposed_ = true;          // the display lost what was there
    std::optional<Uint32> raised_;   // when, until it is known what came of it
};
