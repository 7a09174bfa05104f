// The pixels of a bitmap or window, of any depth, as rows of words 0xAARRGGBB. All drawing works on such
// rows.
#pragma once

#include "windef.h"

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace Gdi {

struct Pixels {
    BYTE* top = nullptr;  // the upper row
    ptrdiff_t stride = 0; // to the next lower row, in bytes
    int width = 0;
    int height = 0;
    int depth = 0;                 // 1, 4, 8, 16 (X1R5G5B5), 24 or 32
    std::vector<uint32_t> palette; // for 1 to 8 bits
    bool keepsOpaque = false;      // 32 bits whose alpha is always 0xFF

    BYTE* GetRow(int y) const { return top + y * stride; }
    uint32_t* GetWords(int x, int y) const { return reinterpret_cast<uint32_t*>(GetRow(y)) + x; }
};

// Converts `count` pixels from (x, y) on. Only 32 bits have an alpha; others read as 0. All must lie inside.
void ReadPixels(const Pixels& pixels, int x, int y, int count, uint32_t* words);
// Depths with a palette take the nearest of its colours.
void WritePixels(const Pixels& pixels, int x, int y, int count, const uint32_t* words);

// Lets `change(words, done, count)` alter a stretch of a row, in one or more pieces of which `done` pixels
// have gone before.
template <class Change>
void ChangePixels(const Pixels& pixels, int x, int y, int count, Change change) {
    if (pixels.depth == 32) {
        uint32_t* words = pixels.GetWords(x, y);
        change(words, 0, count);
        if (pixels.keepsOpaque) {
            for (int i = 0; i < count; ++i) {
                words[i] |= 0xFF000000u;
            }
        }
        return;
    }
    constexpr int PIECE = 256;
    uint32_t words[PIECE];
    for (int done = 0; done < count; done += PIECE) {
        const int size = std::min(PIECE, count - done);
        ReadPixels(pixels, x + done, y, size, words);
        change(words, done, size);
        WritePixels(pixels, x + done, y, size, words);
    }
}

inline uint32_t WordFromColour(COLORREF colour) {
    return (colour & 0xFF) << 16 | (colour & 0xFF00) | ((colour >> 16) & 0xFF);
}
inline COLORREF ColourFromWord(uint32_t word) { return WordFromColour(word); }

} // namespace Gdi
