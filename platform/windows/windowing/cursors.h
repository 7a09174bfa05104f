// Cursors: the system's, which are known by their numbers, and those loaded from files.
#pragma once

#include "desktop.h"

namespace Cursors {

// Null for a file that is no cursor.
HCURSOR Load(const char* path);
// What the handle stands for; nothing for a dead one.
Desktop::Pointer Find(HCURSOR cursor);
// Of those loaded from files.
size_t Count();

} // namespace Cursors
