/*
 * Registers font files with GDI for this process; removal has to repeat the path and flag of the
 * addition.
 */
#include "Korvo/Graphics/PrivateFonts.h"

#include <windows.h>

namespace Korvo::Graphics {

bool AddPrivateFontResource(const char* path) { return AddFontResourceExA(path, FR_PRIVATE, nullptr) > 0; }

void RemovePrivateFontResource(const char* path) { RemoveFontResourceExA(path, FR_PRIVATE, nullptr); }

} // namespace Korvo::Graphics
