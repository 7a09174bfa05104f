// How one parameter follows, or is sent as, a MIDI control change, and whether an output parameter is
// recorded as the host's automation. The user interface writes them while the audio thread reads them.
#pragma once

#include "Korvo/Containers/IVector.h"
#include "Korvo/Core/IEnable.h"
#include "Korvo/DataModel/Objects/EParamValueCurve.h"

namespace Korvo::Audio::Plugin {

class IMIDICCSetting : public virtual Core::IEnable {
public:
    virtual int GetChannel() const = 0; // 1..16; 0: any, for input
    virtual void SetChannel(int channel) = 0;
    virtual int GetCCNumber() const = 0; // 0..127
    virtual void SetCCNumber(int number) = 0;
    virtual DataModel::Objects::EParamValueCurve GetCurve() const = 0;
    virtual void SetCurve(DataModel::Objects::EParamValueCurve curve) = 0;
    // The parameter's values at both ends of the controller's range.
    virtual float GetMin() const = 0;
    virtual void SetMin(float value) = 0;
    virtual float GetMax() const = 0;
    virtual void SetMax(float value) = 0;
    virtual Core::IEventProvider& GetChangedEvents() = 0; // any of the above, the switch too
};

class IAutomationSetting : public virtual Core::IEnable {
public:
    virtual Core::IEventProvider& GetChangedEvents() = 0;
};

using IMIDICCSettings = Containers::IVector<IMIDICCSetting>;
using IConstMIDICCSettings = Containers::IConstVector<IMIDICCSetting>;
using IAutomationSettings = Containers::IVector<IAutomationSetting>;
using IConstAutomationSettings = Containers::IConstVector<IAutomationSetting>;

// Element by element, up to the end of the shorter list; each setting that changes fires its events.
void CopyMIDICCSettings(IMIDICCSettings& target, const IConstMIDICCSettings& source);
void CopyAutomationSettings(IAutomationSettings& target, const IConstAutomationSettings& source);

} // namespace Korvo::Audio::Plugin
