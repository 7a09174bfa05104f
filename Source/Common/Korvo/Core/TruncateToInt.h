// Turns a number into an integer, toward zero, and limits what doesn't fit: plain conversions of such numbers
// are undefined. A NaN gives 0.
#pragma once

#include <limits>

namespace Korvo::Core {

inline int TruncateToInt(double number) {
    if (number != number) return 0;
    if (number >= std::numeric_limits<int>::max()) return std::numeric_limits<int>::max();
    if (number <= std::numeric_limits<int>::min()) return std::numeric_limits<int>::min();
    return static_cast<int>(number);
}

} // namespace Korvo::Core
