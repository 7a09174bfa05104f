/*
 * Runs proxies between two threads under constant change, to bring out races, unbalanced gestures
 * and calls to destroyed objects. In the first test a model lives on a message loop thread and its
 * proxies on the test's thread, whose queue runs when the test calls RunQueue; both sides write.
 * In the second a plain thread writes a level while timer proxies are made, ticked and destroyed.
 * RunOn carries calls to the model's thread, and SGestureCheck counts begins and ends on the
 * proxy's side.
 */
#include "Korvo/DataModel/Controls/CParamTextViewer.h"
#include "Korvo/DataModel/Controls/CParamViewer.h"
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/CCaptureString.h"
#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"
#include "Korvo/DataModel/Objects/Proxies/CCaptureParamTimerProxy.h"
#include "Korvo/DataModel/Objects/Proxies/TCaptureValueMTProxy.h"
#include "Korvo/DataModel/TCaptureValueWrapper.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/System/CMessageLoopThread.h"
#include "tests/Support/ManualThreadInvoker.h"
#include "tests/Support/ManualTimerProvider.h"

#include <gtest/gtest.h>

#include <atomic>
#include <memory>
#include <thread>

using namespace Korvo;
using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Objects;

namespace {

template <class TCall>
void RunOn(System::IThreadInvoker& thread, TCall call, bool wait = true) {
    // The command is on the heap because RunOn returns before it runs if wait is false. Callers
    // that capture by reference must wait, or keep alive what they refer to.
    struct CCall : Core::ICommand {
        explicit CCall(TCall called) : call(called) {}
        void Execute() override { call(); }
        TCall call;
    };
    wait ? thread.Invoke(new CCall(call), true) : thread.InvokeAsync(new CCall(call), true);
}

// The objects of a model with its own thread, which keeps changing them.
struct SModel {
    SModel() { param.GetInfo().SetMax(1000); }
    void Change(int step) {
        const float value = static_cast<float>(step % 1000);
        param.GetInfo().SetMax(static_cast<float>(1000 + step % 2));
        param.GetInfo().SetValueToText(new CEnumToText(step % 2 ? "Off;On" : "Low;Mid;High", 0), true);
        // A gesture spans steps 0 to 7 of ten, so step 999, the last one queued, leaves none open.
        if (step % 10 == 0) param.BeginCapture();
        param.SetValue(value);
        string.SetValue(step % 2 ? "a longer text than the other" : "short");
        curve.SetValue(Math::CConstantFunction(value));
        if (step % 10 == 7) param.EndCapture();
        const Controls::CParamViewer viewer(&param);
    }
    CCaptureParam param;
    CCaptureString string;
    CCaptureCurve curve;
};

// Listens on the owner's thread: begins and ends take turns.
struct SGestureCheck {
    // If a gesture is already under way, the count starts at 1 and the first event has to be an
    // end.
    explicit SGestureCheck(Core::IConstCapture& object) : depth(object.IsCaptured()) {
        object.GetBeginCaptureEventProvider().AddListener(begin);
        object.GetEndCaptureEventProvider().AddListener(end);
    }
    void OnBegin() { EXPECT_EQ(depth++, 0); }
    void OnEnd() { EXPECT_EQ(--depth, 0); }
    int depth;
    Core::TCommand<SGestureCheck> begin{this, &SGestureCheck::OnBegin};
    Core::TCommand<SGestureCheck> end{this, &SGestureCheck::OnEnd};
};

} // namespace

// Both sides write while objects and their proxies come and go; the thread sanitizer watches.
TEST(MTProxies, FollowAModelOnAnotherThread) {
    const int stepsCount = 1000;
    System::CMessageLoopThread modelThread;
    ManualThreadInvoker owner;
    for (int round = 0; round < 20; ++round) {
        std::unique_ptr<SModel> model;
        RunOn(modelThread, [&] { model = std::make_unique<SModel>(); });
        {
            // The inner block makes the proxies go before the model they refer to.
            TCaptureValueMTProxy<float, IConstParamInfo> param(model->param, owner, modelThread);
            TCaptureValueMTProxy<const char*, IConstStringInfo> string(model->string, owner, modelThread);
            TObjectMTProxy<Math::IFunction, IConstCurveInfo> curve(model->curve, owner, modelThread);
            const SGestureCheck gestures(param);

            std::atomic<int> stepsLeft{stepsCount};
            for (int step = 0; step < stepsCount; ++step) {
                // step is copied because the loop has moved on by the time the call runs; model
                // and stepsLeft are shared and live until the count is down to 0.
                const auto change = [&, step] {
                    model->Change(step);
                    --stepsLeft;
                };
                RunOn(modelThread, change, false);
            }
            while (stepsLeft > 0) {
                owner.RunQueue();
                // Follows the description, as viewers on the other thread do.
                const Controls::CParamTextViewer viewer(&param);
                param.SetValue(param.GetValue() + 0.5f);
                string.SetValue("from the owner");
                curve.SetValue(curve.GetValue());
            }

            // At rest both sides agree.
            owner.RunQueue();
            // stepsLeft goes down after Change has returned, so none of the queued changes is
            // still running here.
            EXPECT_EQ(param.GetValue(), model->param.GetValue());
            EXPECT_EQ(param.IsCaptured(), model->param.IsCaptured());
            EXPECT_STREQ(string.GetValue(), model->string.GetValue());
            EXPECT_EQ(curve.GetValue().Evaluate(0), model->curve.GetValue().Evaluate(0));
            // Makes new updates that the owner doesn't run before the proxies go; rounds 0 and 10
            // even leave a gesture open.
            RunOn(modelThread, [&] { model->Change(round); });
        }
        // The last updates are still queued, for proxies that are gone.
        RunOn(modelThread, [&] { model.reset(); });
    }
    owner.RunQueue();
}

// A level that the audio thread writes, shown by editors that come and go.
TEST(TimerProxies, FollowABusyThread) {
    struct SLevel {
        float Get() const { return value; }
        void Set(float level) { value = level; }
        // Atomic, as the audio thread and SetValue of the proxies on this thread both write it.
        std::atomic<float> value{0.0f};
    } level;
    TCaptureValueWrapper<SLevel, IConstParamInfo, CParamInfo, float, float, System::CMTEventProvider> source(
        &level, &SLevel::Get, &SLevel::Set, nullptr, nullptr);
    std::atomic<bool> isRunning{true};
    std::thread audio([&] {
        for (int step = 0; isRunning; ++step) {
            source.BeginCapture();
            source.SetValue(static_cast<float>(step));
            source.EndCapture();
        }
        // Comes after the last write of the proxies in the loop below, so this is the value that
        // stays.
        source.SetValue(-1);
    });

    ManualTimerProvider timers;
    for (int round = 0; round < 200; ++round) {
        CCaptureParamTimerProxy proxy(source, timers);
        const SGestureCheck gestures(proxy);
        for (int tick = 0; tick < 10; ++tick)
            timers.Tick();
        proxy.SetValue(0.5f);
    }
    // Made while the audio thread may still be writing. After join nothing changes any more, and
    // one tick has to bring both the -1 and the end of the last gesture.
    CConstCaptureParamTimerProxy proxy(source, timers);
    isRunning = false;
    audio.join();
    timers.Tick();
    EXPECT_EQ(proxy.GetValue(), -1);
    EXPECT_FALSE(proxy.IsCaptured());
}
