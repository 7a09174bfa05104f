// A control change as it was received: what "Learn" and skins watch.
#pragma once

#include "Korvo/Core/IEventProvider.h"

namespace Korvo::Audio::Plugin {

class IConstMIDICCMessage {
public:
    virtual int GetChannel() const = 0; // 1..16, 0 before the first message
    virtual int GetControllerNumber() const = 0;
    virtual int GetValue() const = 0;
    virtual Core::IEventProvider& GetChangedEvents() = 0;
    virtual ~IConstMIDICCMessage() = default;
};

class IMIDICCMessage : public virtual IConstMIDICCMessage {
public:
    virtual void SetChannel(int channel) = 0;
    virtual void SetControllerNumber(int number) = 0;
    virtual void SetValue(int value) = 0;
    // Fires once when anything differs or when forced, so that a repeated message is heard too.
    virtual void Set(const IConstMIDICCMessage& message, bool force) = 0;
};

} // namespace Korvo::Audio::Plugin
