// Lays a row of pixels over another: most of what a moving editor costs is done here.
#pragma once

#include <cstdint>

namespace Gdi {

// Words 0xAARRGGBB whose colours have been multiplied by their alpha. `strength`, up to 255, weakens the
// upper row; with `isOpaque` its alphas count as 255.
void BlendRow(uint32_t* target, const uint32_t* source, int count, uint32_t strength, bool isOpaque);

} // namespace Gdi
