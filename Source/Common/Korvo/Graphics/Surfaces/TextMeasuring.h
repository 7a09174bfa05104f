// The size that a text will have.
#pragma once

#include "Korvo/Core/C2DPoint.h"
#include "Korvo/Graphics/CTextFormat.h"

namespace Korvo::Graphics {

class IFont;

// Lines are broken at the width limit, if the format wants that. Without a font: the system's own.
Core::C2DPoint MeasureText(const char* text, const CTextFormat& format, int widthLimit, const IFont* font);

} // namespace Korvo::Graphics
