// The settings that the file "global.pref" holds; one object for each loaded library.
#pragma once

#include "Korvo/Audio/DSP/Descriptions.h"
#include "Korvo/Audio/Plugin/IAudioPluginDataPath.h"
#include "Korvo/Audio/Plugin/IAudioPluginDefaultSettings.h"
#include "Korvo/Audio/Plugin/SUserSettings.h"
#include "Korvo/Serialization/CXmlDataObject.h"

#include <optional>

namespace Korvo::Audio::Plugin {

using IConstParamsInfos = Containers::IConstVector<DataModel::Objects::IConstParamInfo>;

class CAudioPluginDefaultSettings : public virtual IAudioPluginDefaultSettings,
                                    public virtual Serialization::ISerializable {
public:
    static const char* ClassId() { return "{E3E4C470-BBE8-4383-BC84-49C4C2313F9E}"; }

    // Skin files inside the data folder are stored relative to it. The paths aren't owned.
    CAudioPluginDefaultSettings(const IAudioPluginDataPath& paths, const char* dataFolder);

    // Makes one setting for each parameter. Before everything else, and once.
    void InitDefaults(const IConstParamsInfos& inputs, const IConstParamsInfos& outputs);
    void SetDefaultRefreshRate(double rate) { defaultRefreshRate_ = rate; }

    void Load() override;
    void Update() override;
    bool Save() override;
    std::string TakeFileFault() override;

    void SetSkinFile(const char* path) override;
    void SetInputCCSettings(const IConstMIDICCSettings& settings) override;
    void SetOutputCCSettings(const IConstMIDICCSettings& settings) override;
    void SetAutomationSettings(const IConstAutomationSettings& settings) override;
    void SetRefreshRate(double rate) override;

    Core::CCharString GetSkinFile() const override;
    void GetInputCCSettings(IMIDICCSettings& settings) const override;
    void GetOutputCCSettings(IMIDICCSettings& settings) const override;
    void GetAutomationSettings(IAutomationSettings& settings) const override;
    double GetRefreshRate() const override { return refreshRate_; }

    Core::CCharString GetFactorySkinFile() const override { return paths_.GetFactorySkinFile(); }
    void GetDefaultInputCCSettings(IMIDICCSettings& settings) const override;
    void GetDefaultOutputCCSettings(IMIDICCSettings& settings) const override;
    void GetDefaultAutomationSettings(IAutomationSettings& settings) const override;
    double GetDefaultRefreshRate() const override { return defaultRefreshRate_; }

    Core::IEventProvider& GetInputCCSettingsChangedEvents() override { return inputChanged_; }
    Core::IEventProvider& GetOutputCCSettingsChangedEvents() override { return outputChanged_; }
    Core::IEventProvider& GetAutomationSettingsChangedEvents() override { return automationChanged_; }
    Core::IEventProvider& GetSkinFileChangedEvents() override { return skinFileChanged_; }
    Core::IEventProvider& GetRefreshRateChangedEvents() override { return refreshRateChanged_; }

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    SUserSettings GetAll() const { return {*this, inputInfos_.GetCount(), outputInfos_.GetCount()}; }
    bool UpdateFrom(Serialization::CXmlDataObject& file);
    bool ReadSkinFile(const Serialization::IReadDataStream& stream);

    const IAudioPluginDataPath& paths_;
    const Core::CCharString dataFolder_;
    DSP::CParamsInfos inputInfos_, outputInfos_;

    // Each lock guards the member below it.
    mutable System::CCriticalSection inputLock_;
    CMIDICCSettings input_;
    mutable System::CCriticalSection outputLock_;
    CMIDICCSettings output_;
    mutable System::CCriticalSection automationLock_;
    CAutomationSettings automation_;
    mutable System::CCriticalSection skinFileLock_;
    Core::CCharString skinFile_;
    std::string fileFault_; // under the same lock

    System::CCriticalSection storedLock_; // held while the file is read or written
    std::optional<SUserSettings> stored_; // what the file held then

    System::TSharedNumber<double> refreshRate_ = 50.0;
    System::TSharedNumber<double> defaultRefreshRate_ = 50.0;

    System::CMTEventProvider inputChanged_, outputChanged_, automationChanged_, skinFileChanged_,
        refreshRateChanged_;
};

} // namespace Korvo::Audio::Plugin
