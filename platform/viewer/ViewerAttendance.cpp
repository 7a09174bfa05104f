#include "ViewerAttendance.h"

#include "desktop.h"

#include <chrono>

namespace {

constexpr std::chrono::milliseconds LOOK_TIME(10);

void CloseDialogs() {
    for (const Desktop::Layer& layer : Desktop::GetLayers()) {
        if (GetWindowLongA(layer.window, GWL_STYLE) & WS_SYSMENU) {
            PostMessageA(layer.window, WM_CLOSE, 0, 0);
        }
    }
}

} // namespace

ViewerAttendance::ViewerAttendance(const std::atomic<bool>* isInterrupted) {
    Desktop::SetAttended(true);
    thread_ = std::thread([this, isInterrupted] {
        for (; !isOver_; std::this_thread::sleep_for(LOOK_TIME)) {
            if (isInterrupted && *isInterrupted) {
                End();
            }
            if (!isOn_) {
                CloseDialogs();
            }
        }
    });
}

void ViewerAttendance::End() {
    if (isOn_.exchange(false)) {
        Desktop::SetAttended(false);
    }
}

void ViewerAttendance::Finish() {
    End();
    isOver_ = true;
    if (thread_.joinable()) {
        thread_.join();
    }
}
