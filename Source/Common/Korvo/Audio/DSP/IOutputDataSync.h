// Decides when output data is due for the editor.
#pragma once

namespace Korvo::Audio::DSP {

class IOutputDataSync {
public:
    virtual bool IsRefreshDue() const = 0;
    virtual void ResetCounter() = 0;
    virtual void SetRefreshRate(double refreshesPerSecond) = 0;
    virtual double GetRefreshRate() const = 0;
    virtual ~IOutputDataSync() = default;
};

} // namespace Korvo::Audio::DSP
