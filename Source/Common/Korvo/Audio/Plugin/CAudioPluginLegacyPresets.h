// The programs that the signal path itself offers, for a plug-in without a presets file.
#pragma once

#include "Korvo/Audio/Plugin/IPreset.h"
#include "Korvo/Containers/IVector.h"

#include <vector>

namespace Korvo::Audio::Plugin {

class CAudioPluginInternalsBase;

class CAudioPluginLegacyPreset : public virtual IPreset {
public:
    CAudioPluginLegacyPreset(CAudioPluginInternalsBase& core, int index) : core_(&core), index_(index) {}

    // A program that is gone has no name and does nothing.
    const char* GetName() override;
    void Apply() override;

private:
    CAudioPluginInternalsBase* core_;
    int index_;
};

class CAudioPluginLegacyPresets : public virtual Containers::IVector<IPreset> {
public:
    explicit CAudioPluginLegacyPresets(CAudioPluginInternalsBase& core);

    int GetCount() const override { return static_cast<int>(presets_.size()); }
    const IPreset* GetAt(int index) const override { return &presets_[static_cast<std::size_t>(index)]; }
    IPreset* GetAt(int index) override { return &presets_[static_cast<std::size_t>(index)]; }

private:
    std::vector<CAudioPluginLegacyPreset> presets_;
};

} // namespace Korvo::Audio::Plugin
