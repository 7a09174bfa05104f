// Shows the windows of this process's desktop to a person, each in a window of the real display, and passes
// mouse and keyboard on. Menus, tooltips and dialogs lie where the desktop has them beside the program's own
// window, whatever its size. While it lives, the desktop is as large as the display and counts as attended.
// It works on a thread of its own; the windows' threads only have to take their messages.
#pragma once

#include <atomic>
#include <string>
#include <thread>

class Viewer {
public:
    // Returns when it is known whether there is a display. The title is UTF-8.
    explicit Viewer(const std::string& title);
    Viewer(const Viewer&) = delete;
    Viewer& operator=(const Viewer&) = delete;
    ~Viewer();

    // False when there is no display, or when the person closed the program's window: then nobody sees the
    // desktop.
    bool IsOpen() const { return isOpen_; }
    void Close() { isEnding_ = true; } // soon; any thread

private:
    std::atomic<bool> isOpen_{false};
    std::atomic<bool> isEnding_{false};
    std::thread thread_;
};
