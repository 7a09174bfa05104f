#include "Korvo/System/CPreciseCPUWatch.h"

#include <algorithm>
#include <windows.h>

namespace Korvo::System {

namespace {

long long GetNow() {
    LARGE_INTEGER now = {};
    QueryPerformanceCounter(&now);
    return now.QuadPart;
}

} // namespace

CPreciseCPUWatch::CPreciseCPUWatch() {
    LARGE_INTEGER frequency = {};
    isAvailable_ = QueryPerformanceFrequency(&frequency) && frequency.QuadPart > 0;
    if (isAvailable_) frequency_ = frequency.QuadPart;
    // The least of a few: a thread that is interrupted between two reads would seem to have a slow counter.
    long long previous = GetNow();
    for (int i = 0; i < 3; ++i) {
        const long long now = GetNow();
        readCost_ = i == 0 ? now - previous : std::min(readCost_, now - previous);
        previous = now;
    }
    stop_ = readCost_;
}

void CPreciseCPUWatch::Start() {
    isRunning_ = true;
    start_ = GetNow();
}

void CPreciseCPUWatch::Stop() {
    stop_ = GetNow();
    isRunning_ = false;
}

long long CPreciseCPUWatch::GetElapsed() const {
    const long long end = isRunning_ ? GetNow() : stop_;
    return std::max(end - readCost_ - start_, 0LL);
}

} // namespace Korvo::System
