/*
 * Checks proxies that let one thread use a value that lives on another, with both sides played by
 * a single thread. A change of the source only queues an update with the owner; the proxy keeps
 * its old state until RunQueue and then tells its listeners. A write to the proxy reaches the
 * source at once, and the next run of the queue brings back what the source made of it. The tests
 * therefore go from change to RunQueue to log.Take, which also empties the log for the next step.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/CCaptureString.h"
#include "Korvo/DataModel/Objects/Proxies/TCaptureValueMTProxy.h"
#include "Korvo/Math/CConstantFunction.h"
#include "tests/Support/ManualThreadInvoker.h"

#include <gtest/gtest.h>

#include <cmath>
#include <memory>
#include <string>

using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Objects;

using CParamProxy = TCaptureValueMTProxy<float, IConstParamInfo>;
using CStringProxy = TCaptureValueMTProxy<const char*, IConstStringInfo>;
using CCurveProxy = TObjectMTProxy<Korvo::Math::IFunction, IConstCurveInfo>;

namespace {

// Both sides of a proxy on the test's thread; the owner runs its queue when the test says so.
struct MTProxies : testing::Test {
    // The maximum is set first because the source clamps its values. CarryDescriptions also counts
    // on it being 1.
    MTProxies() {
        param.GetInfo().SetMax(1);
        param.SetValue(0.1f);
    }
    CEventLog log;
    ManualThreadInvoker owner, source;
    CCaptureParam param;
    CCaptureString string;
    CCaptureCurve curve;
};

} // namespace

TEST_F(MTProxies, MergeChangesOfTheSource) {
    CParamProxy proxy(param, owner, source);
    log.WatchObject(proxy);
    EXPECT_EQ(proxy.GetValue(), 0.1f);

    for (const float value : {0.2f, 0.3f, 0.4f})
        param.SetValue(value);
    EXPECT_EQ(proxy.GetValue(), 0.1f);
    // Three changes share one queued update, which reads the value when it runs and so brings just
    // the last.
    EXPECT_EQ(owner.RunQueue(), 1);
    EXPECT_EQ(proxy.GetValue(), 0.4f);
    EXPECT_EQ(log.Take(), "value");

    // The value is back at 0.4 and the gesture is over before the queue runs, so the proxy finds
    // no difference to tell of.
    param.SetValue(0.5f);
    param.SetValue(0.4f);
    param.BeginCapture();
    param.EndCapture();
    owner.RunQueue();
    EXPECT_EQ(log.Take(), "");
}

TEST_F(MTProxies, KeepValuesWithinTheirGesture) {
    CParamProxy proxy(param, owner, source);
    log.WatchObject(proxy);
    param.SetValue(0.2f); // asks for the update that also brings the gesture
    param.BeginCapture();
    param.SetValue(0.3f);
    owner.RunQueue();
    param.SetValue(0.4f);
    param.EndCapture();
    owner.RunQueue();
    EXPECT_EQ(log.Take(), "begin value value end");

    param.BeginCapture();
    // A proxy made in the middle of a gesture starts out captured, without waiting for the queue.
    EXPECT_TRUE(CParamProxy(param, owner, source).IsCaptured());
}

TEST_F(MTProxies, WriteToTheSource) {
    CParamProxy proxy(param, owner, source);
    log.WatchObject(proxy);
    proxy.SetValue(0.5f);
    EXPECT_EQ(param.GetValue(), 0.5f);
    EXPECT_EQ(log.Take(), "value");
    // The echo of the write brings the 0.5 that the proxy already has, so listeners don't hear it
    // twice.
    owner.RunQueue();
    EXPECT_EQ(log.Take(), "");

    // The source clamps, also when it is at its limit already and has no change to tell of.
    param.GetInfo().SetMax(0.4f);
    for (int i = 0; i < 2; ++i) {
        // The proxy shows 0.5 until the queue runs. In the second round the source stays at 0.4
        // and raises no event, so the write itself must ask for the update that corrects the
        // proxy.
        proxy.SetValue(0.5f);
        EXPECT_EQ(proxy.GetValue(), 0.5f);
        owner.RunQueue();
        EXPECT_EQ(proxy.GetValue(), 0.4f);
        log.Take();
    }

    CEventLog sourceLog;
    sourceLog.WatchObject(param);
    proxy.BeginCapture();
    // A repeated begin isn't passed on, and a single end closes the gesture on both sides.
    proxy.BeginCapture();
    proxy.SetValue(0.3f);
    proxy.EndCapture();
    owner.RunQueue();
    EXPECT_EQ(log.Take(), "begin value end");
    EXPECT_EQ(sourceLog.Take(), "begin value end");
}

TEST_F(MTProxies, CarryDescriptions) {
    CParamProxy proxy(param, owner, source);
    const IConstParamInfo& info = proxy.GetInfo();
    log.WatchObject(proxy);
    log.WatchAs(info.GetEventProvider(),
                [&info] { return "max" + std::to_string(std::lround(info.GetMax())); });
    param.GetInfo().SetMax(7);
    param.GetInfo().SetMax(8);
    param.BeginCapture();
    param.SetValue(8);
    EXPECT_EQ(info.GetMax(), 1) << "not before the owner's thread is ready for it";
    owner.RunQueue();
    // The new range is told before the value, so a listener never gets 8 while the maximum is
    // still 1.
    EXPECT_EQ(log.Take(), "max8 begin value");

    CCurveProxy curveProxy(curve, owner, source);
    // Taken before the change and read after it: an update must fill the same axis object, not
    // replace it.
    const IConstParamInfo* axis = curveProxy.GetInfo().GetXInfo();
    curve.GetInfo().GetXInfo()->SetUnit("Hz");
    owner.RunQueue();
    EXPECT_STREQ(axis->GetUnit(), "Hz");
}

TEST_F(MTProxies, CarryTexts) {
    string.SetValue("first");
    CStringProxy proxy(string, owner, source);
    log.WatchObject(proxy);
    EXPECT_STREQ(proxy.GetValue(), "first");
    string.SetValue("second");
    owner.RunQueue();
    // Points into the proxy's own text, "second" from its fourth letter, so the text must be
    // copied before the old one is let go.
    proxy.SetValue(proxy.GetValue() + 3);
    EXPECT_STREQ(proxy.GetValue(), "ond");
    EXPECT_STREQ(string.GetValue(), "ond");
    proxy.SetValue(nullptr);
    EXPECT_STREQ(proxy.GetValue(), "");
    owner.RunQueue();
    EXPECT_EQ(log.Take(), "value value value");
}

TEST_F(MTProxies, CarryFunctions) {
    CCurveProxy proxy(curve, owner, source);
    log.WatchObject(proxy);
    EXPECT_EQ(proxy.GetValue().Evaluate(0.3f), 0.3f);
    for (int i = 1; i <= 10; ++i)
        curve.SetValue(Korvo::Math::CConstantFunction(static_cast<float>(i)));
    EXPECT_EQ(owner.RunQueue(), 1);
    EXPECT_EQ(proxy.GetValue().Evaluate(0), 10);
    EXPECT_EQ(log.Take(), "value");

    proxy.SetValue(proxy.GetValue()); // its own function, which the write replaces
    EXPECT_EQ(curve.GetValue().Evaluate(0), 10);
    // Unlike a number, a function written to the proxy is told of only when the queue runs.
    EXPECT_EQ(log.Take(), "");
    owner.RunQueue();
    EXPECT_EQ(proxy.GetValue().Evaluate(0), 10);
    EXPECT_EQ(log.Take(), "value");
}

TEST_F(MTProxies, LeaveNothingBehind) {
    CEventLog sourceLog;
    sourceLog.WatchObject(param);
    auto proxy = std::make_unique<CParamProxy>(param, owner, source);
    param.SetValue(0.7f);
    proxy->BeginCapture();
    proxy.reset();
    // The proxy dies in the middle of its gesture and has to end it, or the source would stay
    // captured.
    EXPECT_EQ(sourceLog.Take(), "value begin end");
    // The queued update can't be called back. It still runs, and must do so without touching the
    // proxy that is gone.
    EXPECT_EQ(owner.RunQueue(), 1); // the update that was on its way
    param.SetValue(0.8f);
    EXPECT_EQ(owner.GetQueueLength(), 0);
}

TEST_F(MTProxies, MayBeDestroyedByTheirListeners) {
    struct SOwner {
        void Close() { proxy.reset(); }
        std::unique_ptr<CParamProxy> proxy;
        Korvo::Core::TCommand<SOwner> close{this, &SOwner::Close};
    } editor;
    param.BeginCapture();
    editor.proxy = std::make_unique<CParamProxy>(param, owner, source);
    editor.proxy->GetValueChangedEventProvider().AddListener(editor.close);
    // The update has a value and the end of the gesture to tell. The listener destroys the proxy
    // at the value, so nothing of the proxy may be used after that call.
    param.SetValue(0.9f);
    param.EndCapture();
    owner.RunQueue();
    EXPECT_FALSE(editor.proxy);
}

TEST_F(MTProxies, SurviveQueuesThatAreGivenUp) {
    auto stopped = std::make_unique<ManualThreadInvoker>();
    // Forwards to a queue that can be thrown away.
    struct CForwarder : Korvo::System::IThreadInvoker {
        bool Invoke(Korvo::Core::ICommand* command, bool owned) override {
            return queue->Invoke(command, owned);
        }
        bool InvokeAsync(Korvo::Core::ICommand* command, bool owned) override {
            return queue->InvokeAsync(command, owned);
        }
        ManualThreadInvoker* queue;
    } forwarder;
    forwarder.queue = stopped.get();
    CParamProxy proxy(param, forwarder, source);
    param.SetValue(0.2f);
    // The pending update dies with its queue. The proxy must not go on waiting for it, or the next
    // change would queue nothing and 0.3 would never arrive.
    stopped.reset();
    forwarder.queue = &owner;
    param.SetValue(0.3f);
    owner.RunQueue();
    EXPECT_EQ(proxy.GetValue(), 0.3f);
}
