// Opening documents and web addresses with the programs that the user has for them.
#pragma once

#include "winuser.h"

// Only the verb "open" is known. Returns a value above 32 on success.
WINDOWS_API HINSTANCE ShellExecuteA(HWND owner, LPCSTR verb, LPCSTR file, LPCSTR parameters, LPCSTR folder,
                                    INT show);
