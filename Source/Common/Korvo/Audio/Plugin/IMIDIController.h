// The MIDI and automation settings of one plug-in instance and the last control change that it received.
#pragma once

#include "Korvo/Audio/Plugin/IMIDICCMessage.h"
#include "Korvo/Audio/Plugin/IMIDICCSetting.h"

namespace Korvo::Audio::Plugin {

class IMIDIController {
public:
    virtual const IMIDICCSettings& GetMIDIInputCCSettings() const = 0; // one for each input parameter
    virtual IMIDICCSettings& GetMIDIInputCCSettings() = 0;
    virtual const IMIDICCSettings& GetMIDIOutputCCSettings() const = 0; // one for each output parameter
    virtual IMIDICCSettings& GetMIDIOutputCCSettings() = 0;
    virtual const IAutomationSettings& GetAutomationOutputSettings() const = 0;
    virtual IAutomationSettings& GetAutomationOutputSettings() = 0;
    virtual IMIDICCMessage& GetLastMessage() = 0;
    virtual ~IMIDIController() = default;
};

} // namespace Korvo::Audio::Plugin
