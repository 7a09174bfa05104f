// The heart of one plug-in instance, whatever the host: owns the signal path and the editor, puts a "Bypass"
// in front of the signal path's parameters, and keeps everything that a project or preset stores.
//
// The host adapter makes it, connects the host's controls once they exist, and then calls it from two
// threads: the audio thread uses the filter, the bypass manager, the MIDI settings and the output data;
// everything else belongs to the user interface. The state may be saved and restored on any thread, one at a
// time.
#pragma once

#include "Korvo/Audio/DSP/CFilterBypassManager.h"
#include "Korvo/Audio/DSP/COutputDataSync.h"
#include "Korvo/Audio/Plugin/CAudioPluginDefaultSettings.h"
#include "Korvo/Audio/Plugin/CAudioPluginModel.h"
#include "Korvo/Audio/Plugin/CFactoryPresets.h"
#include "Korvo/Audio/Plugin/CGUIConnections.h"
#include "Korvo/Audio/Plugin/CSharedFlag.h"
#include "Korvo/Audio/Plugin/CStateGate.h"
#include "Korvo/Audio/Plugin/IPluginGUI.h"
#include "Korvo/Audio/Plugin/TMTCaptureObjectFactory.h"
#include "Korvo/Containers/VectorViews.h"
#include "Korvo/Core/TReaction.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"
#include "Korvo/Serialization/CIncrementalHistoryManager.h"

#include <memory>
#include <vector>

namespace Korvo::Audio::Plugin {

class CAudioPluginInternalsBase : public virtual Serialization::ISerializable {
public:
    // What all instances of a library share.
    class IStaticSettings {
    public:
        virtual void InitDefaults(const IConstParamsInfos& inputs, const IConstParamsInfos& outputs) = 0;
        virtual CAudioPluginDefaultSettings& GetDefaultSettings() = 0;
        virtual const IAudioPluginDataPath& GetDataPath() const = 0;
        virtual ~IStaticSettings() = default;
    };

    // Either of filter and editor may be missing. Without a product description the filter's is used. The
    // rate is how often the editor wants output data, in Hz, unless the user says otherwise.
    CAudioPluginInternalsBase(std::unique_ptr<DSP::IFilter> filter, std::unique_ptr<IPluginGUI> editor,
                              const DataModel::Objects::IConstProductInfo* productInfo,
                              IStaticSettings& staticSettings, double defaultRefreshRate);
    ~CAudioPluginInternalsBase() override;

    // Once, when the host's controls exist: loads the model and tells the editor. The parameters must outlive
    // the connection.
    void ConnectHost(IInputParams& inputs, IOutputParams& outputs);
    void DisconnectHost();

    // While no block is processed.
    void SetSampleRate(double rate, bool& applyDefaults);

    const DataModel::Objects::IConstProductInfo& GetProductInfo() const;
    DSP::IFilter& GetFilter() { return *filter_; }
    IPluginGUI* GetEditor() { return editor_.get(); }
    DSP::CFilterBypassManager& GetBypassManager() { return bypassManager_; }
    const IConstParamsInfos& GetInputParamsInfos() const { return inputInfos_; } // "Bypass" is the first
    const IConstParamsInfos& GetOutputParamsInfos() const { return outputInfos_; }
    CStateGate& GetStateGate() { return stateGate_; } // for the input parameters' values
    CMIDIController& GetMIDIController() { return midiController_; }
    CAudioPluginModel& GetModel() { return model_; }
    const IPluginGUIConnections& GetConnections() const { return connections_; }

    // Output data for the editor, on the audio thread. When it is due: reset the counter, hand it over.
    DSP::IOutputDataSync& GetOutputDataSync();
    void AdvanceOutputDataClock(int samplesCount); // does nothing when the filter counts by itself
    void UpdateOutputData();

    void SetProgramName(const char* name);
    Core::CCharString GetProgramName() const;

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

private:
    using CCurveFactories =
        TConstMTCaptureObjectFactories<const Math::IFunction&, DataModel::Objects::IConstCurveInfo>;
    using CStringFactories =
        TConstMTCaptureObjectFactories<const char*, DataModel::Objects::IConstStringInfo>;
    using CSurfaceFactories =
        TConstMTCaptureObjectFactories<const Math::IBinaryFunction&, DataModel::Objects::IConstSurfaceInfo>;

    // The user's settings for all instances have changed; on the thread that changed them.
    void OnMIDIInputSettingsChanged();
    void OnMIDIOutputSettingsChanged();
    void OnAutomationSettingsChanged();
    void OnRefreshRateChanged();

    std::unique_ptr<DSP::IFilter> filter_;
    std::unique_ptr<IPluginGUI> editor_;
    DSP::CFilterBypassManager bypassManager_;
    DSP::CParamsInfos bypassInfo_;
    Containers::TConstVectorMux<DataModel::Objects::IConstParamInfo> inputInfos_;
    const IConstParamsInfos& outputInfos_;
    CStateGate stateGate_;
    CGUIConnections connections_;
    CAudioPluginModel model_;
    std::unique_ptr<DataModel::Objects::CProductInfo> productInfo_;
    CMIDIController midiController_;
    CSharedFlag midiInputUseDefault_{true}, midiOutputUseDefault_{true}, automationOutputUseDefault_{true};
    mutable System::CCriticalSection programNameLock_;
    Core::CCharString programName_{"User"};
    Serialization::CIncrementalHistoryManager history_{this};
    IStaticSettings& staticSettings_;
    System::CCriticalSection outputLock_; // guards what the next three hold
    CCurveFactories outputCurves_;
    CStringFactories outputStrings_;
    CSurfaceFactories outputSurfaces_;
    std::vector<char> changedStrings_; // in the hand-over under way
    DSP::COutputDataSync outputDataSync_;
    CFactoryPresets presets_;

    // The last to come and the first to go: they reach most of the above from any thread.
    Core::TReaction<CAudioPluginInternalsBase> followMIDIInput_, followMIDIOutput_, followAutomation_,
        followRefreshRate_;
};

} // namespace Korvo::Audio::Plugin
