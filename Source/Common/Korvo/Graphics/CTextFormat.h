// How a text lies in a rectangle.
#pragma once

#include "Korvo/Core/Align.h"

#include <cstdint>

namespace Korvo::Graphics {

struct CTextFormat {
    static constexpr uint8_t SingleLine = 1; // line ends don't count; centre and bottom need it
    static constexpr uint8_t WordBreak = 2;  // words that don't fit go to the next line

    uint8_t flags = 0;
    Core::Align::EVAlign verticalAlign = Core::Align::VAlignTop;
    Core::Align::EHAlign horizontalAlign = Core::Align::HAlignLeft;
};

} // namespace Korvo::Graphics
