// Where the plug-in's files are. Beside the library lies its data folder, named after the library's file,
// with what was installed; the settings of the user lie in the user's own folder. No text is ever null;
// whoever opens a file has to expect that it isn't there.
#pragma once

namespace Korvo::Audio::Plugin {

class IAudioPluginDataPath {
public:
    virtual const char* GetModelFile() const = 0;
    virtual const char* GetSharedModelFile() const = 0;
    virtual const char* GetManualFile() const = 0;
    virtual const char* GetGlobalSettingsFile() const = 0;
    virtual const char* GetFactorySkinFile() const = 0;
    virtual const char* GetFactoryPresetsFile() const = 0;
    virtual const char* GetLegalFolder() const = 0;
    virtual ~IAudioPluginDataPath() = default;
};

} // namespace Korvo::Audio::Plugin
