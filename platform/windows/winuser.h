// Windows, messages, input, menus, cursors and message boxes.
//
// A window belongs to the thread that created it: its messages are handled there, and only there may it be
// destroyed. All other calls may come from any thread; those that send messages wait for the window's thread.
// A call on a null or dead handle fails and changes nothing. Texts are windows-1252.
#pragma once

#include "windef.h"
#include "wingdi.h"

typedef LRESULT(CALLBACK* WNDPROC)(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

// --- Window classes ---

#define CS_DBLCLKS 0x0008u
#define CS_OWNDC 0x0020u // one device context for the window's life

struct WNDCLASSA {
    UINT style;
    WNDPROC lpfnWndProc;
    int cbClsExtra;
    int cbWndExtra;
    HINSTANCE hInstance;
    HICON hIcon;
    HCURSOR hCursor;
    HBRUSH hbrBackground; // a brush, or a COLOR_ index + 1
    LPCSTR lpszMenuName;
    LPCSTR lpszClassName;
};
// Fails for a name that exists; names are compared without regard to case.
WINDOWS_API ATOM RegisterClassA(const WNDCLASSA* description);
// Fails while windows of the class exist.
WINDOWS_API BOOL UnregisterClassA(LPCSTR name, HINSTANCE instance);
WINDOWS_API int GetClassNameA(HWND window, LPSTR name, int size);

// --- Windows ---

#define WS_OVERLAPPED 0x00000000u
#define WS_POPUP 0x80000000u
#define WS_CHILD 0x40000000u
#define WS_VISIBLE 0x10000000u
#define WS_DISABLED 0x08000000u
#define WS_CLIPSIBLINGS 0x04000000u
#define WS_CLIPCHILDREN 0x02000000u
#define WS_CAPTION 0x00C00000u
#define WS_BORDER 0x00800000u
#define WS_DLGFRAME 0x00400000u
#define WS_VSCROLL 0x00200000u
#define WS_HSCROLL 0x00100000u
#define WS_SYSMENU 0x00080000u
#define WS_THICKFRAME 0x00040000u
#define WS_TABSTOP 0x00010000u
#define WS_MINIMIZEBOX 0x00020000u
#define WS_MAXIMIZEBOX 0x00010000u
#define WS_OVERLAPPEDWINDOW                                                                                  \
    (WS_OVERLAPPED | WS_CAPTION | WS_SYSMENU | WS_THICKFRAME | WS_MINIMIZEBOX | WS_MAXIMIZEBOX)

#define WS_EX_TOPMOST 0x00000008u
#define WS_EX_TOOLWINDOW 0x00000080u
#define WS_EX_CLIENTEDGE 0x00000200u
#define WS_EX_LAYERED 0x00080000u
#define WS_EX_NOACTIVATE 0x08000000u

#define CW_USEDEFAULT static_cast<int>(0x80000000u)

struct CREATESTRUCTA {
    LPVOID lpCreateParams;
    HINSTANCE hInstance;
    HMENU hMenu;
    HWND hwndParent;
    int cy;
    int cx;
    int y;
    int x;
    LONG style;
    LPCSTR lpszName;
    LPCSTR lpszClass;
    DWORD dwExStyle;
};
// Sends WM_NCCREATE, WM_NCCALCSIZE, WM_CREATE, WM_SIZE and WM_MOVE before it shows the window and returns.
// Without WS_CHILD the top-level window of `parent` becomes the owner; without WS_POPUP too, the window gets
// WS_CAPTION and WS_CLIPSIBLINGS. For children `menu` is the control id.
WINDOWS_API HWND CreateWindowExA(DWORD extendedStyle, LPCSTR className, LPCSTR text, DWORD style, int x,
                                 int y, int width, int height, HWND parent, HMENU menu, HINSTANCE instance,
                                 LPVOID parameter);
WINDOWS_API BOOL DestroyWindow(HWND window);
WINDOWS_API BOOL IsWindow(HWND window);
// True only when all ancestors are visible too.
WINDOWS_API BOOL IsWindowVisible(HWND window);
WINDOWS_API BOOL IsWindowEnabled(HWND window);
WINDOWS_API BOOL IsChild(HWND parent, HWND window);

// The parent of a child window, the owner of a pop-up.
WINDOWS_API HWND GetParent(HWND window);
// Keeps place and visibility; the window comes to lie on top of its new siblings. Null is the desktop.
WINDOWS_API HWND SetParent(HWND window, HWND parent);
#define GA_PARENT 1u
#define GA_ROOT 2u
WINDOWS_API HWND GetAncestor(HWND window, UINT kind);
#define GW_HWNDFIRST 0u
#define GW_HWNDLAST 1u
#define GW_HWNDNEXT 2u
#define GW_HWNDPREV 3u
#define GW_OWNER 4u
#define GW_CHILD 5u
// From the top of the order down.
WINDOWS_API HWND GetWindow(HWND window, UINT relation);

#define GWL_WNDPROC (-4)
#define GWL_ID (-12)
#define GWL_STYLE (-16)
#define GWL_EXSTYLE (-20)
#define GWL_USERDATA (-21)
#define GWLP_WNDPROC GWL_WNDPROC
#define GWLP_USERDATA GWL_USERDATA
// As wide as a pointer; indices from 0 up reach the extra bytes of the class.
WINDOWS_API LONG_PTR GetWindowLongA(HWND window, int index);
WINDOWS_API LONG_PTR SetWindowLongA(HWND window, int index, LONG_PTR value);
#define GetWindowLongPtrA GetWindowLongA
#define SetWindowLongPtrA SetWindowLongA

WINDOWS_API BOOL SetPropA(HWND window, LPCSTR name, HANDLE value);
WINDOWS_API HANDLE GetPropA(HWND window, LPCSTR name);
WINDOWS_API HANDLE RemovePropA(HWND window, LPCSTR name);

WINDOWS_API BOOL SetWindowTextA(HWND window, LPCSTR text);
WINDOWS_API int GetWindowTextA(HWND window, LPSTR text, int size);
WINDOWS_API int GetWindowTextLengthA(HWND window);

// --- Place, order and visibility ---

WINDOWS_API BOOL GetClientRect(HWND window, LPRECT rectangle);
WINDOWS_API BOOL GetWindowRect(HWND window, LPRECT rectangle);
WINDOWS_API BOOL ClientToScreen(HWND window, LPPOINT point);
WINDOWS_API BOOL ScreenToClient(HWND window, LPPOINT point);
// The window rectangle around a client rectangle.
WINDOWS_API BOOL AdjustWindowRectEx(LPRECT rectangle, DWORD style, BOOL hasMenu, DWORD extendedStyle);

#define HWND_TOP reinterpret_cast<HWND>(static_cast<LONG_PTR>(0))
#define HWND_BOTTOM reinterpret_cast<HWND>(static_cast<LONG_PTR>(1))
#define HWND_TOPMOST reinterpret_cast<HWND>(static_cast<LONG_PTR>(-1))
#define HWND_NOTOPMOST reinterpret_cast<HWND>(static_cast<LONG_PTR>(-2))
#define SWP_NOSIZE 0x0001u
#define SWP_NOMOVE 0x0002u
#define SWP_NOZORDER 0x0004u
#define SWP_NOREDRAW 0x0008u
#define SWP_NOACTIVATE 0x0010u
#define SWP_FRAMECHANGED 0x0020u
#define SWP_SHOWWINDOW 0x0040u
#define SWP_HIDEWINDOW 0x0080u
#define SWP_NOSENDCHANGING 0x0400u
// Without a meaning here.
#define SWP_NOOWNERZORDER 0x0200u
struct WINDOWPOS {
    HWND hwnd;
    HWND hwndInsertAfter;
    int x;
    int y;
    int cx;
    int cy;
    UINT flags;
};
WINDOWS_API BOOL SetWindowPos(HWND window, HWND insertAfter, int x, int y, int width, int height, UINT flags);
WINDOWS_API BOOL MoveWindow(HWND window, int x, int y, int width, int height, BOOL repaint);

#define SW_HIDE 0
#define SW_SHOWNORMAL 1
#define SW_SHOWNOACTIVATE 4
#define SW_SHOW 5
// Returns whether the window was visible before.
WINDOWS_API BOOL ShowWindow(HWND window, int command);

#define LWA_COLORKEY 0x1u // pixels of the colour `key` are transparent
#define LWA_ALPHA 0x2u
WINDOWS_API BOOL SetLayeredWindowAttributes(HWND window, COLORREF key, BYTE alpha, DWORD flags);

#define SM_CXSCREEN 0
#define SM_CYSCREEN 1
#define SM_CXVSCROLL 2
#define SM_CYCAPTION 4
WINDOWS_API int GetSystemMetrics(int index);

// --- Messages ---

#define WM_NULL 0x0000u
#define WM_CREATE 0x0001u
#define WM_DESTROY 0x0002u
#define WM_MOVE 0x0003u
#define WM_SIZE 0x0005u
#define WM_ACTIVATE 0x0006u
#define WM_SETFOCUS 0x0007u
#define WM_KILLFOCUS 0x0008u
#define WM_ENABLE 0x000Au
#define WM_SETTEXT 0x000Cu
#define WM_GETTEXT 0x000Du
#define WM_GETTEXTLENGTH 0x000Eu
#define WM_PAINT 0x000Fu
#define WM_CLOSE 0x0010u
#define WM_QUIT 0x0012u
#define WM_ERASEBKGND 0x0014u
#define WM_SHOWWINDOW 0x0018u
#define WM_CANCELMODE 0x001Fu
#define WM_SETCURSOR 0x0020u
#define WM_MOUSEACTIVATE 0x0021u
#define WM_GETMINMAXINFO 0x0024u
#define WM_SETFONT 0x0030u
#define WM_GETFONT 0x0031u
#define WM_WINDOWPOSCHANGING 0x0046u
#define WM_WINDOWPOSCHANGED 0x0047u
#define WM_NOTIFY 0x004Eu
#define WM_NCCREATE 0x0081u
#define WM_NCDESTROY 0x0082u
#define WM_NCCALCSIZE 0x0083u
#define WM_NCHITTEST 0x0084u
#define WM_NCPAINT 0x0085u
#define WM_NCACTIVATE 0x0086u
#define WM_GETDLGCODE 0x0087u
#define WM_NCMOUSEMOVE 0x00A0u
#define WM_NCLBUTTONDOWN 0x00A1u
#define WM_NCMBUTTONDBLCLK 0x00A9u
#define WM_KEYFIRST 0x0100u
#define WM_KEYDOWN 0x0100u
#define WM_KEYUP 0x0101u
#define WM_CHAR 0x0102u
#define WM_SYSKEYDOWN 0x0104u
#define WM_SYSKEYUP 0x0105u
#define WM_SYSCHAR 0x0106u
#define WM_KEYLAST 0x0109u
#define WM_COMMAND 0x0111u
#define WM_SYSCOMMAND 0x0112u
#define WM_TIMER 0x0113u
#define WM_HSCROLL 0x0114u
#define WM_VSCROLL 0x0115u
#define WM_MENUCOMMAND 0x0126u
#define WM_CTLCOLOREDIT 0x0133u
#define WM_CTLCOLORBTN 0x0135u
#define WM_CTLCOLORSTATIC 0x0138u
#define WM_MOUSEFIRST 0x0200u
#define WM_MOUSEMOVE 0x0200u
#define WM_LBUTTONDOWN 0x0201u
#define WM_LBUTTONUP 0x0202u
#define WM_LBUTTONDBLCLK 0x0203u
#define WM_RBUTTONDOWN 0x0204u
#define WM_RBUTTONUP 0x0205u
#define WM_RBUTTONDBLCLK 0x0206u
#define WM_MBUTTONDOWN 0x0207u
#define WM_MBUTTONUP 0x0208u
#define WM_MOUSEWHEEL 0x020Au
#define WM_MOUSELAST 0x020Au
#define WM_CAPTURECHANGED 0x0215u
#define WM_MOUSEHOVER 0x02A1u
#define WM_MOUSELEAVE 0x02A3u
#define WM_HOTKEY 0x0312u
#define WM_PRINT 0x0317u
#define WM_PRINTCLIENT 0x0318u
#define WM_USER 0x0400u
#define WM_APP 0x8000u

#define SIZE_RESTORED 0
#define WA_INACTIVE 0
#define WA_ACTIVE 1
#define WA_CLICKACTIVE 2
#define MA_ACTIVATE 1
#define MA_NOACTIVATE 3
#define SC_CLOSE 0xF060u

// What WM_GETDLGCODE answers.
#define DLGC_WANTARROWS 0x0001
#define DLGC_WANTTAB 0x0002
#define DLGC_WANTALLKEYS 0x0004
#define DLGC_HASSETSEL 0x0008
#define DLGC_DEFPUSHBUTTON 0x0010
#define DLGC_UNDEFPUSHBUTTON 0x0020
#define DLGC_RADIOBUTTON 0x0040
#define DLGC_WANTCHARS 0x0080
#define DLGC_STATIC 0x0100
#define DLGC_BUTTON 0x2000

// lParam of WM_PRINT.
#define PRF_CHECKVISIBLE 0x01
#define PRF_NONCLIENT 0x02
#define PRF_CLIENT 0x04
#define PRF_ERASEBKGND 0x08
#define PRF_CHILDREN 0x10

struct MSG {
    HWND hwnd;
    UINT message;
    WPARAM wParam;
    LPARAM lParam;
    DWORD time;
    POINT pt;
};

struct MINMAXINFO {
    POINT ptReserved;
    POINT ptMaxSize;
    POINT ptMaxPosition;
    POINT ptMinTrackSize;
    POINT ptMaxTrackSize;
};

struct NCCALCSIZE_PARAMS {
    RECT rgrc[3];
    WINDOWPOS* lppos;
};

struct NMHDR {
    HWND hwndFrom;
    UINT_PTR idFrom;
    int code;
};

// On the window's own thread a direct call. Else it waits until that thread takes messages; it answers 0 when
// the window dies first.
WINDOWS_API LRESULT SendMessageA(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
WINDOWS_API BOOL PostMessageA(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
WINDOWS_API void PostQuitMessage(int exitCode);

#define PM_REMOVE 0x0001u
// A window as filter includes its children. Whoever takes messages until there is none comes to an end: what
// timers and other threads bring meanwhile is there afterwards.
WINDOWS_API BOOL PeekMessageA(MSG* message, HWND window, UINT first, UINT last, UINT remove);
WINDOWS_API LONG GetMessageTime(); // of the last message taken, in milliseconds
// 0 for WM_QUIT.
WINDOWS_API BOOL TranslateMessage(const MSG* message);
WINDOWS_API LRESULT DispatchMessageA(const MSG* message);
WINDOWS_API BOOL WaitMessage();

WINDOWS_API LRESULT DefWindowProcA(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
WINDOWS_API LRESULT CallWindowProcA(WNDPROC procedure, HWND window, UINT message, WPARAM wParam,
                                    LPARAM lParam);

// --- Painting ---

struct PAINTSTRUCT {
    HDC hdc;
    BOOL fErase;
    RECT rcPaint;
    BOOL fRestore;
    BOOL fIncUpdate;
    BYTE rgbReserved[32];
};
WINDOWS_API HDC BeginPaint(HWND window, PAINTSTRUCT* paint);
WINDOWS_API BOOL EndPaint(HWND window, const PAINTSTRUCT* paint);
// Null is the screen.
WINDOWS_API HDC GetDC(HWND window);
// Includes the frame.
WINDOWS_API HDC GetWindowDC(HWND window);
WINDOWS_API int ReleaseDC(HWND window, HDC dc);

// Null for the whole client area.
WINDOWS_API BOOL InvalidateRect(HWND window, const RECT* rectangle, BOOL erase);
// Sends WM_PAINT at once to the window and its children, as far as they have something invalid.
WINDOWS_API BOOL UpdateWindow(HWND window);
// In client coordinates; returns the kind of region. Erases nothing: WM_ERASEBKGND comes with BeginPaint.
WINDOWS_API int GetUpdateRgn(HWND window, HRGN region, BOOL erase);

// --- Rectangles ---

WINDOWS_API BOOL PtInRect(const RECT* rectangle, POINT point);
WINDOWS_API BOOL IntersectRect(LPRECT result, const RECT* first, const RECT* second);
WINDOWS_API BOOL InflateRect(LPRECT rectangle, int dx, int dy);

// --- Focus, activation, mouse and keys ---

// Returns the previous focus window.
WINDOWS_API HWND SetFocus(HWND window);
WINDOWS_API HWND GetFocus();
WINDOWS_API HWND GetActiveWindow();
// Returns whether the window was disabled before.
WINDOWS_API BOOL EnableWindow(HWND window, BOOL enable);

WINDOWS_API HWND SetCapture(HWND window);
WINDOWS_API BOOL ReleaseCapture();
WINDOWS_API HWND GetCapture();
WINDOWS_API BOOL GetCursorPos(LPPOINT point);
// The pointer stays with the person. Where it is already, the window there hears of a move.
WINDOWS_API BOOL SetCursorPos(int x, int y);
// Of those that take the mouse there. Null for a disabled one, and for those of other threads.
WINDOWS_API HWND WindowFromPoint(POINT point);

#define TME_HOVER 0x00000001u
#define TME_LEAVE 0x00000002u
#define HOVER_DEFAULT 0xFFFFFFFFu
struct TRACKMOUSEEVENT {
    DWORD cbSize;
    DWORD dwFlags;
    HWND hwndTrack;
    DWORD dwHoverTime;
};
// Each request gives one WM_MOUSEHOVER and one WM_MOUSELEAVE.
WINDOWS_API BOOL TrackMouseEvent(TRACKMOUSEEVENT* request);

#define HTERROR (-2)
#define HTTRANSPARENT (-1)
#define HTNOWHERE 0
#define HTCLIENT 1
#define HTCAPTION 2
#define HTHSCROLL 6
#define HTVSCROLL 7
#define HTLEFT 10
#define HTRIGHT 11
#define HTTOP 12
#define HTTOPLEFT 13
#define HTTOPRIGHT 14
#define HTBOTTOM 15
#define HTBOTTOMLEFT 16
#define HTBOTTOMRIGHT 17
#define HTBORDER 18
#define HTCLOSE 20

#define MK_LBUTTON 0x0001
#define MK_RBUTTON 0x0002
#define MK_SHIFT 0x0004
#define MK_CONTROL 0x0008
#define MK_MBUTTON 0x0010
#define MK_XBUTTON1 0x0020
#define MK_XBUTTON2 0x0040
#define WHEEL_DELTA 120

#define VK_LBUTTON 0x01
#define VK_RBUTTON 0x02
#define VK_MBUTTON 0x04
#define VK_BACK 0x08
#define VK_TAB 0x09
#define VK_RETURN 0x0D
#define VK_SHIFT 0x10
#define VK_CONTROL 0x11
#define VK_MENU 0x12
#define VK_ESCAPE 0x1B
#define VK_SPACE 0x20
#define VK_PRIOR 0x21
#define VK_NEXT 0x22
#define VK_END 0x23
#define VK_HOME 0x24
#define VK_LEFT 0x25
#define VK_UP 0x26
#define VK_RIGHT 0x27
#define VK_DOWN 0x28
#define VK_INSERT 0x2D
#define VK_DELETE 0x2E
#define VK_F1 0x70
#define VK_F4 0x73
#define VK_F10 0x79
#define VK_LSHIFT 0xA0
#define VK_RSHIFT 0xA1
#define VK_LCONTROL 0xA2
#define VK_RCONTROL 0xA3
#define VK_LMENU 0xA4
#define VK_RMENU 0xA5
// Negative while the key is down, as of the last message that the thread took.
WINDOWS_API SHORT GetKeyState(int key);

// --- Timers ---

typedef void(CALLBACK* TIMERPROC)(HWND window, UINT message, UINT_PTR id, DWORD time);
// The same id times anew; at least 10 ms. WM_TIMER comes when nothing else waits and never piles up.
WINDOWS_API UINT_PTR SetTimer(HWND window, UINT_PTR id, UINT milliseconds, TIMERPROC procedure);
WINDOWS_API BOOL KillTimer(HWND window, UINT_PTR id);

// --- Scroll bars of windows ---

#define SB_HORZ 0
#define SB_VERT 1
#define SB_LINEUP 0
#define SB_LINEDOWN 1
#define SB_LINERIGHT 1
#define SB_PAGEUP 2
#define SB_PAGEDOWN 3
#define SB_PAGERIGHT 3
#define SB_THUMBPOSITION 4
#define SB_THUMBTRACK 5
#define SB_TOP 6
#define SB_BOTTOM 7
#define SB_ENDSCROLL 8

#define SIF_RANGE 0x01u
#define SIF_PAGE 0x02u
#define SIF_POS 0x04u
#define SIF_TRACKPOS 0x10u
#define SIF_ALL (SIF_RANGE | SIF_PAGE | SIF_POS | SIF_TRACKPOS)
struct SCROLLINFO {
    UINT cbSize;
    UINT fMask;
    int nMin;
    int nMax;
    UINT nPage;
    int nPos;
    int nTrackPos;
};
// Returns the position, which is kept within the range less the page. A bar shows while the range exceeds
// the page; the client area changes with it.
WINDOWS_API int SetScrollInfo(HWND window, int bar, const SCROLLINFO* information, BOOL redraw);
WINDOWS_API BOOL GetScrollInfo(HWND window, int bar, SCROLLINFO* information);
// Moves the pixels and the children of the client area; what comes free is invalidated. With a rectangle only
// its pixels move, and no children.
WINDOWS_API BOOL ScrollWindow(HWND window, int dx, int dy, const RECT* rectangle, const RECT* clip);

// --- Menus ---

#define MIIM_STATE 0x0001u
#define MIIM_ID 0x0002u
#define MIIM_SUBMENU 0x0004u
#define MIIM_TYPE 0x0010u
#define MIIM_DATA 0x0020u
#define MIIM_STRING 0x0040u
#define MIIM_FTYPE 0x0100u
#define MFT_STRING 0x0000u
#define MFT_SEPARATOR 0x0800u
#define MFS_GRAYED 0x0003u // with the bit of MFS_DISABLED
#define MFS_DISABLED 0x0003u
#define MFS_CHECKED 0x0008u
struct MENUITEMINFOA {
    UINT cbSize;
    UINT fMask;
    UINT fType;
    UINT fState;
    UINT wID;
    HMENU hSubMenu;
    HBITMAP hbmpChecked;
    HBITMAP hbmpUnchecked;
    ULONG_PTR dwItemData;
    LPSTR dwTypeData;
    UINT cch;
    HBITMAP hbmpItem;
};

#define MIM_STYLE 0x00000010u
#define MNS_NOTIFYBYPOS 0x08000000u // counts on the top menu
struct MENUINFO {
    DWORD cbSize;
    DWORD fMask;
    DWORD dwStyle;
    UINT cyMax;
    HBRUSH hbrBack;
    DWORD dwContextHelpID;
    ULONG_PTR dwMenuData;
};

WINDOWS_API HMENU CreateMenu();
WINDOWS_API HMENU CreatePopupMenu();
// Destroys the sub-menus too.
WINDOWS_API BOOL DestroyMenu(HMENU menu);
WINDOWS_API BOOL IsMenu(HMENU menu);
WINDOWS_API BOOL SetMenuInfo(HMENU menu, const MENUINFO* information);
WINDOWS_API BOOL InsertMenuItemA(HMENU menu, UINT item, BOOL byPosition, const MENUITEMINFOA* information);
WINDOWS_API BOOL GetMenuItemInfoA(HMENU menu, UINT item, BOOL byPosition, MENUITEMINFOA* information);
WINDOWS_API BOOL SetMenuItemInfoA(HMENU menu, UINT item, BOOL byPosition, const MENUITEMINFOA* information);
WINDOWS_API int GetMenuItemCount(HMENU menu);
#define MF_BYPOSITION 0x0400u
// Leaves the item's sub-menu alive.
WINDOWS_API BOOL RemoveMenu(HMENU menu, UINT item, UINT flags);
// Null: windows have no menu bars here.
WINDOWS_API HMENU GetMenu(HWND window);

#define TPM_LEFTBUTTON 0x0000u
#define TPM_RIGHTBUTTON 0x0002u
// Runs until the menu is gone. The choice is posted to the window afterwards, as WM_MENUCOMMAND with
// MNS_NOTIFYBYPOS, else as WM_COMMAND; nothing is posted on dismissal.
WINDOWS_API BOOL TrackPopupMenu(HMENU menu, UINT flags, int x, int y, int reserved, HWND window,
                                const RECT* ignored);

// --- Cursors and pictures ---

#define MAKEINTRESOURCEA(number) reinterpret_cast<LPCSTR>(static_cast<ULONG_PTR>(static_cast<WORD>(number)))
#define IDC_ARROW MAKEINTRESOURCEA(32512)
#define IDC_IBEAM MAKEINTRESOURCEA(32513)
#define IDC_WAIT MAKEINTRESOURCEA(32514)
#define IDC_CROSS MAKEINTRESOURCEA(32515)
#define IDC_UPARROW MAKEINTRESOURCEA(32516)
#define IDC_SIZENWSE MAKEINTRESOURCEA(32642)
#define IDC_SIZENESW MAKEINTRESOURCEA(32643)
#define IDC_SIZEWE MAKEINTRESOURCEA(32644)
#define IDC_SIZENS MAKEINTRESOURCEA(32645)
#define IDC_SIZEALL MAKEINTRESOURCEA(32646)
#define IDC_NO MAKEINTRESOURCEA(32648)
#define IDC_HAND MAKEINTRESOURCEA(32649)
#define IDC_APPSTARTING MAKEINTRESOURCEA(32650)
// System cursors live for ever.
WINDOWS_API HCURSOR LoadCursorA(HINSTANCE instance, LPCSTR name);
// In black and white: rows from the top down, each of whole 16 bits. Where the mask has a 1 the cursor is
// transparent, elsewhere 1 is white.
WINDOWS_API HCURSOR CreateCursor(HINSTANCE instance, int hotX, int hotY, int width, int height, LPCVOID mask,
                                 LPCVOID colours);
WINDOWS_API BOOL DestroyCursor(HCURSOR cursor);
// Null hides the pointer. Returns the previous cursor.
WINDOWS_API HCURSOR SetCursor(HCURSOR cursor);
WINDOWS_API HCURSOR GetCursor();

#define IMAGE_BITMAP 0u
#define IMAGE_CURSOR 2u
#define LR_LOADFROMFILE 0x0010u
#define LR_DEFAULTSIZE 0x0040u
#define LR_CREATEDIBSECTION 0x2000u
// Files only: bitmaps as DIB sections, and cursors.
WINDOWS_API HANDLE LoadImageA(HINSTANCE instance, LPCSTR path, UINT kind, int width, int height, UINT flags);

// --- Message boxes ---

#define MB_OK 0x00u
#define MB_OKCANCEL 0x01u
#define MB_YESNOCANCEL 0x03u
#define MB_YESNO 0x04u
#define MB_ICONERROR 0x10u
#define MB_ICONQUESTION 0x20u
#define MB_ICONWARNING 0x30u
#define MB_ICONINFORMATION 0x40u
#define MB_DEFBUTTON2 0x100u
#define IDOK 1
#define IDCANCEL 2
#define IDYES 6
#define IDNO 7
// Returns the button that was chosen.
WINDOWS_API int MessageBoxA(HWND owner, LPCSTR text, LPCSTR caption, UINT type);

// --- Standard controls: styles, messages and notifications ---

#define BS_PUSHBUTTON 0x0000u
#define BS_DEFPUSHBUTTON 0x0001u
#define BS_AUTOCHECKBOX 0x0003u
#define BS_TYPEMASK 0x000Fu
#define BS_PUSHLIKE 0x1000u
#define BM_GETCHECK 0x00F0u
#define BM_SETCHECK 0x00F1u
#define BM_GETSTATE 0x00F2u
#define BM_SETSTYLE 0x00F4u
#define BM_CLICK 0x00F5u
#define BST_UNCHECKED 0
#define BST_CHECKED 1
#define BST_PUSHED 4
#define BN_CLICKED 0
#define BN_DOUBLECLICKED 5

#define SS_CENTERIMAGE 0x0200u // one line in the middle of the height

#define ES_AUTOHSCROLL 0x0080u
#define EM_GETSEL 0x00B0u
#define EM_SETSEL 0x00B1u
#define EN_SETFOCUS 0x0100
#define EN_KILLFOCUS 0x0200
#define EN_CHANGE 0x0300
#define EN_UPDATE 0x0400

#define CBS_DROPDOWNLIST 0x0003u
#define CB_ERR (-1)
#define CB_ADDSTRING 0x0143u
#define CB_GETCOUNT 0x0146u
#define CB_GETCURSEL 0x0147u
#define CB_SETCURSEL 0x014Eu
#define CB_GETDROPPEDSTATE 0x0157u
#define CB_INITSTORAGE 0x0161u
#define CBN_SELCHANGE 1
#define CBN_SETFOCUS 3
#define CBN_KILLFOCUS 4
#define CBN_DROPDOWN 7
#define CBN_CLOSEUP 8
#define CBN_SELENDOK 9
#define CBN_SELENDCANCEL 10
