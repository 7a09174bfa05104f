#pragma once

#include "Korvo/Core/CCharString.h"

namespace KorvoExt::RTASPlugin {

// At most `length` characters of a name, for the host's narrow places. Gives up spaces first, from the right,
// then what a reader misses least: punctuation, small vowels, repeated characters, small letters.
Korvo::Core::CCharString AbbreviateName(int length, const char* name);

} // namespace KorvoExt::RTASPlugin
