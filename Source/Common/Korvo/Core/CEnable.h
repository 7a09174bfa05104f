// The plain switch. Listeners hear of real changes only.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/IEnable.h"

namespace Korvo::Core {

class CEnable : public virtual IEnable {
public:
    explicit CEnable(bool enabled = true) : enabled_(enabled) {}

    bool IsEnabled() const override { return enabled_; }
    IEventProvider& GetEnabledEventProvider() override { return changed_; }
    void Enable(bool enabled) override {
        if (enabled == enabled_) return;
        enabled_ = enabled;
        changed_.Notify();
    }

private:
    bool enabled_;
    CEventProvider changed_;
};

} // namespace Korvo::Core
