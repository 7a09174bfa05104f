/*
 * Sends a wheel message a second time, to the window under the mouse or to the one that claimed
 * the running series. The static series is the shared state: while isHandled is set, RouteWheel
 * answers false, so the nested message is handled where it arrives, and GetWheelSeries gives the
 * number.
 */
#include "Korvo/GUI/Native/MouseWheel.h"

#include "Korvo/GUI/Native/CWidgetBase.h"
#include "Korvo/GUI/Native/Win32Events.h"

#include <cstdlib>

namespace Korvo::GUI {

namespace {

struct CSeries {
    bool Continues(const Core::C2DPoint& place, DWORD time) const {
        constexpr DWORD Pause = 500; // milliseconds
        constexpr int Rest = 4;      // a hand on the wheel isn't quite still
        // The unsigned difference stays right when the message time wraps past zero.
        return time - lastTime < Pause && std::abs(place.x - start.x) <= Rest &&
               std::abs(place.y - start.y) <= Rest;
    }

    int number = 0;
    Core::C2DPoint start; // on the screen
    DWORD lastTime = 0;
    HWND keeper = nullptr;
    bool isHandled = false;
};

CSeries series;

} // namespace

bool RouteWheel(INativeEvent& event) {
    if (series.isHandled || GetCapture()) return false;
    const Core::C2DPoint place = CWin32PositionEvent(event).GetPosition();
    const DWORD time = static_cast<DWORD>(GetMessageTime());
    if (!series.Continues(place, time)) series = {series.number + 1, place, time, nullptr, false};
    // The time follows each notch but start stays at the first, so drift adds up: 3 pixels and
    // then 2 more the same way begin a new series.
    series.lastTime = time;
    // A keeper that was destroyed in the middle of a series gives way to the window under the
    // mouse.
    const HWND target = IsWindow(series.keeper) ? series.keeper : WindowFromPoint({place.x, place.y});
    event.SetResult(0);
    if (!CWidgetBase::FromProperty(target)) return true; // the host's own
    series.isHandled = true;
    event.SetResult(SendMessageA(target, WM_MOUSEWHEEL, event.GetWParam(), event.GetLParam()));
    series.isHandled = false;
    return true;
}

int GetWheelSeries() { return series.isHandled ? series.number : 0; }

void KeepWheelSeries(HWND window) { series.keeper = window; }

} // namespace Korvo::GUI
