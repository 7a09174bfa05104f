// What an instance does on the host's audio thread. It waits only for short locks: that of the output data,
// and those of a parameter's listeners while another thread changes their list or calls them. Memory is taken
// for the first block after a start or a new sample rate, and where a display curve is built in another way
// than before, as with another number of bands; never while things only move.
#include "hostadapter/CRTASEffectProcess.h"
#include "Korvo/Math/ResponseCurves.h"

#include <algorithm>
#include <cmath>

namespace KorvoExt::RTASPlugin {

using namespace Korvo::Audio;

namespace {

bool IsSilent(float** inputs, int channels, int samples) {
    for (int channel = 0; channel < channels; ++channel)
        for (int i = 0; i < samples; ++i)
            if (!(std::abs(static_cast<double>(inputs[channel][i])) <= 1e-10)) return false;
    return true;
}

} // namespace

void CRTASEffectProcess::RenderAudio(float** inputs, float** outputs, int32_t samples) {
    ProcessMIDIInput();
    // A block without samples moves nothing, such as the fade of the bypass.
    if (samples < 1) return;
    const DSP::IProcessInfo& ports = core_.GetFilter().GetProcessInfo();
    const int inputCount = ports.GetInputsInfos().GetCount();
    const bool isSilent = inputCount > 0 && IsSilent(inputs, std::min(inputCount, GetHostInputs()), samples);
    for (int first = 0; first < samples; first += LongestPiece)
        ProcessPiece(inputs, outputs, first, std::min(samples - first, LongestPiece), isSilent);

    core_.AdvanceOutputDataClock(samples);
    if (ports.GetOutputsInfos().GetCount() == 0) CopyInputsToOutputs(outputs, inputs, samples);
    ProcessOutputData();
}

void CRTASEffectProcess::ProcessPiece(float** inputs, float** outputs, int first, int samples,
                                      bool isSilent) {
    ReadControls();
    const bool hasNews = UpdateBypass(samples);
    DSP::IFilter& filter = core_.GetFilter();
    const DSP::IProcessInfo& ports = filter.GetProcessInfo();
    SetStreams(inputs, outputs, first, samples);
    DSP::CAudioStreams inputStreams(inputStreams_.get(), ports.GetInputsInfos().GetCount());
    DSP::CAudioStreams outputStreams(outputStreams_.get(), ports.GetOutputsInfos().GetCount());
    const DSP::CProcessBlock block{&inputStreams, &outputStreams, samples, hasNews ? &values_ : nullptr};
    if (isSilent)
        core_.GetBypassManager().ProcessSilence(block, filter);
    else
        core_.GetBypassManager().Process(block, filter);
}

void CRTASEffectProcess::ProcessMIDIInput() {
    if (!midiInput_) return;
    if (midiInput_->IsActive() && midiInput_->GetPosition() != GetPosition())
        midiInput_->SetPosition(GetPosition());
    const int count = midiInput_->FetchEvents();
    bool hasControlChange = false;
    for (int i = 0; i < count; ++i) {
        const char* event = midiEvents_ + CEffectMIDIOtherBufferedNode::HEADER_SIZE +
                            i * CEffectMIDIOtherBufferedNode::EVENT_SIZE;
        const int status = static_cast<unsigned char>(event[0]);
        if ((status & 0xF0) != 0xB0) continue;
        received_.SetChannel((status & 0x0F) + 1);
        received_.SetControllerNumber(event[1] & 0x7F);
        received_.SetValue(event[2] & 0x7F);
        hasControlChange = true;
        ApplyControlChange(received_.GetChannel(), received_.GetControllerNumber(), received_.GetValue());
    }
    // Also when it repeats the one before: somebody may be waiting for it to learn the controller.
    if (hasControlChange) core_.GetMIDIController().GetLastMessage().Set(received_, true);
}

void CRTASEffectProcess::ApplyControlChange(int channel, int controller, int value) {
    const auto& settings = core_.GetMIDIController().GetMIDIInputCCSettings();
    for (int i = 0; i < settings.GetCount(); ++i) {
        const Plugin::IMIDICCSetting& setting = *settings.GetAt(i);
        const int listensTo = setting.GetChannel();
        if (!setting.IsEnabled() || (listensTo != 0 && listensTo != channel) ||
            setting.GetCCNumber() != controller)
            continue;
        Korvo::Math::IFunction *curve, *inverse;
        Korvo::Math::GetResponseCurveFunctions(setting.GetCurve(), curve, inverse);
        const float position = curve->Evaluate(value * (1.0f / 127.0f));
        inputAdapters_.GetAt(i)->SetValue(setting.GetMin() +
                                          position * (setting.GetMax() - setting.GetMin()));
    }
}

// While a state comes in, everything stays as it was. The bypass is read like the others: the host's answer
// to a change may come after the next block.
void CRTASEffectProcess::ReadControls() {
    const auto read = [this] {
        for (int i = 0; i < inputAdapters_.GetCount(); ++i)
            readControls_[i] = inputAdapters_.GetAt(i)->GetValue();
    };
    if (core_.GetStateGate().Read(read)) inputValues_.swap(readControls_);
}

// What is set together with the bypass is heard together with it: a filter that fades out hears of nothing
// new until it is out, and one that is to come back gets the time to follow first. True when it has to hear
// of new values.
bool CRTASEffectProcess::UpdateBypass(int samples) {
    DSP::CFilterBypassManager& bypass = core_.GetBypassManager();
    const bool wasBypassed = wantsBypass_;
    wantsBypass_ = inputValues_[0] > 0;
    // What was set before the first sound is no change.
    if (GetPosition() == 0) bypass.SwitchAtOnce(wantsBypass_);
    if (wantsBypass_) {
        bypass.SetBypass(true);
        if (bypass.IsFading()) return false;
    }

    const bool hasNews = UpdateValues();
    if (hasNews && wasBypassed) followingSamples_ = static_cast<int>(0.03 * GetSampleRate());
    if (!wantsBypass_ && followingSamples_ == 0) bypass.SetBypass(false);
    followingSamples_ = std::max(followingSamples_ - samples, 0);
    return hasNews;
}

// True when the filter has to hear of them. It takes its time to get there by itself.
bool CRTASEffectProcess::UpdateValues() {
    bool hasNews = deliversValues_.exchange(false, std::memory_order_relaxed);
    DSP::CDynamicParamsValues& values = values_.GetStep(0);
    for (int i = 0; i < values.GetCount(); ++i) {
        const float previous = values.GetValue(i);
        const float value = inputAdapters_.GetAt(i + 1)->TakeValue(inputValues_[i + 1], previous);
        hasNews |= value != previous;
        values.SetValue(i, value);
    }
    return hasNews;
}

void CRTASEffectProcess::SetStreams(float** inputs, float** outputs, int first, int samples) {
    const DSP::IProcessInfo& ports = core_.GetFilter().GetProcessInfo();
    for (int i = 0; i < ports.GetInputsInfos().GetCount(); ++i) {
        if (i < GetHostInputs())
            inputStreams_[i].SetBuffer(inputs[i] + first, samples);
        else
            inputStreams_[i].SetBuffer(&zero_, samples, 0);
    }
    for (int i = 0; i < ports.GetOutputsInfos().GetCount(); ++i) {
        if (i < GetHostOutputs())
            outputStreams_[i].SetBuffer(outputs[i] + first, samples);
        else
            outputStreams_[i].SetBuffer(&dummy_, samples, 0);
    }
}

void CRTASEffectProcess::CopyInputsToOutputs(float** outputs, float** inputs, int samples) const {
    for (int channel = 0; channel < GetHostOutputs(); ++channel) {
        if (channel < GetHostInputs())
            std::copy_n(inputs[channel], samples, outputs[channel]);
        else
            std::fill_n(outputs[channel], samples, 0.0f);
    }
}

void CRTASEffectProcess::ProcessOutputData() {
    DSP::IOutputDataSync& sync = core_.GetOutputDataSync();
    if (!sync.IsRefreshDue()) return;
    sync.ResetCounter();
    SendOutputControls();
}

void CRTASEffectProcess::SendOutputControls() {
    DSP::IFilter& filter = core_.GetFilter();
    filter.UpdateOutputs();
    const DSP::IConstParamsValues& values = filter.GetOutputParamsValues();
    const auto& automation = core_.GetMIDIController().GetAutomationOutputSettings();
    for (int i = 0; i < values.GetCount(); ++i) {
        const float value = values.GetValue(i);
        if (automation.GetAt(i)->IsEnabled())
            outputAdapters_.GetAt(i)->SetValue(value);
        else
            outputAdapters_.GetAt(i)->SetOutputValue(value);
        if (midiOutput_) SendControlChange(i, value);
    }
    core_.UpdateOutputData();
}

void CRTASEffectProcess::SendControlChange(int output, float value) {
    const auto& settings = core_.GetMIDIController().GetMIDIOutputCCSettings();
    const Plugin::IMIDICCSetting& setting = *settings.GetAt(output);
    const int channel = setting.GetChannel(), controller = setting.GetCCNumber();
    // Stored settings may hold what no message can.
    if (!setting.IsEnabled() || channel < 1 || channel > 16 || controller < 0 || controller > 127) return;
    float position = value - setting.GetMin();
    if (setting.GetMax() != setting.GetMin()) position /= setting.GetMax() - setting.GetMin();
    if (std::isnan(position)) return;
    Korvo::Math::IFunction *curve, *inverse;
    Korvo::Math::GetResponseCurveFunctions(setting.GetCurve(), curve, inverse);
    const float shaped = curve->Evaluate(std::clamp(position, 0.0f, 1.0f));
    const unsigned char message[] = {
        static_cast<unsigned char>(0xB0 + channel - 1), static_cast<unsigned char>(controller),
        static_cast<unsigned char>(std::clamp(shaped * 127 + 0.5f, 0.0f, 127.0f))};
    midiOutput_->Send(message, sizeof message, 0);
}

} // namespace KorvoExt::RTASPlugin
