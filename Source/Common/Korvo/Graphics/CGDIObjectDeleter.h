// Ends a system drawing object with its last owner: for the shares in bitmaps and fonts.
#pragma once

#include <windows.h>

namespace Korvo::Graphics {

struct CGDIObjectDeleter {
    void operator()(HGDIOBJ object) const {
        if (object) DeleteObject(object);
    }
};

} // namespace Korvo::Graphics
