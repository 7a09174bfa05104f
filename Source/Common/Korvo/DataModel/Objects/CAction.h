// The plain action: runs a command while it is enabled. The creator names it through its description.
#pragma once

#include "Korvo/Core/CEnable.h"
#include "Korvo/DataModel/Objects/CActionInfo.h"
#include "Korvo/DataModel/Objects/IAction.h"

namespace Korvo::DataModel::Objects {

class CAction : public virtual IAction {
public:
    CAction(Core::ICommand* command, bool owned) : command_(command, owned) {} // null: does nothing

    const CActionInfo& GetInfo() const override { return info_; }
    CActionInfo& GetInfo() { return info_; }
    void Execute() override {
        if (IsEnabled() && command_.Get()) command_.Get()->Execute();
    }

    bool IsEnabled() const override { return enable_.IsEnabled(); }
    void Enable(bool enabled) override { enable_.Enable(enabled); }
    Core::IEventProvider& GetEnabledEventProvider() override { return enable_.GetEnabledEventProvider(); }

private:
    CActionInfo info_;
    Core::TOwnership<Core::ICommand> command_;
    Core::CEnable enable_;
};

} // namespace Korvo::DataModel::Objects
