/*
 * Checks a connection that keeps two parameters together in both directions. A change on either
 * side is converted through normalization, response curve and reversal and written to the other,
 * and it must come to rest instead of bouncing back and forth. When the sides are joined or a
 * setting changes, the first one wins, except in difference mode, where each side moves from its
 * own value. Gestures travel with the changes, and the last tests alter the connection from inside
 * its own events.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Objects/Links/CCaptureParamConnection.h"
#include "TestParam.h"

#include <gtest/gtest.h>

using namespace Korvo::DataModel::Objects;

namespace {

// Values are first matched when the second side is set, so a test makes its other settings before
// it calls this.
void Connect(CCaptureParamConnection& connection, ICaptureParam& first, ICaptureParam& second) {
    connection.SetConstraint(true);
    connection.Enable(true);
    connection.SetFirst(&first);
    connection.SetSecond(&second);
}

} // namespace

TEST(ParamConnection, CarriesChangesBothWaysAndComesToRest) {
    struct Case {
        bool normalized, reverse;
        EParamValueCurve curve;
        float first, second; // a pair of values that belong together
    };
    // Normalized, 4 of 10 is 0.4 and gives 40, or 60 reversed. The square turns 0.5 into 0.25,
    // hence 25, or 75 reversed. Without normalization 4 stays 4, and reversed it is mirrored in
    // the second range: 100 - 4 = 96.
    const Case cases[] = {
        {true, false, ValueCurveLinear, 4, 40}, {true, true, ValueCurveLinear, 4, 60},
        {true, false, ValueCurveSquare, 5, 25}, {true, true, ValueCurveSquare, 5, 75},
        {false, false, ValueCurveLinear, 4, 4}, {false, true, ValueCurveLinear, 4, 96},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(&c - cases);
        TestParam first(0, 10, c.first), second(0, 100);
        CCaptureParamConnection connection;
        connection.SetNormalized(c.normalized);
        connection.SetReverse(c.reverse);
        connection.SetResponseCurve(c.curve);
        Connect(connection, first, second);
        EXPECT_FLOAT_EQ(second.GetValue(), c.second) << "the first one wins";
        EXPECT_FLOAT_EQ(first.GetValue(), c.first);
        // Moves both sides away, so that writing the second has to bring the first back through
        // the inverse conversion, for example from 25 by the square root of 0.25 to 5.
        first.SetValue(0);
        second.SetValue(c.second);
        EXPECT_FLOAT_EQ(first.GetValue(), c.first);
        EXPECT_FLOAT_EQ(second.GetValue(), c.second);
    }
}

TEST(ParamConnection, NewSettingsBringTheSidesTogetherAtOnce) {
    TestParam first(0, 10, 4), second(0, 100);
    CCaptureParamConnection connection;
    connection.SetNormalized(false);
    Connect(connection, first, second);
    EXPECT_FLOAT_EQ(second.GetValue(), 4);
    connection.SetNormalized(true);
    EXPECT_FLOAT_EQ(second.GetValue(), 40);
    connection.SetReverse(true);
    EXPECT_FLOAT_EQ(second.GetValue(), 60);
    connection.SetResponseCurve(ValueCurveSquare);
    // The square is taken before the reversal: 1 - 0.4 * 0.4 = 0.84.
    EXPECT_FLOAT_EQ(second.GetValue(), 84);
    connection.SetDiffMode(true);
    connection.SetPause(true);
    second.SetValue(50);
    connection.SetPause(false);
    EXPECT_FLOAT_EQ(second.GetValue(), 50) << "only differences count";
    // Leaving the difference mode matches the absolute values again, starting from the first side,
    // which still has its 4.
    connection.SetDiffMode(false);
    EXPECT_FLOAT_EQ(second.GetValue(), 84);
    EXPECT_FLOAT_EQ(first.GetValue(), 4);
}

TEST(ParamConnection, TheConstraintPushesBackWhatTheOtherSideCantTake) {
    TestParam wide(0, 10), narrow(0, 4);
    CCaptureParamConnection connection;
    Connect(connection, wide, narrow);
    wide.SetValue(8);
    // Values are not normalized here, so 8 is cut to the narrow side's 4. The constraint then
    // writes that 4 back to the wide side.
    EXPECT_EQ(narrow.GetValue(), 4);
    EXPECT_EQ(wide.GetValue(), 4);
    connection.SetConstraint(false);
    wide.SetValue(8);
    EXPECT_EQ(narrow.GetValue(), 4);
    EXPECT_EQ(wide.GetValue(), 8);
}

TEST(ParamConnection, DifferencesMoveEachSideFromWhereItIs) {
    TestParam first(0, 100, 10), second(0, 100, 50);
    CCaptureParamConnection connection;
    connection.SetDiffMode(true);
    Connect(connection, first, second);
    // Joining left 10 and 50 as they were. The step of 3 moves the second side to 53, and its step
    // back by 3 returns the first to 10.
    first.SetValue(13);
    EXPECT_EQ(second.GetValue(), 53);
    second.SetValue(50);
    EXPECT_EQ(first.GetValue(), 10);
}

TEST(ParamConnection, AGestureReachesTheOtherSideOnceAndEndsThere) {
    CEventLog log;
    TestParam first, second, third;
    log.WatchObject(second);
    CCaptureParamConnection connection;
    Connect(connection, first, second);
    first.BeginCapture();
    first.SetValue(0.5f);
    first.EndCapture();
    EXPECT_EQ(log.Take(), "begin value end");

    first.BeginCapture();
    // The open gesture is ended on the old side and begun on the new one, so neither misses its
    // counterpart.
    connection.SetSecond(&third); // in the middle of it
    EXPECT_EQ(log.Take(), "begin end");
    EXPECT_TRUE(third.IsCaptured());
    EXPECT_TRUE(first.IsCaptured()) << "its user still holds it";
    connection.Disconnect();
    EXPECT_FALSE(third.IsCaptured());
    EXPECT_TRUE(first.IsCaptured());
}

TEST(ParamConnection, APauseStopsValuesButNotGestures) {
    TestParam first, second;
    CCaptureParamConnection connection;
    Connect(connection, first, second);
    connection.SetPause(true);
    first.BeginCapture();
    first.SetValue(0.5f);
    EXPECT_EQ(second.GetValue(), 0);
    EXPECT_TRUE(second.IsCaptured());
    // The value set during the pause is made up for when it ends.
    connection.SetPause(false);
    EXPECT_EQ(second.GetValue(), 0.5f);
}

TEST(ParamConnection, AnEndCanGoThoughSomebodyKeepsTheConnectionEnabled) {
    struct CKeeper {
        void Enable() { connection.Enable(true); }
        CCaptureParamConnection& connection;
    };
    TestParam first(0, 10);
    CCaptureParamConnection connection;
    CKeeper keeper{connection};
    const Korvo::Core::TCommand<CKeeper> enable(&keeper, &CKeeper::Enable);
    {
        TestParam second(0, 10);
        Connect(connection, first, second);
        connection.GetEnabledEventProvider().AddListener(enable);
        // The listener may enable the connection again in the middle of this call. It must not
        // attach to the old second side once more, because that parameter is destroyed at the end
        // of the scope and the gesture below would reach it.
        connection.SetSecond(nullptr);
    }
    first.BeginCapture();
    first.SetValue(3);
    first.EndCapture();
    EXPECT_TRUE(connection.IsEnabled());
    // The listener was declared after the connection and is destroyed before it, so it is taken
    // off while it still exists.
    connection.GetEnabledEventProvider().RemoveListener(&enable);
}

TEST(ParamConnection, MayBeDisconnectedOrDisabledWhileItIsBeingEnabled) {
    struct CUser {
        void Disconnect() { connection.Disconnect(); }
        void Disable() { connection.Enable(false); }
        CCaptureParamConnection& connection;
    };
    for (const auto leave : {&CUser::Disconnect, &CUser::Disable}) {
        TestParam first, second;
        CCaptureParamConnection connection;
        CUser user{connection};
        const Korvo::Core::TCommand<CUser> listener(&user, leave);
        connection.SetFirst(&first);
        connection.SetSecond(&second);
        first.SetValue(0.5f);
        first.BeginCapture();
        second.GetBeginCaptureEventProvider().AddListener(listener);
        // The first side is already held, so enabling begins a gesture on the second, whose
        // listener disconnects or disables the connection right there. Enable must notice this
        // when the listener returns: it may neither write the waiting 0.5 nor stay attached for
        // the 0.7, and the begun gesture must be ended.
        connection.Enable(true);
        first.SetValue(0.7f);
        EXPECT_EQ(second.GetValue(), 0);
        EXPECT_FALSE(second.IsCaptured());
    }
}
