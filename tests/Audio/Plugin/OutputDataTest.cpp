#include "Korvo/Audio/DSP/Algorithm/CTodBFunction.h"
#include "Korvo/Audio/DSP/Algorithm/FilterResponses.h"
#include "Korvo/Audio/Plugin/CopyFunction.h"
#include "Korvo/DataModel/Objects/Proxies/TConstCaptureObjectTimerProxy.h"
#include "Korvo/Math/CFunctionsComposition.h"
#include "Korvo/Math/TFunctionsOperation.h"
#include "tests/Audio/Plugin/TestPlugin.h"
#include "tests/Support/AllocationCounter.h"
#include "tests/Support/ManualTimerProvider.h"

#include <gtest/gtest.h>

#include <functional>

namespace Korvo::Audio::Plugin {
namespace {

struct Listener {
    Listener(Core::IEventProvider& events, std::function<void()> action)
        : events_(events), action_(std::move(action)) {
        events_.AddListener(command_);
    }
    ~Listener() { events_.RemoveListener(&command_); }

private:
    void Run() { action_(); }
    Core::IEventProvider& events_;
    std::function<void()> action_;
    Core::TCommand<Listener> command_{this, &Listener::Run};
};

// Writes down what it hears, in order.
struct Events {
    void ListenTo(Core::IEventProvider& events, const std::string& name) {
        listeners_.push_back(std::make_unique<Listener>(events, [this, name] { heard_ += name + " "; }));
    }
    std::string Take() { return std::exchange(heard_, ""); }

private:
    std::vector<std::unique_ptr<Listener>> listeners_;
    std::string heard_;
};

TEST(OutputDataTest, OnlyWhatChangedIsHandedOver) {
    TestLibrary library;
    TestInstance plugin(library);
    const IPluginGUIConnections& connections = plugin.core.GetConnections();
    Events events;
    events.ListenTo(connections.GetOutputCurves()->GetAt(0)->GetValueChangedEventProvider(), "curve0");
    events.ListenTo(connections.GetOutputCurves()->GetAt(1)->GetValueChangedEventProvider(), "curve1");
    events.ListenTo(connections.GetOutputStrings()->GetAt(0)->GetValueChangedEventProvider(), "text0");
    events.ListenTo(connections.GetOutputStrings()->GetAt(1)->GetValueChangedEventProvider(), "text1");
    events.ListenTo(connections.GetOutputSurfaces()->GetAt(0)->GetValueChangedEventProvider(), "surface");

    const std::string sameText = "first";
    plugin.filter->strings.texts[0] = sameText.c_str();
    {
        const AllocationCounter allocations;
        plugin.core.UpdateOutputData();
        EXPECT_EQ(allocations.GetCount(), 0);
    }
    EXPECT_EQ(events.Take(), "");

    // Whoever hears of one output finds the others up to date already.
    float seen = 0;
    const Listener reader(connections.GetOutputCurves()->GetAt(1)->GetValueChangedEventProvider(), [&] {
        const std::unique_ptr<Math::IBinaryFunction> surface(
            connections.GetOutputSurfaces()->GetAt(0)->CreateValue());
        seen = surface->Evaluate(0, 0);
    });
    plugin.filter->curves[0].SetValue(3);
    plugin.filter->curves[1].SetValue(4);
    plugin.filter->surface.SetValue(5);
    plugin.filter->dirtyCurves.GetVector()[1].SetDirty();
    plugin.filter->dirtySurfaces.GetVector()[0].SetDirty();
    plugin.filter->strings.texts[1] = "second";
    plugin.core.UpdateOutputData();
    EXPECT_EQ(events.Take(), "curve1 surface text1 ");
    EXPECT_EQ(seen, 5);
    EXPECT_FALSE(plugin.filter->dirtyCurves.GetAt(1)->IsDirty());
    const std::unique_ptr<Math::IFunction> untouched(connections.GetOutputCurves()->GetAt(0)->CreateValue());
    EXPECT_EQ(untouched->Evaluate(0), 0);

    plugin.filter->strings.texts[1] = nullptr;
    plugin.core.UpdateOutputData();
    EXPECT_EQ(events.Take(), "text1 ");
    EXPECT_EQ(connections.GetOutputStrings()->GetAt(1)->CreateValue(), nullptr);
}

// What a skin sees of an output.
TEST(OutputDataTest, TimerProxiesCollectChangesUntilTheTick) {
    using TCurveInfo = DataModel::Objects::IConstCurveInfo;
    using TTextInfo = DataModel::Objects::IConstStringInfo;
    System::CCriticalSection lock;
    DataModel::Objects::CCurveInfo curveInfo;
    DataModel::Objects::CStringInfo textInfo;
    TMTCaptureObjectFactory<const Math::IFunction&, TCurveInfo> curve;
    TMTCaptureObjectFactory<const char*, TTextInfo> text;
    curve.Connect(curveInfo, Math::CConstantFunction(1), lock);
    text.Connect(textInfo, nullptr, lock);

    ManualTimerProvider timers;
    DataModel::TConstCaptureObjectTimerProxy<const Math::IFunction&, TCurveInfo> curveProxy(curve, timers);
    DataModel::TConstCaptureObjectTimerProxy<const char*, TTextInfo> textProxy(text, timers);
    Events events;
    events.ListenTo(curveProxy.GetBeginCaptureEventProvider(), "begin");
    events.ListenTo(curveProxy.GetValueChangedEventProvider(), "value");
    events.ListenTo(curveProxy.GetEndCaptureEventProvider(), "end");
    events.ListenTo(textProxy.GetValueChangedEventProvider(), "text");

    text.SetValue("hello");
    curve.BeginCapture();
    for (float value = 2; value < 5; ++value)
        curve.SetValue(Math::CConstantFunction(value));
    EXPECT_EQ(curveProxy.GetValue().Evaluate(0), 1);
    EXPECT_EQ(textProxy.GetValue(), nullptr);
    EXPECT_EQ(events.Take(), "");
    timers.Advance(50);
    EXPECT_EQ(events.Take(), "begin value text ");
    EXPECT_EQ(curveProxy.GetValue().Evaluate(0), 4);
    EXPECT_STREQ(textProxy.GetValue(), "hello");
    EXPECT_TRUE(curveProxy.IsCaptured());

    curveProxy.SetPause(true);
    curve.EndCapture();
    curve.SetValue(Math::CConstantFunction(9));
    timers.Advance(100);
    EXPECT_EQ(events.Take(), "");
    EXPECT_EQ(curveProxy.GetValue().Evaluate(0), 4);
    curveProxy.SetPause(false);
    timers.Advance(50);
    EXPECT_EQ(events.Take(), "value end ");
    EXPECT_EQ(curveProxy.GetValue().Evaluate(0), 9);

    // A new period begins when it is set, also when it is the old one.
    curve.SetValue(Math::CConstantFunction(10));
    timers.Advance(30);
    curveProxy.SetRefreshTime(50);
    timers.Advance(49);
    EXPECT_EQ(events.Take(), "");
    timers.Advance(1);
    EXPECT_EQ(events.Take(), "value ");
}

// A filter's response in dB, as mixers publish it.
TEST(OutputDataTest, CurvesTakeThePlaceOfTheOnesBefore) {
    DSP::Algorithm::CFilterCascadeGainResponse filter, open;
    Math::CConstantFunction gain(2), mute(0);
    Math::TFunctionsOperation<Math::FunctionsLibrary::Product> product(2);
    DSP::Algorithm::CTodBFunction todB;
    Math::CFunctionsComposition curve(2);
    curve.SetFunction(0, &product);
    curve.SetFunction(1, &todB);
    product.SetFunction(0, &filter);
    product.SetFunction(1, &gain);
    const auto setSections = [&filter](int count, double coefficient) {
        filter.biquads.SetSize(count, false);
        for (auto& section : filter.biquads) {
            section.inputCoeff0 = coefficient;
            section.invSampleRate = 1.0 / 44100;
        }
    };
    setSections(2, 0.5);
    const std::unique_ptr<Math::IFunction> shown(curve.Clone());

    const struct {
        int sections;
        double coefficient;
        Math::IFunction& factor;
        bool allocates;
        float value;
    } steps[] = {{2, 0.25, gain, false, -18.0618f},
                 {2, 1, gain, false, 6.0206f},
                 {2, 1, mute, false, -200},
                 {3, 0.5, gain, true, -12.0412f}, // built differently
                 {3, 0.5, open, true, -18.0618f}};
    for (const auto& step : steps) {
        setSections(step.sections, step.coefficient);
        product.SetFunction(1, &step.factor);
        const AllocationCounter allocations;
        ASSERT_TRUE(CopyFunction(*shown, curve));
        EXPECT_EQ(allocations.GetCount() > 0, step.allocates) << step.value;
        EXPECT_NEAR(shown->Evaluate(1000), step.value, 0.001);
    }
    EXPECT_FALSE(CopyFunction(*shown, gain));
}

TEST(OutputDataTest, TimerProxiesMayBeDestroyedByTheirListeners) {
    using TInfo = DataModel::Objects::IConstCurveInfo;
    using CProxy = DataModel::TConstCaptureObjectTimerProxy<const Math::IFunction&, TInfo>;
    struct SEditor {
        void Close() { proxy.reset(); }
        std::unique_ptr<CProxy> proxy;
        Core::TCommand<SEditor> close{this, &SEditor::Close};
    } editor;
    System::CCriticalSection lock;
    DataModel::Objects::CCurveInfo info;
    TMTCaptureObjectFactory<const Math::IFunction&, TInfo> curve;
    curve.Connect(info, Math::CConstantFunction(1), lock);
    ManualTimerProvider timers;
    editor.proxy = std::make_unique<CProxy>(curve, timers);
    editor.proxy->GetBeginCaptureEventProvider().AddListener(editor.close);
    curve.BeginCapture();
    curve.SetValue(Math::CConstantFunction(2));
    timers.Tick();
    EXPECT_EQ(timers.GetCount(), 0);
}

} // namespace
} // namespace Korvo::Audio::Plugin
