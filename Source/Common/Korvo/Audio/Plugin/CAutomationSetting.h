#pragma once

#include "Korvo/Audio/Plugin/IMIDICCSetting.h"
#include "Korvo/Serialization/ISerializable.h"
#include "Korvo/System/CMTEventProvider.h"
#include "Korvo/System/TSharedNumber.h"

namespace Korvo::Audio::Plugin {

class CAutomationSetting : public virtual IAutomationSetting, public virtual Serialization::ISerializable {
public:
    bool IsEnabled() const override { return isEnabled_; }
    void Enable(bool enabled) override;
    Core::IEventProvider& GetEnabledEventProvider() override { return enabledChanged_; }
    Core::IEventProvider& GetChangedEvents() override { return changed_; }

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    System::TSharedNumber<bool> isEnabled_ = true;
    System::CMTEventProvider enabledChanged_;
    System::CMTEventProvider changed_;
};

} // namespace Korvo::Audio::Plugin
