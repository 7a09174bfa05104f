#include "Korvo/Audio/Plugin/CAudioPluginDllFilePaths.h"

#include "Korvo/Core/CModuleInfo.h"

#include <shlobj.h>

#include <initializer_list>

namespace Korvo::Audio::Plugin {

namespace {

Core::CCharString JoinPath(const char* folder, std::initializer_list<const char*> components) {
    Core::CCharString path(folder);
    for (const char* component : components)
        path.AppendPathComponent(component);
    return path;
}

Core::CCharString GetLibraryTitle(const char* libraryPath) {
    Core::CCharString title;
    title.Attach(Core::CCharString(libraryPath).GetFileTitle());
    return title;
}

} // namespace

CAudioPluginDllFilePaths::CAudioPluginDllFilePaths() : dataFolder_(GetPluginDataFolder()) {
    const Core::CCharString user = GetUserDataFolder();
    modelFile_ = JoinPath(dataFolder_, {"Model", "model.model"});
    sharedModelFile_ = JoinPath(dataFolder_, {"Model", "shared.model"});
    manualFile_ = JoinPath(dataFolder_, {"manual.pdf"});
    legalFolder_ = JoinPath(dataFolder_, {"Legal"});
    factorySkinFile_ = JoinPath(GetPluginSkinsFolder(), {"default.xml"});
    factoryPresetsFile_ = JoinPath(dataFolder_, {"Presets", "factory.presets"});
    globalSettingsFile_ = JoinPath(user, {"global.pref"});
}

Core::CCharString GetPluginDataFolder() {
    return GetPluginDataFolder(Core::CModuleInfo::GetCurrentModule().GetPath());
}

Core::CCharString GetPluginDataFolder(const char* libraryPath) {
    Core::CCharString folder;
    folder.Attach(Core::CCharString(libraryPath).GetDirectory());
    folder.AppendPathComponent(GetLibraryTitle(libraryPath));
    folder.Append(" data", true);
    return folder;
}

Core::CCharString GetPluginSkinsFolder() { return JoinPath(GetPluginDataFolder(), {"Skins"}); }

Core::CCharString GetUserDataFolder() {
    char base[MAX_PATH] = "";
    SHGetFolderPathA(nullptr, CSIDL_APPDATA | CSIDL_FLAG_CREATE, nullptr, SHGFP_TYPE_CURRENT, base);
    return MakeUserDataFolder(base, GetLibraryTitle(Core::CModuleInfo::GetCurrentModule().GetPath()));
}

Core::CCharString MakeUserDataFolder(const char* baseFolder, const char* title) {
    const Core::CCharString folder = JoinPath(baseFolder, {"Wendrel Audio", title});
    SHCreateDirectoryExA(nullptr, folder, nullptr); // with its parents
    return folder;
}

} // namespace Korvo::Audio::Plugin
