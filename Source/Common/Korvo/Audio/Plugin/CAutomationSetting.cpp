#include "Korvo/Audio/Plugin/CAutomationSetting.h"

#include "Korvo/Serialization/IDataStream.h"

namespace Korvo::Audio::Plugin {

void CAutomationSetting::Enable(bool enabled) {
    if (isEnabled_ == enabled) return;
    isEnabled_ = enabled;
    enabledChanged_.Notify();
    changed_.Notify();
}

bool CAutomationSetting::Serialize(Serialization::IWriteDataStream& stream) const {
    const bool hasVersion = stream.WriteInt("version", 1);
    return stream.WriteBool("enabled", isEnabled_) && hasVersion;
}

bool CAutomationSetting::DeSerialize(const Serialization::IReadDataStream& stream) {
    int version = 0;
    bool isEnabled = isEnabled_;
    const bool hasVersion = stream.ReadInt("version", version);
    const bool result = stream.ReadBool("enabled", isEnabled) && hasVersion;
    Enable(isEnabled);
    return result;
}

void CopyAutomationSettings(IAutomationSettings& target, const IConstAutomationSettings& source) {
    for (int i = 0; i < target.GetCount() && i < source.GetCount(); ++i)
        target.GetAt(i)->Enable(source.GetAt(i)->IsEnabled());
}

} // namespace Korvo::Audio::Plugin
