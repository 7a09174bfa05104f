// What all instances of a library share: where its files are, and the user's settings. Made when the first
// instance asks for it; goes when the library is unloaded.
#pragma once

#include "Korvo/Audio/Plugin/CAudioPluginInternalsBase.h"

#include <mutex>

namespace Korvo::Audio::Plugin {

// TPaths finds the files when it is made, and says where the data folder is.
template <class TPaths>
class TAudioPluginConfig : public virtual CAudioPluginInternalsBase::IStaticSettings {
public:
    static TAudioPluginConfig& GetInstance() {
        static TAudioPluginConfig config;
        return config;
    }

    void InitDefaults(const IConstParamsInfos& inputs, const IConstParamsInfos& outputs) override {
        std::call_once(initialised_, [&] {
            settings_.InitDefaults(inputs, outputs);
            settings_.Load();
        });
    }
    CAudioPluginDefaultSettings& GetDefaultSettings() override { return settings_; }
    const IAudioPluginDataPath& GetDataPath() const override { return paths_; }

private:
    std::once_flag initialised_;
    TPaths paths_;
    CAudioPluginDefaultSettings settings_{paths_, paths_.GetDataFolder()};
};

} // namespace Korvo::Audio::Plugin
