#include "Viewer.h"

#include "desktop.h"
#include "LostDisplay.h"
#include "ViewerClipboard.h"
#include "ViewerInput.h"
#include "ViewerWindow.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <future>
#include <iterator>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>

namespace {

constexpr int FRAME_TIME = 16;              // milliseconds
constexpr int LOOK_TIME = 2;                // between two looks for events meanwhile
constexpr std::chrono::seconds PATIENCE(1); // with a display that doesn't answer

template <class T, void (*destroy)(T*)>
struct Destroyer {
    void operator()(T* object) const { destroy(object); }
};
using Surface = std::unique_ptr<SDL_Surface, Destroyer<SDL_Surface, SDL_FreeSurface>>;
using Cursor = std::unique_ptr<SDL_Cursor, Destroyer<SDL_Cursor, SDL_FreeCursor>>;

// On dense displays each pixel of the desktop takes a square of them.
int FindUsualZoom() {
    constexpr float USUAL_DENSITY = 95.5f; // 96, but displays tell their size in whole millimetres
    float density = 0;
    const bool isKnown = SDL_GetDisplayDPI(0, &density, nullptr, nullptr) == 0;
    return isKnown ? std::clamp(static_cast<int>(density / USUAL_DENSITY), 1, 4) : 1;
}

bool IsEmpty(const RECT& place) { return place.right <= place.left || place.bottom <= place.top; }

// The windows of the desktop on the display.
class Screen {
public:
    // Before the program has a window it may have something to say, which lies in the middle of the display.
    explicit Screen(const std::string& title) : title_(title) {
        place_.zoom = usualZoom_;
        SDL_Rect screen = {0, 0, 0, 0};
        if (SDL_GetDisplayUsableBounds(0, &screen) == 0) {
            place_.origin = {screen.x, screen.y};
            SetScreen(screen);
        }
    }

    const ViewerPlace& GetPlace() const { return place_; }
    ViewerWindow* Find(Uint32 id) const {
        const auto window = std::find_if(windows_.begin(), windows_.end(),
                                         [id](const auto& entry) { return entry.second->GetId() == id; });
        return window == windows_.end() ? nullptr : window->second.get();
    }

    // True when the program's window has moved on the display.
    bool Update() {
        const POINT before = wanted_;
        const std::vector<Desktop::Layer> layers = Desktop::GetLayers();
        for (auto window = windows_.begin(); window != windows_.end();) {
            const bool isThere = std::any_of(layers.begin(), layers.end(), [&](const Desktop::Layer& layer) {
                return layer.window == window->first;
            });
            window = isThere && !window->second->StaysBelow() ? std::next(window) : windows_.erase(window);
        }
        // The lowest first: each new one comes to lie on top.
        std::for_each(layers.rbegin(), layers.rend(), [this](const Desktop::Layer& layer) { Show(layer); });
        return wanted_.x != before.x || wanted_.y != before.y;
    }

    // The topmost of the dialogs that answer for the window, or the window itself.
    ViewerWindow& FindAnswering(ViewerWindow& window) const {
        const bool isMouseInside = Find(SDL_GetWindowID(SDL_GetMouseFocus())) == &window;
        const auto dialog = std::find_if(windows_.begin(), windows_.end(), [&](const auto& entry) {
            return entry.second->AnswersFor(window, isMouseInside);
        });
        return dialog == windows_.end() ? window : FindAnswering(*dialog->second);
    }

private:
    void Show(const Desktop::Layer& layer) {
        if (IsEmpty(layer.place)) {
            return;
        }
        const HWND user = GetWindow(layer.window, GW_OWNER);
        RECT place = {0, 0, 0, 0};
        if (IsWindowVisible(user) && GetWindowRect(user, &place) && !IsEmpty(place) &&
            !windows_.count(user)) {
            return; // it comes to lie on its owner, which has no picture yet
        }
        if (ViewerWindow::IsProgram(layer.window)) {
            FitZoom(layer.place);
        }
        const ViewerWindow* owner = FindOwner(layer.window);
        std::unique_ptr<ViewerWindow>& window = windows_[layer.window];
        if (!window) {
            window = std::make_unique<ViewerWindow>(layer, title_, place_, owner);
        }
        if (window->IsProgram()) {
            FollowProgram(*window, layer);
        }
        window->Update(layer, place_);
    }

    // The program's window owns what belongs to nobody on the desktop.
    const ViewerWindow* FindOwner(HWND handle) const {
        auto owner = windows_.find(GetWindow(handle, GW_OWNER));
        if (owner == windows_.end()) {
            owner = std::find_if(windows_.begin(), windows_.end(),
                                 [](const auto& entry) { return entry.second->IsProgram(); });
        }
        return owner == windows_.end() ? nullptr : owner->second.get();
    }

    // A person moves the program's window on the display. The desktop's goes after it, so that menus find
    // room where the display has it; the others always lie beside it as they do there.
    void FollowProgram(const ViewerWindow& window, const Desktop::Layer& layer) {
        Desktop::SetOutOfSight(layer.window, window.IsMinimized());
        const double zoom = place_.zoom;
        const SDL_Rect screen = window.GetScreen();
        const SDL_Point shown = window.GetDisplayPlace();
        if (!SDL_RectEquals(&screen, &screen_)) {
            SetScreen(screen);
        }
        const POINT wanted = {static_cast<LONG>((shown.x - screen.x) / zoom),
                              static_cast<LONG>((shown.y - screen.y) / zoom)};
        if (wanted.x != wanted_.x || wanted.y != wanted_.y) {
            wanted_ = wanted;
            Desktop::PlaceWindow(layer.window, wanted.x, wanted.y);
        }
        PutAt(shown, layer.place);
    }

    void PutAt(SDL_Point shown, const RECT& window) {
        place_.origin = {shown.x - place_.Scale(window.left), shown.y - place_.Scale(window.top)};
    }

    void FitZoom(const RECT& program) {
        const int width = program.right - program.left, height = program.bottom - program.top;
        const double zoom = ViewerPlace::FitZoom(usualZoom_, {screen_.w, screen_.h}, {width, height});
        if (std::exchange(place_.zoom, zoom) == zoom) {
            return;
        }
        SetScreen(screen_);
        // A new one was put in the middle of a desktop of another size.
        PutAt({screen_.x + (screen_.w - place_.Scale(width)) / 2,
               screen_.y + (screen_.h - place_.Scale(height)) / 2},
              program);
    }

    void SetScreen(const SDL_Rect& screen) {
        screen_ = screen;
        Desktop::SetScreenSize(static_cast<int>(screen.w / place_.zoom),
                               static_cast<int>(screen.h / place_.zoom));
    }

    const std::string title_;
    const int usualZoom_ = FindUsualZoom();
    ViewerPlace place_;
    SDL_Rect screen_ = {0, 0, 0, 0}; // of the display that the program is on
    POINT wanted_ = {0, 0};          // where the program's window was last sent on the desktop
    std::map<HWND, std::unique_ptr<ViewerWindow>> windows_;
};

// Whether the person is with the program: one of its windows has the keyboard, and it isn't being moved. And
// whether the mouse is. Events don't tell when the window that had them is gone, such as a menu.
class Attention {
public:
    void Update(bool isMoving, bool isHolding) {
        if (SDL_Window* holder = SDL_GetKeyboardFocus()) {
            keyboardHolder_ = SDL_GetWindowID(holder);
            awayFrames_ = 0;
        } else if (SDL_GetWindowFromID(keyboardHolder_)) {
            ++awayFrames_;
        }
        const bool isHere = awayFrames_ < PASSING_FRAMES && !isMoving;
        if (std::exchange(isHere_, isHere) != isHere) {
            Desktop::SetForeground(isHere);
        }
        // A drag goes on outside, and when the window that it began in has closed.
        const bool hasMouse = isHolding || SDL_GetMouseFocus();
        if (std::exchange(hasMouse_, hasMouse) && !hasMouse) {
            Desktop::MoveMouse(-1, -1);
        }
    }

private:
    // On its way from one window to the next the keyboard belongs to nobody for a moment.
    static constexpr int PASSING_FRAMES = 6;

    // The last window that had it. One that is gone took it along: without a window manager nobody gets it
    // then, and keys still come.
    Uint32 keyboardHolder_ = 0;
    bool hasMouse_ = false;
    int awayFrames_ = 0;
    bool isHere_ = true;
};

class PointerShape {
public:
    void Update() {
        Desktop::Pointer pointer = Desktop::GetPointer();
        if (cursor_ && pointer.systemCursor == shown_.systemCursor &&
            pointer.picture.pixels == shown_.picture.pixels) {
            return;
        }
        shown_ = std::move(pointer);
        Picture& picture = shown_.picture;
        const bool hasPicture = !picture.pixels.empty();
        SDL_ShowCursor(hasPicture || shown_.systemCursor ? SDL_ENABLE : SDL_DISABLE);
        Cursor next;
        if (hasPicture) {
            const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(picture.pixels.data(), picture.width,
                                                                     picture.height, 32, picture.width * 4,
                                                                     SDL_PIXELFORMAT_ARGB8888));
            next.reset(SDL_CreateColorCursor(surface.get(), shown_.hotSpot.x, shown_.hotSpot.y));
        } else {
            next.reset(SDL_CreateSystemCursor(ViewerInput::GetSystemCursor(shown_.systemCursor)));
        }
        SDL_SetCursor(next.get());
        cursor_ = std::move(next);
    }

private:
    Desktop::Pointer shown_;
    Cursor cursor_;
};

bool IsWindowEvent(const SDL_Event& event, Uint8 kind) {
    return event.type == SDL_WINDOWEVENT && event.window.event == kind;
}

bool EndsProgram(const SDL_Event& event, const ViewerWindow* window) {
    return event.type == SDL_QUIT ||
           (IsWindowEvent(event, SDL_WINDOWEVENT_CLOSE) && window && window->IsProgram());
}

// SDL's own wait wakes itself by a message to the newest window. When an event closes that window, a menu
// for example, X may get the message afterwards and then ends the whole program.
bool WaitForEvent(SDL_Event& event, int time) {
    while (!SDL_PollEvent(&event)) {
        if (time <= 0) {
            return false;
        }
        SDL_Delay(LOOK_TIME);
        time -= LOOK_TIME;
    }
    return true;
}

// Until the person closes the program, or somebody else does. What the mouse does between two pictures counts
// as one move: programs paint after each of them.
void Run(Screen& screen, const ViewerAttendance& attendance) {
    PointerShape pointer;
    ViewerClipboard clipboard;
    Attention attention;
    ViewerInput::HeldButtons buttons;
    ViewerInput::LastPlace lastPlace;
    const auto passOn = [&](const SDL_Event& event) {
        const bool isFocus = IsWindowEvent(event, SDL_WINDOWEVENT_FOCUS_GAINED);
        if (isFocus || event.type == SDL_CLIPBOARDUPDATE || ViewerInput::IsPasteKey(event)) {
            clipboard.TakeOver();
        }
        if (lastPlace.PassOn(event, screen.GetPlace().zoom)) {
            return;
        }
        ViewerWindow* window = screen.Find(event.window.windowID); // all events have it there
        if (window) {
            // The display lets a person turn to a window while its dialog has the desktop's keyboard. It may
            // put that one over the dialog, and leave its own keyboard there: what closes it means the
            // dialog.
            const bool isClose = IsWindowEvent(event, SDL_WINDOWEVENT_CLOSE);
            if (isFocus || isClose) {
                ViewerWindow& answering = screen.FindAnswering(*window);
                if (isClose) {
                    window = &answering;
                } else if (&answering != window) {
                    answering.Raise();
                }
            }
            window->PassOn(event, screen.GetPlace());
            lastPlace.Remember(event, window->GetCorner());
        } else if (event.type == SDL_KEYUP) {
            ViewerInput::PassOn(event, {0, 0}, 1); // the key that closed its window, such as Alt+F4
        }
    };
    while (attendance.IsOn()) {
        std::optional<SDL_Event> move;
        const auto passMoveOn = [&] {
            if (move) {
                passOn(*std::exchange(move, std::nullopt));
            }
        };
        const Uint32 end = SDL_GetTicks() + FRAME_TIME;
        const auto getRest = [end] { return static_cast<Sint32>(end - SDL_GetTicks()); };
        for (SDL_Event event; WaitForEvent(event, getRest());) {
            if (EndsProgram(event, screen.Find(event.window.windowID))) {
                return;
            }
            if (event.type == SDL_MOUSEMOTION) {
                move = event;
            } else {
                passMoveOn();
                passOn(event);
            }
        }
        passMoveOn();
        const bool isMoving = screen.Update();
        const bool isHolding =
            buttons.Update(SDL_GetMouseState(nullptr, nullptr), SDL_GetGlobalMouseState(nullptr, nullptr),
                           SDL_GetMouseFocus() != nullptr);
        attention.Update(isMoving, isHolding);
        pointer.Update();
        clipboard.Update();
    }
}

} // namespace

Viewer::Viewer(const std::string& title, const std::atomic<bool>* isInterrupted)
    : state_(std::make_shared<State>(isInterrupted)) {
    std::promise<void> promise;
    const std::future<void> isShown = promise.get_future();
    thread_ = std::thread([state = state_, title, promise = std::move(promise)]() mutable {
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"); // small pictures, and windows that come and go
        SDL_SetHint(SDL_HINT_MOUSE_AUTO_CAPTURE, "0");       // ViewerInput does it
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // a click does something, whoever had the focus
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");       // they are the program's
        OnLostDisplay([&state] {
            state->isLost = true;
            state->attendance.End();
            state->isDone.set_value();
        });
        // Windows can only be placed beside each other on X, which Wayland offers too. SDL_VIDEODRIVER says
        // what other programs are to use.
        if (SDL_VideoInit("x11") == 0) {
            std::optional<Screen> screen(title);
            promise.set_value();
            Run(*screen, state->attendance);
            state->attendance.End();
            screen.reset();
            SDL_VideoQuit();
        } else {
            state->attendance.End();
        }
        SDL_TLSCleanup(); // SDL didn't start this thread, so it doesn't see its end
        state->isDone.set_value();
    });
    // Who interrupts the program meanwhile needn't wait for a display that doesn't answer.
    while (IsOpen() && isShown.wait_for(std::chrono::milliseconds(LOOK_TIME)) != std::future_status::ready) {
    }
}

Viewer::~Viewer() {
    Close();
    const bool isDone = state_->isDone.get_future().wait_for(PATIENCE) == std::future_status::ready;
    state_->attendance.Finish();
    isDone && !IsLost() ? thread_.join() : thread_.detach();
}
