// Pens, brushes and the stock objects; what GetObjectA tells of every kind, and the end of them all.
#include "stockobjects.h"

#include <cstring>
#include <map>

using namespace Gdi;

namespace {

HANDLE RegisterStockBrush(UINT style, COLORREF colour) {
    return RegisterStock(std::make_shared<Brush>(LOGBRUSH{style, colour, 0}));
}

LOGFONTA GetDefaultFont() {
    LOGFONTA font = {};
    font.lfHeight = -11;
    font.lfWeight = FW_NORMAL;
    font.lfCharSet = DEFAULT_CHARSET;
    std::strcpy(font.lfFaceName, "MS Shell Dlg");
    return font;
}

// Copies as much of the description as there is room for.
template <class T>
int Describe(const T& description, int size, LPVOID target) {
    if (!target) {
        return sizeof(T);
    }
    const int copied = std::min(size, static_cast<int>(sizeof(T)));
    std::memcpy(target, &description, std::max(copied, 0));
    return std::max(copied, 0);
}

BITMAP Describe(const Bitmap& bitmap) {
    const Pixels& pixels = bitmap.pixels;
    return {0,
            pixels.width,
            pixels.height,
            static_cast<LONG>(std::abs(pixels.stride)),
            1,
            static_cast<WORD>(pixels.depth),
            bitmap.isSection ? bitmap.memory.get() : nullptr};
}

} // namespace

std::shared_ptr<Bitmap> Gdi::GetStockBitmap() {
    static const HANDLE handle = [] {
        const std::shared_ptr<Bitmap> bitmap = MakeBitmap(1, 1, 1, true);
        bitmap->isPlaceholder = true;
        return RegisterStock(bitmap);
    }();
    return Find<Bitmap>(handle);
}

HGDIOBJ GetStockObject(int index) {
    switch (index) {
    case WHITE_BRUSH: {
        static const HANDLE brush = RegisterStockBrush(BS_SOLID, RGB(255, 255, 255));
        return brush;
    }
    case NULL_BRUSH: {
        static const HANDLE brush = RegisterStockBrush(BS_NULL, 0);
        return brush;
    }
    case BLACK_PEN: {
        static const HANDLE pen =
            RegisterStock(std::make_shared<Pen>(LOGPEN{PS_SOLID, {0, 0}, RGB(0, 0, 0)}));
        return pen;
    }
    case DEFAULT_GUI_FONT: {
        static const HANDLE font = RegisterStock(std::make_shared<Font>(GetDefaultFont()));
        return font;
    }
    default:
        return nullptr;
    }
}

DWORD GetSysColor(int index) {
    switch (index) {
    case COLOR_SCROLLBAR:
    case COLOR_MENU:
    case COLOR_BTNFACE:
        return RGB(240, 240, 240);
    case COLOR_BACKGROUND:
        return RGB(58, 72, 88);
    case COLOR_ACTIVECAPTION:
    case COLOR_WINDOW:
    case COLOR_HIGHLIGHTTEXT:
        return RGB(255, 255, 255);
    case COLOR_INACTIVECAPTION:
        return RGB(243, 243, 243);
    case COLOR_ACTIVEBORDER:
        return RGB(96, 96, 96);
    case COLOR_WINDOWFRAME:
    case COLOR_INACTIVEBORDER:
        return RGB(160, 160, 160);
    case COLOR_INACTIVECAPTIONTEXT:
    case COLOR_GRAYTEXT:
        return RGB(109, 109, 109);
    case COLOR_HIGHLIGHT:
        return RGB(0, 103, 192);
    case COLOR_BTNSHADOW:
        return RGB(160, 160, 160);
    case COLOR_3DDKSHADOW:
        return RGB(105, 105, 105);
    case COLOR_INFOBK:
        return RGB(255, 255, 225);
    case COLOR_HOTLIGHT:
        return RGB(0, 102, 204);
    default:
        return RGB(0, 0, 0); // the texts
    }
}

HBRUSH GetSysColorBrush(int index) {
    // The colours never change.
    static std::mutex lock;
    static std::map<int, HANDLE> brushes;
    const std::lock_guard<std::mutex> guard(lock);
    HANDLE& brush = brushes[index];
    if (!brush) {
        brush = RegisterStockBrush(BS_SOLID, GetSysColor(index));
    }
    return static_cast<HBRUSH>(brush);
}

HPEN CreatePenIndirect(const LOGPEN* description) {
    return description && description->lopnStyle <= PS_DASHDOTDOT
               ? static_cast<HPEN>(Register(std::make_shared<Pen>(*description)))
               : nullptr;
}

HBRUSH CreateBrushIndirect(const LOGBRUSH* description) {
    return description && description->lbStyle <= BS_NULL
               ? static_cast<HBRUSH>(Register(std::make_shared<Brush>(*description)))
               : nullptr;
}

HBRUSH CreateSolidBrush(COLORREF colour) {
    const LOGBRUSH description = {BS_SOLID, colour, 0};
    return CreateBrushIndirect(&description);
}

HFONT CreateFontIndirectA(const LOGFONTA* description) {
    if (!description) {
        return nullptr;
    }
    LOGFONTA font = *description;
    font.lfFaceName[LF_FACESIZE - 1] = 0;
    return static_cast<HFONT>(Register(std::make_shared<Font>(font)));
}

int GetObjectA(HANDLE handle, int size, LPVOID description) {
    const auto object = FindObject(handle);
    if (!object) {
        return 0;
    }
    switch (object->kind) {
    case Kind::Pen:
        return Describe(static_cast<const Pen&>(*object).description, size, description);
    case Kind::Brush:
        return Describe(static_cast<const Brush&>(*object).description, size, description);
    case Kind::Font:
        return Describe(static_cast<const Font&>(*object).description, size, description);
    case Kind::Bitmap:
        return Describe(Describe(static_cast<const Bitmap&>(*object)), size, description);
    default:
        return 0;
    }
}

BOOL DeleteObject(HGDIOBJ handle) {
    const auto object = FindObject(handle);
    if (!object || object->kind == Kind::DeviceContext || object->kind == Kind::OpenGLContext) {
        return FALSE;
    }
    return Delete(handle);
}
