// When the connection to an X display breaks, as at the end of a person's session, X ends the whole program
// in the middle of whatever it does.
#pragma once

#include <functional>

// Has X do this instead when the calling thread finds its display gone. The thread can't go on then: it stays
// in X for ever, and nobody may wait for its end.
void OnLostDisplay(std::function<void()> call);
