// The open hand, for what can be dragged; Windows has no such cursor.
#pragma once

#include <windows.h>

namespace Korvo::GUI {

HCURSOR LoadOpenHandCursor(); // null when there is no place for its file; the caller destroys it

} // namespace Korvo::GUI
