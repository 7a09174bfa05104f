// How much room a growable array takes for a requested size. Both rules answer the capacity that a request of
// `size` elements leads to when `capacity` are allocated.
#pragma once

#include <algorithm>

namespace Korvo::Core {

// Grows by half and shrinks below two thirds, in multiples of four: the rule of texts, which grow a character
// at a time.
class CExpGrowthStrategy {
public:
    int GetCapacityFor(int size, int capacity) const {
        const long long current = capacity;
        if (size > current) return UpToMultipleOf4(std::max<long long>(size, 3 * current / 2));
        if (size < 2 * current / 3) return UpToMultipleOf4(size);
        return capacity;
    }

private:
    static int UpToMultipleOf4(long long size) {
        return static_cast<int>(std::min<long long>((size + 3) / 4 * 4, 0x7FFFFFFC));
    }
};

// Grows and shrinks by at least `step` elements.
class CStepGrowthStrategy {
public:
    int GetCapacityFor(int size, int capacity) const {
        if (size > capacity) return static_cast<int>(std::max<long long>(size, 0LL + capacity + step_));
        if (size < capacity - step_) return size;
        return capacity;
    }

private:
    int step_ = 1;
};

} // namespace Korvo::Core
