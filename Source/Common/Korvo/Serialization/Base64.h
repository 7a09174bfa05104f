// Blocks of bytes as text, in the standard alphabet with "=" at the end. Results are new[] arrays, owned by
// the caller.
#pragma once

namespace Korvo::Serialization::Base64 {

char* Encode(const char* bytes, int size);

// 0 for a null text and for one whose length isn't a multiple of four.
int DecodedSize(const char* text, int length);
// Null for the same texts; the size stays then. Characters outside the alphabet are not refused.
char* Decode(const char* text, int& size);

} // namespace Korvo::Serialization::Base64
