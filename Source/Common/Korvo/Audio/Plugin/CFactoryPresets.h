// The factory presets: those of the file "factory.presets" or, without it, the programs of the signal path.
// The file is read when somebody first looks, for most instances never show their presets and reading them
// took a fifth of the time that a new instance needs. On the thread of the user interface.
#pragma once

#include "Korvo/Audio/Plugin/IPreset.h"
#include "Korvo/Containers/IVector.h"
#include "Korvo/Serialization/CXmlDataObject.h"

#include <memory>

namespace Korvo::Audio::Plugin {

class CAudioPluginInternalsBase;

class CFactoryPresets : public virtual Containers::IVector<IPreset> {
public:
    // Both must outlive the list.
    CFactoryPresets(CAudioPluginInternalsBase& core, const char* file) : core_(core), path_(file) {}

    int GetCount() const override { return Get().GetCount(); }
    const IPreset* GetAt(int index) const override { return Get().GetAt(index); }
    IPreset* GetAt(int index) override { return Get().GetAt(index); }

private:
    Containers::IVector<IPreset>& Get() const;

    CAudioPluginInternalsBase& core_;
    const char* path_;
    mutable Serialization::CXmlDataObject file_{"Presets"};
    mutable std::unique_ptr<Containers::IVector<IPreset>> presets_; // null until somebody looks
};

} // namespace Korvo::Audio::Plugin
