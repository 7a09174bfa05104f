// A cursor of the system, the open hand, or one from a file. Copies share the handle; the last of them
// releases what was loaded from a file.
#pragma once

#include "Korvo/GUI/ICursor.h"

namespace Korvo::GUI {

// The order is that of the names in skins; see FindSystemCursor.
enum ESystemCursor : int {
    CursorArrow = 0,
    CursorHand,
    CursorCross,
    CursorWait,
    CursorUp,
    CursorSize,
    CursorSizeHorizontal,
    CursorSizeVertical,
    CursorSizeUpLeft,
    CursorSizeUpRight,
    CursorNo,
    CursorWorking,
    CursorIBeam,
    CursorOpenHand
};

// The index of a name as skins write it, without the "system::"; -1 for others.
int FindSystemCursor(const char* name);

class CCursor : public virtual ICursor {
public:
    static std::unique_ptr<CCursor> FromSystemCursor(int index); // ESystemCursor; null for others
    static std::unique_ptr<CCursor> FromFile(const char* path);  // null when it can't be loaded

    HCURSOR GetHandle() const override { return handle_.get(); }
    std::unique_ptr<ICursor> Clone() const override;

private:
    using Handle = std::shared_ptr<std::remove_pointer_t<HCURSOR>>;
    explicit CCursor(Handle handle) : handle_(std::move(handle)) {}

    Handle handle_;
};

} // namespace Korvo::GUI
