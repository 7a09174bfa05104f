/*
 * Checks links that write the value of a source object into a target: parameter to parameter,
 * parameter to text, and plain copies of strings and curves. The tests connect a link, change the
 * source or a setting, then look at the target or at the begin, value and end events logged for
 * it. A link gets the addresses of local objects, so source and target are declared before it and
 * outlive it.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureString.h"
#include "Korvo/DataModel/Objects/Links/CCaptureParamLink.h"
#include "Korvo/DataModel/Objects/Links/CCaptureParamToStringLink.h"
#include "Korvo/DataModel/Objects/Links/CopyLinks.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/TFunction.h"
#include "TestParam.h"

#include <gtest/gtest.h>

#include <limits>

using namespace Korvo;
using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Objects;

namespace {

// A link as the skin engine makes it: settings and enabling first, then both ends.
void Connect(CCaptureParamLink& link, IConstCaptureParam& source, ICaptureParam& target) {
    // Without a target there is nothing to write yet, so the first write comes with SetTarget and
    // uses the settings made before Connect.
    link.Enable(true);
    link.SetSource(&source);
    link.SetTarget(&target);
}

} // namespace

TEST(ParamLink, CarriesValuesFromRangeToRange) {
    struct Case {
        bool normalized, reverse;
        EParamValueCurve curve;
        // The target ranges from -5 to 5. Reversing mirrors the result in that range, so 4 becomes
        // -5 + 5 - 4 = -4, and it comes after the curve: a normalized 5 of 10 is squared to 0.25,
        // reversed to 0.75 and lands at 2.5. An empty source range gives the target's minimum, and
        // a plain 50 is held at 5.
        float sourceMin, sourceMax, source, target;
    };
    const Case cases[] = {
        {false, false, ValueCurveLinear, 0, 10, 4, 4},    {false, true, ValueCurveLinear, 0, 10, 4, -4},
        {true, false, ValueCurveLinear, 0, 10, 5, 0},     {true, true, ValueCurveLinear, 0, 10, 10, -5},
        {true, false, ValueCurveSquare, 0, 10, 5, -2.5f}, {true, true, ValueCurveSquare, 0, 10, 5, 2.5f},
        {true, false, ValueCurveLinear, 2, 2, 2, -5},     {false, false, ValueCurveLinear, 0, 100, 50, 5},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(&c - cases);
        TestParam source(c.sourceMin, c.sourceMax, c.source), target(-5, 5);
        CCaptureParamLink link;
        link.SetNormalized(c.normalized);
        link.SetReverse(c.reverse);
        link.SetResponseCurve(c.curve);
        Connect(link, source, target);
        EXPECT_FLOAT_EQ(target.GetValue(), c.target);
    }
}

TEST(ParamLink, NewSettingsReachTheTargetAtOnce) {
    TestParam source(0, 10, 4), target(0, 100);
    CCaptureParamLink link;
    link.SetNormalized(false);
    Connect(link, source, target);
    EXPECT_FLOAT_EQ(target.GetValue(), 4);
    link.SetNormalized(true);
    EXPECT_FLOAT_EQ(target.GetValue(), 40);
    link.SetReverse(true);
    EXPECT_FLOAT_EQ(target.GetValue(), 60);
    link.SetResponseCurve(ValueCurveSquare);
    EXPECT_FLOAT_EQ(target.GetValue(), 84);
    link.SetDiffMode(true);
    // Moves the target off 84, so that the last check can tell a fresh write from a value left
    // over.
    target.SetValue(50);
    link.SetDiffMode(false);
    EXPECT_FLOAT_EQ(target.GetValue(), 84);
}

TEST(ParamLink, WritesOnlyOnChangesOfItsSourceWhenAskedTo) {
    TestParam source(0, 1, 0.5f), target(0, 1, 0.25f);
    CCaptureParamLink link;
    link.SetTriggerOnModify(true);
    Connect(link, source, target);
    link.SetReverse(true);
    // Switching off and on is no change of the source, and neither is connecting or reversing, so
    // 0.25 has to survive them.
    link.Enable(false);
    link.Enable(true);
    EXPECT_EQ(target.GetValue(), 0.25f);
    source.SetValue(0.4f);
    EXPECT_FLOAT_EQ(target.GetValue(), 0.6f);
}

TEST(ParamLink, DifferencesMoveTheTargetFromWhereItIs) {
    TestParam source(0, 10, 5), target(0, 100, 50);
    CCaptureParamLink link;
    link.SetDiffMode(true);
    Connect(link, source, target);
    EXPECT_EQ(target.GetValue(), 50);
    source.SetValue(7);
    // The step of 2 is added as it is, although the target's range is ten times as wide: this link
    // isn't normalized.
    EXPECT_EQ(target.GetValue(), 52);
    target.SetValue(20);
    source.SetValue(6);
    EXPECT_EQ(target.GetValue(), 19);
    link.SetPause(true);
    source.SetValue(10);
    link.SetPause(false); // what happened meanwhile isn't made up for
    EXPECT_EQ(target.GetValue(), 19);
    link.SetDiffMode(false);
    // Without differences the source's 10 is copied outright, including what the pause held back.
    EXPECT_EQ(target.GetValue(), 10);
}

TEST(ParamLink, WhoeverGotTheBeginOfAGestureGetsItsEnd) {
    using Step = void (*)(CCaptureParamLink&, TestParam & source, TestParam & other);
    struct Case {
        const char* name;
        Step letGo;
        // A new source, still at 0, makes the target hear its end first and then a value. With a
        // new target the gesture goes on, so the second one hears a begin and a value, and its end
        // comes with the link's.
        const char* target; // what the first target hears
        const char* other;  // what the second one hears
    };
    const Case cases[] = {
        {"release", [](CCaptureParamLink&, TestParam& source, TestParam&) { source.EndCapture(); },
         "begin value end", ""},
        {"disable", [](CCaptureParamLink& link, TestParam&, TestParam&) { link.Enable(false); },
         "begin value end", ""},
        {"disconnect", [](CCaptureParamLink& link, TestParam&, TestParam&) { link.Disconnect(); },
         "begin value end", ""},
        {"new source", [](CCaptureParamLink& link, TestParam&, TestParam& other) { link.SetSource(&other); },
         "begin value end value", ""},
        {"new target", [](CCaptureParamLink& link, TestParam&, TestParam& other) { link.SetTarget(&other); },
         "begin value end", "begin value"},
        {"release while paused",
         [](CCaptureParamLink& link, TestParam& source, TestParam&) {
             // A pause must not swallow the end, or the target would stay captured after the
             // source has let go.
             link.SetPause(true);
             source.EndCapture();
             link.SetPause(false);
         },
         "begin value end", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        CEventLog targetLog, otherLog;
        TestParam source, target, other;
        targetLog.WatchObject(target);
        otherLog.WatchObject(other);
        {
            CCaptureParamLink link;
            Connect(link, source, target);
            source.BeginCapture();
            source.SetValue(0.5f);
            c.letGo(link, source, other);
            EXPECT_EQ(targetLog.Take(), c.target);
            EXPECT_EQ(otherLog.Take(), c.other);
        }
        EXPECT_FALSE(target.IsCaptured());
        EXPECT_FALSE(other.IsCaptured()) << "the end of the link ends its gestures";
    }
}

TEST(ParamLink, JoinsAGestureUnderWay) {
    CEventLog log;
    TestParam source(0, 1, 0.5f), target;
    source.BeginCapture();
    log.WatchObject(target);
    CCaptureParamLink link;
    Connect(link, source, target);
    EXPECT_EQ(log.Take(), "begin value");
}

TEST(ParamLink, WhatIsNoNumberStaysOutOfTheTarget) {
    TestParam source(-1, 1, 0.5f), target;
    CCaptureParamLink link;
    Connect(link, source, target);
    // No finite number comes out of the logarithm here: -1 has none, and taken as the lower end of
    // the range, 0, it gives minus infinity. Starting from 0.5, a write at the target's minimum
    // would show.
    link.SetResponseCurveFunction(Math::TFunction<Math::FunctionsLibrary::Log>::Instance().Clone());
    target.SetValue(0.5f);
    source.SetValue(-1);
    EXPECT_EQ(target.GetValue(), 0.5f);
}

TEST(ParamLink, TwoLinksInACircleEnd) {
    TestParam a(0, 10), b(0, 10);
    CCaptureParamLink there, back;
    Connect(there, a, b);
    Connect(back, b, a);
    back.SetReverse(true); // never at rest by itself
    // The 3 goes to b, then back would return 10 - 3 = 7 to a, and passing that on would go round
    // without end. b keeps the 3 of the first pass, so the circle has to be cut before that.
    a.SetValue(3);
    EXPECT_EQ(b.GetValue(), 3);
}

TEST(ParamToStringLink, ShowsTheSourcesOwnTextAndUnit) {
    TestParam gain(-60, 12, 3, "Gain", "dB"), time(0, 1000, 20, "Time", "ms");
    CCaptureString text;
    CCaptureParamToStringLink link;
    link.Enable(true);
    link.SetSource(&gain);
    link.SetTarget(&text);
    EXPECT_STREQ(text.GetValue(), "3.00 dB");
    link.SetSource(&time);
    EXPECT_STREQ(text.GetValue(), "20.00 ms");
    time.SetValue(21);
    EXPECT_STREQ(text.GetValue(), "21.00 ms");
    link.GetFormatter().SetTextTemplate("{name}: {value}");
    // {value} prints one decimal in the formatter's own way, while 21.00 ms above was the
    // parameter's own text.
    EXPECT_STREQ(text.GetValue(), "Time: 21.0");
    link.Disconnect();
    time.SetValue(22);
    EXPECT_STREQ(text.GetValue(), "Time: 21.0");
}

TEST(CopyLinks, CopyTextsAndCurves) {
    CCaptureString from, to;
    from.SetValue("first");
    CCaptureStringLink strings;
    strings.SetTriggerOnModify(true);
    strings.Enable(true);
    strings.SetSource(&from);
    strings.SetTarget(&to);
    EXPECT_STREQ(to.GetValue(), "");
    from.SetValue("second");
    EXPECT_STREQ(to.GetValue(), "second");

    CCaptureCurve source, target;
    CCaptureCurveLink curves;
    curves.Enable(true);
    curves.SetSource(&source);
    curves.SetTarget(&target);
    source.SetValue(Math::CConstantFunction(7));
    EXPECT_EQ(target.GetValue().Evaluate(0), 7);
}
