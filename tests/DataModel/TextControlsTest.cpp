/*
 * Checks the viewers and controls that show a parameter or a string as text and, in the case of
 * controls, write typed text back. They get their object at construction or by Connect, where null
 * means none, and then follow its value, description and gestures. The tests compare the text
 * shown, the value that arrives and the events logged on either side.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Controls/CParamTextControl.h"
#include "Korvo/DataModel/Controls/CParamTextViewer.h"
#include "Korvo/DataModel/Controls/CStringControl.h"
#include "Korvo/DataModel/Controls/CStringViewer.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/CCaptureString.h"
#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"

#include <gtest/gtest.h>

#include <memory>

using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Controls;
using namespace Korvo::DataModel::Objects;

namespace {

struct TextControls : testing::Test {
    TextControls() {
        mix.GetInfo().CopyFrom(CParamInfo("Mix", EParamType::Float, 0, 5000, 0, "%", ""));
        slope.GetInfo().CopyFrom(
            CParamInfo("Slope 1-2", EParamType::Integer, 0, 16, 4, "", "",
                       new CEnumToText("0 dB/oct;6 dB/oct;12 dB/oct;18 dB/oct;24 dB/oct", 0)));
        // Step 4 is the fifth text, 24 dB/oct; the range goes on to 16 without texts.
        slope.SetValue(4);
    }
    CEventLog log, mixLog;
    CCaptureParam mix, slope;
};

} // namespace

TEST_F(TextControls, ShowTheParameterInTheWidgetsForm) {
    CParamTextViewer viewer(&mix);
    log.WatchObject(viewer);
    EXPECT_STREQ(viewer.GetValue(), "0.00 %");
    viewer.GetFormatter().SetTextTemplate("{value} {unit}");
    EXPECT_STREQ(viewer.GetValue(), "0.0 %");
    mix.GetInfo().SetUnit("percent");
    EXPECT_STREQ(viewer.GetValue(), "0.0 percent");
    // One event for the new template and one for the new unit.
    EXPECT_EQ(log.Take(), "value value");
    mix.BeginCapture();
    viewer.Connect(slope); // in mid-gesture
    mix.EndCapture();
    // slope isn't captured, so the viewer ends the gesture itself, after the new value; the end
    // from mix no longer reaches it.
    EXPECT_EQ(log.Take(), "begin value end");

    CParamTextViewer whole(&slope);
    whole.GetFormatter().SetTextTemplate("{value}");
    // {value} is the number of the step, not its text 24 dB/oct.
    EXPECT_STREQ(whole.GetValue(), "4");
    whole.Connect(nullptr);
    EXPECT_STREQ(whole.GetValue(), "");
}

TEST_F(TextControls, ReadWhatIsTyped) {
    CParamTextControl control(&mix);
    const struct {
        const char* text;
        float value;
        const char* shown;
    } cases[] = {
        {"12.5 %", 12.5f, "12.50 %"}, {"nothing", 12.5f, "12.50 %"}, {"nan", 12.5f, "12.50 %"},
        {"1e9", 5000, "5000.00 %"},   {"-inf", 5000, "5000.00 %"},   {"-1", 0, "0.00 %"},
    };
    // A row starts from the value that the one before left: -inf is refused and leaves 5000,
    // whereas -1 is a number and is held at 0.
    for (const auto& c : cases) {
        control.SetValue(c.text);
        EXPECT_EQ(mix.GetValue(), c.value) << c.text;
        EXPECT_STREQ(control.GetValue(), c.shown) << c.text;
    }
    control.Connect(slope);
    control.SetValue("12 dB/oct");
    // The step whose text was typed, not the number 12.
    EXPECT_EQ(slope.GetValue(), 2);
    control.SetValue("24 dB/oct");
    EXPECT_EQ(slope.GetValue(), 4);
}

// Text boxes write their text back when they lose the focus, whether or not anybody typed.
TEST_F(TextControls, LookingAtAValueDoesNotChangeIt) {
    CParamTextControl control(&mix);
    control.GetFormatter().SetTextTemplate("{value} {unit}");
    control.GetFormatter().SetValueSuffix(true);
    mix.SetValue(1234);
    EXPECT_STREQ(control.GetValue(), "1.2k %");
    log.WatchObject(control);
    control.SetValue("1.2k %");
    // Read as a number, 1.2k would make this 1200; text equal to what is shown must not count as
    // input.
    EXPECT_EQ(mix.GetValue(), 1234);
    EXPECT_EQ(log.Take(), "");

    control.Connect(slope);
    control.SetValue(control.GetValue());
    EXPECT_EQ(slope.GetValue(), 4);
}

TEST_F(TextControls, EndAGestureWhereItBegan) {
    auto control = std::make_unique<CParamTextControl>(&mix);
    mixLog.WatchObject(mix);
    control->BeginCapture();
    control->SetValue("3");
    // Ends the gesture on mix and begins one on slope, since the control is still held.
    control->Connect(slope);
    EXPECT_EQ(mixLog.Take(), "begin value end");
    EXPECT_TRUE(slope.IsCaptured());
    control.reset();
    EXPECT_FALSE(slope.IsCaptured());

    CParamTextControl unconnected(nullptr);
    unconnected.BeginCapture();
    unconnected.SetValue("3");
    EXPECT_STREQ(unconnected.GetValue(), "");
}

TEST_F(TextControls, ShowAndEditStrings) {
    CEventLog stringLog;
    CCaptureString title, same, other;
    title.SetValue("Title");
    same.SetValue("Title");
    same.GetInfo().SetName("same");
    CStringViewer viewer(&title);
    log.WatchObject(viewer);
    viewer.Connect(same);
    // Equal texts cause no value event, though the description is exchanged.
    EXPECT_EQ(log.Take(), "");
    EXPECT_STREQ(viewer.GetInfo().GetName(), "same");
    viewer.Connect(other);
    other.SetValue("new");
    EXPECT_EQ(log.Take(), "value value");

    {
        CEventLog controlLog;
        CStringControl control(&title);
        stringLog.WatchObject(title);
        controlLog.WatchObject(control);
        control.BeginCapture();
        control.BeginCapture();
        control.SetValue("typed");
        // The second BeginCapture adds no second begin.
        EXPECT_EQ(controlLog.Take(), "begin value");
    }
    EXPECT_EQ(stringLog.Take(), "begin value end"); // destroyed in mid-gesture

    CStringControl unconnected(nullptr);
    unconnected.SetValue("lost");
    EXPECT_STREQ(unconnected.GetValue(), "");
    EXPECT_STREQ(unconnected.GetInfo().GetDefault(), "");
}
