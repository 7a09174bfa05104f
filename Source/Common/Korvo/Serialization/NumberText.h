// Numbers as text in stored data: always with a decimal point, whatever the user's locale.
#pragma once

#include <string>

namespace Korvo::Serialization {

// In general notation with so many significant digits.
std::string FormatNumber(double value, int digits);
std::string FormatNumber(int value);

// Leading blanks are skipped, and what follows the number is ignored. A text without a number, or with one
// that the type can't hold, leaves the value as it is. Infinities are understood as Linux and Windows write
// them; NaN isn't taken for a number, since it would pass every check of a range and reach the sound.
void ParseNumber(const char* text, double& value);
void ParseNumber(const char* text, float& value);
void ParseNumber(const char* text, int& value);
void ParseNumber(const char* text, bool& value); // 0 or 1

} // namespace Korvo::Serialization
