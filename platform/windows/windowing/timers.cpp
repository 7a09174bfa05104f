/*
 * Keeps the desktop's list of timers, with one entry for each pair of window and id. Both calls
 * work under DesktopLock, and setting a known timer replaces it and starts its time afresh.
 */
#include "windowmanager.h"

#include <algorithm>

using namespace Windowing;

namespace {

// In milliseconds; shorter periods, 0 included, are raised to it.
constexpr UINT SHORTEST_PERIOD = 10;

auto FindTimer(DesktopState& desktop, HWND window, UINT_PTR id) {
    return std::find_if(desktop.timers.begin(), desktop.timers.end(),
                        [=](const Timer& timer) { return timer.window == window && timer.id == id; });
}

} // namespace

UINT_PTR SetTimer(HWND handle, UINT_PTR id, UINT milliseconds, TIMERPROC procedure) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window || !window->thread) {
        return 0;
    }
    const UINT period = std::max(milliseconds, SHORTEST_PERIOD);
    const Timer timer = {handle, id, period, desktop->Now() + period, procedure};
    const auto known = FindTimer(*desktop, handle, id);
    if (known != desktop->timers.end()) {
        *known = timer;
    } else {
        desktop->timers.push_back(timer);
    }
    // The thread may be waiting for a later moment and has to learn of the new one.
    window->thread->Wake();
    // Success must not look like 0, though the timer stays listed under id 0.
    return id ? id : 1;
}

BOOL KillTimer(HWND handle, UINT_PTR id) {
    const DesktopLock desktop;
    const auto known = FindTimer(*desktop, handle, id);
    if (known == desktop->timers.end()) {
        return FALSE;
    }
    desktop->timers.erase(known);
    return TRUE;
}
