// The system part: threads, waits, events, critical sections, modules, the clock, files and folders.
#pragma once

#include "windef.h"

#define INFINITE 0xFFFFFFFFu
#define WAIT_OBJECT_0 0u
#define WAIT_TIMEOUT 258u
#define WAIT_FAILED 0xFFFFFFFFu
#define SYNCHRONIZE 0x00100000u
#define INVALID_FILE_ATTRIBUTES 0xFFFFFFFFu
#define FILE_ATTRIBUTE_DIRECTORY 0x10u
#define FILE_ATTRIBUTE_NORMAL 0x80u

#define ERROR_PATH_NOT_FOUND 3u
#define ERROR_ACCESS_DENIED 5u
#define ERROR_MOD_NOT_FOUND 126u
#define ERROR_ALREADY_EXISTS 183u

// Threads. A thread stays waitable after its end for as long as a handle to it is open; ids are not reused.
typedef DWORD (*LPTHREAD_START_ROUTINE)(LPVOID argument);
WINDOWS_API HANDLE CreateThread(LPVOID security, SIZE_T stackSize, LPTHREAD_START_ROUTINE routine,
                                LPVOID argument, DWORD flags, LPDWORD threadId);
WINDOWS_API HANDLE OpenThread(DWORD access, BOOL inherit, DWORD threadId);
WINDOWS_API DWORD GetCurrentThreadId();
WINDOWS_API BOOL TerminateThread(HANDLE thread, DWORD exitCode);
WINDOWS_API BOOL GetExitCodeThread(HANDLE thread, LPDWORD exitCode);
WINDOWS_API void Sleep(DWORD milliseconds);

// Waits on threads and events; milliseconds of the monotonic clock, or INFINITE.
WINDOWS_API DWORD WaitForSingleObject(HANDLE object, DWORD milliseconds);
WINDOWS_API BOOL CloseHandle(HANDLE object);

WINDOWS_API HANDLE CreateEventA(LPVOID security, BOOL manualReset, BOOL signalled, LPCSTR name);
WINDOWS_API BOOL SetEvent(HANDLE event);
WINDOWS_API BOOL ResetEvent(HANDLE event);

// Re-entrant for the thread that holds it. The lock lies inside: a plug-in's parameters have hundreds.
struct CRITICAL_SECTION {
    void* lock[5];
};
WINDOWS_API void InitializeCriticalSection(CRITICAL_SECTION* section);
WINDOWS_API void EnterCriticalSection(CRITICAL_SECTION* section);
WINDOWS_API BOOL TryEnterCriticalSection(CRITICAL_SECTION* section);
WINDOWS_API void LeaveCriticalSection(CRITICAL_SECTION* section);
WINDOWS_API void DeleteCriticalSection(CRITICAL_SECTION* section);

union LARGE_INTEGER {
    LONGLONG QuadPart;
};
WINDOWS_API BOOL QueryPerformanceCounter(LARGE_INTEGER* count);
WINDOWS_API BOOL QueryPerformanceFrequency(LARGE_INTEGER* frequency);

// Modules. A handle is the address at which the library lies, so that VirtualQuery of any address inside it,
// data included, LoadLibraryA and GetModuleHandleA agree. File names come back in Windows form ("Z:\...").
struct MEMORY_BASIC_INFORMATION {
    PVOID BaseAddress;
    PVOID AllocationBase;
    SIZE_T RegionSize;
};
WINDOWS_API SIZE_T VirtualQuery(LPCVOID address, MEMORY_BASIC_INFORMATION* information, SIZE_T size);
WINDOWS_API HMODULE GetModuleHandleA(LPCSTR name);
WINDOWS_API DWORD GetModuleFileNameA(HMODULE module, LPSTR path, DWORD size);
WINDOWS_API HMODULE LoadLibraryA(LPCSTR path);
WINDOWS_API FARPROC GetProcAddress(HMODULE module, LPCSTR name);
WINDOWS_API BOOL FreeLibrary(HMODULE module);

// Files and folders; paths in Windows form (see nativefile.h).
WINDOWS_API BOOL CreateDirectoryA(LPCSTR path, LPVOID security);
WINDOWS_API BOOL DeleteFileA(LPCSTR path);
WINDOWS_API DWORD GetFileAttributesA(LPCSTR path);
WINDOWS_API DWORD GetTempPathA(DWORD size, LPSTR path);
WINDOWS_API UINT GetTempFileNameA(LPCSTR folder, LPCSTR prefix, UINT unique, LPSTR path);

WINDOWS_API DWORD GetLastError();
WINDOWS_API void SetLastError(DWORD error);
