/*
 * Lets a model on a message loop thread and proxies on the test's own thread write the same
 * parameter, string and curve at once, and checks that both sides agree once the writing stops.
 * RunOn posts the model's changes to its thread, while the test's thread empties the owner's queue
 * by hand between its own writes. The model is created, changed and destroyed on its own thread,
 * and the proxies are rebuilt in each of 20 rounds.
 */
#include "Korvo/DataModel/Objects/CCaptureCurve.h"
#include "Korvo/DataModel/Objects/CCaptureParam.h"
#include "Korvo/DataModel/Objects/CCaptureString.h"
#include "Korvo/DataModel/TCaptureValueMTProxy.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/System/CMessageLoopThread.h"
#include "tests/Support/ManualThreadInvoker.h"

#include <gtest/gtest.h>

#include <atomic>
#include <memory>

using namespace Korvo;
using namespace Korvo::DataModel;
using namespace Korvo::DataModel::Objects;

namespace {

// The command holds its own copy of the call, so it can run after this function has returned. What
// a lambda captures by reference must live until then.
template <class TCall>
void RunOn(System::IThreadInvoker& thread, TCall call, bool wait = true) {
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
        // Steps ending in 0 begin a gesture and steps ending in 7 end it, so the values of steps 8
        // and 9 are written outside one.
        if (step % 10 == 0) param.BeginCapture();
        param.SetValue(value);
        string.SetValue(step % 2 ? "a longer text than the other" : "short");
        curve.SetValue(Math::CConstantFunction(value));
        if (step % 10 == 7) param.EndCapture();
    }
    CCaptureParam param;
    CCaptureString string;
    CCaptureCurve curve;
};

// Listens on the owner's thread and checks that each value of a gesture lies between its begin and its end.
struct SGestureCheck {
    explicit SGestureCheck(Core::IConstCapture& object) {
        object.GetBeginCaptureEventProvider().AddListener(begin);
        object.GetEndCaptureEventProvider().AddListener(end);
    }
    void OnBegin() { EXPECT_EQ(depth++, 0); }
    void OnEnd() { EXPECT_EQ(--depth, 0); }
    int depth = 0;
    Core::TCommand<SGestureCheck> begin{this, &SGestureCheck::OnBegin};
    Core::TCommand<SGestureCheck> end{this, &SGestureCheck::OnEnd};
};

} // namespace

// Both sides write while proxies come and go; the thread sanitizer watches.
TEST(MTProxies, FollowAModelOnAnotherThread) {
    System::CMessageLoopThread modelThread;
    ManualThreadInvoker owner;
    std::unique_ptr<SModel> model;
    RunOn(modelThread, [&] { model = std::make_unique<SModel>(); });

    for (int round = 0; round < 20; ++round) {
        TCaptureValueMTProxy<float, IConstParamInfo> param(model->param, owner, modelThread);
        TCaptureValueMTProxy<const char*, IConstStringInfo> string(model->string, owner, modelThread);
        TObjectMTProxy<Math::IFunction, IConstCurveInfo> curve(model->curve, owner, modelThread);
        SGestureCheck gestures(param);
        // A proxy may be born in the middle of a gesture: round 0 ends by posting step 0, which
        // begins one. Without this start value the first end would count down to -1.
        gestures.depth = param.IsCaptured();

        std::atomic<int> stepsLeft{200};
        for (int step = 0; step < 200; ++step)
            RunOn(
                modelThread,
                [&, step] {
                    model->Change(step);
                    --stepsLeft;
                },
                false);
        // The posted steps refer to this round's counter, so the round must not end before it
        // reaches 0.
        while (stepsLeft > 0) {
            owner.RunQueue();
            param.SetValue(param.GetValue() + 0.5f);
            string.SetValue("from the owner");
            curve.SetValue(curve.GetValue());
            EXPECT_NE(string.GetValue()[0], 0);
        }

        // At rest both sides agree.
        owner.RunQueue();
        EXPECT_EQ(param.GetValue(), model->param.GetValue());
        EXPECT_EQ(param.IsCaptured(), model->param.IsCaptured());
        EXPECT_STREQ(string.GetValue(), model->string.GetValue());
        EXPECT_EQ(curve.GetValue().Evaluate(0), model->curve.GetValue().Evaluate(0));

        // The next round's proxies begin while this one's updates are still queued.
        RunOn(
            modelThread, [&] { model->Change(round); }, false);
    }
    owner.RunQueue();
    // Waits, because the lambda refers to the local pointer and the thread object is destroyed
    // soon after.
    RunOn(modelThread, [&] { model.reset(); });
}
