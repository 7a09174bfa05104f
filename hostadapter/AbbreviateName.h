// The names under which the host shows the plug-in: one text with a long, a medium and a short name, each on
// a line.
#pragma once

#include "Korvo/Core/CCharString.h"

namespace KorvoExt::RTASPlugin {

Korvo::Core::CCharString BuildHostNames(const char* productName);
Korvo::Core::CCharString BuildShortName(const char* productName, int length);

// At most `length` characters of the name. Gives up spaces first, from the right, then what a reader misses
// least: punctuation, small vowels, repeated characters, small letters.
Korvo::Core::CCharString AbbreviateName(int length, const char* name);

} // namespace KorvoExt::RTASPlugin
