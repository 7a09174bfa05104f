#include "pixels.h"

#include <cstring>

namespace Gdi {

namespace {

int Red(uint32_t word) { return word >> 16 & 0xFF; }
int Green(uint32_t word) { return word >> 8 & 0xFF; }
int Blue(uint32_t word) { return word & 0xFF; }

int FindNearest(const std::vector<uint32_t>& palette, uint32_t word) {
    int nearest = 0, least = 3 * 256 * 256;
    for (size_t i = 0; i < palette.size(); ++i) {
        const int red = Red(palette[i]) - Red(word), green = Green(palette[i]) - Green(word),
                  blue = Blue(palette[i]) - Blue(word);
        const int distance = red * red + green * green + blue * blue;
        if (distance < least) {
            least = distance;
            nearest = static_cast<int>(i);
        }
    }
    return nearest;
}

} // namespace

void ReadPixels(const Pixels& pixels, int x, int y, int count, uint32_t* words) {
    const BYTE* row = pixels.GetRow(y);
    switch (pixels.depth) {
    case 32:
        std::memcpy(words, pixels.GetWords(x, y), static_cast<size_t>(count) * 4);
        break;
    case 24:
        row += x * 3;
        for (int i = 0; i < count; ++i, row += 3) {
            words[i] = row[0] | row[1] << 8 | row[2] << 16;
        }
        break;
    case 16:
        for (int i = 0; i < count; ++i) {
            const uint32_t value = reinterpret_cast<const uint16_t*>(row)[x + i];
            // The upper bits fill the lower ones, so that white reads as white.
            const uint32_t high = (value & 0x7C00) << 9 | (value & 0x03E0) << 6 | (value & 0x001F) << 3;
            words[i] = high | (high >> 5 & 0x00070707);
        }
        break;
    default: {
        const int perByte = 8 / pixels.depth, mask = (1 << pixels.depth) - 1;
        for (int i = x; i < x + count; ++i) {
            const int shift = (perByte - 1 - i % perByte) * pixels.depth;
            *words++ = pixels.palette[row[i / perByte] >> shift & mask];
        }
    }
    }
}

void WritePixels(const Pixels& pixels, int x, int y, int count, const uint32_t* words) {
    BYTE* row = pixels.GetRow(y);
    switch (pixels.depth) {
    case 32:
        std::memcpy(pixels.GetWords(x, y), words, static_cast<size_t>(count) * 4);
        break;
    case 24:
        row += x * 3;
        for (int i = 0; i < count; ++i, row += 3) {
            row[0] = static_cast<BYTE>(words[i]);
            row[1] = static_cast<BYTE>(words[i] >> 8);
            row[2] = static_cast<BYTE>(words[i] >> 16);
        }
        break;
    case 16:
        for (int i = 0; i < count; ++i) {
            reinterpret_cast<uint16_t*>(row)[x + i] = static_cast<uint16_t>(
                (words[i] >> 9 & 0x7C00) | (words[i] >> 6 & 0x03E0) | (words[i] >> 3 & 0x001F));
        }
        break;
    default: {
        const int perByte = 8 / pixels.depth, mask = (1 << pixels.depth) - 1;
        uint32_t known = *words;
        int index = FindNearest(pixels.palette, known);
        for (int i = x; i < x + count; ++i, ++words) {
            if (*words != known) {
                known = *words;
                index = FindNearest(pixels.palette, known);
            }
            const int shift = (perByte - 1 - i % perByte) * pixels.depth;
            BYTE& byte = row[i / perByte];
            byte = static_cast<BYTE>((byte & ~(mask << shift)) | index << shift);
        }
    }
    }
}

} // namespace Gdi
