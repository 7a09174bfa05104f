// The common controls: tabs and tooltips.
#pragma once

#include "winuser.h"

// The controls are there from the start: this does nothing.
WINDOWS_API void InitCommonControls();

// --- SysTabControl32 ---

#define WC_TABCONTROLA "SysTabControl32"
#define TCIF_TEXT 0x0001u
#define TCIF_IMAGE 0x0002u
// The bits in mask tell which fields count: with TCIF_TEXT alone, pszText matters and iImage does
// not.
struct TCITEMA {
    UINT mask;
    DWORD dwState;
    DWORD dwStateMask;
    LPSTR pszText;
    int cchTextMax;
    int iImage;
    LPARAM lParam;
};
#define TCM_GETITEMCOUNT 0x1304u
#define TCM_INSERTITEMA 0x1307u
#define TCM_DELETEALLITEMS 0x1309u
#define TCM_GETITEMRECT 0x130Au
#define TCM_GETCURSEL 0x130Bu
#define TCM_SETCURSEL 0x130Cu
// Both reach the parent through WM_NOTIFY: the one that can be refused before the selection moves,
// this one after.
#define TCN_SELCHANGE (-551)
#define TCN_SELCHANGING (-552) // a result other than 0 refuses the change

// --- tooltips_class32 ---

#define TOOLTIPS_CLASSA "tooltips_class32"
#define TTS_ALWAYSTIP 0x01u
#define TTS_NOPREFIX 0x02u
#define TTS_BALLOON 0x40u
// With this flag uId holds the handle of the tool's window instead of a number.
#define TTF_IDISHWND 0x0001u
#define TTF_TRANSPARENT 0x0100u
// The wParam of TTM_SETDELAYTIME, which chooses the delay to set.
#define TTDT_RESHOW 1u
#define TTDT_AUTOPOP 2u
#define TTDT_INITIAL 3u
struct TOOLINFOA {
    UINT cbSize;
    UINT uFlags;
    HWND hwnd;
    UINT_PTR uId;
    RECT rect;
    HINSTANCE hinst;
    LPSTR lpszText;
    LPARAM lParam;
};
// Numbers from WM_USER up belong to the window's class, so these mean something else to another
// control.
#define TTM_ACTIVATE (WM_USER + 1)
#define TTM_SETDELAYTIME (WM_USER + 3)
#define TTM_ADDTOOLA (WM_USER + 4)
#define TTM_RELAYEVENT (WM_USER + 7)
#define TTM_GETTEXTA (WM_USER + 11)
#define TTM_UPDATETIPTEXTA (WM_USER + 12)
#define TTM_SETTIPBKCOLOR (WM_USER + 19)
#define TTM_SETTIPTEXTCOLOR (WM_USER + 20)
#define TTM_GETTIPBKCOLOR (WM_USER + 22)
#define TTM_SETMAXTIPWIDTH (WM_USER + 24)
