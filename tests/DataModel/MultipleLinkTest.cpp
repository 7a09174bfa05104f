/*
 * Checks how links combine several sources into one value and write it to their targets, for
 * parameters, strings and curves. A mux function reduces the source values to one number; the
 * parameter link can also normalize, reverse and limit it, and pass gestures on to the targets.
 * Settings changed on an enabled link take effect at once, so the tests read the targets right
 * after a setter. One object may be source and target of the same link, which is how a group is
 * kept in step.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureString.h"
#include "Korvo/DataModel/Objects/Links/CMultipleCaptureCurveLink.h"
#include "Korvo/DataModel/Objects/Links/CMultipleCaptureParamLink.h"
#include "Korvo/DataModel/Objects/Links/CMultipleCaptureStringLink.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/TFunctionsOperation.h"
#include "TestParam.h"

#include <gtest/gtest.h>

#include <limits>

using namespace Korvo;
using namespace Korvo::DataModel::Objects;

TEST(MuxFunctions, MakeOneNumberOfMany) {
    const float nan = std::numeric_limits<float>::quiet_NaN();
    struct Case {
        const char* name;
        std::vector<float> values;
        float result;
    };
    // A comparison gives 1 only if it holds between neighbours all along the list: 1, 2, 2 fails
    // "<" at the last pair but passes "<=". A single value equals itself, while two NaNs are not
    // equal. An unknown or null name falls back to the mean, so {1, 3} gives 2, and an empty list
    // gives 0 for "max".
    const Case cases[] = {
        {"max", {1, 3, 2}, 3}, {"min", {2, 1, 3}, 1}, {"mean", {1, 3}, 2},  {"-max", {1, 3}, -3},
        {"-min", {1, 3}, -1},  {"-mean", {1, 3}, -2}, {"<", {1, 2, 3}, 1},  {"<", {1, 2, 2}, 0},
        {"<=", {1, 2, 2}, 1},  {">", {3, 2, 2}, 0},   {">=", {3, 2, 2}, 1}, {"=", {4}, 1},
        {"=", {4, 4, 5}, 0},   {"=", {nan, nan}, 0},  {"max", {}, 0},       {"no such", {1, 3}, 2},
        {nullptr, {1, 3}, 2},
    };
    for (const Case& c : cases) {
        CMuxValues values(c.values);
        EXPECT_EQ(FindMuxFunction(c.name)(values), c.result) << &c - cases;
    }
}

TEST(MultipleParamLink, KeepsAGroupOfSwitchesInStep) {
    CEventLog log;
    TestParam a, b, c;
    // The watched parameter is a source too, so its own change comes back to the link. The log
    // shows that a gesture of the first one still arrives here exactly once, without an echo.
    log.WatchObject(b);
    CMultipleCaptureParamLink link;
    link.Enable(true);
    for (TestParam* param : {&a, &b, &c}) {
        link.AddSource(param);
        link.AddTarget(param);
    }
    a.BeginCapture();
    a.SetValue(1);
    a.EndCapture();
    EXPECT_EQ(log.Take(), "begin value end");
    EXPECT_EQ(c.GetValue(), 1);

    a.BeginCapture();
    link.SetPause(true);
    link.SetPause(false); // as when a preset is loaded
    EXPECT_EQ(log.Take(), "begin end begin");
    EXPECT_TRUE(a.IsCaptured()) << "its user still holds it";
    // The link lets go of the gestures it began on other parameters, but not of the one that the
    // user began on this one.
    link.Enable(false);
    EXPECT_FALSE(b.IsCaptured());
    EXPECT_TRUE(a.IsCaptured());
}

TEST(MultipleParamLink, LeavesOnlyTheLastSwitchOn) {
    TestParam a(0, 1, 1), b(0, 1, 1), c;
    CMultipleCaptureParamLink link;
    link.SetTriggerOnModify(true);
    link.SetMuxFunction(MuxZero);
    link.Enable(true);
    for (TestParam* param : {&a, &b, &c}) {
        link.AddSource(param);
        link.AddTarget(param);
    }
    EXPECT_EQ(a.GetValue() + b.GetValue(), 2) << "adding them writes nothing";
    // Only the modified source triggers, and MuxZero makes the result 0 for the others. The switch
    // that was just turned on is not overwritten, although it is a target as well.
    c.SetValue(1);
    EXPECT_EQ(a.GetValue(), 0);
    EXPECT_EQ(b.GetValue(), 0);
    EXPECT_EQ(c.GetValue(), 1);
}

TEST(MultipleParamLink, NormalizesByEachRangeAndLimitsTheResult) {
    TestParam a(0, 10, 10), b(0, 100, 50), target(-1, 1);
    CMultipleCaptureParamLink link;
    link.SetNormalized(true);
    link.SetMuxFunction(MuxMean);
    link.Enable(true);
    link.AddSource(&a);
    link.AddSource(&b);
    link.AddTarget(&target);
    // The sources are 10 of 10 and 50 of 100, so 1 and 0.5, with a mean of 0.75. In the target's
    // range from -1 to 1 that is -1 + 0.75 * 2 = 0.5.
    EXPECT_FLOAT_EQ(target.GetValue(), 0.5f);
    link.SetMuxFunction(MuxNegMax); // below 0, so 0, which is 1 reversed
    link.SetReverse(true);
    EXPECT_FLOAT_EQ(target.GetValue(), 1);
}

TEST(MultipleParamLink, TheTriggerWindowDecidesWhoWritesWhom) {
    TestParam source(0, 1, 0.8f), inside(0, 1, 0.9f), outside(0, 1, 0.1f);
    CMultipleCaptureParamLink link;
    link.SetTriggerMin(0.5f);
    link.Enable(true);
    link.AddTarget(&inside);
    link.AddTarget(&outside);
    link.AddSource(&source); // a source inside the window writes all targets
    EXPECT_EQ(inside.GetValue(), 0.8f);
    EXPECT_EQ(outside.GetValue(), 0.8f);
    // 0.2 lies below the trigger minimum of 0.5, so this change writes no target.
    source.SetValue(0.2f);
    EXPECT_EQ(inside.GetValue(), 0.8f);
    // The minimum of the only source is 0.2. This target, at 0.1, is outside the window and takes
    // it; the other, at 0.8, is inside and keeps its value.
    outside.SetValue(0.1f);
    link.SetMuxFunction(MuxMin); // no source changed: only targets outside the window are written
    EXPECT_EQ(inside.GetValue(), 0.8f);
    EXPECT_EQ(outside.GetValue(), 0.2f);
}

TEST(MultipleParamLink, NoTargetStaysHeld) {
    using Step = void (*)(CMultipleCaptureParamLink&);
    // The last step does nothing, which leaves the release of the target to the link's destructor
    // at the end of the inner scope. The parameters are declared outside that scope and outlive
    // the link.
    const Step steps[] = {[](CMultipleCaptureParamLink& link) { link.Enable(false); },
                          [](CMultipleCaptureParamLink& link) { link.Disconnect(); },
                          [](CMultipleCaptureParamLink& link) { link.ClearSources(); },
                          [](CMultipleCaptureParamLink&) {}};
    for (Step step : steps) {
        TestParam source, target;
        {
            CMultipleCaptureParamLink link;
            link.Enable(true);
            link.AddSource(&source);
            link.AddTarget(&target);
            source.BeginCapture();
            EXPECT_TRUE(target.IsCaptured());
            step(link);
        }
        EXPECT_FALSE(target.IsCaptured());
    }
}

TEST(MultipleStringLink, JoinsTexts) {
    CCaptureString a, b, c, joined;
    a.SetValue("left");
    c.SetValue("right");
    CMultipleCaptureStringLink link;
    link.Enable(true);
    link.SetSeparator(", ");
    for (CCaptureString* string : {&a, &b, &c})
        link.AddSource(string);
    link.AddTarget(&joined);
    // The second string was left empty but keeps its place, hence two separators in a row.
    EXPECT_STREQ(joined.GetValue(), "left, , right");
    link.SetSeparator("-");
    EXPECT_STREQ(joined.GetValue(), "left--right");
}

TEST(MultipleCurveLink, CombinesCurves) {
    CCaptureCurve a, b, result;
    a.SetValue(Math::CConstantFunction(6));
    b.SetValue(Math::CConstantFunction(2));
    CMultipleCaptureCurveLink link;
    link.Enable(true);
    link.AddSource(&a);
    link.AddSource(&b);
    link.AddTarget(&result);
    // Without a chosen function the curves are added: 6 + 2 = 8. Division takes them in the order
    // they were added as sources, so 6 / 2 = 3, and 6 / 3 = 2 after the second one changes.
    EXPECT_EQ(result.GetValue().Evaluate(0), 8);
    link.SetMuxFunction(Math::TFunctionsOperation<Math::FunctionsLibrary::Division>());
    EXPECT_EQ(result.GetValue().Evaluate(0), 3);
    b.SetValue(Math::CConstantFunction(3));
    EXPECT_EQ(result.GetValue().Evaluate(0), 2);
}
