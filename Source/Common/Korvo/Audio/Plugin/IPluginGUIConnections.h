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

class IPluginGUIConnections {
public:
    virtual const DataModel::Objects::IConstProductInfo* GetProductInfo() const = 0;
    virtual const DSP::IProcessInfo* GetAudioIO() const = 0;
    virtual IInputParams* GetInputParams() const = 0; // "Bypass", then those of the signal path
    virtual IOutputParams* GetOutputParams() const = 0;
    virtual IOutputCurves* GetOutputCurves() const = 0;
    virtual IOutputStrings* GetOutputStrings() const = 0;
    virtual IOutputSurfaces* GetOutputSurfaces() const = 0;
    virtual IAudioPluginModel* GetModel() const = 0;
    virtual Serialization::ISerializable* GetPluginState() const = 0; // everything that a preset holds
    virtual Serialization::IHistoryManager* GetHistory() const = 0;
    virtual IMIDIController* GetMIDIController() const = 0;
    virtual IAudioPluginDefaultSettings* GetDefaultSettings() const = 0;
    // Whether the preset follows the user's settings for all instances instead of its own.
    virtual Core::TIValue<bool>* GetMIDIInputUseDefault() const = 0;
    virtual Core::TIValue<bool>* GetMIDIOutputUseDefault() const = 0;
    virtual Core::TIValue<bool>* GetAutomationOutputUseDefault() const = 0;
    virtual Containers::IVector<IPreset>* GetPresets() const = 0;
    virtual const IAudioPluginDataPath* GetDataPath() const = 0;
    virtual ~IPluginGUIConnections() = default;
};

} // namespace Korvo::Audio::Plugin
