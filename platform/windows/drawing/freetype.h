// The library that draws the glyphs. It isn't made for several threads: its lock is held around every call.
#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_DRIVER_H
#include FT_MODULE_H
#include FT_OUTLINE_H
#include FT_SFNT_NAMES_H
#include FT_TRUETYPE_TABLES_H

#include <mutex>

namespace Gdi {

struct FreeType {
    std::mutex lock;
    FT_Library library = nullptr;
};

FreeType& GetFreeType();

} // namespace Gdi
