// One window of the desktop in a window of the display. All on the viewer's thread.
#pragma once

#include "desktop.h"

#include <SDL.h>

#include <memory>
#include <string>

// How the desktop lies on the display.
struct ViewerPlace {
    int zoom = 1; // pixels of the display for one of the desktop, in both directions
    SDL_Point origin = {0, 0};
};

class ViewerWindow {
public:
    // All but the program's window belong to that one, if it is there.
    ViewerWindow(const Desktop::Layer& layer, const std::string& title, const ViewerPlace& place,
                 const ViewerWindow* program);

    // Without a frame of its own or an owner, it is the program's: it gets the display's frame, and a person
    // moves it there.
    bool IsProgram() const { return isProgram_; }
    Uint32 GetId() const { return SDL_GetWindowID(window_.get()); }
    bool IsMinimized() const; // or on another one of the person's desktops
    POINT GetCorner() const { return {layer_.place.left, layer_.place.top}; } // on the desktop
    SDL_Point GetDisplayPlace() const;
    SDL_Rect GetScreen() const; // the part of its display that windows may cover

    void Update(const Desktop::Layer& layer, const ViewerPlace& place);
    void PassOn(SDL_Event event, const ViewerPlace& place); // to the desktop

private:
    struct Destroyer {
        void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
        void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
    };
    void Draw(int zoom);

    Desktop::Layer layer_;
    const bool isProgram_;
    std::unique_ptr<SDL_Window, Destroyer> window_;
    POINT beforeDrag_ = GetCorner(); // where the window was while no button was held
    bool isExposed_ = true;          // the display lost what was there
};
