// Threads, and the libraries that are loaded.
#pragma once

#include "windef.h"

#include <cstddef>

// --- Threads ---

typedef DWORD(CALLBACK* LPTHREAD_START_ROUTINE)(LPVOID argument);

// Handles stand for threads only; a thread runs on when its last one is closed. Null when the system gives no
// thread. The id is written before the thread begins.
WINDOWS_API HANDLE CreateThread(LPVOID security, size_t stackSize, LPTHREAD_START_ROUTINE routine,
                                LPVOID argument, DWORD flags, DWORD* id);
// Any thread has an id, which no other one gets.
WINDOWS_API DWORD GetCurrentThreadId();
#define SYNCHRONIZE 0x00100000u
// Another handle of a thread that was made here. Null when nobody holds it any more and it has ended.
WINDOWS_API HANDLE OpenThread(DWORD access, BOOL inherit, DWORD id);
// Ends the thread where it stands: nothing is unwound, and its locks stay locked.
WINDOWS_API BOOL TerminateThread(HANDLE thread, DWORD exitCode);

#define INFINITE 0xFFFFFFFFu
#define WAIT_OBJECT_0 0u
#define WAIT_TIMEOUT 258u
#define WAIT_FAILED 0xFFFFFFFFu
// For the end of the thread, which has then left all code of its own: its library may go.
WINDOWS_API DWORD WaitForSingleObject(HANDLE thread, DWORD milliseconds);
WINDOWS_API BOOL CloseHandle(HANDLE thread);

// --- Libraries ---

// These two together are the only flags.
#define GET_MODULE_HANDLE_EX_FLAG_UNCHANGED_REFCOUNT 0x00000002u
#define GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS 0x00000004u
// The library, or the program, that lies around an address.
WINDOWS_API BOOL GetModuleHandleExA(DWORD flags, LPCSTR address, HMODULE* module);
// Null stands for the program; there is no other name.
WINDOWS_API HMODULE GetModuleHandleA(LPCSTR name);
// The path of the module's file, cut to the buffer; returns its length. Null stands for the program.
WINDOWS_API DWORD GetModuleFileNameA(HMODULE module, LPSTR path, DWORD size);
