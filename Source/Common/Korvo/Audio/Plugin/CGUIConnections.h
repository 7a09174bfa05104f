#pragma once

#include "Korvo/Audio/Plugin/IPluginGUIConnections.h"

namespace Korvo::Audio::Plugin {

struct SGUIConnections {
    const DataModel::Objects::IConstProductInfo* productInfo = nullptr;
    const DSP::IProcessInfo* audioIO = nullptr;
    IInputParams* inputParams = nullptr;
    IOutputParams* outputParams = nullptr;
    IOutputCurves* outputCurves = nullptr;
    IOutputStrings* outputStrings = nullptr;
    IOutputSurfaces* outputSurfaces = nullptr;
    IAudioPluginModel* model = nullptr;
    Serialization::ISerializable* pluginState = nullptr;
    Serialization::IHistoryManager* history = nullptr;
    IMIDIController* midiController = nullptr;
    IAudioPluginDefaultSettings* defaultSettings = nullptr;
    Core::TIValue<bool>* midiInputUseDefault = nullptr;
    Core::TIValue<bool>* midiOutputUseDefault = nullptr;
    Core::TIValue<bool>* automationOutputUseDefault = nullptr;
    Containers::IVector<IPreset>* presets = nullptr;
    const IAudioPluginDataPath* dataPath = nullptr;
};

class CGUIConnections : public virtual IPluginGUIConnections {
public:
    CGUIConnections() = default;
    explicit CGUIConnections(const SGUIConnections& pointers) : p_(pointers) {}

    const DataModel::Objects::IConstProductInfo* GetProductInfo() const override { return p_.productInfo; }
    const DSP::IProcessInfo* GetAudioIO() const override { return p_.audioIO; }
    IInputParams* GetInputParams() const override { return p_.inputParams; }
    IOutputParams* GetOutputParams() const override { return p_.outputParams; }
    IOutputCurves* GetOutputCurves() const override { return p_.outputCurves; }
    IOutputStrings* GetOutputStrings() const override { return p_.outputStrings; }
    IOutputSurfaces* GetOutputSurfaces() const override { return p_.outputSurfaces; }
    IAudioPluginModel* GetModel() const override { return p_.model; }
    Serialization::ISerializable* GetPluginState() const override { return p_.pluginState; }
    Serialization::IHistoryManager* GetHistory() const override { return p_.history; }
    IMIDIController* GetMIDIController() const override { return p_.midiController; }
    IAudioPluginDefaultSettings* GetDefaultSettings() const override { return p_.defaultSettings; }
    Core::TIValue<bool>* GetMIDIInputUseDefault() const override { return p_.midiInputUseDefault; }
    Core::TIValue<bool>* GetMIDIOutputUseDefault() const override { return p_.midiOutputUseDefault; }
    Core::TIValue<bool>* GetAutomationOutputUseDefault() const override {
        return p_.automationOutputUseDefault;
    }
    Containers::IVector<IPreset>* GetPresets() const override { return p_.presets; }
    const IAudioPluginDataPath* GetDataPath() const override { return p_.dataPath; }

private:
    SGUIConnections p_;
};

// Makes the target a copy of the source's pointers; null clears them.
void GetPluginGUIConnections(const IPluginGUIConnections* source, CGUIConnections& target);

} // namespace Korvo::Audio::Plugin
