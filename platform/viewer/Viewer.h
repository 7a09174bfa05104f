// Shows the windows of this process's desktop to a person, each in a window of the real display, and passes
// mouse and keyboard on. Menus, tooltips and dialogs lie where the desktop has them beside the program's own
// window, whatever its size. While it lives, the desktop is as large as the display and counts as attended.
// It works on a thread of its own; the windows' threads only have to take their messages.
#pragma once

#include "ViewerAttendance.h"

#include <future>
#include <memory>
#include <string>

class Viewer {
public:
    // Returns when it is known whether there is a display. The title is UTF-8. It also closes when the flag
    // is set, by a signal for example; null for none.
    explicit Viewer(const std::string& title, const std::atomic<bool>* isInterrupted = nullptr);
    Viewer(const Viewer&) = delete;
    Viewer& operator=(const Viewer&) = delete;
    ~Viewer();

    // False when there is no display, or when the person closed the program's window: then nobody sees the
    // desktop.
    bool IsOpen() const { return state_->attendance.IsOn(); }
    // Whether the display itself went away.
    bool IsLost() const { return state_->isLost; }
    void Close() { state_->attendance.End(); } // soon; any thread

private:
    // The thread has a share in it: a display that is gone or doesn't answer may keep it for ever.
    struct State {
        explicit State(const std::atomic<bool>* isInterrupted) : attendance(isInterrupted) {}

        ViewerAttendance attendance;
        std::atomic<bool> isLost{false};
        std::promise<void> isDone;
    };
    const std::shared_ptr<State> state_;
    std::thread thread_;
};
