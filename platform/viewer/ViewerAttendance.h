// The person at the desktop, from the beginning of this object until they leave: dialogs wait for their
// answers meanwhile. Afterwards whatever is open is cancelled, as by its close box, and so is what still
// opens: the program may be in the middle of something, and is to come to its end. None of this needs the
// display, which may be what has ended.
#pragma once

#include <atomic>
#include <thread>

class ViewerAttendance {
public:
    // They also leave when the flag is set, by a signal for example. Null for none.
    explicit ViewerAttendance(const std::atomic<bool>* isInterrupted = nullptr);
    ViewerAttendance(const ViewerAttendance&) = delete;
    ViewerAttendance& operator=(const ViewerAttendance&) = delete;
    ~ViewerAttendance() { Finish(); }

    // Any thread may call these.
    bool IsOn() const { return isOn_; }
    void End();
    // Once nothing can be open any more. Only the owner.
    void Finish();

private:
    std::atomic<bool> isOn_{true};
    std::atomic<bool> isOver_{false}; // this object, too
    std::thread thread_;
};
