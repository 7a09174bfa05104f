// The user's settings for all instances of the plug-in. The settings window writes them; every instance whose
// preset follows them listens to the events. Any thread may call. The event of a list fires with that list
// locked, on the thread that changed it: listeners may read the list, but must not wait for another thread.
#pragma once

#include "Korvo/Audio/Plugin/IMIDICCSetting.h"
#include "Korvo/Core/CCharString.h"

#include <string>

namespace Korvo::Audio::Plugin {

class IAudioPluginDefaultSettings {
public:
    virtual void Load() = 0; // at the start
    // Several programs share the file. This takes over what they have saved since, except where something was
    // changed here and isn't saved yet. While the file can't be read, all stays as it is.
    virtual void Update() = 0;
    // Updates first, and so puts only what was changed here over what others wrote. False when nothing could
    // be written.
    virtual bool Save() = 0;
    // Why the last Load couldn't read a file that is there, once: "line 12: Error reading end tag.".
    virtual std::string TakeFileFault() { return ""; }

    // Lists of different lengths are copied up to the end of the shorter one.
    virtual void SetSkinFile(const char* path) = 0; // absolute
    virtual void SetInputCCSettings(const IConstMIDICCSettings& settings) = 0;
    virtual void SetOutputCCSettings(const IConstMIDICCSettings& settings) = 0;
    virtual void SetAutomationSettings(const IConstAutomationSettings& settings) = 0;
    virtual void SetRefreshRate(double rate) = 0; // of output data, in Hz

    virtual Core::CCharString GetSkinFile() const = 0;
    virtual void GetInputCCSettings(IMIDICCSettings& settings) const = 0;
    virtual void GetOutputCCSettings(IMIDICCSettings& settings) const = 0;
    virtual void GetAutomationSettings(IAutomationSettings& settings) const = 0;
    virtual double GetRefreshRate() const = 0;

    virtual Core::CCharString GetFactorySkinFile() const = 0;
    virtual void GetDefaultInputCCSettings(IMIDICCSettings& settings) const = 0;
    virtual void GetDefaultOutputCCSettings(IMIDICCSettings& settings) const = 0;
    virtual void GetDefaultAutomationSettings(IAutomationSettings& settings) const = 0;
    virtual double GetDefaultRefreshRate() const = 0;

    virtual Core::IEventProvider& GetInputCCSettingsChangedEvents() = 0;
    virtual Core::IEventProvider& GetOutputCCSettingsChangedEvents() = 0;
    virtual Core::IEventProvider& GetAutomationSettingsChangedEvents() = 0;
    virtual Core::IEventProvider& GetSkinFileChangedEvents() = 0;
    virtual Core::IEventProvider& GetRefreshRateChangedEvents() = 0;
    virtual ~IAudioPluginDefaultSettings() = default;
};

} // namespace Korvo::Audio::Plugin
