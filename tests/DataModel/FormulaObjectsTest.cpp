/*
 * Checks values worked out from other values: parameters read from a curve or a surface, and
 * constants and curves given by a formula. The tests bind such an object to its sources, set or
 * hold these, and compare the new value and, in the first two tests, the events that came through
 * to the log. Take empties the log, so a check covers what fired since the last one. Sources are
 * declared before what is bound to them and so are destroyed after it.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Objects/CCaptureCurveValueParam.h"
#include "Korvo/DataModel/Objects/CCaptureSurfaceValueParam.h"
#include "Korvo/DataModel/Objects/TParametrizedCaptureObject.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/SkinEngine/Formula/CreateFromFormula.h"
#include "TestParam.h"

#include <gtest/gtest.h>

using namespace Korvo;
using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Objects;

TEST(ValueParams, ReadACurveAndASurface) {
    CEventLog log;
    CCaptureCurve curve;
    curve.GetInfo().GetYInfo()->SetDefault(7);
    curve.GetInfo().GetYInfo()->SetUnit("dB");
    TestParam x(0, 10, 3), y(0, 10, 5);
    CCaptureCurveValueParam param(&x, nullptr);
    EXPECT_EQ(param.GetValue(), 0);
    param.SetCurve(&curve); // the identity
    EXPECT_STREQ(param.GetInfo().GetUnit(), "dB");
    EXPECT_EQ(param.GetValue(), 3);
    log.WatchObject(param);
    x.SetValue(4);
    curve.GetInfo().GetYInfo()->SetUnit("Hz");
    EXPECT_STREQ(param.GetInfo().GetUnit(), "Hz");
    x.BeginCapture();
    curve.BeginCapture();
    x.EndCapture();
    // Two sources were held for one "begin", and x alone letting go brings no "end"; dropping the
    // curve does. The value becomes 7, the default of the curve's Y axis, though x stands at 4.
    param.Disconnect(); // the curve is still held
    EXPECT_EQ(log.Take(), "value begin end");
    EXPECT_EQ(param.GetValue(), 7);

    CCaptureSurface surface; // the average
    CCaptureSurfaceValueParam height(&x, &surface, &y);
    EXPECT_EQ(height.GetValue(), 4.5f);
}

TEST(FormulaObjects, FollowWhatTheirNamesAreBoundTo) {
    CEventLog log;
    TestParam a(0, 10, 2), b(0, 10, 3), c(0, 10, 5);
    CFormulaParam product(CreateParametrizedConstantFromFormula("a * b"));
    EXPECT_TRUE(product.BindParam("a", a));
    EXPECT_TRUE(product.BindParam("b", b));
    EXPECT_EQ(product.GetValue(), 6);
    log.WatchObject(product);
    a.SetValue(4);
    EXPECT_EQ(product.GetValue(), 12);
    a.BeginCapture();
    b.BeginCapture();
    // From here b is no source any more: setting it to 1 fires nothing, and the release of a alone
    // ends the gesture. The value is 4 * 5 = 20.
    product.BindParam("b", c); // its gesture counts as over
    EXPECT_EQ(product.GetValue(), 20);
    b.SetValue(1);
    a.EndCapture();
    EXPECT_EQ(log.Take(), "value begin value end");

    CFormulaParam sign(CreateParametrizedConstantFromFormula("a > 0"));
    sign.BindParam("a", a);
    log.WatchObject(sign);
    a.SetValue(5);
    log.Take();
    // The condition holds for 5 and for 6, so sign has no change to tell. Both objects write to
    // the same log.
    a.SetValue(6);
    EXPECT_EQ(log.Take(), "value") << "the product's only";

    CCaptureCurve curve;
    CFormulaCurve shifted(CreateParametrizedFunctionFromFormula("spectrum(x) + a", "x"));
    shifted.BindCurve("spectrum", curve);
    shifted.BindParam("a", a);
    EXPECT_EQ(shifted.GetValue().Evaluate(1), 7);
    curve.SetValue(Math::CConstantFunction(10));
    EXPECT_EQ(shifted.GetValue().Evaluate(1), 16);
    shifted.Disconnect();
    a.SetValue(0);
    EXPECT_EQ(shifted.GetValue().Evaluate(1), 16);
}

TEST(FormulaObjects, DontFeedThemselves) {
    CFormulaCurve c(CreateParametrizedFunctionFromFormula("a(x) + 1", "x"));
    CFormulaCurve b(CreateParametrizedFunctionFromFormula("c(x) + 1", "x"));
    CFormulaCurve a(CreateParametrizedFunctionFromFormula("b(x) + 1", "x"));
    EXPECT_FALSE(a.BindCurve("b", a));
    EXPECT_TRUE(a.BindCurve("b", b));
    EXPECT_TRUE(b.BindCurve("c", c));
    // This would close the ring, so c keeps an unbound a, which adds 0 at x = 0: 0 + 1 + 1 + 1 =
    // 3.
    EXPECT_FALSE(c.BindCurve("a", a));
    EXPECT_EQ(a.GetValue().Evaluate(0), 3);
}

TEST(FormulaObjects, AFewLinesCantGrowBeyondAllMeasure) {
    // Each one takes the one before twice: the last would have 2^60 parts.
    std::vector<std::unique_ptr<CFormulaCurve>> curves;
    for (int i = 0; i < 60; ++i) {
        curves.push_back(
            std::make_unique<CFormulaCurve>(CreateParametrizedFunctionFromFormula("f(x) + f(x)", "x")));
        if (i > 0) curves[i]->BindCurve("f", *curves[i - 1]);
    }
    // Curves 0 to 10 double eleven times, which is 2048 times what the unbound f gives at 1.
    EXPECT_GE(curves[10]->GetValue().Evaluate(1), 1024);
    // A vector's own destructor promises no order, so it is emptied from the back by hand.
    while (!curves.empty())
        curves.pop_back(); // each before the one it is bound to
}
