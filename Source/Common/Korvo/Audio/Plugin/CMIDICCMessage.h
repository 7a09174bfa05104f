#pragma once

#include "Korvo/Audio/Plugin/IMIDICCMessage.h"
#include "Korvo/System/CMTEventProvider.h"
#include "Korvo/System/TSharedNumber.h"

namespace Korvo::Audio::Plugin {

// Written on the audio thread, read on any; listeners are called on the audio thread and only take a note.
class CMIDICCMessage : public virtual IMIDICCMessage {
public:
    CMIDICCMessage() = default;
    CMIDICCMessage(int channel, int number, int value) : channel_(channel), number_(number), value_(value) {}

    int GetChannel() const override { return channel_; }
    int GetControllerNumber() const override { return number_; }
    int GetValue() const override { return value_; }
    Core::IEventProvider& GetChangedEvents() override { return changed_; }

    void SetChannel(int channel) override { Change(channel_, channel); }
    void SetControllerNumber(int number) override { Change(number_, number); }
    void SetValue(int value) override { Change(value_, value); }
    void Set(const IConstMIDICCMessage& message, bool force) override {
        const int channel = message.GetChannel(), number = message.GetControllerNumber();
        const int value = message.GetValue();
        if (!force && channel == channel_ && number == number_ && value == value_) return;
        channel_ = channel;
        number_ = number;
        value_ = value;
        changed_.Notify();
    }

private:
    void Change(System::TSharedNumber<int>& field, int value) {
        if (field == value) return;
        field = value;
        changed_.Notify();
    }

    System::TSharedNumber<int> channel_ = 0;
    System::TSharedNumber<int> number_ = 0;
    System::TSharedNumber<int> value_ = 0;
    System::CMTEventProvider changed_;
};

} // namespace Korvo::Audio::Plugin
