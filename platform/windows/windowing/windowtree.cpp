// What can be asked of windows, and what they carry: relations, styles, user data, properties and texts.
#include "windowmanager.h"

#include <algorithm>
#include <cstring>
#include <utility>

using namespace Windowing;

namespace {

HWND GetHandle(const Window* window) { return window ? window->handle : nullptr; }

// Classes' extra bytes are kept in steps of a pointer.
LONG_PTR* FindExtra(Window& window, int index) {
    const size_t place = static_cast<size_t>(index) / sizeof(LONG_PTR);
    return index >= 0 && place < window.extra.size() ? &window.extra[place] : nullptr;
}

} // namespace

// WS_CHILD decides before WS_POPUP. A window with neither style has no parent here, even if it has
// an owner.
HWND GetParent(HWND handle) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window) {
        return nullptr;
    }
    if (window->style & WS_CHILD) {
        return window->parent == &desktop->root ? nullptr : GetHandle(window->parent);
    }
    return window->style & WS_POPUP ? GetHandle(window->owner) : nullptr;
}

// The desktop has nothing above it and gives null. Unlike GetParent, GA_PARENT gives the desktop's
// handle for a top-level window; other kinds than GA_PARENT all give the top-level window.
HWND GetAncestor(HWND handle, UINT kind) {
    const DesktopLock desktop;
    Window* window = desktop->Find(handle);
    if (!window || !window->parent) {
        return nullptr;
    }
    return kind == GA_PARENT ? window->parent->handle : GetRoot(*window).handle;
}

HWND GetWindow(HWND handle, UINT relation) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window) {
        return nullptr;
    }
    if (relation == GW_CHILD) {
        return window->children.empty() ? nullptr : window->children.front()->handle;
    }
    if (relation == GW_OWNER) {
        return GetHandle(window->owner);
    }
    // The remaining relations are between siblings, which the desktop doesn't have.
    if (!window->parent) {
        return nullptr;
    }
    const std::vector<Window*>& siblings = window->parent->children;
    // Relies on a window being in its parent's list, for the neighbours are read without a check
    // for that. The list runs from the top down, so the next window is the one below.
    const auto own = std::find(siblings.begin(), siblings.end(), window);
    switch (relation) {
    case GW_HWNDFIRST:
        return siblings.front()->handle;
    case GW_HWNDLAST:
        return siblings.back()->handle;
    case GW_HWNDNEXT:
        return own + 1 == siblings.end() ? nullptr : own[1]->handle;
    case GW_HWNDPREV:
        return own == siblings.begin() ? nullptr : own[-1]->handle;
    default:
        return nullptr;
    }
}

// Any depth counts. IsInside also accepts the ancestor itself, so that case is ruled out here.
BOOL IsChild(HWND parent, HWND handle) {
    const DesktopLock desktop;
    const Window* ancestor = desktop->Find(parent);
    const Window* window = desktop->Find(handle);
    return ancestor && window && window != ancestor && IsInside(window, *ancestor);
}

BOOL IsWindowVisible(HWND handle) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    return window && IsShown(*window);
}

// Only the window's own style counts; a disabled parent makes no difference, whereas
// IsWindowVisible looks at the windows above too.
BOOL IsWindowEnabled(HWND handle) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    return window && !(window->style & WS_DISABLED);
}

HMENU GetMenu(HWND) { return nullptr; }

LONG_PTR GetWindowLongA(HWND handle, int index) {
    const DesktopLock desktop;
    Window* window = desktop->Find(handle);
    if (!window) {
        return 0;
    }
    switch (index) {
    case GWL_WNDPROC:
        return reinterpret_cast<LONG_PTR>(window->procedure);
    case GWL_ID:
        return window->id;
    case GWL_STYLE:
        return window->style;
    case GWL_EXSTYLE:
        return window->extendedStyle;
    case GWL_USERDATA:
        return window->userData;
    default: {
        const LONG_PTR* extra = FindExtra(*window, index);
        return extra ? *extra : 0;
    }
    }
}

LONG_PTR SetWindowLongA(HWND handle, int index, LONG_PTR value) {
    const DesktopLock desktop;
    Window* window = desktop->Find(handle);
    // The desktop, the window without a parent, can be read with GetWindowLongA but not changed.
    if (!window || !window->parent) {
        return 0;
    }
    // Stores the value in the field's own type and returns the old one, so a DWORD style takes
    // only the low 32 bits.
    const auto exchange = [value](auto& field) {
        return static_cast<LONG_PTR>(std::exchange(field, static_cast<std::decay_t<decltype(field)>>(value)));
    };
    switch (index) {
    case GWL_WNDPROC: {
        // Function pointers need reinterpret_cast, so `exchange` can't serve here.
        const LONG_PTR previous = reinterpret_cast<LONG_PTR>(window->procedure);
        window->procedure = reinterpret_cast<WNDPROC>(value);
        return previous;
    }
    case GWL_ID:
        return exchange(window->id);
    case GWL_STYLE: {
        // Compares what can be seen, not the WS_VISIBLE bit: setting it on a child of a hidden
        // parent leaves both answers false, and nothing more is done. The second look must come
        // after the new style is stored.
        const bool wasShown = IsShown(*window);
        const LONG_PTR previous = exchange(window->style);
        if (wasShown != IsShown(*window)) {
            ForgetInvalid(*window);
            MoveOwnContexts(*desktop);
        }
        return previous;
    }
    case GWL_EXSTYLE:
        return exchange(window->extendedStyle);
    case GWL_USERDATA:
        return exchange(window->userData);
    default: {
        LONG_PTR* extra = FindExtra(*window, index);
        return extra ? exchange(*extra) : 0;
    }
    }
}

BOOL SetPropA(HWND handle, LPCSTR name, HANDLE value) {
    const DesktopLock desktop;
    Window* window = desktop->Find(handle);
    if (!window || !name) {
        return FALSE;
    }
    // The map keeps its own copy of the name, so the caller's may go away. An earlier value under
    // the same name is replaced.
    window->properties[name] = value;
    return TRUE;
}

HANDLE GetPropA(HWND handle, LPCSTR name) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window || !name) {
        return nullptr;
    }
    const auto found = window->properties.find(name);
    return found == window->properties.end() ? nullptr : found->second;
}

HANDLE RemovePropA(HWND handle, LPCSTR name) {
    // GetPropA takes the desktop's lock itself, so it must be done before this function takes it;
    // the other way round the thread would wait for itself.
    const HANDLE value = GetPropA(handle, name);
    const DesktopLock desktop;
    if (Window* window = desktop->Find(handle); window && name) {
        window->properties.erase(name);
    }
    return value;
}

// The text goes through the window's procedure, which may treat it in its own way. That is why no
// DesktopLock is held here, nor in the two functions below.
BOOL SetWindowTextA(HWND window, LPCSTR text) {
    return SendMessageA(window, WM_SETTEXT, 0, reinterpret_cast<LPARAM>(text)) != 0;
}

int GetWindowTextLengthA(HWND window) {
    return static_cast<int>(SendMessageA(window, WM_GETTEXTLENGTH, 0, 0));
}

// `size` counts the closing zero, so less than 1 leaves no room even for an empty text. The buffer
// is emptied beforehand and holds a valid string even if the procedure writes nothing.
int GetWindowTextA(HWND window, LPSTR text, int size) {
    if (!text || size < 1) {
        return 0;
    }
    *text = 0;
    return static_cast<int>(SendMessageA(window, WM_GETTEXT, size, reinterpret_cast<LPARAM>(text)));
}

BOOL SetLayeredWindowAttributes(HWND handle, COLORREF key, BYTE alpha, DWORD flags) {
    const DesktopLock desktop;
    Window* window = desktop->Find(handle);
    if (!window || !(window->extendedStyle & WS_EX_LAYERED)) {
        return FALSE;
    }
    // Only what the flags name is changed. A colour key set earlier stays when a later call brings
    // just an alpha.
    if (flags & LWA_ALPHA) {
        window->alpha = alpha;
    }
    if (flags & LWA_COLORKEY) {
        // A COLORREF has red in its low byte, a pixel has blue there, so the two change places.
        // RGB(255, 0, 128), which is 0x008000FF, becomes 0xFFFF0080. The alpha byte is 0xFF, as
        // fills write it.
        window->invisible = 0xFF000000u | GetRValue(key) << 16 | GetGValue(key) << 8 | GetBValue(key);
    }
    return TRUE;
}
