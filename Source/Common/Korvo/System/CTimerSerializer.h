// Runs any number of timers on one tick of another provider, in steps of 10 ms. All widget timers of a skin
// window run on one of these.
//
// Used on one thread, that of the provider below. A timer's command may add and remove timers, itself
// included, and may destroy the serializer.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/ICommand.h"
#include "Korvo/Core/IEnable.h"
#include "Korvo/System/ITimerProvider.h"

#include <memory>
#include <vector>

namespace Korvo::System {

class CTimerSerializer : public virtual Core::ICommand,
                         public virtual ITimerProvider,
                         public virtual Core::IEnable {
public:
    // Starts enabled. Without timers it is not registered with the provider.
    explicit CTimerSerializer(ITimerProvider& provider) : provider_(&provider) {}
    ~CTimerSerializer() override;

    // The period is rounded up to a multiple of 10 ms. A command that is added twice runs twice.
    void AddTimer(int milliseconds, Core::ICommand* command) override;
    // Removes the command's first timer or, when the command is to be deleted, all of them.
    void RemoveTimer(Core::ICommand*& command, bool deleteCommand) override;
    // Every period starts over now.
    void RestartTimers();

    // The tick of the provider below.
    void Execute() override;

    // While disabled no timer runs and no time passes. Listeners also hear when the tick changes: off and on.
    void Enable(bool enabled) override;
    bool IsEnabled() const override { return isEnabled_; }
    Core::IEventProvider& GetEnabledEventProvider() override { return enabledChanged_; }

    // Leaves the serializer enabled, whatever it was before.
    void SetTimerProvider(ITimerProvider& provider);

private:
    struct STimer;

    void SetTick(int milliseconds);
    void Register();
    void Unregister();

    ITimerProvider* provider_;
    int tick_ = -1; // milliseconds; -1 without timers
    bool isEnabled_ = true;
    bool isRegistered_ = false;
    Core::CEventProvider enabledChanged_;
    std::vector<std::shared_ptr<STimer>> timers_; // in the order in which they were added
};

} // namespace Korvo::System
