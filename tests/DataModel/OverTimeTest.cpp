/*
 * Checks objects that work over time: links and animations that move a parameter gradually, and
 * histories that turn a parameter or a curve into a function of the past seconds. Time passes only
 * when a test advances the manual timers or steps the clock, so values in the middle of a movement
 * can be checked exactly. Gestures, disconnecting and destruction during a movement are covered as
 * well, because a pending movement must neither keep its target held nor write to it later.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureSurfaceFromCurveOverTime.h"
#include "Korvo/DataModel/Objects/CCurveFromParamOverTime.h"
#include "Korvo/DataModel/Objects/Links/CCaptureParamAnimation.h"
#include "Korvo/Math/CConstantFunction.h"
#include "TestParam.h"
#include "tests/Support/ManualClock.h"
#include "tests/Support/ManualTimerProvider.h"

#include <gtest/gtest.h>

using namespace Korvo;
using namespace Korvo::DataModel::Objects;

class OverTime : public testing::Test {
protected:
    // The link is enabled before it has any end, so it becomes active when the target is set.
    static void Connect(CCaptureParamTimeLink& link, TestParam& source, TestParam& target, int durationMs) {
        link.SetDurationMs(durationMs);
        link.Enable(true);
        link.SetSource(&source);
        link.SetTarget(&target);
    }

    ManualClock clock;
    ManualTimerProvider timers;
};

TEST_F(OverTime, ATimeLinkMovesItsTargetInAStraightLine) {
    TestParam source, target(0, 0.8f);
    CCaptureParamTimeLink link(&timers);
    Connect(link, source, target, 200);
    // The value is carried over as it is, not scaled to the range: 1 exceeds the target's maximum,
    // so the movement ends at 0.8 and is at 0.4 halfway.
    source.SetValue(1);
    EXPECT_EQ(target.GetValue(), 0);
    timers.Advance(100);
    EXPECT_NEAR(target.GetValue(), 0.4f, 0.001f);
    timers.Advance(100);
    EXPECT_EQ(target.GetValue(), 0.8f);

    link.SetDurationMs(0);
    source.SetValue(0.48f);
    EXPECT_EQ(target.GetValue(), 0.48f) << "exactly, and at once";
}

TEST_F(OverTime, TheEndOfAMovementMayStartTheNext) {
    CEventLog log;
    TestParam source, target;
    CCaptureParamTimeLink link(&timers);
    Connect(link, source, target, 100);
    log.WatchAs(target.GetValueChangedEventProvider(), [&] {
        // Starts the way back from inside the last write of the way there. The link must not clear
        // its movement after that write, or the new one would be lost and the target would stay at
        // 1.
        if (target.GetValue() == 1) source.SetValue(0);
        return "value";
    });
    source.SetValue(1);
    timers.Advance(100);
    EXPECT_EQ(target.GetValue(), 1);
    timers.Advance(100);
    EXPECT_EQ(target.GetValue(), 0);
}

TEST_F(OverTime, TheEndOfAGestureWaitsForTheMovement) {
    CEventLog log;
    TestParam source, target;
    CCaptureParamTimeLink link(&timers);
    Connect(link, source, target, 100);
    log.WatchObject(target);
    source.BeginCapture();
    source.SetValue(1);
    source.EndCapture();
    // The source's gesture is already over, but the target's stays open until the last value is
    // written.
    EXPECT_EQ(log.Take(), "begin");
    timers.Advance(100);
    EXPECT_EQ(log.Take(), "value value end");

    source.BeginCapture();
    link.Enable(false); // no movement will follow
    EXPECT_EQ(log.Take(), "begin end");
    // The source is still held, so enabling begins the target's gesture anew. Disconnecting then
    // ends it and drops the movement to 0, which is why no value is logged.
    link.Enable(true);
    source.SetValue(0);
    link.Disconnect();
    EXPECT_EQ(log.Take(), "begin end");
}

TEST_F(OverTime, AnAnimatedParameterLeadsItsTarget) {
    TestParam target(0, 10, 2, "Gain", "dB");
    {
        CCaptureParamAnimation animation(&timers);
        animation.Connect(target);
        EXPECT_STREQ(animation.GetInfo().GetUnit(), "dB");
        animation.SetValue(20);
        // The animation limits the value and shows the goal at once, while the target needs the
        // time that follows to get there.
        EXPECT_EQ(animation.GetValue(), 10);
        timers.Advance(250);
        EXPECT_EQ(target.GetValue(), 10);

        // A foreign write is taken over as the new goal and not animated back.
        target.SetValue(4); // by somebody else
        EXPECT_EQ(animation.GetValue(), 4);
        timers.Advance(300);
        EXPECT_EQ(target.GetValue(), 4);

        animation.Enable(false);
        animation.SetValue(5);
        EXPECT_EQ(target.GetValue(), 5);

        animation.Enable(true);
        // NaN must not block the next value. The 0 starts a movement that the end of the scope
        // cuts off, and the target must afterwards keep the 6 and no timer may remain.
        animation.SetValue(std::numeric_limits<float>::quiet_NaN());
        animation.SetValue(0);
    }
    target.SetValue(6);
    timers.Advance(300);
    EXPECT_EQ(target.GetValue(), 6);
    EXPECT_EQ(timers.GetCount(), 0);
}

TEST_F(OverTime, AListenerMayCutAnAnimationOffWhileItIsConnected) {
    CEventLog log;
    TestParam target;
    target.SetValue(0.5f);
    CCaptureParamAnimation animation(&timers);
    // Connecting gives the animation the target's 0.5, which calls this listener in the middle of
    // Connect. After that Connect must not attach to the target, so its later 1 does not arrive.
    log.WatchAs(animation.GetValueChangedEventProvider(), [&] {
        animation.Disconnect();
        return "value";
    });
    animation.Connect(target);
    target.SetValue(1);
    EXPECT_EQ(animation.GetValue(), 0.5f);
}

TEST_F(OverTime, ACurveShowsTheLastSecondsOfAParameter) {
    CEventLog log;
    TestParam param(0, 100, 0, "Level", "dB");
    CCurveFromParamOverTime history(&param, &timers);
    EXPECT_EQ(history.GetInfo().GetXInfo()->GetMin(), -10);
    EXPECT_STREQ(history.GetInfo().GetYInfo()->GetUnit(), "dB");
    log.Watch(history.GetValueChangedEventProvider(), "value");
    for (int i = 1; i <= 10; ++i) {
        param.SetValue(i);
        timers.Advance(50);
    }
    EXPECT_EQ(history.GetValue().Evaluate(0), 10);
    // Zero is now and the past is negative, in seconds. 0.225 s is 4.5 samples of 50 ms back, so
    // 10 - 4.5 = 5.5.
    EXPECT_NEAR(history.GetValue().Evaluate(-0.225f), 5.5f, 0.01f);
    log.Take();
    history.SetPaused(true);
    timers.Advance(100);
    EXPECT_EQ(log.Take(), "");
    history.SetPaused(false);
    timers.Advance(50);
    EXPECT_EQ(log.Take(), "value");

    // Neither a negative nor a huge duration, nor a refresh time of 0, may break the history; the
    // latest value must still be found.
    history.SetDurationMs(-10000); // as a skin may say
    history.SetDurationMs(2147483647);
    history.SetRefreshTime(0);
    timers.Advance(2);
    EXPECT_EQ(history.GetValue().Evaluate(0), 10);
}

TEST_F(OverTime, AHistoryStaysExactForDays) {
    TestParam param(0, 1000);
    CCurveFromParamOverTime history(&param, &timers);
    // Six days are 518400000 ms, where neighbouring floats are 32 apart, too coarse for samples
    // every 50 ms. Times must be kept more precisely or relative to now.
    clock.Step(6 * 24 * 3600 * 1000);
    for (int i = 1; i <= 40; ++i) {
        param.SetValue(i);
        timers.Advance(50);
    }
    // One second is 20 samples back from 40. The tolerance of 0.1 corresponds to 5 ms.
    EXPECT_NEAR(history.GetValue().Evaluate(-1), 20, 0.1f);
}

TEST_F(OverTime, ASurfaceShowsTheLastSecondsOfACurve) {
    CCaptureCurve curve;
    CCaptureSurfaceFromCurveOverTime history(&curve, &timers);
    for (int i = 1; i <= 5; ++i) {
        curve.SetValue(Math::CConstantFunction(i));
        timers.Advance(100);
    }
    EXPECT_EQ(history.GetValue().Evaluate(0, 7), 5);
    // The first argument is the time and the second the curve's own x. Two samples of 100 ms back
    // from 5 is 3.
    EXPECT_NEAR(history.GetValue().Evaluate(-0.2f, 7), 3, 0.01f);
    history.Disconnect();
    timers.Advance(100);
    EXPECT_EQ(history.GetValue().Evaluate(0, 7), 5);
}
