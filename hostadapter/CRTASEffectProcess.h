// One plug-in instance in the host: binds the plug-in's core to the host's controls, audio blocks, MIDI,
// saved states and editor window.
//
// The host calls RenderAudio on its audio thread and everything else on its user-interface thread, but never
// the sample rate, initialisation or destruction while a block is rendered.
#pragma once

#include "hostadapter/CRTASParamAdapter.h"
#include "hostadapter/CRTASPluginViewHelper.h"
#include "Korvo/Audio/DSP/CAudioStream.h"
#include "Korvo/Audio/Plugin/CAudioPluginInternals.h"

#include <map>
#include <thread>

namespace KorvoExt::RTASPlugin {

class CRTASEffectProcess : public CEffectProcessMIDI, public CEffectProcessRTAS {
public:
    CRTASEffectProcess(std::unique_ptr<Korvo::Audio::DSP::IFilter> filter,
                       std::unique_ptr<Korvo::Audio::Plugin::IPluginGUI> editor,
                       const Korvo::DataModel::Objects::IConstProductInfo& productInfo, double refreshRate);
    ~CRTASEffectProcess() override;

    HostError Initialize() override;
    HostError CreateControls() override;
    HostError SetSampleRate(double rate) override;
    HostError GetLatency(int32_t* samples) override;
    HostError OnControlValueChanged(int index, int32_t value) override;
    void RenderAudio(float** inputs, float** outputs, int32_t samples) override;

    HostError GetChunkSize(int32_t id, int32_t* size) override;
    HostError GetChunk(int32_t id, SPlugInChunk* chunk) override;
    HostError SetChunk(int32_t id, const SPlugInChunk* chunk) override;
    HostError CompareChunk(const SPlugInChunk* chunk, bool* isEqual) override;

    CPlugInView* CreateView() override;
    void GetViewRect(SHostRect* rect) override;
    void SetViewPort(void* port) override;

private:
    void ConnectAdapters();
    bool SerializeState(Korvo::Core::CCharString& text) const;

    // The filter gets longer blocks in pieces: what moves takes no longer in them, and they need no more
    // memory.
    static constexpr int LongestPiece = 512;

    // The steps of a block.
    void ProcessMIDIInput();
    void ApplyControlChange(int channel, int controller, int value);
    void ReadControls();
    bool UpdateBypass(int samples);
    bool UpdateValues();
    void ProcessPiece(float** inputs, float** outputs, int first, int samples, bool isSilent);
    void SetStreams(float** inputs, float** outputs, int first, int samples);
    void CopyInputsToOutputs(float** outputs, float** inputs, int samples) const;
    void ProcessOutputData();
    void SendOutputControls();
    void SendControlChange(int output, float value);

    Korvo::Audio::Plugin::CAudioPluginInternals core_;
    CRTASParamsAdapter inputAdapters_; // "Bypass" is the first
    CConstRTASParamsAdapter outputAdapters_;

    // For the audio thread, made once.
    std::unique_ptr<Korvo::Audio::DSP::CAudioStream[]> inputStreams_, outputStreams_;
    std::vector<float> inputValues_; // the inputs as they were together, "Bypass" first
    std::vector<float> readControls_;
    Korvo::Audio::DSP::CDynamicParamsVariations values_; // of the last block, in a single step
    std::atomic<bool> deliversValues_{true};             // the next block tells the filter all values
    bool wantsBypass_ = false;                           // in the last block
    int followingSamples_ = 0; // that the filter may still need for values that came under the bypass
    float zero_ = 0;           // read by inputs that the host doesn't supply
    float dummy_ = 0;          // written by outputs that it doesn't take
    char midiEvents_[CEffectMIDIOtherBufferedNode::BUFFER_SIZE];
    Korvo::Audio::Plugin::CMIDICCMessage received_; // kept, as making one allocates
    std::unique_ptr<CEffectMIDIOtherBufferedNode> midiInput_;
    std::unique_ptr<CEffectMIDIRTASBufferedOutputNode> midiOutput_;
    bool isMidiReady_ = false;

    // What a thread of the host measured last. Its buffer has room for no more.
    struct SMeasuredState {
        Korvo::Core::CCharString text; // until it is handed out
        int32_t size = 0;              // with the host's header
    };
    SMeasuredState& GetMeasuredState(); // of the calling thread
    Korvo::System::CCriticalSection measuredStatesLock_;
    std::map<std::thread::id, SMeasuredState> measuredStates_;
    std::unique_ptr<CRTASPluginViewHelper> viewHelper_; // only with an editor
};

} // namespace KorvoExt::RTASPlugin
