// The clock of the whole process in a test's hands: it stands still but for what the test steps it.
//
//     ManualClock clock;
//     fade.Start();
//     clock.Step(250);
#pragma once

#include "platform/windows/clock.h"

class ManualClock {
public:
    ManualClock() { Clock::Freeze(); }
    ~ManualClock() { Clock::Resume(); }
    ManualClock(const ManualClock&) = delete;
    ManualClock& operator=(const ManualClock&) = delete;

    void Step(int milliseconds) { Clock::Step(milliseconds); }
};
