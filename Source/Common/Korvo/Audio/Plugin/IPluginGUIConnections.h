// Everything that the editor and the plug-in's model may touch. Each pointer may be null; the objects live
// until the plug-in takes the connections back.
#pragma once

#include "Korvo/Audio/DSP/IProcessInfo.h"
#include "Korvo/Audio/Plugin/IAudioPluginDataPath.h"
#include "Korvo/Audio/Plugin/IAudioPluginDefaultSettings.h"
#include "Korvo/Audio/Plugin/IAudioPluginModel.h"
#include "Korvo/Audio/Plugin/IMIDIController.h"
#include "Korvo/Audio/Plugin/IPreset.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Proxies/ICaptureObjectFactory.h"
#include "Korvo/Serialization/IHistoryManager.h"
#include "Korvo/Serialization/ISerializable.h"

namespace Korvo::Audio::Plugin {

using IInputParams = Containers::IVector<DataModel::Objects::ICaptureParam>;
using IOutputParams = Containers::IVector<DataModel::Objects::IConstCaptureParam>;

template <class T, class TInfo>
using TIOutputs = Containers::IVector<DataModel::TIConstCaptureObjectFactory<T, TInfo>>;
using IOutputCurves = TIOutputs<const Math::IFunction&, DataModel::Objects::IConstCurveInfo>;
using IOutputStrings = TIOutputs<const char*, DataModel::Objects::IConstStringInfo>;
using IOutputSurfaces = TIOutputs<const Math::IBinaryFunction&, DataModel::Objects::IConstSurfaceInfo>;

struct SGUIConnections {
    const DataModel::Objects::IConstProductInfo* productInfo = nullptr;
    const DSP::IProcessInfo* audioIO = nullptr;
    IInputParams* inputParams = nullptr; // "Bypass", then those of the signal path
    IOutputParams* outputParams = nullptr;
    IOutputCurves* outputCurves = nullptr;
    IOutputStrings* outputStrings = nullptr;
    IOutputSurfaces* outputSurfaces = nullptr;
    IAudioPluginModel* model = nullptr;
    Serialization::ISerializable* pluginState = nullptr; // everything that a preset holds
    Serialization::IHistoryManager* history = nullptr;
    IMIDIController* midiController = nullptr;
    IAudioPluginDefaultSettings* defaultSettings = nullptr;
    // Whether the preset follows the user's settings for all instances instead of its own.
    Core::TIValue<bool>* midiInputUseDefault = nullptr;
    Core::TIValue<bool>* midiOutputUseDefault = nullptr;
    Core::TIValue<bool>* automationOutputUseDefault = nullptr;
    Containers::IVector<IPreset>* presets = nullptr;
    const IAudioPluginDataPath* dataPath = nullptr;
};

class IPluginGUIConnections {
public:
    virtual const DataModel::Objects::IConstProductInfo* GetProductInfo() const {
        return pointers_.productInfo;
    }
    virtual const DSP::IProcessInfo* GetAudioIO() const { return pointers_.audioIO; }
    virtual IInputParams* GetInputParams() const { return pointers_.inputParams; }
    virtual IOutputParams* GetOutputParams() const { return pointers_.outputParams; }
    virtual IOutputCurves* GetOutputCurves() const { return pointers_.outputCurves; }
    virtual IOutputStrings* GetOutputStrings() const { return pointers_.outputStrings; }
    virtual IOutputSurfaces* GetOutputSurfaces() const { return pointers_.outputSurfaces; }
    virtual IAudioPluginModel* GetModel() const { return pointers_.model; }
    virtual Serialization::ISerializable* GetPluginState() const { return pointers_.pluginState; }
    virtual Serialization::IHistoryManager* GetHistory() const { return pointers_.history; }
    virtual IMIDIController* GetMIDIController() const { return pointers_.midiController; }
    virtual IAudioPluginDefaultSettings* GetDefaultSettings() const { return pointers_.defaultSettings; }
    virtual Core::TIValue<bool>* GetMIDIInputUseDefault() const { return pointers_.midiInputUseDefault; }
    virtual Core::TIValue<bool>* GetMIDIOutputUseDefault() const { return pointers_.midiOutputUseDefault; }
    virtual Core::TIValue<bool>* GetAutomationOutputUseDefault() const {
        return pointers_.automationOutputUseDefault;
    }
    virtual Containers::IVector<IPreset>* GetPresets() const { return pointers_.presets; }
    virtual const IAudioPluginDataPath* GetDataPath() const { return pointers_.dataPath; }
    virtual ~IPluginGUIConnections() = default;

    const SGUIConnections& GetPointers() const { return pointers_; }

protected:
    SGUIConnections pointers_;
};

} // namespace Korvo::Audio::Plugin
