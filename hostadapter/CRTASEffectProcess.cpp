#include "hostadapter/CRTASEffectProcess.h"

#include "hostadapter/CRTASPluginControl.h"

namespace KorvoExt::RTASPlugin {

using namespace Korvo::Audio;

CRTASEffectProcess::CRTASEffectProcess(std::unique_ptr<DSP::IFilter> filter,
                                       std::unique_ptr<Plugin::IPluginGUI> editor,
                                       const Korvo::DataModel::Objects::IConstProductInfo& productInfo,
                                       double refreshRate)
    : core_(std::move(filter), std::move(editor), &productInfo, refreshRate),
      values_(1, core_.GetFilter().GetInputParamsInfos().GetCount()) {
    RecordChunk(MakeHostId("wndr"), "Wendrel Audio Plugin State");
    const DSP::IProcessInfo& ports = core_.GetFilter().GetProcessInfo();
    inputStreams_ = std::make_unique<DSP::CAudioStream[]>(ports.GetInputsInfos().GetCount());
    outputStreams_ = std::make_unique<DSP::CAudioStream[]>(ports.GetOutputsInfos().GetCount());
    ConnectAdapters();
    if (core_.GetEditor()) viewHelper_ = std::make_unique<CRTASPluginViewHelper>(*core_.GetEditor(), *this);
}

CRTASEffectProcess::~CRTASEffectProcess() {
    // A MIDI service that is still at work keeps its nodes.
    if (isMidiReady_ && !ShutDownMIDI()) {
        static_cast<void>(midiInput_.release());
        static_cast<void>(midiOutput_.release());
    }
    core_.DisconnectHost();
}

// Control 1 is "Bypass", the first input; the outputs follow the inputs. Meters show nothing before the first
// sound.
void CRTASEffectProcess::ConnectAdapters() {
    int control = 0;
    const auto& inputs = core_.GetInputParamsInfos();
    for (int i = 0; i < inputs.GetCount(); ++i) {
        inputValues_.push_back(inputs.GetAt(i)->GetDefault());
        inputAdapters_.Add(
            std::make_unique<CRTASParamAdapter>(*this, ++control, *inputs.GetAt(i), inputValues_.back()));
    }
    readControls_ = inputValues_;
    const auto& outputs = core_.GetOutputParamsInfos();
    for (int i = 0; i < outputs.GetCount(); ++i)
        outputAdapters_.Add(std::make_unique<CRTASParamAdapter>(*this, ++control, *outputs.GetAt(i),
                                                                outputs.GetAt(i)->GetMin()));
    core_.ConnectHost(inputAdapters_, outputAdapters_);
}

HostError CRTASEffectProcess::Initialize() {
    const HostError error = CEffectProcess::Initialize();
    if (error != HOST_OK) return error;
    for (int i = 0; i < inputAdapters_.GetCount(); ++i)
        inputAdapters_.GetAt(i)->SetValue(inputAdapters_.GetAt(i)->GetInfo().GetDefault());
    bool applyDefaults = true;
    core_.SetSampleRate(GetSampleRate(), applyDefaults);
    core_.GetBypassManager().Reserve(LongestPiece, core_.GetFilter());
    for (int i = 0; i < values_.GetStep(0).GetCount(); ++i)
        values_.GetStep(0).SetValue(i, inputAdapters_.GetAt(i + 1)->GetValue());
    deliversValues_ = true;
    return HOST_OK;
}

HostError CRTASEffectProcess::CreateControls() {
    AddControl(std::make_unique<CPluginControl_OnOff>(MakeHostId("bypa"), "Bypass\nByp", false, true, nullptr,
                                                      nullptr));
    SetMasterBypass(1);
    int control = 1;
    const auto& inputs = core_.GetInputParamsInfos();
    for (int i = 1; i < inputs.GetCount(); ++i)
        AddControl(std::make_unique<CRTASPluginControl>(*inputs.GetAt(i), ++control, false));
    const auto& outputs = core_.GetOutputParamsInfos();
    for (int i = 0; i < outputs.GetCount(); ++i)
        AddControl(std::make_unique<CRTASPluginControl>(*outputs.GetAt(i), ++control, true));

    const HostError error = SetUpMIDI();
    if (error != HOST_OK) return error;
    isMidiReady_ = true;
    Korvo::Core::CCharString name(core_.GetProductInfo().GetName());
    midiInput_ = std::make_unique<CEffectMIDIOtherBufferedNode>(*this, name, midiEvents_);
    if (midiInput_->Register() != HOST_OK) midiInput_.reset();
    if (outputAdapters_.GetCount() == 0) return HOST_OK;
    name.Append(" Out", false);
    midiOutput_ = std::make_unique<CEffectMIDIRTASBufferedOutputNode>(
        *this, name, CEffectMIDIOtherBufferedNode::BUFFER_SIZE);
    if (midiOutput_->Register() != HOST_OK) midiOutput_.reset();
    return HOST_OK;
}

HostError CRTASEffectProcess::SetSampleRate(double rate) {
    const double previous = GetSampleRate();
    const HostError error = CEffectProcess::SetSampleRate(rate);
    if (error != HOST_OK || rate == previous) return error;
    bool applyDefaults = false;
    core_.SetSampleRate(rate, applyDefaults);
    // The filter computes frequencies and times from its parameters' values: it has to hear them again.
    deliversValues_ = true;
    return HOST_OK;
}

HostError CRTASEffectProcess::GetLatency(int32_t* samples) {
    *samples = core_.GetFilter().GetLatency();
    return HOST_OK;
}

HostError CRTASEffectProcess::OnControlValueChanged(int index, int32_t value) {
    const int inputs = inputAdapters_.GetCount();
    if (index >= 1 && index <= inputs)
        inputAdapters_.GetAt(index - 1)->SetFromHost(value);
    else if (index > inputs && index <= inputs + outputAdapters_.GetCount())
        outputAdapters_.GetAt(index - inputs - 1)->SetFromHost(value);
    return CEffectProcess::OnControlValueChanged(index, value);
}

CPlugInView* CRTASEffectProcess::CreateView() { return new CRTASPluginView; }

void CRTASEffectProcess::GetViewRect(SHostRect* rect) {
    if (viewHelper_ && rect)
        viewHelper_->GetViewRect(*rect);
    else
        CEffectProcess::GetViewRect(rect);
}

void CRTASEffectProcess::SetViewPort(void* port) {
    CEffectProcess::SetViewPort(port);
    if (viewHelper_) viewHelper_->SetViewPort(port);
}

} // namespace KorvoExt::RTASPlugin
