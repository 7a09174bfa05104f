// Drawing: device contexts, pens, brushes, fonts, bitmaps, regions and OpenGL contexts.
//
// Everything is drawn into memory. Any thread may draw, as long as two threads don't use one device context
// at the same time. A call on a null or dead handle fails and changes nothing. Texts are windows-1252.
#pragma once

#include "windef.h"

#define RGB(red, green, blue)                                                                                \
    (static_cast<COLORREF>(static_cast<BYTE>(red) | (static_cast<WORD>(static_cast<BYTE>(green)) << 8) |     \
                           (static_cast<DWORD>(static_cast<BYTE>(blue)) << 16)))
#define GetRValue(colour) (static_cast<BYTE>(colour))
#define GetGValue(colour) (static_cast<BYTE>(static_cast<DWORD>(colour) >> 8))
#define GetBValue(colour) (static_cast<BYTE>(static_cast<DWORD>(colour) >> 16))
#define CLR_INVALID 0xFFFFFFFFu

// --- Objects ---

#define OBJ_PEN 1u
#define OBJ_FONT 6u
#define OBJ_BITMAP 7u
// The object of the given kind that is selected. Window contexts have no bitmap to show.
WINDOWS_API HGDIOBJ GetCurrentObject(HDC dc, UINT kind);
// Returns what was selected before, or null when the object can't be selected.
WINDOWS_API HGDIOBJ SelectObject(HDC dc, HGDIOBJ object);
// An object that is still selected somewhere stays usable there until it is deselected. Stock objects stay.
WINDOWS_API BOOL DeleteObject(HGDIOBJ object);
// Fills in a BITMAP, LOGPEN, LOGBRUSH or LOGFONTA, by the object's kind; returns the bytes written, or 0.
WINDOWS_API int GetObjectA(HANDLE object, int size, LPVOID description);

#define WHITE_BRUSH 0
#define NULL_BRUSH 5
#define BLACK_PEN 7
#define DEFAULT_GUI_FONT 17
WINDOWS_API HGDIOBJ GetStockObject(int index);

#define PS_SOLID 0u
#define PS_DASH 1u
#define PS_DOT 2u
#define PS_DASHDOT 3u
#define PS_DASHDOTDOT 4u
struct LOGPEN {
    UINT lopnStyle;
    POINT lopnWidth; // lines are 1 pixel wide whatever it says
    COLORREF lopnColor;
};
WINDOWS_API HPEN CreatePenIndirect(const LOGPEN* description);

#define BS_SOLID 0u
#define BS_NULL 1u
struct LOGBRUSH {
    UINT lbStyle;
    COLORREF lbColor;
    ULONG_PTR lbHatch;
};
WINDOWS_API HBRUSH CreateBrushIndirect(const LOGBRUSH* description);
WINDOWS_API HBRUSH CreateSolidBrush(COLORREF colour);

#define COLOR_SCROLLBAR 0
#define COLOR_BACKGROUND 1
#define COLOR_ACTIVECAPTION 2
#define COLOR_INACTIVECAPTION 3
#define COLOR_MENU 4
#define COLOR_WINDOW 5
#define COLOR_WINDOWFRAME 6
#define COLOR_MENUTEXT 7
#define COLOR_WINDOWTEXT 8
#define COLOR_CAPTIONTEXT 9
#define COLOR_ACTIVEBORDER 10
#define COLOR_INACTIVEBORDER 11
#define COLOR_HIGHLIGHT 13
#define COLOR_HIGHLIGHTTEXT 14
#define COLOR_BTNFACE 15
#define COLOR_BTNSHADOW 16
#define COLOR_GRAYTEXT 17
#define COLOR_BTNTEXT 18
#define COLOR_INACTIVECAPTIONTEXT 19
#define COLOR_3DDKSHADOW 21
#define COLOR_INFOTEXT 23
#define COLOR_INFOBK 24
#define COLOR_HOTLIGHT 26
WINDOWS_API DWORD GetSysColor(int index);
// A stock brush of a system colour.
WINDOWS_API HBRUSH GetSysColorBrush(int index);

// --- Device contexts ---

// A context in memory: 1 x 1 monochrome until a bitmap is selected. `dc` may be null.
WINDOWS_API HDC CreateCompatibleDC(HDC dc);
WINDOWS_API BOOL DeleteDC(HDC dc);
// The window that the context draws on; null for contexts in memory.
WINDOWS_API HWND WindowFromDC(HDC dc);
// Levels count from 1. RestoreDC returns to the state that SaveDC gave that level, and drops the levels
// above; a negative level counts from the latest.
WINDOWS_API int SaveDC(HDC dc);
WINDOWS_API BOOL RestoreDC(HDC dc, int level);

WINDOWS_API BOOL OffsetViewportOrgEx(HDC dc, int dx, int dy, LPPOINT previous);
WINDOWS_API BOOL GetViewportOrgEx(HDC dc, LPPOINT origin);

// --- Clip and regions ---

#define RGN_ERROR 0
#define NULLREGION 1
#define SIMPLEREGION 2
#define COMPLEXREGION 3

// In logical coordinates.
WINDOWS_API int IntersectClipRect(HDC dc, int left, int top, int right, int bottom);
// The smallest rectangle around all that can be drawn on, in logical coordinates.
WINDOWS_API int GetClipBox(HDC dc, LPRECT box);
// Clip regions are in device coordinates. GetClipRgn copies the clip: 1, 0 without a clip, -1 on error.
WINDOWS_API int GetClipRgn(HDC dc, HRGN region);
// Takes a copy of the region as the clip; null takes the clip away.
WINDOWS_API int SelectClipRgn(HDC dc, HRGN region);

#define RGN_AND 1
#define RGN_OR 2
#define RGN_DIFF 4
#define RGN_COPY 5
WINDOWS_API int ExtSelectClipRgn(HDC dc, HRGN region, int mode);

WINDOWS_API HRGN CreateRectRgn(int left, int top, int right, int bottom);
// The destination must exist and may be one of the sources.
WINDOWS_API int CombineRgn(HRGN destination, HRGN first, HRGN second, int mode);
WINDOWS_API int OffsetRgn(HRGN region, int dx, int dy);
WINDOWS_API int GetRgnBox(HRGN region, LPRECT box);

#define RDH_RECTANGLES 1u
struct RGNDATAHEADER {
    DWORD dwSize;
    DWORD iType;
    DWORD nCount;
    DWORD nRgnSize;
    RECT rcBound;
};
struct RGNDATA {
    RGNDATAHEADER rdh;
    char Buffer[1]; // nCount rectangles
};
// Returns the bytes needed when `data` is null, else those written, or 0 when they don't fit.
WINDOWS_API DWORD GetRegionData(HRGN region, DWORD size, RGNDATA* data);

// --- Lines and areas ---

// In a 32-bit bitmap lines, outlines, fills and pixels are opaque: their alpha byte is 0xFF.
WINDOWS_API BOOL MoveToEx(HDC dc, int x, int y, LPPOINT previous);
// Lines leave out their last pixel. Gaps of dashed pens take the background colour when the mode is OPAQUE.
WINDOWS_API BOOL LineTo(HDC dc, int x, int y);
WINDOWS_API BOOL Polyline(HDC dc, const POINT* points, int count);
// Outlined with the pen and filled with the brush; right and bottom are outside.
WINDOWS_API BOOL Rectangle(HDC dc, int left, int top, int right, int bottom);
WINDOWS_API int FillRect(HDC dc, const RECT* rectangle, HBRUSH brush);
// CLR_INVALID outside the clip.
WINDOWS_API COLORREF GetPixel(HDC dc, int x, int y);
WINDOWS_API COLORREF SetPixel(HDC dc, int x, int y, COLORREF colour);

// --- Copying pictures ---

#define SRCCOPY 0x00CC0020u
// What lies outside the source leaves the target alone. SRCCOPY is the only operation.
WINDOWS_API BOOL BitBlt(HDC target, int x, int y, int width, int height, HDC source, int sourceX, int sourceY,
                        DWORD operation);

#define BLACKONWHITE 1
#define COLORONCOLOR 3
#define HALFTONE 4
// Returns the previous mode. HALFTONE averages all four channels, the others take the nearest pixel.
WINDOWS_API int SetStretchBltMode(HDC dc, int mode);
// A negative size reaches to the left of its corner, or up from it. The picture is mirrored where only one of
// the two sizes is negative.
WINDOWS_API BOOL StretchBlt(HDC target, int x, int y, int width, int height, HDC source, int sourceX,
                            int sourceY, int sourceWidth, int sourceHeight, DWORD operation);

#define AC_SRC_OVER 0
#define AC_SRC_ALPHA 1
struct BLENDFUNCTION {
    BYTE BlendOp;
    BYTE BlendFlags;
    BYTE SourceConstantAlpha;
    BYTE AlphaFormat;
};
// The source is premultiplied; all four channels of the target are written. Fails when the source rectangle
// isn't wholly inside its bitmap.
WINDOWS_API BOOL AlphaBlend(HDC target, int x, int y, int width, int height, HDC source, int sourceX,
                            int sourceY, int sourceWidth, int sourceHeight, BLENDFUNCTION function);

// --- Bitmaps ---

struct BITMAP {
    LONG bmType;
    LONG bmWidth;
    LONG bmHeight;
    LONG bmWidthBytes;
    WORD bmPlanes;
    WORD bmBitsPixel;
    LPVOID bmBits; // the lowest address; null unless the bitmap is a DIB section
};

struct RGBQUAD {
    BYTE rgbBlue;
    BYTE rgbGreen;
    BYTE rgbRed;
    BYTE rgbReserved;
};

#define BI_RGB 0u
#define BI_RLE8 1u
#define BI_RLE4 2u
#define BI_BITFIELDS 3u
struct BITMAPINFOHEADER {
    DWORD biSize;
    LONG biWidth;
    LONG biHeight; // positive: the bottom row comes first
    WORD biPlanes;
    WORD biBitCount;
    DWORD biCompression;
    DWORD biSizeImage;
    LONG biXPelsPerMeter;
    LONG biYPelsPerMeter;
    DWORD biClrUsed;
    DWORD biClrImportant;
};
struct BITMAPINFO {
    BITMAPINFOHEADER bmiHeader;
    RGBQUAD bmiColors[1]; // as many as the depth has colours, for 1 and 8 bits
};

#define DIB_RGB_COLORS 0u
// Depths 1, 8, 16 (X1R5G5B5), 24 and 32, zero-filled; `bits` may be null, and so may `dc`.
WINDOWS_API HBITMAP CreateDIBSection(HDC dc, const BITMAPINFO* information, UINT usage, void** bits,
                                     HANDLE section, DWORD offset);
WINDOWS_API HBITMAP CreateCompatibleBitmap(HDC dc, int width, int height);

// --- Fonts ---

#define LF_FACESIZE 32
#define FW_NORMAL 400
#define FW_BOLD 700
#define DEFAULT_CHARSET 1
#define DEFAULT_QUALITY 0
#define NONANTIALIASED_QUALITY 3
#define ANTIALIASED_QUALITY 4
#define CLEARTYPE_QUALITY 5
struct LOGFONTA {
    LONG lfHeight;     // above 0 the height of the cell, below 0 that of the characters, 0 a default
    LONG lfWidth;      // the average character; 0 is natural
    LONG lfEscapement; // tenths of a degree, counter-clockwise
    LONG lfOrientation;
    LONG lfWeight;
    BYTE lfItalic;
    BYTE lfUnderline;
    BYTE lfStrikeOut;
    BYTE lfCharSet;
    BYTE lfOutPrecision;
    BYTE lfClipPrecision;
    BYTE lfQuality;
    BYTE lfPitchAndFamily;
    CHAR lfFaceName[LF_FACESIZE];
};
// Unknown faces get a fallback.
WINDOWS_API HFONT CreateFontIndirectA(const LOGFONTA* description);

#define FR_PRIVATE 0x10u
// Both return how many faces the file gave or took. A file that was added twice has to be removed twice.
WINDOWS_API int AddFontResourceExA(LPCSTR path, DWORD flags, PVOID reserved);
WINDOWS_API BOOL RemoveFontResourceExA(LPCSTR path, DWORD flags, PVOID reserved);

// --- Text ---

#define TRANSPARENT 1
#define OPAQUE 2
// The setters return the previous value.
WINDOWS_API COLORREF SetTextColor(HDC dc, COLORREF colour);
WINDOWS_API COLORREF GetTextColor(HDC dc);
WINDOWS_API COLORREF SetBkColor(HDC dc, COLORREF colour);
WINDOWS_API COLORREF GetBkColor(HDC dc);
WINDOWS_API int SetBkMode(HDC dc, int mode);
WINDOWS_API int GetBkMode(HDC dc);

// Text writes alpha 0 into every pixel that it touches in a 32-bit bitmap.
// The reference point is the top left corner, about which the text is rotated.
WINDOWS_API BOOL TextOutA(HDC dc, int x, int y, LPCSTR text, int length);
// Without the font's rotation.
WINDOWS_API BOOL GetTextExtentPoint32A(HDC dc, LPCSTR text, int length, LPSIZE size);
// How far the text reaches after each of its bytes, too. All of it is measured, whatever the limit.
WINDOWS_API BOOL GetTextExtentExPointA(HDC dc, LPCSTR text, int length, int limit, int* fitting, int* extents,
                                       LPSIZE size);

#define DT_CENTER 0x0001u
#define DT_RIGHT 0x0002u
#define DT_VCENTER 0x0004u // needs a single line, as does DT_BOTTOM
#define DT_BOTTOM 0x0008u
#define DT_WORDBREAK 0x0010u
#define DT_SINGLELINE 0x0020u
#define DT_NOCLIP 0x0100u
#define DT_CALCRECT 0x0400u
#define DT_EDITCONTROL 0x2000u // breaks words that are too long for a line, too
#define DT_NOPREFIX 0x0800u    // without it "&" underlines the next character and "&&" shows one
// Returns the height of the text. A length of -1 takes the whole text.
WINDOWS_API int DrawTextA(HDC dc, LPCSTR text, int length, LPRECT rectangle, UINT format);

// --- OpenGL ---

#define PFD_DOUBLEBUFFER 0x00000001u
#define PFD_DRAW_TO_WINDOW 0x00000004u
#define PFD_SUPPORT_OPENGL 0x00000020u
#define PFD_TYPE_RGBA 0
#define PFD_MAIN_PLANE 0
struct PIXELFORMATDESCRIPTOR {
    WORD nSize;
    WORD nVersion;
    DWORD dwFlags;
    BYTE iPixelType;
    BYTE cColorBits;
    BYTE cRedBits;
    BYTE cRedShift;
    BYTE cGreenBits;
    BYTE cGreenShift;
    BYTE cBlueBits;
    BYTE cBlueShift;
    BYTE cAlphaBits;
    BYTE cAlphaShift;
    BYTE cAccumBits;
    BYTE cAccumRedBits;
    BYTE cAccumGreenBits;
    BYTE cAccumBlueBits;
    BYTE cAccumAlphaBits;
    BYTE cDepthBits;
    BYTE cStencilBits;
    BYTE cAuxBuffers;
    BYTE iLayerType;
    BYTE bReserved;
    DWORD dwLayerMask;
    DWORD dwVisibleMask;
    DWORD dwDamageMask;
};
WINDOWS_API int ChoosePixelFormat(HDC dc, const PIXELFORMATDESCRIPTOR* descriptor);
// A window takes one format in its life; memory contexts take none.
WINDOWS_API BOOL SetPixelFormat(HDC dc, int format, const PIXELFORMATDESCRIPTOR* descriptor);
// Shows what was drawn with the current context.
WINDOWS_API BOOL SwapBuffers(HDC dc);

typedef INT_PTR (*PROC)();
WINDOWS_API HGLRC wglCreateContext(HDC dc);
WINDOWS_API BOOL wglDeleteContext(HGLRC context);
WINDOWS_API BOOL wglMakeCurrent(HDC dc, HGLRC context);
// Null unless a context is current.
WINDOWS_API PROC wglGetProcAddress(LPCSTR name);

#define WGL_DRAW_TO_WINDOW_ARB 0x2001
#define WGL_ACCELERATION_ARB 0x2003
#define WGL_SUPPORT_OPENGL_ARB 0x2010
#define WGL_DOUBLE_BUFFER_ARB 0x2011
#define WGL_COLOR_BITS_ARB 0x2014
#define WGL_ALPHA_BITS_ARB 0x201B
#define WGL_DEPTH_BITS_ARB 0x2022
#define WGL_STENCIL_BITS_ARB 0x2023
#define WGL_FULL_ACCELERATION_ARB 0x2027
#define WGL_SAMPLE_BUFFERS_ARB 0x2041
#define WGL_SAMPLES_ARB 0x2042
// What wglGetProcAddress("wglChoosePixelFormatARB") gives: the attributes are pairs that a 0 ends.
typedef BOOL (*PFNWGLCHOOSEPIXELFORMATARBPROC)(HDC dc, const int* integers, const FLOAT* floats, UINT maximum,
                                               int* formats, UINT* count);
