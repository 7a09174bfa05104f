// The open hand, for what can be dragged; Windows has no such cursor.
#pragma once

#include <windows.h>

namespace Korvo::GUI {

HCURSOR MakeOpenHandCursor(); // the caller destroys it

} // namespace Korvo::GUI
