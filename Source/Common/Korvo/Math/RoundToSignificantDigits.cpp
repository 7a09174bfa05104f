/*
 * Scales a value until the wanted digits stand before the decimal point, rounds there and scales
 * back.
 */
#include "Korvo/Math/RoundToSignificantDigits.h"

#include "Korvo/Math/FunctionsLibrary.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace Korvo::Math {
namespace {

// More digits than a float can tell apart.
constexpr int MaxDigits = 17;

double GetPowerOfTen(int exponent) {
    double power = 1.0;
    for (int i = std::abs(exponent); i > 0; --i)
        power *= 10.0;
    return exponent < 0 ? 1.0 / power : power;
}

} // namespace

float RoundToSignificantDigits(float value, int digits) {
    if (value == 0.0f || !std::isfinite(value)) return value;
    if (digits < 1) return FunctionsLibrary::Round(value);
    if (value < 0.0f) return -RoundToSignificantDigits(-value, digits);
    // 1234.5 gives 3.09 + 1, cut to 4, so 2 digits scale by 0.01: 12.345 rounds to 12 and returns
    // as 1200. The cast cuts towards zero, so 0.0123 gives 0, not -1.
    const int exponent = static_cast<int>(static_cast<float>(std::log10(static_cast<double>(value))) + 1.0f);
    const double scale = GetPowerOfTen(std::min(digits, MaxDigits) - exponent);
    return static_cast<float>(std::floor(value * scale + 0.5) / scale);
}

} // namespace Korvo::Math
