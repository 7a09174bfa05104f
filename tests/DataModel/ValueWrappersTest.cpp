/*
 * Checks how a getter and setter pair on some owner object can be driven as one float value.
 * Writes go through the wrapper to the owner's setter, and notices come back either from the
 * owner's own events or from the wrapper itself when the owner has none. Event logs record those
 * notices as words, and taking the log also empties it, so each check sees just what happened
 * since the one before. The last two tests cover an action that owns its command and texts
 * attached to a parameter's values.
 */
#include "EventLog.h"
#include "Korvo/Core/CEnable.h"
#include "Korvo/DataModel/Objects/CAction.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/CParamTextEnumValueBuilderString.h"
#include "Korvo/DataModel/Objects/Infos/ParamText.h"
#include "Korvo/DataModel/TCaptureValueWrapper.h"

#include <gtest/gtest.h>

#include <cmath>
#include <memory>

using namespace Korvo;
using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Objects;

namespace {

enum class EAlign { Left, Center, Right };

// An owner without events.
class CCell {
public:
    EAlign GetAlign() const { return align_; }
    void SetAlign(EAlign align) { align_ = align; }
    int GetMargin() const { return margin_; }
    void SetMargin(int margin) { margin_ = margin; }
    const char* GetName() const { return "cell"; }

private:
    EAlign align_ = EAlign::Center;
    int margin_ = 0;
};

using CParamWrapper = TCaptureValueWrapper<CCaptureParam, IConstParamInfo, CParamInfo, float, float>;

// The parameter's own three event providers are handed over, so a gesture made through the wrapper
// shows up both at the wrapper and at the parameter. The caller owns the result, while the
// parameter is only referenced.
std::unique_ptr<TICaptureObjectWrapper<float, IConstParamInfo>> Wrap(CCaptureParam& param) {
    return std::unique_ptr<TICaptureObjectWrapper<float, IConstParamInfo>>(CParamWrapper::Create(
        param, param.GetInfo(), &CCaptureParam::GetValue, &CCaptureParam::SetValue,
        &CCaptureParam::BeginCapture, &CCaptureParam::EndCapture, &param.GetValueChangedEventProvider(),
        &param.GetBeginCaptureEventProvider(), &param.GetEndCaptureEventProvider()));
}

} // namespace

TEST(CaptureValueWrapper, PublishesASwitchThroughItsOwnersEvents) {
    using CEnableParam = TCaptureValueWrapper<Core::IEnable, IConstParamInfo, CParamInfo, bool, bool>;
    CEventLog log;
    Core::CEnable owner;
    const CParamInfo info("enabled", EParamType::Boolean, 0, 1, 1, "", "");
    // The getter belongs to a virtual base of the owner's interface.
    const std::unique_ptr<TICaptureObjectWrapper<float, IConstParamInfo>> wrapper(
        CEnableParam::Create(owner, info, &Core::IEnable::IsEnabled, &Core::IEnable::Enable, nullptr, nullptr,
                             &owner.GetEnabledEventProvider()));
    log.WatchObject(*wrapper);
    EXPECT_STREQ(wrapper->GetInfo().GetName(), "enabled");
    EXPECT_EQ(wrapper->GetValue(), 1);
    wrapper->SetValue(0);
    EXPECT_FALSE(owner.IsEnabled());
    // Writing the value it already has adds no second notice: the owner's event is the source
    // here, and two writes of 0 leave a single "value" in the log.
    wrapper->SetValue(0);
    EXPECT_EQ(log.Take(), "value");
    // Anything but zero counts as true. Rounding or truncating 0.3 to a whole number first would
    // give 0 and leave the owner disabled.
    wrapper->SetValue(0.3f);
    EXPECT_TRUE(owner.IsEnabled());
    EXPECT_EQ(log.Take(), "value");

    owner.Enable(false);
    EXPECT_EQ(log.Take(), "value");
    // The owner is disabled at this moment, so the 1 read next cannot come from it. From here on
    // the wrapper neither reads the owner, hears its events nor writes to it.
    wrapper->Disconnect();
    EXPECT_EQ(wrapper->GetValue(), 1); // the default
    owner.Enable(true);
    EXPECT_EQ(log.Take(), "");
    // Without an owner the write still gets a notice, now from the wrapper, but the owner stays
    // enabled.
    wrapper->SetValue(0);
    EXPECT_TRUE(owner.IsEnabled());
    EXPECT_EQ(log.Take(), "value");
}

TEST(CaptureValueWrapper, ConvertsToThePropertysType) {
    CEventLog log;
    CCell cell;
    TCaptureValueWrapper<CCell, IConstParamInfo, CParamInfo, int, int> margin(
        &cell, &CCell::GetMargin, &CCell::SetMargin, nullptr, nullptr);
    TCaptureValueWrapper<CCell, IConstParamInfo, CParamInfo, EAlign, EAlign> align(
        &cell, &CCell::GetAlign, &CCell::SetAlign, nullptr, nullptr);
    const TConstCaptureValueWrapper<CCell, IConstStringInfo, CStringInfo, const char*> name(&cell,
                                                                                            &CCell::GetName);
    EXPECT_STREQ(name.GetValue(), "cell");
    EXPECT_EQ(align.GetValue(), 1);
    // Fractions are cut off, not rounded: 2.9 becomes 2, which is Right. Rounding would give 3, a
    // value the enum does not have.
    align.SetValue(2.9f);
    EXPECT_EQ(cell.GetAlign(), EAlign::Right);

    log.WatchObject(margin);
    // Conversion goes towards zero, so -2.9 gives -2 and not -3. NaN becomes 0 and 1e20 stops at
    // the largest int; a plain cast of either would be undefined. The repeated -2.9 shows that an
    // owner without events gets a notice even for an unchanged value, unlike the switch above.
    const struct {
        float written;
        int margin;
    } cases[] = {{2.9f, 2}, {-2.9f, -2}, {-2.9f, -2}, {std::nanf(""), 0}, {1e20f, 2147483647}};
    for (const auto& c : cases) {
        margin.SetValue(c.written);
        EXPECT_EQ(cell.GetMargin(), c.margin);
        EXPECT_EQ(log.Take(), "value"); // nobody else tells of the change
    }
    // Captures nest: two begins and two ends are published as one gesture. The cell has no capture
    // methods, so the wrapper does this bookkeeping alone.
    margin.BeginCapture();
    margin.BeginCapture();
    margin.EndCapture();
    margin.EndCapture();
    EXPECT_EQ(log.Take(), "begin end");
}

TEST(CaptureValueWrapper, PassesGesturesOnToTheirEnd) {
    CEventLog log;
    CCaptureParam param;
    param.GetInfo().SetMax(1);
    auto wrapper = Wrap(param);
    CEventLog paramLog;
    paramLog.WatchObject(param);
    log.WatchObject(*wrapper);

    wrapper->BeginCapture();
    wrapper->SetValue(0.5f);
    EXPECT_TRUE(wrapper->IsCaptured());
    wrapper->EndCapture();
    EXPECT_EQ(log.Take(), "begin value end");
    EXPECT_EQ(paramLog.Take(), "begin value end");

    wrapper->BeginCapture();
    // Disconnecting in the middle of a gesture must close it on both sides, or the parameter would
    // stay captured. The EndCapture that follows then finds nothing open and adds no second "end".
    wrapper->Disconnect();
    wrapper->EndCapture();
    EXPECT_FALSE(wrapper->IsCaptured());
    EXPECT_EQ(log.Take(), "begin end");
    EXPECT_EQ(paramLog.Take(), "begin end");

    wrapper = Wrap(param);
    wrapper->BeginCapture();
    // Deleting a capturing wrapper closes the parameter's gesture too. Only the parameter's log is
    // asked, since the other one watched the earlier wrapper.
    wrapper.reset();
    EXPECT_EQ(paramLog.Take(), "begin end");
}

TEST(Action, RunsItsCommandWhileEnabled) {
    // A run adds 1 and deletion adds 100, so one number tells both: 101 at the end means one run
    // and one deletion. The counter is declared outside the action's block because the destructor
    // still writes to it.
    struct CCount : Core::ICommand {
        explicit CCount(int& counter) : count(counter) {}
        ~CCount() override { count += 100; }
        void Execute() override { ++count; }
        int& count;
    };
    CEventLog log;
    int runs = 0;
    {
        CAction action(new CCount(runs), true);
        action.GetInfo().SetName("Reset");
        log.Watch(action.GetEnabledEventProvider(), "enabled");
        action.Execute();
        action.Enable(false);
        action.Enable(false);
        action.Execute();
        EXPECT_EQ(runs, 1);
        EXPECT_EQ(log.Take(), "enabled");
        EXPECT_STREQ(static_cast<IConstAction&>(action).GetInfo().GetName(), "Reset");
    }
    EXPECT_EQ(runs, 101);
    // An action may have no command; executing it then does nothing, even while enabled.
    CAction(nullptr, true).Execute();
}

TEST(ParamTextEnumValueBuilderString, GivesTheParameterItsTexts) {
    CParamInfo info("Band", EParamType::Integer, 1, 3, 1, "", "");
    {
        CParamTextEnumValueBuilderString texts(info);
        // The texts are matched to the values from the minimum upwards: 1 is Low, 2 is Mid and 3
        // is High. Setting a new string replaces the whole list.
        texts.SetValue("Low;Mid;High");
        EXPECT_STREQ(GetParamText(info, 3), "High");
        texts.SetValue("Bass;Middle;Treble");
    }
    EXPECT_STREQ(GetParamText(info, 1), "Bass"); // also without the text object
}
