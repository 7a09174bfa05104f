/*
 * Checks the descriptions of parameters, curves, surfaces, strings and products: what they hold,
 * when they tell their listeners of a change, and what a copy takes over. Curve and surface infos
 * contain parameter infos as axes and pass the axes' changes on as their own. Each test takes the
 * event log after a step, which also empties it for the next one.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Objects/CActionInfo.h"
#include "Korvo/DataModel/Objects/Infos/CCurveInfo.h"
#include "Korvo/DataModel/Objects/Infos/CParamValueToText.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"
#include "Korvo/DataModel/Objects/Infos/CStringInfo.h"
#include "Korvo/DataModel/Objects/Infos/CSurfaceInfo.h"
#include "Korvo/DataModel/Objects/Infos/ParamText.h"

#include <gtest/gtest.h>

#include <vector>

using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Objects;

namespace {

// Range -60 to 60 with default 0; the comment is null on purpose of the null checks below.
CParamInfo CreateGain() { return {"Gain", EParamType::Float, -60, 60, 0, "dB", nullptr}; }

} // namespace

TEST(ParamInfo, FormatsValuesByItsType) {
    const struct {
        EParamType type;
        const char* text;
    } cases[] = {
        {EParamType::Boolean, "1"},
        {EParamType::Integer, "1"},
        {EParamType::Float, "1.00"},
        {EParamType::Trigger, "1"},
    };
    for (const auto& c : cases) {
        const CParamInfo info("Gain", c.type, -60, 60, 0, "dB", "");
        // No formatter is passed, so the type decides: Float gets two decimals, the other types
        // here none. The unit is not part of the text.
        EXPECT_STREQ(GetParamText(info, 1), c.text) << static_cast<int>(c.type);
    }
}

TEST(ParamInfo, TextsFireOnEveryCallAndNumbersOnChangesOnly) {
    CEventLog log;
    CParamInfo info = CreateGain();
    log.Watch(info.GetEventProvider(), "changed");
    EXPECT_STREQ(info.GetComment(), nullptr);

    // Numbers and the type are compared with the present ones, so setting the same again is
    // silent. The text setters below fire even for an equal text.
    info.SetMin(-60);
    info.SetMax(60);
    info.SetDefault(0);
    info.SetType(EParamType::Float);
    EXPECT_EQ(log.Take(), "");
    info.SetName("Gain");
    info.SetUnit("dB");
    info.SetComment(nullptr);
    EXPECT_EQ(log.Take(), "changed changed changed");
    info.SetMin(-50);
    // Changes the name without an event, so the single "changed" comes from SetMin.
    info.AssignName("Level");
    EXPECT_EQ(log.Take(), "changed");
    EXPECT_STREQ(info.GetName(), "Level");

    // The argument may point into the very text that is being replaced, so the setter must not
    // give that up before it has read the new one.
    info.SetName(info.GetName()); // its own text
    EXPECT_STREQ(info.GetName(), "Level");
}

TEST(ParamInfo, CopiesFireOnceAndOwnTheirFormatter) {
    CEventLog log;
    CParamInfo source("Cut", EParamType::Integer, 20, 20000, 100, "Hz", "Low cut",
                      new CParamValueToText("%.0f", "{value}!"));
    CParamInfo copy;
    log.Watch(copy.GetEventProvider(), "changed");
    copy.CopyFrom(source);
    EXPECT_EQ(log.Take(), "changed");
    // A copy gets a formatter object of its own, so the source can replace or destroy its
    // formatter without touching the copy.
    EXPECT_NE(copy.GetValueToText(), source.GetValueToText());
    // Copying onto itself must not drop the formatter before it is cloned; "30!" below needs it.
    copy.CopyFrom(copy);
    EXPECT_STREQ(GetParamText(copy, 30), "30!");
    EXPECT_EQ(copy.GetMax(), 20000);
    EXPECT_STREQ(copy.GetComment(), "Low cut");

    // An explicit null formatter differs from an omitted one: the text is then empty instead of
    // following the type, and copies take over the null.
    source.SetValueToText(nullptr, false);
    const CParamInfo withoutFormatter(source);
    EXPECT_EQ(withoutFormatter.GetValueToText(), nullptr);
    EXPECT_STREQ(GetParamText(withoutFormatter, 30), "");
}

TEST(CurveInfo, FollowsItsAxesAlsoAfterItWasCopied) {
    CEventLog log;
    std::vector<CCurveInfo> curves; // copies its elements as it grows
    const CParamInfo y("y", EParamType::Float, 0, 1, 0.5f, "", "");
    for (int i = 0; i < 3; ++i)
        curves.emplace_back("Response", CreateGain(), y);
    // The growing vector may have copied this element to new storage. Its axes must then report to
    // the new element, not to the destroyed one.
    CCurveInfo& curve = curves.front();
    // The default curve is constant at the y axis' default, so any x gives 0.5.
    EXPECT_EQ(curve.GetDefaultCurve()->Evaluate(7), 0.5f);

    log.Watch(curve.GetEventProvider(), "changed");
    curve.GetYInfo()->SetDefault(0.25f);
    curve.GetXInfo()->SetMin(-70);
    EXPECT_EQ(log.Take(), "changed changed");
    EXPECT_EQ(curve.GetDefaultCurve()->Evaluate(7), 0.25f);

    CCurveInfo copy;
    log.Watch(copy.GetEventProvider(), "copy changed");
    copy = curve;
    EXPECT_EQ(log.Take(), "copy changed");
    EXPECT_STREQ(copy.GetXInfo()->GetName(), "Gain");
    copy.GetYInfo()->SetDefault(0.75f); // the copied default curve stays
    EXPECT_EQ(log.Take(), "copy changed");
    EXPECT_EQ(copy.GetDefaultCurve()->Evaluate(7), 0.25f);
}

TEST(SurfaceInfo, FollowsItsAxesAndCopiesThemWithOneEvent) {
    CEventLog log;
    CSurfaceInfo source;
    source.GetZInfo()->CopyFrom(CreateGain());
    CSurfaceInfo copy;
    log.Watch(copy.GetEventProvider(), "changed");
    copy = source;
    EXPECT_EQ(log.Take(), "changed");
    EXPECT_STREQ(copy.GetZInfo()->GetUnit(), "dB");
    // The axis was filled by the assignment, and its changes must still reach the surface that now
    // holds it.
    copy.GetZInfo()->SetMax(1);
    EXPECT_EQ(log.Take(), "changed");
}

TEST(OtherInfos, CopyAndTell) {
    CEventLog log;
    CStringInfo source, text;
    EXPECT_STREQ(text.GetName(), "");
    source.SetName("Title");
    source.SetDefault("none");
    log.Watch(text.GetEventProvider(), "text");
    text = source;
    EXPECT_EQ(log.Take(), "text");
    EXPECT_STREQ(text.GetName(), "Title");
    EXPECT_STREQ(text.GetDefault(), "none");

    const CProductInfo mixer("Mixer", "1.0", "notice", nullptr);
    CProductInfo product(nullptr, nullptr, nullptr, nullptr);
    log.Watch(product.GetEventProvider(), "product");
    product = mixer;
    // Unlike the other infos, a product info fires five times for one assignment, so its listeners
    // must expect several calls.
    EXPECT_EQ(log.Take(), "product product product product product");
    EXPECT_STREQ(product.GetVersion(), "1.0");
    EXPECT_STREQ(product.GetComment(), nullptr);
}
