#include "Korvo/Core/TCommand.h"
#include "Korvo/System/CTimerSerializer.h"
#include "tests/Support/ManualTimerProvider.h"

#include <gtest/gtest.h>

using namespace Korvo;

namespace {

struct Counter {
    int runs = 0;
    void Run() { ++runs; }
};

TEST(TimerSerializer, RunsAllTimersOnOneTickOfTheirCommonDivisor) {
    ManualTimerProvider provider;
    System::CTimerSerializer timers(provider);
    Counter first, second;
    Core::TCommand<Counter> firstCommand(&first, &Counter::Run), secondCommand(&second, &Counter::Run);
    EXPECT_EQ(-1, provider.GetPeriod(&timers));
    timers.AddTimer(25, &firstCommand); // rounded up to 30
    EXPECT_EQ(30, provider.GetPeriod(&timers));
    timers.AddTimer(40, &secondCommand);
    EXPECT_EQ(10, provider.GetPeriod(&timers));
    provider.Advance(120);
    EXPECT_EQ(4, first.runs);
    EXPECT_EQ(3, second.runs);
    Core::ICommand* removed = &firstCommand;
    timers.RemoveTimer(removed, false);
    EXPECT_EQ(40, provider.GetPeriod(&timers));
    removed = &secondCommand;
    timers.RemoveTimer(removed, false);
    EXPECT_EQ(0, provider.GetCount());
}

} // namespace
