// Sizes of tilted texts. Angles are degrees, counter-clockwise.
#pragma once

#include "Korvo/Core/C2DPoint.h"

namespace Korvo::Graphics {

// Of the box around a text that is `extent` large when it isn't tilted.
Core::C2DPoint GetRotatedExtent(const Core::C2DPoint& extent, float angle);

// Where in that box the text's own upper left corner lies, about which the text is turned.
Core::C2DPoint GetRotatedCorner(const Core::C2DPoint& extent, float angle);

} // namespace Korvo::Graphics
