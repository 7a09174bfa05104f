/*
 * Checks how a CParamViewerConfig turns a parameter's value into the position of a control and
 * back, and how many steps the control has. Range, logarithm, curve and reversing give a place
 * from 0 to 1, to which zoom and offset are then applied; the way back also snaps to steps. The
 * config follows the CParamInfo it was given, which therefore has to outlive it or be replaced
 * first, and tells of changes through events.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Controls/CParamViewerConfig.h"
#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

using namespace Korvo::DataModel::Controls;
using namespace Korvo::DataModel::Objects;

namespace {

CParamInfo CreateInfo(EParamType type, float min, float max) { return {"p", type, min, max, min, "", ""}; }

} // namespace

TEST(ParamViewerConfig, MapsValuesToPositionsAndBack) {
    struct SCase {
        const char* name;
        EParamType type;
        float min, max;
        void (*setUp)(CParamViewerConfig&);
        // The logarithmic 632.4555 is the geometric mean of 20 and 20000 and so lies in the
        // middle. With the square curve the value is the square of the position, so 0.25 sits at
        // 0.5.
        float value, position;
    };
    const auto plain = [](CParamViewerConfig&) {};
    const auto reversed = [](CParamViewerConfig& config) { config.SetReverse(true); };
    const auto logarithmic = [](CParamViewerConfig& config) { config.SetLogarithmic(true); };
    const auto squared = [](CParamViewerConfig& config) { config.SetResponseCurve(ValueCurveSquare); };
    const auto zoomed = [](CParamViewerConfig& config) {
        config.SetZoom(2);
        // The offset is the share of the hidden part that lies before the view: position = place *
        // zoom - offset * (zoom - 1). Here the place 0.75 gives 1.5 - 0.5 = 1; with zoom 3 and
        // offset 0.25 below, a reversed place of 1 gives 3 - 0.5 = 2.5.
        config.SetOffset(0.5f);
    };
    const auto everything = [](CParamViewerConfig& config) {
        config.SetLogarithmic(true);
        config.SetResponseCurve(ValueCurveExp2);
        config.SetReverse(true);
        config.SetStepsCount(101);
        config.SetZoom(3);
        config.SetOffset(0.25f);
    };
    const SCase cases[] = {
        {"float", EParamType::Float, 0, 1, plain, 0.25f, 0.25f},
        {"float", EParamType::Float, -60, 20, plain, 0, 0.75f},
        {"integer", EParamType::Integer, 0, 10, plain, 3, 0.3f},
        {"boolean", EParamType::Boolean, 0, 1, plain, 1, 1},
        {"trigger", EParamType::Trigger, 0, 1, plain, 0, 0},
        {"reversed", EParamType::Float, 0, 4, reversed, 1, 0.75f},
        {"logarithmic", EParamType::Float, 20, 20000, logarithmic, 632.4555f, 0.5f},
        {"below zero", EParamType::Float, -100, -1, logarithmic, -10, 0.5f},
        {"squared", EParamType::Float, 0, 1, squared, 0.25f, 0.5f},
        {"zoomed", EParamType::Float, 0, 1, zoomed, 0.75f, 1},
        {"zoomed", EParamType::Float, 0, 1, zoomed, 1, 1.5f},
        {"everything", EParamType::Float, 1, 100, everything, 100, -0.5f},
        {"everything", EParamType::Float, 1, 100, everything, 1, 2.5f},
    };
    for (const SCase& c : cases) {
        const CParamInfo info = CreateInfo(c.type, c.min, c.max);
        CParamViewerConfig config(info);
        c.setUp(config);
        // With false the position may leave the view, as 1.5 and -0.5 do.
        EXPECT_NEAR(config.ValueToPosition(c.value, false), c.position, 1e-5) << c.name << " " << c.value;
        // The tolerance goes with the value and is none at 0: position 0.75 in -60 to 20 has to
        // give exactly 0.
        EXPECT_NEAR(config.PositionToValue(c.position), c.value, std::fabs(c.value) * 1e-4)
            << c.name << " " << c.position;
    }
}

TEST(ParamViewerConfig, SnapsToStepsAndTypes) {
    const CParamInfo integer = CreateInfo(EParamType::Integer, 0, 10);
    CParamViewerConfig config(integer);
    EXPECT_EQ(config.PositionToValue(0.33f), 3);
    config.SetStepsCount(20);
    // There are eleven whole numbers from 0 to 10, and more steps than that are cut.
    EXPECT_EQ(config.GetStepsCount(), 11);
    config.SetStepsCount(5);
    // Five steps lie 0.25 apart, so 0.3 snaps to 0.25 first.
    EXPECT_EQ(config.PositionToValue(0.3f), 3); // 2.5 rounded
    config.SetStepsCount(0);
    EXPECT_EQ(config.GetStepsCount(), 1);
    // A single step leaves just the minimum, wherever the control stands.
    EXPECT_EQ(config.PositionToValue(0.9f), 0);

    const CParamInfo boolean = CreateInfo(EParamType::Boolean, 0, 1);
    config.SetParamInfo(boolean);
    config.ResetStepsCount();
    EXPECT_EQ(config.PositionToValue(0.4f), 0);
    EXPECT_EQ(config.PositionToValue(0.6f), 1);
    config.SetParamInfo(integer); // before the other description goes
}

TEST(ParamViewerConfig, NeverGivesAPositionThatIsNoNumber) {
    const float nan = std::nanf(""), infinity = std::numeric_limits<float>::infinity();
    const float ranges[][2] = {{-60, 12}, {0, 1}, {5, 5}, {0, 0}, {-1, 0}, {1, 1000}, {1000, 1}};
    for (const auto& range : ranges) {
        const CParamInfo info = CreateInfo(EParamType::Float, range[0], range[1]);
        CParamViewerConfig config(info);
        for (const bool logarithmic : {false, true}) {
            config.SetLogarithmic(logarithmic);
            for (const float value : {range[0], range[1], -1e30f, 0.0f, 1e30f, nan, infinity, -infinity}) {
                const float position = config.ValueToPosition(value, true);
                // A position that is no number fails here as well, because both comparisons with
                // it are false.
                EXPECT_TRUE(position >= 0 && position <= 1) << range[0] << " " << range[1] << " " << value;
            }
            for (const float position : {0.0f, 0.5f, 1.0f})
                EXPECT_TRUE(std::isfinite(config.PositionToValue(position))) << range[0] << " " << position;
        }
    }
    // No logarithm leads from -60 to 12: the value stays at its minimum.
    const CParamInfo decibels = CreateInfo(EParamType::Float, -60, 12);
    CParamViewerConfig config(decibels);
    config.SetLogarithmic(true);
    EXPECT_EQ(config.PositionToValue(0.5f), -60);
    EXPECT_EQ(config.ValueToPosition(0, true), 0);
}

TEST(ParamViewerConfig, StepsFollowTheParameterUnlessTheyWereSet) {
    CEventLog log;
    CParamInfo info = CreateInfo(EParamType::Integer, 0, 10);
    CParamViewerConfig config(info);
    log.Watch(config.GetChangedEventProvider(), "changed");
    info.SetMax(3);
    EXPECT_EQ(log.Take(), "changed");
    EXPECT_EQ(config.GetStepsCount(), 4);
    info.SetMax(10);
    EXPECT_EQ(config.GetStepsCount(), 11);
    info.SetType(EParamType::Boolean);
    EXPECT_EQ(config.GetStepsCount(), 2);
    info.SetType(EParamType::Float);
    // -1 stands for no steps, as a float is continuous.
    EXPECT_EQ(config.GetStepsCount(), -1);

    config.SetStepsCount(5);
    info.SetType(EParamType::Integer);
    EXPECT_EQ(config.GetStepsCount(), 5);
    info.SetMax(1);
    // The 5 set above is remembered while 0 to 1 has room for just 2, and it returns with the
    // wider range.
    EXPECT_EQ(config.GetStepsCount(), 2);
    info.SetMax(10);
    EXPECT_EQ(config.GetStepsCount(), 5);
    config.ResetStepsCount();
    EXPECT_EQ(config.GetStepsCount(), 11);
}

TEST(ParamViewerConfig, ZoomAddsPositionsWhenTheyStayPut) {
    const CParamInfo info = CreateInfo(EParamType::Integer, 0, 10);
    CParamViewerConfig config(info);
    config.SetZoom(0.5f);
    EXPECT_EQ(config.GetZoom(), 1);
    config.SetZoom(2);
    EXPECT_EQ(config.GetStepsCount(), 11);
    // The 10 intervals between 11 steps are halved for the coarse count, 10 / 2 + 1 = 6. Without
    // zoomed positions they are doubled instead, 10 * 2 + 1 = 21, and the coarse count is back at
    // 11.
    EXPECT_EQ(config.GetCoarseStepsCount(), 6);
    config.SetZoomPositions(false);
    EXPECT_EQ(config.GetStepsCount(), 21);
    EXPECT_EQ(config.GetCoarseStepsCount(), 11);
}

TEST(ParamViewerConfig, TellsWhatChanged) {
    CEventLog log;
    const CParamInfo info = CreateInfo(EParamType::Float, 0, 1);
    CParamViewerConfig config(info);
    log.Watch(config.GetReverseChangedEventProvider(), "reverse");
    log.Watch(config.GetZoomChangedEventProvider(), "zoom");
    log.Watch(config.GetOffsetChangedEventProvider(), "offset");
    log.Watch(config.GetParamInfoChangedEventProvider(), "info");
    log.Watch(config.GetChangedEventProvider(), "changed");
    for (int i = 0; i < 2; ++i) { // the second time nothing is new
        config.SetReverse(true);
        config.SetZoom(2);
        config.SetOffset(0.5f);
        config.SetLogarithmic(true);
        config.SetStepsCount(7);
    }
    // The special event comes before the general one; for the logarithm and the steps just the
    // general one is heard.
    EXPECT_EQ(log.Take(), "reverse changed zoom changed offset changed changed changed");
    config.SetResponseCurve(ValueCurveLinear);
    EXPECT_EQ(log.Take(), "changed");
    config.SetParamInfo(info);
    // The same description given again still counts as a change, and here the general event comes
    // first.
    EXPECT_EQ(log.Take(), "changed info");
}
