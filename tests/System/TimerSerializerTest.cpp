/*
 * Checks how many timers share a single one of the underlying provider, whose period is the
 * greatest common divisor of theirs. Time is advanced by hand, so the number of runs can be worked
 * out exactly. The later tests change the timers from within a running command, up to destroying
 * the serializer itself. Deletion of commands is counted to show that it happens once and not too
 * early.
 */
#include "Korvo/System/CTimerSerializer.h"
#include "tests/Support/ManualTimerProvider.h"
#include "tests/System/CommandCounter.h"

#include <gtest/gtest.h>

using Korvo::Core::ICommand;
using Korvo::System::CTimerSerializer;

namespace {

TEST(TimerSerializer, RunsAllTimersOnOneTickOfTheirCommonDivisor) {
    ManualTimerProvider provider;
    CTimerSerializer timers(provider);
    CommandCounter first, second, third;
    // The provider answers -1 as long as the serializer has asked it for no tick.
    EXPECT_EQ(-1, provider.GetPeriod(&timers));
    timers.AddTimer(25, &first); // rounded up to 30
    EXPECT_EQ(30, provider.GetPeriod(&timers));
    timers.AddTimer(40, &second);
    timers.AddTimer(45, nullptr); // nothing to run
    EXPECT_EQ(10, provider.GetPeriod(&timers));
    // In 120 ms the first is due at 30, 60, 90 and 120, the second at 40, 80 and 120.
    provider.Advance(120);
    EXPECT_EQ(4, first.runs);
    EXPECT_EQ(3, second.runs);
    timers.AddTimer(45, &third); // 50
    // The periods are now 30, 40 and 50, so the tick remains at 10. Without the first and the
    // third, 40 alone decides.
    EXPECT_EQ(10, provider.GetPeriod(&timers));
    RemoveTimer(timers, first);
    RemoveTimer(timers, third);
    EXPECT_EQ(40, provider.GetPeriod(&timers));
    RemoveTimer(timers, second);
    EXPECT_EQ(0, provider.GetCount());
}

TEST(TimerSerializer, RoundsPeriodsUpToTenMilliseconds) {
    const struct {
        // Zero and negative periods become the smallest one. The largest int comes out as half of
        // it, 1073741823, rounded up to the next ten, so the rounding doesn't overflow.
        int asked, given;
    } cases[] = {{-5, 10}, {0, 10}, {1, 10}, {10, 10}, {11, 20}, {2147483647, 1073741830}};
    for (const auto& [asked, given] : cases) {
        ManualTimerProvider provider;
        CTimerSerializer timers(provider);
        CommandCounter command;
        timers.AddTimer(asked, &command);
        EXPECT_EQ(given, provider.GetPeriod(&timers)) << asked;
    }
}

TEST(TimerSerializer, TicksOnlyWhileEnabled) {
    ManualTimerProvider provider, other;
    CommandCounter command;
    {
        CTimerSerializer timers(provider);
        timers.Enable(false);
        // A timer added while disabled is kept, but the provider is not asked for a tick until
        // Enable.
        timers.AddTimer(20, &command);
        EXPECT_EQ(0, provider.GetCount());
        timers.Enable(true);
        EXPECT_EQ(20, provider.GetPeriod(&timers));
        timers.Enable(false);
        EXPECT_EQ(0, provider.GetCount());
        timers.SetTimerProvider(other); // enables it
        EXPECT_EQ(0, provider.GetCount());
        EXPECT_EQ(20, other.GetPeriod(&timers));
        other.Advance(10);
        // A restart in the middle of a period must leave one timer with the provider, neither none
        // nor two.
        timers.RestartTimers();
        other.Advance(10);
        EXPECT_EQ(1, other.GetCount());
    }
    EXPECT_EQ(0, other.GetCount());
}

TEST(TimerSerializer, SurvivesCommandsThatChangeItsTimers) {
    ManualTimerProvider provider;
    auto timers = std::make_unique<CTimerSerializer>(provider);
    CommandCounter removed, added, last;
    std::atomic<int> deleted{0};
    ICommand* first = nullptr;
    first = new CommandCounter(
        [&] {
            // This one is due in the same tick, after the command now running, and has to be
            // skipped although the tick has already begun.
            RemoveTimer(*timers, removed);
            timers->AddTimer(10, &added);
            // The command removes and deletes itself. The caller's pointer is cleared at once, but
            // the object has to last until its Execute has returned, as its captures are still in
            // use.
            timers->RemoveTimer(first, true);
            EXPECT_EQ(nullptr, first);
            EXPECT_EQ(0, deleted); // it is still running
        },
        &deleted);
    timers->AddTimer(10, first);
    timers->AddTimer(10, &removed);
    timers->AddTimer(10, &last);
    provider.Advance(10);
    EXPECT_EQ(1, deleted);
    EXPECT_EQ(0, removed.runs);
    EXPECT_EQ(0, added.runs); // its period has only begun
    EXPECT_EQ(1, last.runs);

    CommandCounter destroyer([&] { timers.reset(); });
    RemoveTimer(*timers, added);
    RemoveTimer(*timers, last);
    timers->AddTimer(10, &destroyer);
    timers->AddTimer(10, &last);
    provider.Advance(10);
    // The serializer was destroyed by the command before it in the same tick, so the count stays
    // at 1.
    EXPECT_EQ(1, last.runs);
    EXPECT_EQ(0, provider.GetCount());
}

TEST(TimerSerializer, ForgetsEveryTimerOfACommandThatItDeletes) {
    ManualTimerProvider provider;
    CTimerSerializer timers(provider);
    CommandCounter twice;
    timers.AddTimer(10, &twice);
    timers.AddTimer(10, &twice);
    provider.Advance(10);
    EXPECT_EQ(2, twice.runs);
    // Takes away one of the two registrations, so the next tick adds one run and not two.
    RemoveTimer(timers, twice);
    provider.Advance(10);
    EXPECT_EQ(3, twice.runs);

    std::atomic<int> deleted{0};
    ICommand* command = new CommandCounter(nullptr, &deleted);
    timers.AddTimer(10, command);
    timers.AddTimer(20, command);
    // With deletion both registrations have to go. The one of 20 ms would otherwise call a deleted
    // command in the advance below.
    timers.RemoveTimer(command, true);
    EXPECT_EQ(1, deleted);
    EXPECT_EQ(nullptr, command);
    provider.Advance(20);
    // The remaining registration ran at 10 and at 20 ms: 3 + 2.
    EXPECT_EQ(5, twice.runs);
}

} // namespace
