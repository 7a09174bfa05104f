#include "hostengine.h"

#include <cstring>

namespace {

SHostEngine engine; // set and used on the host's user-interface thread
bool hasEngine = false;

constexpr int32_t RESIZE_REQUEST[] = {MakeHostId("SETV"), MakeHostId("WNRS"), MakeHostId("DGDN"),
                                      MakeHostId("Proc")};

} // namespace

void SetHostEngine(const SHostEngine* newEngine) {
    hasEngine = newEngine;
    if (newEngine) engine = *newEngine;
}

HWND DigiExtGetNativeWindow() { return hasEngine ? engine.getNativeWindow(engine.user) : nullptr; }

void DigiExtGetPortOrigin(void* port, SHostPoint* origin) {
    *origin = {0, 0};
    if (hasEngine) engine.getPortOrigin(engine.user, port, origin);
}

int FicSDSDispatchToken(void* token) {
    const char* bytes = static_cast<const char*>(token);
    if (!hasEngine || std::memcmp(bytes + 4, RESIZE_REQUEST, sizeof RESIZE_REQUEST) != 0)
        return HOST_BAD_ARGUMENT;
    uint32_t reference;
    std::memcpy(&reference, bytes, sizeof reference);
    engine.resizeWindow(engine.user, reference);
    return HOST_OK;
}
