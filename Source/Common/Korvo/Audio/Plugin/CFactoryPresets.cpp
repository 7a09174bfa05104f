#include "Korvo/Audio/Plugin/CFactoryPresets.h"

#include "Korvo/Audio/Plugin/CAudioPluginInternalsBase.h"
#include "Korvo/Audio/Plugin/CAudioPluginLegacyPresets.h"
#include "Korvo/Audio/Plugin/CAudioPluginXMLPresets.h"

#include <nativefile.h>

namespace Korvo::Audio::Plugin {

namespace {

// In the place of presets that can't be read: one entry, which says why.
class CFaultyPresets : public virtual Containers::IVector<IPreset> {
public:
    explicit CFaultyPresets(const std::string& fault) : entry_(fault.c_str()) {}
    int GetCount() const override { return 1; }
    const IPreset* GetAt(int) const override { return &entry_; }
    IPreset* GetAt(int) override { return &entry_; }

private:
    class CEntry : public virtual IPreset {
    public:
        explicit CEntry(const char* text) : text_(text) {}
        const char* GetName() override { return text_; }
        void Apply() override {}

    private:
        Core::CCharString text_;
    };
    CEntry entry_;
};

} // namespace

Containers::IVector<IPreset>& CFactoryPresets::Get() const {
    if (!presets_) {
        const bool isLoaded = file_.LoadFile(path_);
        if (isLoaded && file_.Exists("PresetCount"))
            presets_ = std::make_unique<CAudioPluginXMLPresets>(file_, core_);
        else if (_access(path_, 0) == 0)
            presets_ = std::make_unique<CFaultyPresets>(
                "factory.presets: " + (isLoaded ? "PresetCount is missing." : file_.GetFileFault()));
        else
            presets_ = std::make_unique<CAudioPluginLegacyPresets>(core_);
    }
    return *presets_;
}

} // namespace Korvo::Audio::Plugin
