#include "LostDisplay.h"

#include <X11/Xlib.h>

#include <unistd.h>

#include <utility>

namespace {

thread_local std::function<void()> lostCall;

int StayHere(Display*) {
    if (!lostCall) {
        return 0; // and X ends the program: it is another thread's display
    }
    LoseDisplay();
}

} // namespace

void OnLostDisplay(std::function<void()> call) {
    lostCall = std::move(call);
    XSetIOErrorHandler(StayHere);
    XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });
}

void LoseDisplay() {
    lostCall();
    for (;;) {
        pause();
    }
}
