#include "EventLog.h"
#include "Korvo/DataModel/CCaptureText.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/CCaptureString.h"
#include "Korvo/DataModel/Objects/CCaptureSurface.h"
#include "Korvo/Math/CConstantFunction.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Objects;

TEST(CaptureParam, KeepsItsValueInTheRange) {
    CEventLog log;
    CCaptureParam param;
    log.WatchObject(param);
    log.Watch(param.GetValueSetEventProvider(), "set");
    param.SetValue(0.7f); // the range is still 0 to 0
    EXPECT_EQ(log.Take(), "set");

    param.GetInfo().SetMax(1);
    param.SetValue(0.7f);
    EXPECT_EQ(log.Take(), "value set");
    param.SetValue(0.7f);
    EXPECT_EQ(log.Take(), "set");
    param.SetValue(-3);
    EXPECT_EQ(param.GetValue(), 0);
    param.SetValue(5);
    EXPECT_EQ(param.GetValue(), 1);

    param.GetInfo().SetMax(0.5f);
    EXPECT_EQ(param.GetValue(), 1); // until the next write
    param.GetInfo().SetMin(2);
    param.SetValue(3);
    EXPECT_EQ(param.GetValue(), 0.5f); // the maximum wins
}

TEST(CaptureString, FiresOnRealChangesOnly) {
    CEventLog log;
    CCaptureString string;
    log.WatchObject(string);
    string.SetValue(nullptr);
    EXPECT_EQ(log.Take(), "");
    string.SetValue("text");
    string.SetValue("text");
    EXPECT_EQ(log.Take(), "value");
    string.SetValue(string.GetValue() + 2);
    EXPECT_STREQ(string.GetValue(), "xt");
}

TEST(CaptureText, FiresOnEveryWriteAndTakesItsOwnText) {
    CEventLog log;
    CCaptureText text("path");
    log.WatchObject(text);
    text.SetValue(text.GetValue());
    text.SetValue("path");
    EXPECT_EQ(log.Take(), "value value");
    EXPECT_STREQ(text.GetValue(), "path");
    text.SetValue(nullptr);
    EXPECT_STREQ(text.GetValue(), "");
}

TEST(CaptureFunctions, StoreClones) {
    CEventLog log;
    CCaptureCurve curve;
    log.WatchObject(curve);
    EXPECT_EQ(curve.GetValue().Evaluate(0.3f), 0.3f);
    Korvo::Math::CConstantFunction half(0.5f);
    curve.SetValue(half);
    half.SetValue(1);
    curve.SetValue(curve.GetValue());
    EXPECT_EQ(log.Take(), "value value");
    EXPECT_EQ(curve.GetValue().Evaluate(0.3f), 0.5f);

    const CConstCaptureCurve borrowed(&half, false);
    EXPECT_EQ(&borrowed.GetValue(), &half);

    CCaptureSurface surface;
    surface.SetValue(surface.GetValue());
    EXPECT_EQ(surface.GetValue().Evaluate(1, 2), 1.5f);
}

TEST(CaptureObjects, FireOneBeginAndOneEndForEachGesture) {
    CEventLog log;
    CCaptureParam param;
    CCaptureString string;
    CCaptureCurve curve;
    CCaptureSurface surface;
    CCaptureText text("");
    Korvo::Core::ICapture* const objects[] = {&param, &string, &curve, &surface, &text};
    for (Korvo::Core::ICapture* object : objects) {
        const auto describe = [object] { return object->IsCaptured() ? "held" : "free"; };
        log.WatchAs(object->GetBeginCaptureEventProvider(), describe);
        log.WatchAs(object->GetEndCaptureEventProvider(), describe);
        object->EndCapture();
        object->BeginCapture();
        object->BeginCapture();
        object->EndCapture();
        object->EndCapture();
        EXPECT_EQ(log.Take(), "held free");
    }
}
