// One use of the settings window: copies of the settings, the window that edits them, and what else it looks
// at. The editor has at most one, and deletes it when it loses its window or its plug-in, which ends the use.
#pragma once

#include "Korvo/Audio/Plugin/CConstMIDICCMessageTimerProxy.h"
#include "Korvo/Audio/Plugin/CMIDIController.h"
#include "Korvo/Audio/Plugin/IPluginGUIConnections.h"
#include "Korvo/Audio/Plugin/Settings/CPluginSettingsDialog.h"
#include "Korvo/Containers/VectorViews.h"
#include "Korvo/Core/TValue.h"
#include "Korvo/DataModel/CCaptureText.h"
#include "Korvo/Serialization/CMemDataObject.h"

#include <optional>

namespace Korvo::Audio::Plugin {

class CSettingsSession {
public:
    // The connections have parameters and a MIDI controller.
    CSettingsSession(const IPluginGUIConnections& connections, System::ITimerProvider& timers);

    // Both wait until the window is closed and answer whether it was with Ok. The session may be deleted
    // meanwhile. The selected tab is read from `tab` and, unless the session is gone, stored there.
    bool EditGlobal(HWND owner, const char* title, Serialization::CMemDataObject& tab);
    bool EditPreset(HWND owner, const char* title, Serialization::CMemDataObject& tab);

    CMIDICCSettings midiInput, midiOutput;
    CAutomationSettings automation;
    DataModel::CCaptureText skinFile{""};
    Core::TValue<double> refreshRate;
    Core::TValue<bool> usesGlobalSkin, usesGlobalMIDIInput, usesGlobalMIDIOutput, usesGlobalAutomation;

private:
    bool Run(HWND owner, const char* title, Serialization::CMemDataObject& tab);

    Core::CLifeMark life_;
    const Containers::TConstVectorAdapter<DataModel::Objects::ICaptureParam,
                                          DataModel::Objects::IConstCaptureParam>
        inputParams_;
    const IOutputParams& outputParams_;
    CConstMIDICCMessageTimerProxy lastMessage_;
    std::optional<CPluginSettingsDialog> dialog_;
};

} // namespace Korvo::Audio::Plugin
