// The performance counter: the monotonic clock in steps of 100 ns.
#include "winbase.h"

#include <chrono>

// Derives the counter and the millisecond ticks from one steady clock, so that both move together.
BOOL QueryPerformanceCounter(LARGE_INTEGER* count) {
    using HundredNanoseconds = std::chrono::duration<LONGLONG, std::ratio<1, 10000000>>;
    const auto now = std::chrono::steady_clock::now().time_since_epoch();
    count->QuadPart = std::chrono::duration_cast<HundredNanoseconds>(now).count();
    return TRUE;
}

BOOL QueryPerformanceFrequency(LARGE_INTEGER* frequency) {
    frequency->QuadPart = 10000000;
    return TRUE;
}

DWORD GetTickCount() {
    LARGE_INTEGER now;
    QueryPerformanceCounter(&now);
    // 10000 steps make 1 ms. The cast keeps the low 32 bits, so the ticks start again from 0 after
    // about 49.7 days.
    return static_cast<DWORD>(now.QuadPart / 10000);
}
