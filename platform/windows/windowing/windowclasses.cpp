// Window classes: known in the whole process by their names, whatever library registered them.
#include "codepage.h"
#include "windowmanager.h"

#include <algorithm>
#include <cstring>

using namespace Windowing;

// Names are compared without regard to case. The caller must hold the lock for as long as it uses
// the result; a null name finds nothing.
WindowClass* DesktopState::FindClass(const char* name) {
    const auto found = name ? classes.find(CodePage::ToLower(name)) : classes.end();
    return found == classes.end() ? nullptr : found->second.get();
}

ATOM RegisterClassA(const WNDCLASSA* description) {
    if (!description || !description->lpszClassName || !*description->lpszClassName ||
        !description->lpfnWndProc) {
        return 0;
    }
    const DesktopLock desktop;
    if (desktop->FindClass(description->lpszClassName)) {
        return 0;
    }
    auto added = std::make_unique<WindowClass>(WindowClass{description->lpszClassName, *description});
    // Points to the record's own copy, as the caller's text may not last. Taken only now that the
    // record is in its final place, since the characters of a short string can move with it.
    added->description.lpszClassName = added->name.c_str();
    added->description.lpszMenuName = nullptr;
    desktop->classes[CodePage::ToLower(description->lpszClassName)] = std::move(added);
    // The same for each class, so it tells of success but can't identify a class.
    return 1;
}

BOOL UnregisterClassA(LPCSTR name, HINSTANCE) {
    const DesktopLock desktop;
    const WindowClass* known = desktop->FindClass(name);
    // Windows still refer to the record while the count is above 0.
    if (!known || known->windowCount > 0) {
        return FALSE;
    }
    desktop->classes.erase(CodePage::ToLower(name));
    return TRUE;
}

int GetClassNameA(HWND handle, LPSTR name, int size) {
    const DesktopLock desktop;
    const Window* window = desktop->Find(handle);
    if (!window || !window->windowClass || size < 1) {
        return 0;
    }
    const std::string& full = window->windowClass->name;
    // Leaves room for the closing 0: with a size of 4, "Button" becomes "But" and the result is 3.
    const size_t length = std::min(full.size(), static_cast<size_t>(size - 1));
    std::memcpy(name, full.data(), length);
    name[length] = 0;
    return static_cast<int>(length);
}
