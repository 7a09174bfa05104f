// Shows the desktop of this process in a window of the real display and passes mouse and keyboard on, so that
// a person can use it. While it lives, the desktop counts as attended. It works on a thread of its own; the
// windows' threads only have to take their messages.
#pragma once

#include <winuser.h>

#include <atomic>
#include <thread>

class Viewer {
public:
    // Returns when it is known whether there is a display. When the person closes the viewer, `frame` gets
    // WM_CLOSE.
    Viewer(const char* title, HWND frame);
    Viewer(const Viewer&) = delete;
    Viewer& operator=(const Viewer&) = delete;
    ~Viewer();

    // False when there is no display, or no more: then nobody sees the desktop.
    bool IsOpen() const { return isOpen_; }

private:
    std::atomic<bool> isOpen_{false};
    std::atomic<bool> isEnding_{false};
    std::thread thread_;
};
