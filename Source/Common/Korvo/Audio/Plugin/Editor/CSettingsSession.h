// One use of the settings window: copies of the settings, the window that edits them, and what else it looks
// at. The editor has at most one, and deletes it when it loses its window or its plug-in, which ends the use.
#pragma once

#include "Korvo/Audio/Plugin/CConstMIDICCMessageTimerProxy.h"
#include "Korvo/Audio/Plugin/IPluginGUIConnections.h"
#include "Korvo/Audio/Plugin/Settings/CPluginSettingsDialog.h"
#include "Korvo/Audio/Plugin/SUserSettings.h"
#include "Korvo/Containers/VectorViews.h"
#include "Korvo/Core/TValue.h"
#include "Korvo/DataModel/CCaptureText.h"
#include "Korvo/Serialization/CMemDataObject.h"

#include <optional>
#include <string>

namespace Korvo::Audio::Plugin {

class IAudioPluginDefaultSettings;

class CSettingsSession {
public:
    struct SWindow {
        HWND owner;
        std::string title;
        Serialization::CMemDataObject& tab; // the selected one, which is stored here when the window closes
        const Core::INotify& closed;        // is told at once
    };

    // The connections have parameters and a MIDI controller.
    CSettingsSession(const IPluginGUIConnections& connections, System::ITimerProvider& timers);

    // Makes it a session of the global settings. Only what the person changes is written back: another
    // instance may have changed the rest meanwhile.
    void ReadGlobal(const IAudioPluginDefaultSettings& global);
    void WriteGlobal(IAudioPluginDefaultSettings& global) const;
    bool IsGlobal() const { return global_.has_value(); }

    // People read and type its path as on the disk, "/home/me/Halo.xml", or as one in the plug-in's data
    // folder; another machine's, "C:\Skins\Halo.xml", stays as it is. The whole Windows path comes back.
    void SetSkinFile(const char* path);
    Core::CCharString GetSkinFile() const;

    // Waits until the window is closed, and perhaps longer, for that of another instance. Answers whether the
    // session is still there.
    bool Run(const SWindow& window);
    bool IsOpen() const { return dialog_ && dialog_->IsCreated(); }
    bool IsAccepted() const { return dialog_ && dialog_->IsAccepted(); } // it was closed with Ok

    SUserSettings::SLists lists;
    DataModel::CCaptureText skinFile{""}; // as people read it
    Core::TValue<double> refreshRate;
    Core::TValue<bool> usesGlobalSkin, usesGlobalMIDIInput, usesGlobalMIDIOutput, usesGlobalAutomation;

private:
    void StoreTab();

    Core::CLifeMark life_;
    const Containers::TConstVectorAdapter<DataModel::Objects::ICaptureParam,
                                          DataModel::Objects::IConstCaptureParam>
        inputParams_;
    const IOutputParams& outputParams_;
    CConstMIDICCMessageTimerProxy lastMessage_;
    std::optional<SUserSettings> global_; // as they were when the window was opened

    Serialization::CMemDataObject* tab_ = nullptr;
    Core::TCommand<CSettingsSession> storeTab_{this, &CSettingsSession::StoreTab};
    std::optional<CPluginSettingsDialog> dialog_;
};

} // namespace Korvo::Audio::Plugin
