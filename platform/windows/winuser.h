// Windows, messages, input, menus, cursors and dialogs.
#pragma once

#include "windef.h"
