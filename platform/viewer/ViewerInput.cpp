#include "ViewerInput.h"

#include "codepage.h"
#include "desktop.h"

#include <cmath>
#include <cstring>
#include <optional>
#include <string>
#include <utility>

namespace {

// Keys that type a sign have a number by their place, whatever the keyboard's language has there.
int GetSignKey(SDL_Scancode place) {
    switch (place) {
    case SDL_SCANCODE_SEMICOLON:
        return 0xBA;
    case SDL_SCANCODE_EQUALS:
        return 0xBB;
    case SDL_SCANCODE_COMMA:
        return 0xBC;
    case SDL_SCANCODE_MINUS:
        return 0xBD;
    case SDL_SCANCODE_PERIOD:
        return 0xBE;
    case SDL_SCANCODE_SLASH:
        return 0xBF;
    case SDL_SCANCODE_GRAVE:
        return 0xC0;
    case SDL_SCANCODE_LEFTBRACKET:
        return 0xDB;
    case SDL_SCANCODE_BACKSLASH:
    case SDL_SCANCODE_NONUSHASH:
        return 0xDC;
    case SDL_SCANCODE_RIGHTBRACKET:
        return 0xDD;
    case SDL_SCANCODE_APOSTROPHE:
        return 0xDE;
    case SDL_SCANCODE_NONUSBACKSLASH:
        return 0xE2;
    default:
        return 0;
    }
}

int GetVirtualKey(const SDL_Keysym& pressed) {
    const SDL_Keycode key = pressed.sym;
    if ((key >= SDLK_a && key <= SDLK_z) || (key >= SDLK_0 && key <= SDLK_9)) {
        return key >= SDLK_a ? key - SDLK_a + 'A' : key;
    }
    if (key >= SDLK_F1 && key <= SDLK_F12) {
        return VK_F1 + (key - SDLK_F1);
    }
    if (key >= SDLK_KP_1 && key <= SDLK_KP_PERIOD) { // 1 to 9, 0 and the point
        constexpr int NUMBERS[] = {0x61, 0x62, 0x63, 0x64, 0x65, 0x66, 0x67, 0x68, 0x69, 0x60, 0x6E};
        constexpr int ARROWS[] = {VK_END,  VK_DOWN, VK_NEXT,  VK_LEFT,   0x0C,     VK_RIGHT,
                                  VK_HOME, VK_UP,   VK_PRIOR, VK_INSERT, VK_DELETE};
        const bool isNumber = !(pressed.mod & KMOD_NUM) != !(pressed.mod & KMOD_SHIFT);
        return (isNumber ? NUMBERS : ARROWS)[key - SDLK_KP_1];
    }
    switch (key) {
    case SDLK_PLUS:
        return 0xBB;
    case SDLK_MINUS:
        return 0xBD;
    case SDLK_COMMA:
        return 0xBC;
    case SDLK_PERIOD:
        return 0xBE;
    case SDLK_KP_MULTIPLY:
        return 0x6A;
    case SDLK_KP_PLUS:
        return 0x6B;
    case SDLK_KP_MINUS:
        return 0x6D;
    case SDLK_KP_COMMA:
        return 0x6E;
    case SDLK_KP_DIVIDE:
        return 0x6F;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return VK_RETURN;
    case SDLK_SPACE:
        return VK_SPACE;
    case SDLK_TAB:
        return VK_TAB;
    case SDLK_ESCAPE:
        return VK_ESCAPE;
    case SDLK_BACKSPACE:
        return VK_BACK;
    case SDLK_DELETE:
        return VK_DELETE;
    case SDLK_INSERT:
        return VK_INSERT;
    case SDLK_HOME:
        return VK_HOME;
    case SDLK_END:
        return VK_END;
    case SDLK_PAGEUP:
        return VK_PRIOR;
    case SDLK_PAGEDOWN:
        return VK_NEXT;
    case SDLK_LEFT:
        return VK_LEFT;
    case SDLK_RIGHT:
        return VK_RIGHT;
    case SDLK_UP:
        return VK_UP;
    case SDLK_DOWN:
        return VK_DOWN;
    case SDLK_LSHIFT:
        return VK_LSHIFT;
    case SDLK_RSHIFT:
        return VK_RSHIFT;
    case SDLK_LCTRL:
        return VK_LCONTROL;
    case SDLK_RCTRL:
        return VK_RCONTROL;
    case SDLK_LALT:
        return VK_LMENU;
    default:
        return GetSignKey(pressed.scancode);
    }
}

// What went down at each place of the keyboard. It comes up as the same key, although Num Lock, Shift or the
// language may have changed.
int pressedKeys[SDL_NUM_SCANCODES] = {};

// Drags go on outside the window, also to the left of it.
void MoveMouse(int x, int y, POINT corner, double zoom) {
    const auto divide = [zoom](int place) { return static_cast<int>(std::floor(place / zoom)); };
    Desktop::MoveMouse(corner.x + divide(x), corner.y + divide(y));
}

constexpr char MINUS[] = "\u2212"; // the one of well-set texts

// Nothing for characters that the desktop doesn't know, but a number never loses its minus.
std::string GetText(const SDL_Event& event) {
    return CodePage::FromUtf8(event.text.text).value_or(std::strcmp(event.text.text, MINUS) == 0 ? "-" : "");
}

// What a key types comes as an event of its own, right after the key's. Together they are one key on the
// desktop.
std::string TakeTextOfKey() {
    SDL_Event next;
    SDL_PumpEvents();
    if (SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) != 1 ||
        next.type != SDL_TEXTINPUT) {
        return "";
    }
    SDL_PeepEvents(&next, 1, SDL_GETEVENT, SDL_TEXTINPUT, SDL_TEXTINPUT);
    return GetText(next);
}

std::optional<SDL_Point> GetPlace(const SDL_Event& event) {
    switch (event.type) {
    case SDL_MOUSEMOTION:
        return SDL_Point{event.motion.x, event.motion.y};
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        return SDL_Point{event.button.x, event.button.y};
    case SDL_MOUSEWHEEL:
        return SDL_Point{event.wheel.mouseX, event.wheel.mouseY};
    default:
        return std::nullopt;
    }
}

void PassButton(const SDL_MouseButtonEvent& event, POINT corner, double zoom) {
    const Desktop::Button button = event.button == SDL_BUTTON_RIGHT    ? Desktop::Button::Right
                                   : event.button == SDL_BUTTON_MIDDLE ? Desktop::Button::Middle
                                                                       : Desktop::Button::Left;
    if (event.button > SDL_BUTTON_RIGHT) {
        return;
    }
    MoveMouse(event.x, event.y, corner, zoom);
    if (event.type == SDL_MOUSEBUTTONDOWN) {
        Desktop::PressButton(button);
    } else {
        Desktop::ReleaseButton(button);
    }
}

} // namespace

void ViewerInput::PassOn(const SDL_Event& event, POINT corner, double zoom) {
    switch (event.type) {
    case SDL_MOUSEMOTION:
        MoveMouse(event.motion.x, event.motion.y, corner, zoom);
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        // A drag goes on when the pointer leaves the viewer.
        SDL_CaptureMouse(SDL_GetMouseState(nullptr, nullptr) ? SDL_TRUE : SDL_FALSE);
        PassButton(event.button, corner, zoom);
        break;
    case SDL_MOUSEWHEEL:
        // Nobody may have moved the mouse yet.
        MoveMouse(event.wheel.mouseX, event.wheel.mouseY, corner, zoom);
        Desktop::TurnWheel(event.wheel.y * WHEEL_DELTA);
        break;
    case SDL_KEYDOWN: {
        int& key = pressedKeys[event.key.keysym.scancode];
        key = event.key.repeat ? key : GetVirtualKey(event.key.keysym);
        const std::string text = TakeTextOfKey();
        if (key || !text.empty()) {
            Desktop::PressKey(key, text.empty() ? 0 : text[0]);
        }
        break;
    }
    case SDL_KEYUP:
        if (const int key = pressedKeys[event.key.keysym.scancode]) {
            Desktop::ReleaseKey(key);
        }
        break;
    case SDL_TEXTINPUT:
        Desktop::Type(GetText(event).c_str());
        break;
    default:
        break;
    }
}

void ViewerInput::LastPlace::Remember(const SDL_Event& event, POINT corner) {
    if (const std::optional<SDL_Point> place = GetPlace(event)) {
        window_ = event.window.windowID;
        place_ = *place;
        corner_ = corner;
    }
}

bool ViewerInput::LastPlace::PassOn(const SDL_Event& event, double zoom) const {
    const std::optional<SDL_Point> place = GetPlace(event);
    if (!place || event.window.windowID == window_ || place->x != place_.x || place->y != place_.y) {
        return false;
    }
    if (event.type != SDL_MOUSEMOTION) {
        ViewerInput::PassOn(event, corner_, zoom);
    }
    return true;
}

bool ViewerInput::HeldButtons::Update(Uint32 known, Uint32 held, bool isHere) {
    const auto pass = [](Uint32 buttons, void (*act)(Desktop::Button)) {
        constexpr std::pair<Uint32, Desktop::Button> BUTTONS[] = {
            {SDL_BUTTON_LMASK, Desktop::Button::Left},
            {SDL_BUTTON_RMASK, Desktop::Button::Right},
            {SDL_BUTTON_MMASK, Desktop::Button::Middle}};
        for (const auto& [mask, button] : BUTTONS) {
            if (buttons & mask) {
                act(button);
            }
        }
        if (buttons) {
            SDL_CaptureMouse(act == Desktop::PressButton ? SDL_TRUE : SDL_FALSE);
        }
    };
    released_ &= known;
    const Uint32 pressed = isHere ? released_ & held : 0;
    released_ &= ~pressed;
    pass(pressed, Desktop::PressButton);
    const Uint32 lost = known & ~held & ~released_;
    lostPictures_ = lost ? lostPictures_ + 1 : 0;
    if (lostPictures_ > PASSING_PICTURES) {
        released_ |= lost;
        pass(lost, Desktop::ReleaseButton);
    }
    return (known & ~released_) != 0;
}

bool ViewerInput::IsPasteKey(const SDL_Event& event) {
    const SDL_Keysym& key = event.key.keysym;
    return event.type == SDL_KEYDOWN &&
           ((key.sym == SDLK_v && key.mod & KMOD_CTRL) || (key.sym == SDLK_INSERT && key.mod & KMOD_SHIFT));
}

std::string ViewerInput::GetDesktopText(const std::string& utf8) {
    std::string text;
    for (size_t start = 0, end = 0; start < utf8.size(); start = end) {
        do {
            ++end;
        } while (end < utf8.size() && (utf8[end] & 0xC0) == 0x80);
        const std::string character = utf8.substr(start, end - start);
        text += CodePage::FromUtf8(character).value_or(character == MINUS ? character : "?");
    }
    return text;
}

SDL_SystemCursor ViewerInput::GetSystemCursor(int number) {
    switch (number) {
    case 32513:
        return SDL_SYSTEM_CURSOR_IBEAM;
    case 32514:
        return SDL_SYSTEM_CURSOR_WAIT;
    case 32515:
        return SDL_SYSTEM_CURSOR_CROSSHAIR;
    case 32642:
        return SDL_SYSTEM_CURSOR_SIZENWSE;
    case 32643:
        return SDL_SYSTEM_CURSOR_SIZENESW;
    case 32644:
        return SDL_SYSTEM_CURSOR_SIZEWE;
    case 32645:
        return SDL_SYSTEM_CURSOR_SIZENS;
    case 32646:
        return SDL_SYSTEM_CURSOR_SIZEALL;
    case 32648:
        return SDL_SYSTEM_CURSOR_NO;
    case 32649:
        return SDL_SYSTEM_CURSOR_HAND;
    case 32650:
        return SDL_SYSTEM_CURSOR_WAITARROW;
    default:
        return SDL_SYSTEM_CURSOR_ARROW;
    }
}
