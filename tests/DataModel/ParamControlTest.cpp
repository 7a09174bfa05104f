/*
 * Checks the controls between a widget and a parameter: positions from 0 to 1 are converted to the
 * parameter's range, and edits are wrapped in gestures. A control can be connected to another
 * parameter, or to none, at any time, even in the middle of a gesture, and then has to leave the
 * old parameter released. Wild positions are limited or ignored before they reach the parameter.
 * Separate event logs for the control and both parameters show what each of them gets to see.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/Controls/CParamViewer.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/Math/CConstantFunction.h"

#include <gtest/gtest.h>

#include <cmath>
#include <memory>

using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Controls;
using namespace Korvo::DataModel::Objects;

namespace {

struct ParamControl : testing::Test {
    ParamControl() {
        // The range spans 100, so a position of 0.5 means -10, and the maximum of 40 differs from
        // the default.
        gain.GetInfo().CopyFrom(CParamInfo("Gain", EParamType::Float, -60, 40, 0, "dB", ""));
        band.GetInfo().CopyFrom(CParamInfo("Band", EParamType::Integer, 0, 10, 5, "", ""));
    }
    CEventLog log, gainLog, bandLog;
    CCaptureParam gain, band;
};

} // namespace

TEST_F(ParamControl, EditsWithinAGesture) {
    CParamControl control(&gain);
    gainLog.WatchObject(gain);
    log.Watch(control.GetBeginCaptureEventProvider(), "own begin");
    log.Watch(control.GetEndCaptureEventProvider(), "own end");
    log.Watch(control.GetCapture().GetBeginCaptureEventProvider(), "begin");
    log.Watch(control.GetCapture().GetEndCaptureEventProvider(), "end");
    log.Watch(control.GetPositionChangedEventProvider(), "position");
    control.BeginCapture();
    // Gestures do not nest: the second begin and the second end have no effect, as both logs show.
    control.BeginCapture();
    // Positions are limited to 0 and 1, so 1.7 gives the maximum and -0.2 the minimum.
    control.SetPosition(1.7f);
    EXPECT_EQ(gain.GetValue(), 40);
    control.SetPosition(-0.2f);
    EXPECT_EQ(gain.GetValue(), -60);
    control.EndCapture();
    control.EndCapture();
    EXPECT_EQ(log.Take(), "own begin begin position position own end end");
    EXPECT_EQ(gainLog.Take(), "begin value value end");

    // Somebody else holds the parameter.
    gain.BeginCapture();
    // The capture tells of every gesture on the parameter, the control itself only of those made
    // through it. That is why the log holds no "own" events for this one.
    EXPECT_TRUE(control.GetCapture().IsCaptured());
    EXPECT_FALSE(control.IsCaptured());
    gain.EndCapture();
    EXPECT_EQ(log.Take(), "begin end");
}

TEST_F(ParamControl, DisabledPassesGesturesOnly) {
    CParamControl control(&gain);
    gainLog.WatchObject(gain);
    control.Enable(false);
    control.BeginCapture();
    control.SetPosition(1);
    control.ResetToDefault();
    control.EndCapture();
    EXPECT_EQ(gainLog.Take(), "begin end");
    control.Enable(true);
    gain.GetInfo().SetDefault(6);
    // The default is read from the info at the time of the call, so the 6 set just before counts.
    control.ResetToDefault();
    EXPECT_EQ(gain.GetValue(), 6);
}

TEST_F(ParamControl, EndsAGestureWhereItBegan) {
    auto control = std::make_unique<CParamControl>(&gain);
    gainLog.WatchObject(gain);
    bandLog.WatchObject(band);
    control->BeginCapture();
    control->SetPosition(0.5f);
    // Ends the gesture on the old parameter, but the control itself stays captured, so the edit
    // goes on at the new one.
    control->Connect(band);
    EXPECT_EQ(gainLog.Take(), "begin value end");
    EXPECT_TRUE(control->IsCaptured());
    control->SetPosition(0.5f);
    control->EndCapture();
    EXPECT_EQ(bandLog.Take(), "begin value end");

    control->BeginCapture();
    // Destroying a control that is still held must end its gesture, or the parameter would stay
    // captured with nobody left to release it.
    control.reset();
    EXPECT_EQ(bandLog.Take(), "begin end");
}

TEST_F(ParamControl, MayBeGrabbedAgainWhileItMovesToAnotherParameter) {
    struct CGrab {
        CParamControl& control;
        void Run() {
            control.EndCapture();
            control.BeginCapture();
        }
    };
    CParamControl control(&gain);
    control.BeginCapture();
    CGrab grab{control};
    Korvo::Core::TCommand<CGrab> grabAgain(&grab, &CGrab::Run);
    // Connect ends the gesture here, and the listener then ends and begins the control's own
    // gesture while the change is half done. One EndCapture afterwards must be enough to release
    // both parameters.
    gain.GetEndCaptureEventProvider().AddListener(&grabAgain);
    control.Connect(band);
    control.EndCapture();
    EXPECT_FALSE(gain.IsCaptured());
    EXPECT_FALSE(band.IsCaptured());
    // The parameter belongs to the fixture and outlives the local listener.
    gain.GetEndCaptureEventProvider().RemoveListener(&grabAgain);
}

TEST_F(ParamControl, ViewersForgetThePreviousParametersGesture) {
    CParamViewer viewer(&gain);
    log.Watch(viewer.GetCapture().GetBeginCaptureEventProvider(), "begin");
    log.Watch(viewer.GetCapture().GetEndCaptureEventProvider(), "end");
    gain.BeginCapture();
    viewer.Connect(band);
    gain.EndCapture();
    // The end is told when the viewer leaves the parameter; the real end that follows no longer
    // reaches it.
    EXPECT_EQ(log.Take(), "begin end");
    band.SetValue(10);
    EXPECT_EQ(viewer.GetValue(), 1);
    viewer.SetReverse(true);
    EXPECT_EQ(viewer.GetValue(), 0);
}

TEST_F(ParamControl, PutsNoWildValueIntoTheParameter) {
    CParamControl control(&gain);
    gain.SetValue(3);
    // NaN can't be brought into the range by limiting, so it is dropped and the parameter keeps
    // its 3, also when a response function returns it. A function's 100 is limited to 1 and gives
    // the maximum.
    control.SetPosition(std::nanf(""));
    EXPECT_EQ(gain.GetValue(), 3);
    const Korvo::Math::CConstantFunction nan(std::nanf("")), beyond(100);
    control.SetResponseFunctions(nan, nan);
    control.SetPosition(0.5f);
    EXPECT_EQ(gain.GetValue(), 3);
    control.SetResponseFunctions(beyond, beyond);
    control.SetPosition(0.5f);
    EXPECT_EQ(gain.GetValue(), 40);
}

TEST_F(ParamControl, FineModeMultipliesThePositions) {
    CParamControl control(&gain);
    control.SetFineMode(true);
    EXPECT_TRUE(control.IsFineMode());
    EXPECT_EQ(control.GetStepsCount(), -1); // the widget applies the ratio
    control.SetFineMode(false);

    control.SetStepsCount(5);
    control.SetZoom(2);
    control.SetZoomPositions(false);
    log.Watch(control.GetChangedEventProvider(), "changed");
    for (int i = 0; i < 3; ++i) {
        control.SetFineMode(true);
        // Intervals are multiplied, not positions: 5 positions have 4 intervals, times 10 is 40,
        // times the zoom of 2 is 80, so 81 positions. Without fine mode 4 * 2 + 1 = 9, and the
        // repeated switching shows that the ratio does not pile up.
        EXPECT_EQ(control.GetStepsCount(), 81); // 41 at zoom 2
        log.Take();
        control.SetFineMode(false);
        EXPECT_EQ(log.Take(), "");
        EXPECT_EQ(control.GetStepsCount(), 9);
    }
    control.SetFineMode(true);
    // A ratio below 1 is raised to 1, which leaves the count as it is without fine mode.
    control.SetFineRatio(0);
    EXPECT_EQ(control.GetFineRatio(), 1);
    EXPECT_EQ(control.GetStepsCount(), 9);
    control.SetFineRatio(10);

    // Whole numbers have nothing in between, however often the key is pressed.
    control.Connect(band);
    control.ResetStepsCount();
    for (int i = 0; i < 3; ++i) {
        control.SetFineMode(true);
        EXPECT_FALSE(control.IsFineMode());
        // The whole numbers from 0 to 10 have 10 intervals, which makes 10 * 2 + 1 = 21 positions
        // at zoom 2.
        EXPECT_EQ(control.GetStepsCount(), 21);
    }
}

TEST_F(ParamControl, WorksWithoutAParameter) {
    CParamControl control(nullptr);
    control.BeginCapture();
    control.SetPosition(0.5f);
    control.ResetToDefault();
    EXPECT_EQ(control.GetValue(), 0);
    EXPECT_EQ(control.GetParam(), nullptr);
    gainLog.WatchObject(gain);
    // The gesture begun without a parameter is still open, so it begins on this one now and ends
    // on it when the control is connected to null.
    control.Connect(gain);
    control.SetPosition(0.5f);
    control.Connect(nullptr);
    EXPECT_EQ(gainLog.Take(), "begin value end");
    EXPECT_EQ(control.GetValue(), 0);
    control.EndCapture();
}
