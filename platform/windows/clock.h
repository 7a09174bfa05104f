// The one clock behind stopwatches and the window timers. A test can take it into its own hands;
// waits always go by the real time.
#pragma once

#include "windef.h"

namespace Clock {

constexpr LONGLONG TICKS_PER_SECOND = 10000000;

// In ticks.
__attribute__((visibility("default"))) LONGLONG GetNow();

// From now on the clock stands still until it is stepped or resumed.
__attribute__((visibility("default"))) void Freeze();
// Moves a frozen clock on. Does nothing to one that runs.
__attribute__((visibility("default"))) void Step(int milliseconds);
// Lets it run on from where it stands.
__attribute__((visibility("default"))) void Resume();

} // namespace Clock
