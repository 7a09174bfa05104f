#include "Korvo/System/CPreciseCPUWatch.h"
#include "tests/Support/ManualClock.h"

#include <gtest/gtest.h>

TEST(PreciseCPUWatch, MeasuresFromItsLastStartToItsStop) {
    ManualClock clock;
    Korvo::System::CPreciseCPUWatch watch;
    clock.Step(5);
    EXPECT_EQ(0, watch.GetElapsed()); // never started
    watch.Start();
    clock.Step(250);
    EXPECT_EQ(250, watch.GetElapsedMs());
    EXPECT_EQ(watch.GetFrequency() / 4, watch.GetElapsed());
    watch.Stop();
    clock.Step(1000);
    EXPECT_EQ(250, watch.GetElapsedMs());
    watch.Start();
    EXPECT_EQ(0, watch.GetElapsed());
}
