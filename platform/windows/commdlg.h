// The system's dialogs that ask for a file.
#pragma once

#include "winuser.h"

#define OFN_OVERWRITEPROMPT 0x00000002u
#define OFN_HIDEREADONLY 0x00000004u
#define OFN_FILEMUSTEXIST 0x00001000u
#define OFN_DONTADDTORECENT 0x02000000u

struct OPENFILENAMEA {
    DWORD lStructSize;
    HWND hwndOwner;
    HINSTANCE hInstance;
    LPCSTR lpstrFilter; // pairs of a description and patterns ("*.a;*.b"), each ended by 0; a further 0 at
                        // the end
    LPSTR lpstrCustomFilter;
    DWORD nMaxCustFilter;
    DWORD nFilterIndex; // from 1
    LPSTR lpstrFile;    // the initial path, then the chosen one
    DWORD nMaxFile;
    LPSTR lpstrFileTitle;
    DWORD nMaxFileTitle;
    LPCSTR lpstrInitialDir;
    LPCSTR lpstrTitle;
    DWORD Flags;
    WORD nFileOffset;
    WORD nFileExtension;
    LPCSTR lpstrDefExt; // without the point; for names typed without one
    LPARAM lCustData;
    void* lpfnHook;
    LPCSTR lpTemplateName;
    void* pvReserved;
    DWORD dwReserved;
    DWORD FlagsEx;
};

// Modal over the owner; false when dismissed.
WINDOWS_API BOOL GetOpenFileNameA(OPENFILENAMEA* dialog);
// OFN_FILEMUSTEXIST has no meaning here. An answer that was given before also allows to replace a file.
WINDOWS_API BOOL GetSaveFileNameA(OPENFILENAMEA* dialog);
