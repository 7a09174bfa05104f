#include "Korvo/Audio/Plugin/CConstMIDICCMessageTimerProxy.h"
#include "Korvo/Audio/Plugin/CMIDIController.h"
#include "Korvo/Runtime/CObjectsFactory.h"
#include "Korvo/Serialization/CXmlDataObject.h"
#include "tests/Support/ManualTimerProvider.h"

#include <gtest/gtest.h>

namespace Korvo::Audio::Plugin {
namespace {

using namespace DataModel::Objects;

struct EventCounter {
    explicit EventCounter(Core::IEventProvider& events) : events_(events) { events_.AddListener(listener_); }
    ~EventCounter() { events_.RemoveListener(&listener_); }
    int Take() { return std::exchange(count_, 0); }

private:
    void Count() { ++count_; }
    Core::IEventProvider& events_;
    int count_ = 0;
    Core::TCommand<EventCounter> listener_{this, &EventCounter::Count};
};

bool ReadFrom(Serialization::IDeSerialize& object, const std::string& xml) {
    Serialization::CXmlDataObject document("Root");
    EXPECT_TRUE(document.LoadFromBuffer(xml.data(), static_cast<int>(xml.size())));
    return object.DeSerialize(document);
}

std::string Write(const Serialization::ISerialize& object) {
    Serialization::CXmlDataObject document("R");
    EXPECT_TRUE(object.Serialize(document));
    char* text = nullptr;
    document.SaveToString(text);
    return std::unique_ptr<char[]>(text).get();
}

TEST(MIDICCSettingTest, ListenersHearOfRealChangesOnly) {
    CMIDICCSetting setting;
    EventCounter changed(setting.GetChangedEvents()), enabled(setting.GetEnabledEventProvider());
    for (int round = 0; round < 2; ++round) {
        setting.SetChannel(3);
        setting.SetCCNumber(64);
        setting.SetCurve(ValueCurveExp);
        setting.SetMin(-1);
        setting.SetMax(1);
        EXPECT_EQ(enabled.Take(), 0);
        setting.Enable(true);
        EXPECT_EQ(changed.Take(), round == 0 ? 6 : 0);
        EXPECT_EQ(enabled.Take(), round == 0 ? 1 : 0);
    }
    const std::string stored = Write(setting);
    EXPECT_TRUE(ReadFrom(setting, stored));
    EXPECT_EQ(changed.Take() + enabled.Take(), 0);
    CMIDICCSetting other;
    EventCounter otherChanged(other.GetChangedEvents());
    EXPECT_TRUE(ReadFrom(other, stored));
    EXPECT_EQ(otherChanged.Take(), 1);
    EXPECT_EQ(Write(other), stored);

    CMIDICCSettings source(1), copy(1);
    EXPECT_TRUE(ReadFrom(*source.GetAt(0), stored));
    CopyMIDICCSettings(copy, source);
    EXPECT_EQ(Write(*copy.GetAt(0)), stored);
}

TEST(MIDICCSettingTest, IncompleteSettingsKeepWhatTheyDontName) {
    const auto made = std::unique_ptr<CMIDICCSetting>(
        Runtime::CreateObject<CMIDICCSetting>("{F6541269-6409-4db8-B203-22D1BA7AD106}"));
    ASSERT_TRUE(made);
    CMIDICCSetting& setting = *made;
    EXPECT_EQ(Write(setting), "<?xml ?><R><channel>0</channel><version>1</version><number>0</number>"
                              "<enabled>0</enabled><curve>Linear</curve><min>0</min><max>0</max></R>");
    setting.SetChannel(9);
    setting.SetCurve(ValueCurveLog3);
    EXPECT_FALSE(ReadFrom(setting, "<R><version>1</version><number>7</number><enabled>1</enabled>"
                                   "<curve>log3</curve><min>2</min><max>3</max></R>"));
    EXPECT_EQ(setting.GetChannel(), 9);
    EXPECT_EQ(setting.GetCCNumber(), 7);
    EXPECT_EQ(setting.GetCurve(), ValueCurveLinear);
    EXPECT_EQ(setting.GetMax(), 3);
}

TEST(MIDICCMessageTest, RepeatedMessagesAreHeardWhenForced) {
    ManualTimerProvider timers;
    CMIDICCMessage last;
    CConstMIDICCMessageTimerProxy proxy(last, timers);
    EventCounter heard(last.GetChangedEvents()), shown(proxy.GetChangedEvents());
    const CMIDICCMessage message(5, 7, 64);
    last.Set(message, false);
    last.Set(message, false);
    EXPECT_EQ(heard.Take(), 1);
    last.Set(message, true);
    EXPECT_EQ(heard.Take(), 1);

    EXPECT_EQ(shown.Take(), 0);
    timers.Advance(50);
    EXPECT_EQ(shown.Take(), 1);
    EXPECT_EQ(proxy.GetControllerNumber(), 7);
    timers.Advance(50);
    EXPECT_EQ(shown.Take(), 0);
    last.Set(message, true);
    proxy.SetRefreshTime(200);
    timers.Advance(199);
    EXPECT_EQ(shown.Take(), 0);
    timers.Advance(1);
    EXPECT_EQ(shown.Take(), 1);
}

} // namespace
} // namespace Korvo::Audio::Plugin
