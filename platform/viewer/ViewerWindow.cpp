#include "ViewerWindow.h"

#include "codepage.h"
#include "LostDisplay.h"
#include "ViewerInput.h"

#include <SDL_syswm.h>
#include <X11/Xatom.h>

#include <algorithm>
#include <utility>

namespace {

SDL_Rect GetArea(const Desktop::Layer& layer, const ViewerPlace& place) {
    const RECT& window = layer.place;
    return {place.origin.x + place.Scale(window.left), place.origin.y + place.Scale(window.top),
            place.Scale(window.right - window.left), place.Scale(window.bottom - window.top)};
}

bool IsPassing(HWND window) { return (GetWindowLongA(window, GWL_EXSTYLE) & WS_EX_TOPMOST) != 0; }

// Menus and tooltips are nothing that the display's window manager should know of. A person finds the others
// by their owner.
Uint32 GetFlags(HWND window, bool hasOwner) {
    return SDL_WINDOW_BORDERLESS | (hasOwner ? SDL_WINDOW_SKIP_TASKBAR : 0) |
           (IsPassing(window) ? SDL_WINDOW_POPUP_MENU : 0);
}

struct XWindow {
    Display* display = nullptr; // null in tests, which have no X
    Window window = None;
    Colormap colours = None;
};

// At the end of a person's session a window may be gone before the display is. SDL would wait for it for
// ever: that ends the display, too.
XWindow FindInX(SDL_Window* window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) {
        return {};
    }
    XWindowAttributes attributes;
    if (!XGetWindowAttributes(info.info.x11.display, info.info.x11.window, &attributes)) {
        LoseDisplay();
    }
    return {info.info.x11.display, info.info.x11.window, attributes.colormap};
}

// As the window manager tells. False when it doesn't.
bool IsBelowOwner(const XWindow& dialog) {
    Window owner = None;
    if (!dialog.display || !XGetTransientForHint(dialog.display, dialog.window, &owner)) {
        return false;
    }
    constexpr long MOST = 10000;
    Atom type = None;
    int format = 0;
    unsigned long count = 0, rest = 0;
    unsigned char* list = nullptr;
    XGetWindowProperty(dialog.display, DefaultRootWindow(dialog.display),
                       XInternAtom(dialog.display, "_NET_CLIENT_LIST_STACKING", False), 0, MOST, False,
                       XA_WINDOW, &type, &format, &count, &rest, &list);
    const auto lowest = reinterpret_cast<const Window*>(list), end = lowest + count;
    const bool isBelow = std::find(std::find(lowest, end, dialog.window), end, owner) != end;
    XFree(list);
    return isBelow;
}

} // namespace

// SDL leaves each window's colours to the X server until the program ends.
void ViewerWindow::Destroyer::operator()(SDL_Window* window) const {
    const XWindow found = FindInX(window);
    SDL_DestroyWindow(window);
    if (found.display) {
        XFreeColormap(found.display, found.colours);
    }
}

bool ViewerWindow::IsProgram(HWND window) {
    return (GetWindowLongA(window, GWL_STYLE) & WS_CAPTION) != WS_CAPTION && !IsPassing(window) &&
           !GetWindow(window, GW_OWNER);
}

double ViewerPlace::FitZoom(int usual, SDL_Point screen, SDL_Point program) {
    constexpr int TITLE_BAR = 30;
    constexpr double STEP = 0.125; // it stays the same while the window grows a little
    constexpr double LEAST = 0.75;
    const double room = std::min(1.0 * screen.x / program.x, 1.0 * screen.y / (program.y + TITLE_BAR));
    return std::clamp(std::floor(room / STEP) * STEP, LEAST, 1.0 * usual);
}

ViewerWindow::ViewerWindow(const Desktop::Layer& layer, const std::string& program, const ViewerPlace& place,
                           const ViewerWindow* owner)
    : layer_(layer), isProgram_(IsProgram(layer.window)) {
    const SDL_Rect area = GetArea(layer, place);
    const Uint32 flags = isProgram_ ? 0 : GetFlags(layer.window, owner != nullptr);
    const std::string title = isProgram_ || layer.title.empty() ? program : CodePage::ToUtf8(layer.title);
    SDL_SetHint(SDL_HINT_X11_WINDOW_TYPE, isProgram_ ? "" : "_NET_WM_WINDOW_TYPE_DIALOG");
    if (layer.invisible && !isProgram_) {
        window_.reset(SDL_CreateShapedWindow(title.c_str(), area.x, area.y, area.w, area.h, flags));
    }
    if (!window_) {
        window_.reset(SDL_CreateWindow(title.c_str(), area.x, area.y, area.w, area.h, flags));
    }
    if (owner && !isProgram_) {
        SDL_SetWindowModalFor(window_.get(), owner->window_.get());
    }
    if (!isProgram_ && !IsPassing(layer.window)) {
        SDL_RaiseWindow(window_.get()); // what closes a window means the dialog
    }
}

bool ViewerWindow::AnswersFor(const ViewerWindow& other, bool isMouseInside) const {
    return GetWindow(layer_.window, GW_OWNER) == other.layer_.window && !IsPassing(layer_.window) &&
           !(isMouseInside && IsWindowEnabled(other.layer_.window));
}

bool ViewerWindow::IsMinimized() const {
    return (SDL_GetWindowFlags(window_.get()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) != 0;
}

SDL_Point ViewerWindow::GetDisplayPlace() const {
    SDL_Point place = {0, 0};
    SDL_GetWindowPosition(window_.get(), &place.x, &place.y);
    return place;
}

SDL_Rect ViewerWindow::GetScreen() const {
    SDL_Rect screen = {0, 0, 0, 0};
    SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window_.get()), &screen);
    return screen;
}

void ViewerWindow::Raise() {
    SDL_RaiseWindow(window_.get());
    raised_ = SDL_GetTicks();
}

bool ViewerWindow::StaysBelow() {
    constexpr Uint32 ANSWER_TIME = 200; // milliseconds
    if (!raised_ || SDL_GetTicks() - *raised_ < ANSWER_TIME) {
        return false;
    }
    raised_.reset();
    return IsBelowOwner(FindInX(window_.get()));
}

void ViewerWindow::Update(const Desktop::Layer& layer, const ViewerPlace& place) {
    FindInX(window_.get()); // or the display is gone
    const RECT& window = layer.place;
    if (layer.picture->width != window.right - window.left ||
        layer.picture->height != window.bottom - window.top) {
        return; // it has just got another size: what is shown stays until the picture has it too
    }
    const Desktop::Layer before = std::exchange(layer_, layer);
    const SDL_Rect area = GetArea(layer, place);
    int width = 0, height = 0;
    SDL_GetWindowSize(window_.get(), &width, &height);
    if (width != area.w || height != area.h) {
        SDL_SetWindowSize(window_.get(), area.w, area.h);
        isExposed_ = true;
    }
    const bool isMoved = before.place.left != layer.place.left || before.place.top != layer.place.top;
    if (isMoved && !isProgram_) {
        SDL_SetWindowPosition(window_.get(), area.x, area.y);
    }
    if (before.alpha != layer.alpha || isExposed_) {
        SDL_SetWindowOpacity(window_.get(), layer.alpha / 255.0f);
    }
    if (std::exchange(isExposed_, false) || before.picture != layer.picture) {
        Draw(place);
    }
}

void ViewerWindow::PassOn(SDL_Event event, const ViewerPlace& place) {
    const POINT corner = GetCorner();
    isExposed_ |= event.type == SDL_WINDOWEVENT;
    if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_CLOSE) {
        PostMessageA(layer_.window, WM_CLOSE, 0, 0); // as by its close box
    }
    if (event.type == SDL_MOUSEBUTTONDOWN || (event.type == SDL_MOUSEMOTION && !event.motion.state)) {
        beforeDrag_ = corner;
    }
    // A window that is dragged moves under the pointer, so that places in it are out of date.
    if (corner.x != beforeDrag_.x || corner.y != beforeDrag_.y) {
        const SDL_Rect area = GetArea(layer_, place);
        int x = 0, y = 0;
        SDL_GetGlobalMouseState(&x, &y);
        if (event.type == SDL_MOUSEMOTION && event.motion.state) {
            event.motion.x = x - area.x;
            event.motion.y = y - area.y;
        } else if (event.type == SDL_MOUSEBUTTONUP) {
            event.button.x = x - area.x;
            event.button.y = y - area.y;
        }
    }
    ViewerInput::PassOn(event, corner, place.zoom);
}

void ViewerWindow::Draw(const ViewerPlace& place) {
    // SDL only reads it.
    const auto pixels = const_cast<uint32_t*>(layer_.picture->pixels.data());
    const int width = layer_.picture->width, height = layer_.picture->height;
    const std::unique_ptr<SDL_Surface, Destroyer> picture(
        SDL_CreateRGBSurfaceWithFormatFrom(pixels, width, height, 32, width * 4, SDL_PIXELFORMAT_RGB888));
    SDL_Surface* const target = SDL_GetWindowSurface(window_.get());
    if (!picture || !target) {
        return;
    }
    SDL_Rect area = {0, 0, place.Scale(width), place.Scale(height)};
    // Between two pixels there may be another colour, but none beside what is invisible.
    const bool isSharp = place.zoom == std::floor(place.zoom) || layer_.invisible;
    if (isSharp || SDL_SoftStretchLinear(picture.get(), nullptr, target, &area) != 0) {
        SDL_BlitScaled(picture.get(), nullptr, target, &area);
    }
    if (layer_.invisible && SDL_IsShapedWindow(window_.get())) {
        SDL_WindowShapeMode mode = {};
        mode.mode = ShapeModeColorKey;
        const uint32_t key = *layer_.invisible;
        mode.parameters.colorKey = {static_cast<Uint8>(key >> 16), static_cast<Uint8>(key >> 8),
                                    static_cast<Uint8>(key), 255};
        SDL_SetWindowShape(window_.get(), target, &mode);
    }
    SDL_UpdateWindowSurface(window_.get());
}
