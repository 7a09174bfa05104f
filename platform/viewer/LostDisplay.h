// When the connection to an X display breaks, as at the end of a person's session, X ends the whole program
// in the middle of whatever it does. So it does when a request comes too late, for a window that another
// program has closed.
#pragma once

#include <functional>

// Has X do this instead when the calling thread finds its display gone. The thread can't go on then: it stays
// in X for ever, and nobody may wait for its end. Requests that come too late do nothing. To be called before
// SDL connects: when it ends, it puts back what it found.
void OnLostDisplay(std::function<void()> call);

// For the thread itself, which has found out while X still answers.
[[noreturn]] void LoseDisplay();
