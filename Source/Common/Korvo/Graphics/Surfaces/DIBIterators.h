// The four forms of pixels that the software drawing knows: how they lie in memory, and how a colour is
// written, read and blended in with a weight of 0 to 255.
#pragma once

#include "Korvo/Graphics/CColor.h"

#include <cstddef>
#include <cstring>

namespace Korvo::Graphics {

// Rounds toward minus infinity.
inline int BlendChannel(int below, int above, int weight) { return below + ((above - below) * weight >> 8); }

// 0xAARRGGBB. A blended pixel keeps the weight as its alpha.
class CDIB32BGRIterator {
public:
    static constexpr size_t PixelBytes = 4;
    // Pixels of four bytes end each row on a 4-byte boundary by themselves, so there is no
    // padding.
    static size_t GetStride(size_t width) { return width * 4; }
    static void Write(uint8_t* pixel, const CColor& color) { Write(pixel, color, 255); }
    static CColor Read(const uint8_t* pixel) { return {pixel[2], pixel[1], pixel[0]}; }
    // The shift in BlendChannel divides by 256, so weight 255 may stop just short: from 0 to 255
    // it gives 65025 >> 8 = 254. From 255 to 0, rounding down makes the step -255 and reaches 0.
    static void Blend(uint8_t* pixel, const CColor& color, int weight) {
        const CColor below = Read(pixel);
        Write(pixel,
              {static_cast<uint8_t>(BlendChannel(below.red, color.red, weight)),
               static_cast<uint8_t>(BlendChannel(below.green, color.green, weight)),
               static_cast<uint8_t>(BlendChannel(below.blue, color.blue, weight))},
              weight);
    }

private:
    static void Write(uint8_t* pixel, const CColor& color, int alpha) {
        pixel[0] = color.blue;
        pixel[1] = color.green;
        pixel[2] = color.red;
        pixel[3] = static_cast<uint8_t>(alpha);
    }
};

// Three bytes in the order blue, green, red. There is no room for alpha, so a blend leaves no
// trace of its weight but the mixed colour.
class CDIB24BGRIterator {
public:
    static constexpr size_t PixelBytes = 3;
    // Rounds the bits of a row up to whole groups of 4 bytes: a width of 5 gives 151 >> 3 = 18,
    // cut to 16 for 15 bytes of pixels.
    static size_t GetStride(size_t width) { return (width * 24 + 31) >> 3 & ~size_t(3); }
    static void Write(uint8_t* pixel, const CColor& color) {
        pixel[0] = color.blue;
        pixel[1] = color.green;
        pixel[2] = color.red;
    }
    static CColor Read(const uint8_t* pixel) { return {pixel[2], pixel[1], pixel[0]}; }
    static void Blend(uint8_t* pixel, const CColor& color, int weight) {
        const CColor below = Read(pixel);
        Write(pixel, {static_cast<uint8_t>(BlendChannel(below.red, color.red, weight)),
                      static_cast<uint8_t>(BlendChannel(below.green, color.green, weight)),
                      static_cast<uint8_t>(BlendChannel(below.blue, color.blue, weight))});
    }
};

// X1R5G5B5.
class CDIB16BGRIterator {
public:
    static constexpr size_t PixelBytes = 2;
    // An odd width gets one more pixel, which fills the row up to 4 bytes: 5 pixels take 12 bytes.
    static size_t GetStride(size_t width) { return (width + (width & 1)) * 2; }
    // Each channel loses its low three bits: 255 becomes 31, and 7 becomes 0.
    static void Write(uint8_t* pixel, const CColor& color) {
        Store(pixel, color.red >> 3, color.green >> 3, color.blue >> 3);
    }
    // Moves each group of five bits to the top of its byte and leaves the low three at 0, so white
    // comes back as 248, not 255.
    static CColor Read(const uint8_t* pixel) {
        const int word = Load(pixel);
        return {static_cast<uint8_t>(word >> 7 & 0xF8), static_cast<uint8_t>(word >> 2 & 0xF8),
                static_cast<uint8_t>(word << 3 & 0xF8)};
    }
    // Mixes the five-bit values themselves. The result lies between the two, within 0 to 31, so no
    // channel spills into its neighbour when Store joins them.
    static void Blend(uint8_t* pixel, const CColor& color, int weight) {
        const int below = Load(pixel);
        Store(pixel, BlendChannel(below >> 10 & 31, color.red >> 3, weight),
              BlendChannel(below >> 5 & 31, color.green >> 3, weight),
              BlendChannel(below & 31, color.blue >> 3, weight));
    }

private:
    static int Load(const uint8_t* pixel) {
        uint16_t word;
        // Copying the bytes avoids reading a uint16_t through a pointer to bytes, which need not
        // be aligned for it.
        std::memcpy(&word, pixel, sizeof(word));
        return word;
    }
    static void Store(uint8_t* pixel, int red, int green, int blue) {
        const uint16_t word = static_cast<uint16_t>(red << 10 | green << 5 | blue);
        std::memcpy(pixel, &word, sizeof(word));
    }
};

// One byte of grey for each pixel. Colours are turned to grey before they are written or blended,
// and reading gives three equal channels.
class CDIB8MonoIterator {
public:
    static constexpr size_t PixelBytes = 1;
    // The width rounded up to a multiple of 4: 5 pixels take 8 bytes.
    static size_t GetStride(size_t width) { return (width * 8 + 31) >> 3 & ~size_t(3); }
    static void Write(uint8_t* pixel, const CColor& color) { *pixel = color.GetGrey(); }
    static CColor Read(const uint8_t* pixel) { return {*pixel, *pixel, *pixel}; }
    static void Blend(uint8_t* pixel, const CColor& color, int weight) {
        *pixel = static_cast<uint8_t>(BlendChannel(*pixel, color.GetGrey(), weight));
    }
};

} // namespace Korvo::Graphics
