#include "Korvo/Core/CCapture.h"
#include "Korvo/Core/CEnable.h"
#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/IConnect.h"
#include "Korvo/Core/TArgEventProvider.h"
#include "Korvo/Core/TOwnership.h"
#include "Korvo/Core/TReaction.h"
#include "Korvo/Core/TSharedData.h"
#include "Korvo/Core/TValue.h"
#include "Korvo/CoreUtilities/CCallbackHelper.h"
#include "Korvo/CoreUtilities/CMemMessageLog.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

using namespace Korvo::Core;

namespace {

std::string calls; // who was called, in order

struct SListener : INotify {
    explicit SListener(char listenerName) : name(listenerName) {}
    void Notify() const override {
        calls += name;
        if (action) action();
    }
    char name;
    std::function<void()> action;
};

class Events : public testing::Test {
protected:
    Events() { calls.clear(); }
    std::string Fire() {
        calls.clear();
        provider->Notify();
        return calls;
    }
    std::unique_ptr<CEventProvider> provider = std::make_unique<CEventProvider>();
    SListener a{'a'}, b{'b'}, c{'c'};
};

} // namespace

TEST_F(Events, CallListenersInTheOrderOfRegistration) {
    for (SListener* listener : {&a, &b, &c, &a})
        provider->AddListener(listener);
    EXPECT_EQ(Fire(), "abca");
    provider->RemoveListener(&a);
    EXPECT_EQ(Fire(), "bc");
    const CEventProvider copy(*provider);
    calls.clear();
    copy.Notify();
    EXPECT_EQ(calls, "") << "a copy has no listeners";
}

TEST_F(Events, BearChangesWhileTheyFire) {
    provider->AddListener(a);
    provider->AddListener(b);
    a.action = [&] {
        a.action = nullptr;
        provider->AddListener(c);
        provider->RemoveListener(&b);
        provider->RemoveListener(&a); // itself
    };
    EXPECT_EQ(Fire(), "ac");
    EXPECT_EQ(Fire(), "c");
}

// Thousands of widgets follow one parameter and leave it one by one.
TEST_F(Events, LetGoOfThousandsOfListenersInNoTime) {
    std::vector<SListener> many(100000, SListener('.'));
    provider->AddListener(a);
    for (const SListener& listener : many)
        provider->AddListener(listener);
    provider->AddListener(b);
    many[50000].action = [&] { // also while they are called
        for (std::size_t i = many.size(); i-- > 1;)
            provider->RemoveListener(&many[i]);
        provider->AddListener(c);
        provider->AddListener(a);
    };
    const std::string before(50001, '.');
    EXPECT_EQ(Fire(), "a" + before + "bca");
    EXPECT_EQ(Fire(), "a.bca");
    provider->RemoveListener(&a);
    EXPECT_EQ(Fire(), ".bc");
}

TEST_F(Events, LeaveOutWhoeverIsBeingCalledWhenTheyFireAgain) {
    for (SListener* listener : {&a, &b, &c})
        provider->AddListener(listener);
    b.action = [&] { provider->Notify(); };
    EXPECT_EQ(Fire(), "abacc");
    b.action = [&] {
        provider->RemoveListener(&b);
        provider->Notify();
    };
    EXPECT_EQ(Fire(), "abacc");
    EXPECT_EQ(Fire(), "ac");
}

TEST_F(Events, SurviveExceptionsAndTheEndOfTheProvider) {
    provider->AddListener(a);
    provider->AddListener(b);
    a.action = [] { throw std::runtime_error("listener"); };
    EXPECT_THROW(provider->Notify(), std::runtime_error);
    a.action = nullptr;
    EXPECT_EQ(Fire(), "ab") << "nobody stays deaf";
    a.action = [&] {
        provider->AddListener(c);
        a.action = [&] { provider.reset(); };
        provider->RemoveListener(&a);
        provider->AddListener(a);
        provider->Notify();
    };
    calls.clear();
    provider->Notify();
    EXPECT_EQ(calls, "abca");
    EXPECT_FALSE(provider);
}

TEST_F(Events, RemoveAndDeleteListeners) {
    INotify* owned = new SListener('x');
    provider->AddListener(owned);
    provider->RemoveListener(owned, true);
    EXPECT_EQ(owned, nullptr);
    provider->RemoveListener(owned, true);
    {
        const Korvo::CoreUtilities::CCallbackHelper registration(*provider, a);
        EXPECT_EQ(Fire(), "a");
    }
    EXPECT_EQ(Fire(), "");
}

TEST_F(Events, OfStateObjectsFireOnRealChangesOnly) {
    TValue<float> number(1);
    TValue<const char*> text;
    CEnable enable;
    CCapture capture;
    number.GetValueChangedEventProvider().AddListener(a);
    text.GetValueChangedEventProvider().AddListener(b);
    enable.GetEnabledEventProvider().AddListener(c);
    number.SetValue(1);
    text.SetValue(nullptr);
    enable.Enable(true);
    EXPECT_EQ(calls, "");
    number.SetValue(2);
    text.SetValue("");
    text.SetValue(text.GetValue());
    enable.Enable(false);
    EXPECT_EQ(calls, "abc");

    calls.clear();
    capture.GetBeginCaptureEventProvider().AddListener(a);
    capture.GetEndCaptureEventProvider().AddListener(b);
    a.action = [&] { EXPECT_TRUE(capture.IsCaptured()); };
    b.action = [&] { EXPECT_FALSE(capture.IsCaptured()); };
    capture.EndCapture();
    capture.BeginCapture();
    capture.BeginCapture();
    capture.EndCapture();
    EXPECT_EQ(calls, "ab");
}

namespace {
struct SCounted {
    explicit SCounted(int& countOfAll) : count(countOfAll) { ++count; }
    SCounted(const SCounted& other) : count(other.count) { ++count; }
    ~SCounted() { --count; }
    SCounted* Clone() const { return new SCounted(*this); }
    int& count;
};
} // namespace

TEST(Ownership, DeletesWhatItOwnsOnce) {
    int count = 0;
    auto* object = new SCounted(count);
    {
        const TOwnership<SCounted> borrowed(object, false);
        EXPECT_EQ(borrowed.GetPointer(), object);
    }
    EXPECT_EQ(count, 1);
    {
        TOwnershipWithClone<SCounted> owner(object, true);
        TOwnershipWithClone<SCounted> copy(owner);
        EXPECT_NE(copy.Get(), owner.Get());
        copy = owner;
        EXPECT_EQ(count, 2);
        copy = TOwnershipWithClone<SCounted>();
        EXPECT_EQ(copy.Get(), nullptr);
        owner.Reset(object, true);
        EXPECT_EQ(count, 1);
    }
    EXPECT_EQ(count, 0);

    auto* shared = new TSharedData<SCounted*>(new SCounted(count));
    calls.clear();
    SListener listener('r');
    shared->GetReferencesChangedEventProvider().AddListener(listener);
    shared->AddReference();
    shared->Release();
    EXPECT_EQ(count, 1);
    shared->Release();
    EXPECT_EQ(count, 0);
    EXPECT_EQ(calls, "rrr");
}

TEST_F(Events, TellBeforeAndAfterAPointerIsConnected) {
    int first = 1, second = 2;
    TConnectablePointer<int> pointer;
    pointer.Connect(first);
    pointer.GetConnectingEventProvider().AddListener(a);
    pointer.GetConnectedEventProvider().AddListener(b);
    a.action = [&] { EXPECT_EQ(pointer.Get(), &first); };
    b.action = [&] { EXPECT_EQ(pointer.Get(), &second); };
    pointer.Connect(second);
    EXPECT_EQ(calls, "ab");
}

TEST(Reactions, FollowOneEventAtATimeUntilTheirOwnerGoes) {
    int sum = 0;
    struct SMeter {
        SMeter(int& total, TIArgEventProvider<int>& levels) : sum(total), add(levels, this, &SMeter::Add) {}
        void Add(int level) { sum += level; }
        void AddOne() { Add(1); }
        int& sum;
        TReaction<SMeter, int> add;
        TReaction<SMeter> addOne{this, &SMeter::AddOne};
    };
    TArgEventProvider<int> levels;
    CEventProvider left, right;
    const auto fire = [&] {
        sum = 0;
        levels.Notify(10);
        left.Notify();
        right.Notify();
        right.Notify();
        return sum;
    };
    auto meter = std::make_unique<SMeter>(sum, levels);
    EXPECT_EQ(fire(), 10);
    meter->addOne.Follow(left);
    EXPECT_EQ(fire(), 11);
    meter->addOne.Follow(right);
    EXPECT_EQ(fire(), 12);
    meter->addOne.Leave();
    EXPECT_EQ(fire(), 10);
    meter->addOne.Follow(left);
    meter.reset();
    EXPECT_EQ(fire(), 0);
}

TEST(Commands, CallMembersAlsoThroughVirtualBases) {
    struct SBase {
        int sum = 0;
        void Add(int number) { sum += number; }
        int Get() { return sum; }
    };
    struct SLeft : virtual SBase {};
    struct SRight : virtual SBase {};
    struct SBoth : SLeft, SRight {
        void AddOne() { Add(1); }
    } target;
    TCommand<SBoth>(&target, &SBoth::AddOne).Execute();
    const TArgCommand<SBase, int> add(&target, &SBase::Add);
    TArgCommandWrapper<TArgCommand<SBase, int>, int> addFive(add, 5);
    addFive.Execute();
    addFive.Notify();
    TReturnCommand<SBase, int> get(&target, &SBase::Get);
    EXPECT_EQ(get.Execute(), 11);
}

TEST(MessageLog, CountsByType) {
    Korvo::CoreUtilities::CMemMessageLog log;
    log.Log(0, "first", 0);
    log.Log(2, "info", -1);
    log.Log(0, "second", 5);
    log.Clear(2);
    EXPECT_EQ(log.GetCount(0), 2);
    EXPECT_EQ(log.GetCount(1), 0);
    EXPECT_EQ(log.GetEntries()[1].text, "second");
}
