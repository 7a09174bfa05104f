// How much memory made with new is in use in the whole program, and the most that it ever was.
#pragma once

#include <atomic>

struct MemoryMeter {
    static inline std::atomic<long long> used = 0, peak = 0; // bytes
};
