#include "clipboard.h"

#include "windowstate.h"

std::string GetClipboardText() { return Windowing::DesktopLock()->clipboard; }

void SetClipboardText(const std::string& text) { Windowing::DesktopLock()->clipboard = text; }
