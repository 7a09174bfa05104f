// The presets of the file "factory.presets". Each entry is a whole state of the plug-in; applying it sets
// everything that a state holds.
#pragma once

#include "Korvo/Audio/Plugin/IPreset.h"
#include "Korvo/Containers/IVector.h"
#include "Korvo/Core/CCharString.h"
#include "Korvo/Serialization/IDataStream.h"

#include <vector>

namespace Korvo::Audio::Plugin {

class CAudioPluginXMLPreset : public virtual IPreset {
public:
    CAudioPluginXMLPreset(const Serialization::IReadDataStream& file, Serialization::IDeSerialize& state,
                          int index);

    const char* GetName() override; // "" when the file doesn't hold the state
    void Apply() override;

private:
    const Serialization::IReadDataStream* file_;
    Serialization::IDeSerialize* state_;
    Core::CCharString key_;
    Core::CCharString name_;
};

class CAudioPluginXMLPresets : public virtual Containers::IVector<IPreset> {
public:
    // Both must outlive the list.
    CAudioPluginXMLPresets(const Serialization::IReadDataStream& file, Serialization::IDeSerialize& state);

    int GetCount() const override { return static_cast<int>(presets_.size()); }
    const IPreset* GetAt(int index) const override { return &presets_[static_cast<std::size_t>(index)]; }
    IPreset* GetAt(int index) override { return &presets_[static_cast<std::size_t>(index)]; }

private:
    std::vector<CAudioPluginXMLPreset> presets_;
};

} // namespace Korvo::Audio::Plugin
