// The few functions of the host's engine that plug-ins call directly. They live in a library of their own,
// which the host and all plug-ins share; the host tells it what to answer.
#pragma once

#include "hosttypes.h"

#include "platform/windows/windef.h"

// The window in which the host shows the editor that it is opening; null when it closes one.
WINDOWS_API HWND DigiExtGetNativeWindow();
// Where the port's origin lies.
WINDOWS_API void DigiExtGetPortOrigin(void* port, SHostPoint* origin);
// Carries out the request that the 40 bytes of the token hold.
WINDOWS_API int FicSDSDispatchToken(void* token);

// The host's side.
struct SHostEngine {
    void* user;
    HWND (*getNativeWindow)(void* user);
    void (*getPortOrigin)(void* user, void* port, SHostPoint* origin);
    // A plug-in wants its window to follow the size of its view.
    void (*resizeWindow)(void* user, uint32_t effectReference);
};
WINDOWS_API void SetHostEngine(const SHostEngine* engine); // null takes it away
