// The system part: files and folders.
#pragma once

#include "windef.h"

#define INVALID_FILE_ATTRIBUTES 0xFFFFFFFFu
#define FILE_ATTRIBUTE_DIRECTORY 0x10u
#define FILE_ATTRIBUTE_NORMAL 0x80u

#define ERROR_PATH_NOT_FOUND 3u
#define ERROR_ACCESS_DENIED 5u
#define ERROR_ALREADY_EXISTS 183u

// Files and folders; paths in Windows form (see nativefile.h).
WINDOWS_API BOOL CreateDirectoryA(LPCSTR path, LPVOID security);
WINDOWS_API BOOL DeleteFileA(LPCSTR path);
WINDOWS_API DWORD GetFileAttributesA(LPCSTR path);
WINDOWS_API DWORD GetTempPathA(DWORD size, LPSTR path);
WINDOWS_API UINT GetTempFileNameA(LPCSTR folder, LPCSTR prefix, UINT unique, LPSTR path);

WINDOWS_API DWORD GetLastError();
WINDOWS_API void SetLastError(DWORD error);
