#pragma once

#include "Korvo/Audio/Plugin/IAudioPluginDataPath.h"
#include "Korvo/Core/CCharString.h"

namespace Korvo::Audio::Plugin {

// The paths that belong to the library with this code, found once. Makes the user's folder.
class CAudioPluginDllFilePaths : public virtual IAudioPluginDataPath {
public:
    CAudioPluginDllFilePaths();

    const char* GetDataFolder() const { return dataFolder_; }
    const char* GetModelFile() const override { return modelFile_; }
    const char* GetSharedModelFile() const override { return sharedModelFile_; }
    const char* GetManualFile() const override { return manualFile_; }
    const char* GetGlobalSettingsFile() const override { return globalSettingsFile_; }
    const char* GetFactorySkinFile() const override { return factorySkinFile_; }
    const char* GetFactoryPresetsFile() const override { return factoryPresetsFile_; }
    const char* GetLegalFolder() const override { return legalFolder_; }

private:
    Core::CCharString dataFolder_;
    Core::CCharString modelFile_, sharedModelFile_, manualFile_, legalFolder_, factorySkinFile_,
        factoryPresetsFile_, globalSettingsFile_;
};

// "C:\Plug-Ins\tessel_mono.dpm" has its data in "C:\Plug-Ins\tessel_mono data".
Core::CCharString GetPluginDataFolder();
Core::CCharString GetPluginDataFolder(const char* libraryPath);
Core::CCharString GetPluginSkinsFolder(); // in it

// The folder of this library in the user's application data; makes it when it is missing.
Core::CCharString GetUserDataFolder();
Core::CCharString MakeUserDataFolder(const char* baseFolder, const char* title);

} // namespace Korvo::Audio::Plugin
