// The user's settings at one moment. Several windows and several programs change them at a time: whoever
// writes his back takes what is there now and puts only his changes over it.
#pragma once

#include "Korvo/Audio/Plugin/CMIDIController.h"
#include "Korvo/Core/CCharString.h"

namespace Korvo::Audio::Plugin {

class IAudioPluginDefaultSettings;

struct SUserSettings {
    struct SLists {
        SLists(int inputs, int outputs) : midiInput(inputs), midiOutput(outputs), automation(outputs) {}

        CMIDICCSettings midiInput, midiOutput;
        CAutomationSettings automation;
    };

    SUserSettings(const IAudioPluginDefaultSettings& source, int inputs, int outputs);
    void WriteTo(IAudioPluginDefaultSettings& target) const;
    // What is different in `after`. All three have lists of the same lengths.
    void TakeChanges(const SUserSettings& before, const SUserSettings& after);

    SLists lists;
    Core::CCharString skinFile;
    double refreshRate;
};

} // namespace Korvo::Audio::Plugin
