// The user's own folders; paths in Windows form.
#pragma once

#include "winuser.h"

#define CSIDL_PERSONAL 0x0005 // $HOME
#define CSIDL_APPDATA 0x001A  // $XDG_CONFIG_HOME, else ~/.config
#define CSIDL_FLAG_CREATE 0x8000
#define SHGFP_TYPE_CURRENT 0u
#define S_OK 0
#define E_FAIL static_cast<LONG>(0x80004005u)
#define E_INVALIDARG static_cast<LONG>(0x80070057u)

// `path` holds MAX_PATH characters; it becomes empty on failure. Without the create flag a missing folder
// fails.
WINDOWS_API LONG SHGetFolderPathA(HWND owner, int folder, HANDLE token, DWORD flags, LPSTR path);

#define ERROR_SUCCESS 0u
#define ERROR_PATH_NOT_FOUND 3u
#define ERROR_BAD_PATHNAME 161u
#define ERROR_ALREADY_EXISTS 183u
// Makes the folder and its missing parents. Returns ERROR_SUCCESS, ERROR_ALREADY_EXISTS, ERROR_PATH_NOT_FOUND
// or ERROR_BAD_PATHNAME.
WINDOWS_API int SHCreateDirectoryExA(HWND owner, LPCSTR path, LPVOID security);
