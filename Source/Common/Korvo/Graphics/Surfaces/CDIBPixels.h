// All pixels of a 32-bit bitmap in memory, bottom row first: 0xAARRGGBB. Empty for every other bitmap.
#pragma once

#include <windows.h>

#include <cstddef>
#include <cstdint>

namespace Korvo::Graphics {

class CDIBPixels {
public:
    explicit CDIBPixels(HBITMAP bitmap) {
        BITMAP description = {};
        GetObjectA(bitmap, sizeof(description), &description);
        if (description.bmBitsPixel != 32 || !description.bmBits) return;
        begin_ = static_cast<uint32_t*>(description.bmBits);
        end_ = begin_ + static_cast<size_t>(description.bmWidth) * static_cast<size_t>(description.bmHeight);
    }

    uint32_t* begin() const { return begin_; }
    uint32_t* end() const { return end_; }

private:
    uint32_t* begin_ = nullptr;
    uint32_t* end_ = nullptr;
};

} // namespace Korvo::Graphics
