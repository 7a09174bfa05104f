#include "Korvo/Audio/Plugin/CAudioPluginDefaultSettings.h"

#include "Korvo/Serialization/TVectorSerializer.h"

#include <nativefile.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace Korvo::Audio::Plugin {

namespace {

constexpr int Version = 3;
constexpr int ControllersCount = 128;
constexpr int ChannelsCount = 16;

// Hands out one controller after the other, on the next channel when a channel's are used up.
class CControllerCounter {
public:
    CControllerCounter(int channel, int number) : channel_(channel), number_(number) {}
    void AssignTo(IMIDICCSetting& setting) {
        setting.SetChannel(channel_);
        setting.SetCCNumber(number_);
        if (++number_ < ControllersCount) return;
        number_ = 0;
        if (++channel_ > ChannelsCount) channel_ = 1;
    }

private:
    int channel_, number_;
};

void ResetSetting(IMIDICCSetting& setting, const DataModel::Objects::IConstParamInfo& info) {
    setting.Enable(false);
    setting.SetMin(info.GetMin());
    setting.SetMax(info.GetMax());
}

template <class TSettings>
bool WriteSettings(Serialization::IWriteDataStream& stream, const char* key, const TSettings& settings,
                   Core::ILock& lock) {
    using TVector = std::remove_reference_t<decltype(settings.GetVector())>;
    Core::CAutoLock guard(lock);
    return Serialization::TVectorSerializer<TVector>::WriteObject(stream, key, settings.GetVector(), "item");
}

template <class TSettings>
bool ReadSettings(const Serialization::IReadDataStream& stream, const char* key, TSettings& settings,
                  Core::ILock& lock) {
    Core::CAutoLock guard(lock);
    Serialization::TVectorDeSerializer reader("item", settings.GetVector());
    return stream.ReadObject(key, reader);
}

} // namespace

CAudioPluginDefaultSettings::CAudioPluginDefaultSettings(const IAudioPluginDataPath& paths,
                                                         const char* dataFolder)
    : paths_(paths), dataFolder_(dataFolder) {}

void CAudioPluginDefaultSettings::InitDefaults(const IConstParamsInfos& inputs,
                                               const IConstParamsInfos& outputs) {
    {
        Core::CAutoLock lock(inputLock_);
        DSP::Assign(inputInfos_, inputs);
        input_.SetCount(inputs.GetCount());
        GetDefaultInputCCSettings(input_);
    }
    {
        Core::CAutoLock lock(outputLock_);
        DSP::Assign(outputInfos_, outputs);
        output_.SetCount(outputs.GetCount());
        GetDefaultOutputCCSettings(output_);
    }
    {
        Core::CAutoLock lock(automationLock_);
        automation_.SetCount(outputs.GetCount());
        GetDefaultAutomationSettings(automation_);
    }
    {
        Core::CAutoLock lock(skinFileLock_);
        skinFile_ = paths_.GetFactorySkinFile();
    }
    refreshRate_ = defaultRefreshRate_;
    stored_ = GetAll();
}

void CAudioPluginDefaultSettings::Load() {
    Serialization::CXmlDataObject file("Root");
    const bool isLoaded = UpdateFrom(file);
    Core::CAutoLock lock(skinFileLock_);
    fileFault_ = isLoaded || _access(paths_.GetGlobalSettingsFile(), 0) != 0 ? "" : file.GetFileFault();
}

void CAudioPluginDefaultSettings::Update() {
    Serialization::CXmlDataObject file("Root");
    UpdateFrom(file);
}

// Loads the file. False when it can't be read.
bool CAudioPluginDefaultSettings::UpdateFrom(Serialization::CXmlDataObject& file) {
    Core::CAutoLock lock(storedLock_);
    if (!file.LoadFile(paths_.GetGlobalSettingsFile())) return false;
    CAudioPluginDefaultSettings found(paths_, dataFolder_);
    found.SetDefaultRefreshRate(defaultRefreshRate_);
    found.InitDefaults(inputInfos_, outputInfos_);
    found.DeSerialize(file);
    SUserSettings all = found.GetAll();
    all.TakeChanges(*stored_, GetAll());
    stored_ = found.GetAll();
    all.WriteTo(*this);
    return true;
}

std::string CAudioPluginDefaultSettings::TakeFileFault() {
    Core::CAutoLock lock(skinFileLock_);
    return std::exchange(fileFault_, "");
}

bool CAudioPluginDefaultSettings::Save() {
    const Core::CCharString path = paths_.GetGlobalSettingsFile();
    if (path.GetLength() == 0) return false;
    Core::CAutoLock lock(storedLock_);
    const NativeFile::Lock others(path);
    if (!others.IsFree()) return false;
    Serialization::CXmlDataObject previous("Root"), own("GlobalSettings");
    int version = 0;
    if (UpdateFrom(previous)) previous.ReadInt("version", version);
    // A newer version of the plug-in finds again what only it knows.
    const bool isNewer = version > Version;
    Serialization::CXmlDataObject& file = isNewer ? previous : own;
    const SUserSettings all = GetAll();
    const bool isComplete = Serialize(file) && (!isNewer || file.WriteInt("version", version));
    if (!file.SaveFile(path)) return false;
    stored_ = all;
    return isComplete;
}

void CAudioPluginDefaultSettings::SetSkinFile(const char* path) {
    {
        Core::CAutoLock lock(skinFileLock_);
        if (skinFile_ == path) return;
        skinFile_ = path;
    }
    skinFileChanged_.Notify();
}

void CAudioPluginDefaultSettings::SetInputCCSettings(const IConstMIDICCSettings& settings) {
    Core::CAutoLock lock(inputLock_);
    CopyMIDICCSettings(input_, settings);
    inputChanged_.Notify();
}

void CAudioPluginDefaultSettings::SetOutputCCSettings(const IConstMIDICCSettings& settings) {
    Core::CAutoLock lock(outputLock_);
    CopyMIDICCSettings(output_, settings);
    outputChanged_.Notify();
}

void CAudioPluginDefaultSettings::SetAutomationSettings(const IConstAutomationSettings& settings) {
    Core::CAutoLock lock(automationLock_);
    CopyAutomationSettings(automation_, settings);
    automationChanged_.Notify();
}

void CAudioPluginDefaultSettings::SetRefreshRate(double rate) {
    if (rate == refreshRate_) return;
    refreshRate_ = rate;
    refreshRateChanged_.Notify();
}

Core::CCharString CAudioPluginDefaultSettings::GetSkinFile() const {
    Core::CAutoLock lock(skinFileLock_);
    return skinFile_;
}

void CAudioPluginDefaultSettings::GetInputCCSettings(IMIDICCSettings& settings) const {
    Core::CAutoLock lock(inputLock_);
    CopyMIDICCSettings(settings, input_);
}

void CAudioPluginDefaultSettings::GetOutputCCSettings(IMIDICCSettings& settings) const {
    Core::CAutoLock lock(outputLock_);
    CopyMIDICCSettings(settings, output_);
}

void CAudioPluginDefaultSettings::GetAutomationSettings(IAutomationSettings& settings) const {
    Core::CAutoLock lock(automationLock_);
    CopyAutomationSettings(settings, automation_);
}

void CAudioPluginDefaultSettings::GetDefaultInputCCSettings(IMIDICCSettings& settings) const {
    const int count = std::min(settings.GetCount(), inputInfos_.GetCount());
    // As long as one controller for each parameter is enough, it is listened to on any channel.
    CControllerCounter controllers(count > ControllersCount ? 1 : 0, 0);
    for (int i = 0; i < count; ++i) {
        ResetSetting(*settings.GetAt(i), *inputInfos_.GetAt(i));
        controllers.AssignTo(*settings.GetAt(i));
    }
}

void CAudioPluginDefaultSettings::GetDefaultOutputCCSettings(IMIDICCSettings& settings) const {
    CControllerCounter controllers(1, 1);
    for (int i = 0; i < settings.GetCount() && i < outputInfos_.GetCount(); ++i) {
        ResetSetting(*settings.GetAt(i), *outputInfos_.GetAt(i));
        controllers.AssignTo(*settings.GetAt(i));
    }
}

void CAudioPluginDefaultSettings::GetDefaultAutomationSettings(IAutomationSettings& settings) const {
    for (int i = 0; i < settings.GetCount() && i < outputInfos_.GetCount(); ++i)
        settings.GetAt(i)->Enable(false);
}

bool CAudioPluginDefaultSettings::Serialize(Serialization::IWriteDataStream& stream) const {
    bool result = stream.WriteInt("version", Version);
    Core::CCharString skinFile = GetSkinFile();
    skinFile.MakeRelativePath(dataFolder_);
    result &= stream.WriteString("skinFile", skinFile);
    result &= WriteSettings(stream, "inputCCSettings", input_, inputLock_);
    result &= WriteSettings(stream, "outputCCSettings", output_, outputLock_);
    result &= WriteSettings(stream, "outputAutomationSettings", automation_, automationLock_);
    result &= stream.WriteDouble("outputRefreshRate", refreshRate_);
    return result;
}

bool CAudioPluginDefaultSettings::DeSerialize(const Serialization::IReadDataStream& stream) {
    int version = 0;
    bool result = stream.ReadInt("version", version);
    result &= ReadSkinFile(stream);
    result &= ReadSettings(stream, "inputCCSettings", input_, inputLock_);
    result &= ReadSettings(stream, "outputCCSettings", output_, outputLock_);
    if (version >= 2) {
        result &= ReadSettings(stream, "outputAutomationSettings", automation_, automationLock_);
    } else {
        Core::CAutoLock lock(automationLock_);
        GetDefaultAutomationSettings(automation_);
    }
    double rate = defaultRefreshRate_;
    if (version >= 3) result &= stream.ReadDouble("outputRefreshRate", rate);
    refreshRate_ = std::isfinite(rate) && rate >= 0 ? rate : defaultRefreshRate_.Get();
    return result;
}

// An empty text would stand for the data folder itself: it counts as missing.
bool CAudioPluginDefaultSettings::ReadSkinFile(const Serialization::IReadDataStream& stream) {
    char* text = nullptr;
    if (!stream.ReadString("skinFile", text)) return false;
    Core::CCharString skinFile;
    skinFile.Attach(text);
    if (skinFile.GetLength() == 0) return false;
    skinFile.MakeAbsolutePath(dataFolder_);
    Core::CAutoLock lock(skinFileLock_);
    skinFile_ = skinFile;
    return true;
}

} // namespace Korvo::Audio::Plugin
