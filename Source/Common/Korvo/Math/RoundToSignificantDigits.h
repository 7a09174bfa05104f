// For numbers that are shown with a given precision.
#pragma once

namespace Korvo::Math {

// 1234.5 with 2 digits gives 1200. A value below 0.1 keeps one digit fewer than asked: 0.0123 with 2 digits
// gives 0.01. Fewer than 1 digit rounds to the nearest whole number.
float RoundToSignificantDigits(float value, int digits);

} // namespace Korvo::Math
