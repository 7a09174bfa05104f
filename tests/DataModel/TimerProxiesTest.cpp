/*
 * Checks proxies that listen to a parameter and pass its changes on at the ticks of a timer
 * instead of at once. Writes made through a proxy are the exception: they go straight to the
 * source and are announced immediately. ManualTimerProvider lets the tests decide when time
 * passes.
 */
#include "EventLog.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/Proxies/CCaptureParamTimerProxy.h"
#include "tests/Support/ManualTimerProvider.h"

#include <gtest/gtest.h>

#include <memory>

using namespace Korvo::DataModel::Objects;

namespace {

struct TimerProxies : testing::Test {
    TimerProxies() { param.GetInfo().SetMax(1); }
    CEventLog log, sourceLog;
    ManualTimerProvider timers;
    CCaptureParam param;
};

} // namespace

TEST_F(TimerProxies, DeliverOncePerTickInOrder) {
    CConstCaptureParamTimerProxy proxy(param, timers);
    log.WatchObject(proxy);
    for (int i = 1; i <= 10; ++i)
        param.SetValue(static_cast<float>(i) / 10);
    timers.Advance(49);
    EXPECT_EQ(log.Take(), "");
    timers.Advance(1);
    // Ten writes make one event, after the 50 units of time that a proxy waits unless told
    // otherwise.
    EXPECT_EQ(log.Take(), "value");

    param.BeginCapture();
    param.SetValue(0.5f);
    timers.Tick();
    EXPECT_TRUE(proxy.IsCaptured());
    param.SetValue(0.6f);
    param.EndCapture();
    timers.Tick();
    EXPECT_EQ(log.Take(), "begin value value end");

    param.BeginCapture();
    param.SetValue(0.7f);
    param.EndCapture();
    timers.Tick();
    // Begun and ended between two ticks, the gesture itself isn't reported, just its value.
    EXPECT_EQ(log.Take(), "value");
}

TEST_F(TimerProxies, PauseAndChangeTheirPace) {
    CConstCaptureParamTimerProxy proxy(param, timers);
    log.WatchObject(proxy);
    proxy.SetPause(true);
    param.SetValue(0.5f);
    timers.Tick();
    EXPECT_EQ(log.Take(), "");
    proxy.SetPause(false);
    EXPECT_EQ(log.Take(), "");
    timers.Tick();
    EXPECT_EQ(log.Take(), "value");

    proxy.SetRefreshTime(20);
    EXPECT_EQ(proxy.GetRefreshTime(), 20);
    // The new pace must replace the old timer, not add a second one.
    EXPECT_EQ(timers.GetCount(), 1);
    param.SetValue(0.6f);
    timers.Advance(20);
    EXPECT_EQ(log.Take(), "value");
}

TEST_F(TimerProxies, MayBeDestroyedByTheirListeners) {
    struct SOwner {
        void Close() { proxy.reset(); }
        std::unique_ptr<CConstCaptureParamTimerProxy> proxy;
        Korvo::Core::TCommand<SOwner> close{this, &SOwner::Close};
    } editor;
    editor.proxy = std::make_unique<CConstCaptureParamTimerProxy>(param, timers);
    editor.proxy->GetBeginCaptureEventProvider().AddListener(editor.close);
    param.BeginCapture();
    param.SetValue(0.5f);
    // A value is waiting behind the begin. Once the listener has destroyed the proxy, nothing of
    // it may be touched to deliver that value.
    timers.Tick();
    EXPECT_EQ(timers.GetCount(), 0);
}

TEST_F(TimerProxies, AnnounceTheirOwnWritesAtOnce) {
    auto proxy = std::make_unique<CCaptureParamTimerProxy>(param, timers);
    log.WatchObject(*proxy);
    sourceLog.WatchObject(param);
    proxy->BeginCapture();
    proxy->SetValue(0.5f);
    proxy->SetValue(0.5f);
    proxy->EndCapture();
    EXPECT_EQ(log.Take(), "begin value end");
    timers.Tick();
    // The tick must not repeat what the proxy has already told.
    EXPECT_EQ(log.Take(), "");
    EXPECT_EQ(sourceLog.Take(), "begin value end");

    proxy->BeginCapture();
    proxy.reset();
    EXPECT_EQ(sourceLog.Take(), "begin end");
    EXPECT_EQ(timers.GetCount(), 0);
    // A listener that the proxy had left behind would be called here.
    param.SetValue(0.1f);
}
