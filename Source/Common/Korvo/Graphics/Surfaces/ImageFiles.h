// Reads picture files into system bitmaps with premultiplied colours. Callers own the bitmaps; files that
// can't be read give null. Paths are in Windows form.
#pragma once

#include <windows.h>

namespace Korvo::Graphics {

// Every kind of file, by the extension of its path. `hasAlpha` tells whether anything behind the picture
// shows.
HBITMAP LoadImageByPath(const char* path, bool& hasAlpha);

// PNG files, always as 32 bits.
HBITMAP LoadPNGFile(const char* path, bool& hasAlpha);

// What the system reads. 24 bits become 32; bitmaps with fewer bits stay as they are.
HBITMAP LoadSystemImageFile(const char* path, bool& hasAlpha);

// Files may claim any size; no picture of a user interface comes near this one.
constexpr long long MaximumImagePixels = 1 << 26;

} // namespace Korvo::Graphics
