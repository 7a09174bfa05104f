// What the window manager knows: windows, their classes, the threads that own them, and the pointer. All of
// it lies behind one lock, which DesktopLock takes; nobody calls a window procedure while holding it.
#pragma once

#include "windowdc.h"
#include "winuser.h"

#include <array>
#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

namespace Windowing {

struct WindowClass {
    std::string name;
    WNDCLASSA description;
    int windowCount = 0;
};

// Something to be done on the thread of a window: a message sent from elsewhere, for one.
struct ThreadCall {
    HWND window; // the call is dropped when this window dies first
    std::function<LRESULT()> run;
    struct ThreadQueue* caller; // waits for the result; null when nobody does
    LRESULT result = 0;
    bool isDone = false;
};

// What a person did, before it is known which window it concerns.
struct InputEvent {
    // WM_MOUSEMOVE, WM_MOUSEWHEEL, WM_KEYDOWN, WM_KEYUP or one of the button messages. WM_NULL: the windows
    // under the resting pointer have changed.
    UINT message;
    POINT point;
    WORD buttons; // MK_ flags afterwards
    int detail;   // of the wheel: its turn; of keys: the virtual key in the low byte, its character above
    uint64_t time;
    unsigned number = 0; // by which its queue knows it
};

struct PostedMessage : MSG {
    bool isForNextRound = false;
};

// A thread that has windows or takes messages.
//
// From the first message that it takes until none is left, the thread is in a round: what others post and
// which timers come due meanwhile wait for the next one. So whoever takes messages until none is left comes
// to an end, and everything gets painted, even where that takes longer than the time until it changes again.
struct ThreadQueue {
    // To be called after everything that a waiting thread should look at.
    void Wake();
    void AddInput(InputEvent event);
    void EndRound();

    const std::thread::id thread = std::this_thread::get_id();
    std::condition_variable wake; // waits with the desktop's lock
    unsigned changes = 0;
    std::deque<std::shared_ptr<ThreadCall>> calls;
    std::deque<PostedMessage> posted;
    std::optional<uint64_t> roundStart;
    std::deque<InputEvent> input;
    unsigned lastInput = 0;
    bool isQuitting = false;
    int exitCode = 0;
    DWORD messageTime = 0;           // of the last message taken
    std::array<bool, 256> keys = {}; // down, as of then
};

struct ScrollBar {
    bool hasRange = false; // from then on the range decides whether it shows
    int minimum = 0;
    int maximum = 100;
    int page = 0;
    int position = 0;
    int pressed = SB_ENDSCROLL; // what the press on it asks for, SB_LINEUP and the like
    int tracked = 0;            // where the thumb is being dragged to
};

struct Window {
    HWND handle = nullptr;
    ThreadQueue* thread = nullptr;
    WindowClass* windowClass = nullptr;
    WNDPROC procedure = nullptr;
    DWORD style = 0;
    DWORD extendedStyle = 0;
    LONG_PTR id = 0;
    LONG_PTR userData = 0;
    std::vector<LONG_PTR> extra;
    std::string text;
    std::map<std::string, HANDLE> properties;

    Window* parent = nullptr; // the desktop for top-level windows; none for the desktop
    Window* owner = nullptr;
    HWND menuUser = nullptr;       // of open menus: whom they were opened for, which may be a child
    std::vector<Window*> children; // from the top down

    RECT place = {0, 0, 0, 0};  // in the parent's client area; on the screen for top-level windows
    RECT client = {0, 0, 0, 0}; // from the window's own top left corner

    Region invalid; // in client coordinates
    bool isEraseDue = false;
    bool isFrameInvalid = false;
    HDC ownContext = nullptr; // of CS_OWNDC classes

    // Top-level windows draw into pictures of their own, frame included; their children draw there too.
    std::shared_ptr<Picture> picture = std::make_shared<Picture>();
    std::shared_ptr<const Picture> shown; // the latest copy for other threads
    bool isCopyRequested = false;
    bool isOutOfSight = false; // see Desktop::SetOutOfSight
    BYTE alpha = 255;
    std::optional<uint32_t> invisible; // pixels like this let through what lies behind

    std::array<ScrollBar, 2> scrollBars; // by SB_HORZ and SB_VERT
    bool isFittingBars = false;          // its scroll bars are about to come or go

    bool isEnding = false; // WM_DESTROY is on its way or past
};

struct Timer {
    HWND window;
    UINT_PTR id;
    UINT period;
    uint64_t due;
    TIMERPROC procedure;
};

// The window that asked with TrackMouseEvent.
struct PointerTracking {
    HWND window = nullptr;
    bool wantsLeave = false;
    bool wantsHover = false;
    DWORD hoverTime = 0;
    POINT hoverPoint = {0, 0};
    uint64_t hoverDue = 0;
};

struct ButtonPress {
    HWND window = nullptr;
    UINT message = 0;
    POINT point = {0, 0};
    uint64_t time = 0;
};

struct MenuItem {
    UINT type = 0;
    UINT state = 0;
    UINT id = 0;
    HMENU subMenu = nullptr;
    ULONG_PTR data = 0;
    std::string text;
};

struct Menu {
    DWORD style = 0;
    std::vector<MenuItem> items;
};

struct DesktopState {
    std::mutex mutex;

    Window root; // the desktop itself, whose children are the top-level windows
    std::shared_ptr<Picture> background = std::make_shared<Picture>(); // without pixels at first
    std::unordered_map<HWND, std::unique_ptr<Window>> windows;
    std::map<std::string, std::unique_ptr<WindowClass>> classes; // by name in lower case
    std::vector<std::unique_ptr<ThreadQueue>> threads;
    std::vector<Timer> timers;
    std::map<HMENU, Menu> menus;

    HWND active = nullptr;
    HWND focus = nullptr;
    HWND resting = nullptr; // had the focus when the person left; see Desktop::SetForeground
    HWND capture = nullptr;
    HCURSOR cursor = nullptr;
    std::string clipboard;

    // The pointer as the input from outside last put it.
    bool isPointerKnown = false;
    POINT pointer = {0, 0};
    WORD buttons = 0;
    std::array<bool, 256> keys = {};
    ThreadQueue* pointedThread = nullptr; // the last that heard of the mouse
    // The window that the latest mouse message went to, and where it was hit.
    HWND pointed = nullptr;
    int pointedHit = HTNOWHERE;
    PointerTracking tracking;
    ButtonPress lastPress;
    WORD ignoredReleases = 0; // MK_ flags; see IgnoreReleases

    bool isLogging = false;
    std::vector<MSG> log;

    void SetScreenSize(int width, int height);
    // Many programs never look at it, and its pixels are the largest thing here.
    const std::shared_ptr<Picture>& GetBackground();
    static uint64_t Now(); // milliseconds
    Window* Find(HWND handle);
    WindowClass* FindClass(const char* name); // whatever the case of the letters
};

// The lock, and through it everything that it protects. Pointers to windows are good only while it is held.
class DesktopLock {
public:
    DesktopLock();
    DesktopState* operator->() const { return &state_; }
    DesktopState& operator*() const { return state_; }
    std::unique_lock<std::mutex>& GetLock() { return lock_; }

private:
    DesktopState& state_;
    std::unique_lock<std::mutex> lock_;
};

// --- Places; picture coordinates are those of the top-level window's picture ---

inline int GetWidth(const RECT& rectangle) { return rectangle.right - rectangle.left; }
inline int GetHeight(const RECT& rectangle) { return rectangle.bottom - rectangle.top; }
inline RECT Shift(const RECT& rectangle, int dx, int dy) {
    return {rectangle.left + dx, rectangle.top + dy, rectangle.right + dx, rectangle.bottom + dy};
}
inline bool Contains(const RECT& rectangle, POINT point) {
    return point.x >= rectangle.left && point.x < rectangle.right && point.y >= rectangle.top &&
           point.y < rectangle.bottom;
}

inline bool IsTopLevel(const Window& window) { return window.parent && !window.parent->parent; }
// The top-level window above, or the window itself.
Window& GetRoot(Window& window);
bool IsInside(const Window* window, const Window& ancestor); // or the ancestor itself
// Visible, and so are all windows above.
bool IsShown(const Window& window);

// Where the window's top left corner lies in the picture, and on the screen.
POINT GetPictureOrigin(const Window& window);
POINT GetScreenOrigin(const Window& window);
POINT GetScreenClientOrigin(const Window& window);

// What of the window can be seen, in picture coordinates: nothing of its children with WS_CLIPCHILDREN, nor
// of the siblings above with WS_CLIPSIBLINGS. Only what lies inside `wanted`: the less that is, the faster.
constexpr RECT EVERYWHERE = {INT32_MIN, INT32_MIN, INT32_MAX, INT32_MAX};
Region GetVisibleClient(const Window& window, const RECT& wanted = EVERYWHERE);
Region GetVisibleClientWithChildren(const Window& window, const RECT& wanted = EVERYWHERE);
Region GetVisibleFrame(const Window& window); // the whole window, client area included

} // namespace Windowing
