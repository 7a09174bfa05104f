// Between the system's fonts and their descriptions.
#pragma once

#include "Korvo/Graphics/IFontDescription.h"

#include <windows.h>

namespace Korvo::Graphics {

// Nothing changes for a handle that isn't a font.
void ReadFontDescription(HFONT font, IFontDescription& description);

HFONT CreateSystemFont(const IFontDescription& description); // owned by the caller

} // namespace Korvo::Graphics
