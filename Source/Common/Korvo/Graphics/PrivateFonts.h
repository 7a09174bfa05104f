// Fonts from files, for this process alone. Paths are in Windows form.
#pragma once

namespace Korvo::Graphics {

bool AddPrivateFontResource(const char* path); // whether the file had any fonts
void RemovePrivateFontResource(const char* path);

} // namespace Korvo::Graphics
