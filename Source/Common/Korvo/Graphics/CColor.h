// A colour as widgets and skins give it. Black unless told otherwise.
#pragma once

#include <cstdint>

namespace Korvo::Graphics {

struct CColor {
    constexpr CColor() = default;
    constexpr CColor(uint8_t redValue, uint8_t greenValue, uint8_t blueValue)
        : red(redValue), green(greenValue), blue(blueValue) {}
    // From the system's form, a COLORREF.
    static constexpr CColor FromColorRef(uint32_t color) {
        return {static_cast<uint8_t>(color), static_cast<uint8_t>(color >> 8),
                static_cast<uint8_t>(color >> 16)};
    }

    constexpr uint32_t GetColorRef() const { return static_cast<uint32_t>(red | green << 8 | blue << 16); }
    constexpr uint8_t GetGrey() const { return static_cast<uint8_t>((red + 2 * green + blue) >> 2); }
    constexpr bool operator==(const CColor& other) const { return GetColorRef() == other.GetColorRef(); }
    constexpr bool operator!=(const CColor& other) const { return !(*this == other); }

    uint8_t red = 0;
    uint8_t green = 0;
    uint8_t blue = 0;
};

} // namespace Korvo::Graphics
