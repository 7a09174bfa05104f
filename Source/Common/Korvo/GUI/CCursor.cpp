#include "Korvo/GUI/CCursor.h"

#include "Korvo/GUI/OpenHandCursor.h"

#include <cstring>
#include <iterator>

namespace Korvo::GUI {

namespace {

// In the order of ESystemCursor.
const struct {
    const char* name;
    LPCSTR id;
} SYSTEM_CURSORS[] = {
    {"normal", IDC_ARROW},
    {"hand", IDC_HAND},
    {"cross", IDC_CROSS},
    {"wait", IDC_WAIT},
    {"up", IDC_UPARROW},
    {"size", IDC_SIZEALL},
    {"size_h", IDC_SIZEWE},
    {"size_v", IDC_SIZENS},
    {"size_up_left", IDC_SIZENWSE},
    {"size_up_right", IDC_SIZENESW},
    {"no", IDC_NO},
    {"working", IDC_APPSTARTING},
    {"Ibeam", IDC_IBEAM},
    {"open_hand", nullptr},
};

void DestroyLoaded(HCURSOR cursor) { DestroyCursor(cursor); }
void LeaveToSystem(HCURSOR) {}

} // namespace

int FindSystemCursor(const char* name) {
    for (const auto& cursor : SYSTEM_CURSORS) {
        if (std::strcmp(cursor.name, name) == 0) return static_cast<int>(&cursor - SYSTEM_CURSORS);
    }
    return -1;
}

std::unique_ptr<CCursor> CCursor::FromSystemCursor(int index) {
    if (index < 0 || index >= static_cast<int>(std::size(SYSTEM_CURSORS))) return nullptr;
    if (index == CursorOpenHand) {
        // Made once; released when the library is unloaded.
        static const Handle openHand(MakeOpenHandCursor(), DestroyLoaded);
        return openHand ? std::unique_ptr<CCursor>(new CCursor(openHand)) : nullptr;
    }
    const HCURSOR handle = LoadCursorA(nullptr, SYSTEM_CURSORS[index].id);
    return handle ? std::unique_ptr<CCursor>(new CCursor(Handle(handle, LeaveToSystem))) : nullptr;
}

std::unique_ptr<CCursor> CCursor::FromFile(const char* path) {
    if (!path) return nullptr;
    const auto handle =
        static_cast<HCURSOR>(LoadImageA(nullptr, path, IMAGE_CURSOR, 0, 0, LR_LOADFROMFILE | LR_DEFAULTSIZE));
    return handle ? std::unique_ptr<CCursor>(new CCursor(Handle(handle, DestroyLoaded))) : nullptr;
}

std::unique_ptr<ICursor> CCursor::Clone() const { return std::unique_ptr<ICursor>(new CCursor(handle_)); }

} // namespace Korvo::GUI
