#include "Korvo/Audio/Plugin/CFactoryPresets.h"

#include "Korvo/Audio/Plugin/CAudioPluginInternalsBase.h"
#include "Korvo/Audio/Plugin/CAudioPluginLegacyPresets.h"
#include "Korvo/Audio/Plugin/CAudioPluginXMLPresets.h"

namespace Korvo::Audio::Plugin {

Containers::IVector<IPreset>& CFactoryPresets::Get() const {
    if (!presets_) {
        if (file_.LoadFile(path_))
            presets_ = std::make_unique<CAudioPluginXMLPresets>(file_, core_);
        else
            presets_ = std::make_unique<CAudioPluginLegacyPresets>(core_);
    }
    return *presets_;
}

} // namespace Korvo::Audio::Plugin
