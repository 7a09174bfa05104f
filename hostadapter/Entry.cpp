// Where the host comes in.
#include "hostadapter/CRTASEffectProcess.h"
#include "hostadapter/CRTASProcessGroup.h"
#include "mixer/MixerProduct.h"

using namespace KorvoExt::RTASPlugin;
using namespace Korvo::Audio;

namespace {

std::unique_ptr<DSP::IFilter> CreateFilter() {
    std::unique_ptr<DSP::IFilter> filter(MixerProduct::CreateDSP());
    if (!filter) return nullptr;
    bool applyDefaults = true;
    filter->SetSampleRate(44100, applyDefaults);
    return filter;
}

// Asks a signal path of its own, once for each loaded library.
const SChannelCounts& ProbeChannelCounts() {
    static const SChannelCounts counts = [] {
        const std::unique_ptr<DSP::IFilter> filter = CreateFilter();
        if (!filter) throw std::bad_alloc();
        const DSP::IProcessInfo& ports = filter->GetProcessInfo();
        return SChannelCounts{ports.GetInputsInfos().GetCount(), ports.GetOutputsInfos().GetCount()};
    }();
    return counts;
}

SNewEffect CreateEffectProcess() {
    std::unique_ptr<DSP::IFilter> filter = CreateFilter();
    if (!filter) return {};
    std::unique_ptr<Plugin::IPluginGUI> editor(MixerProduct::CreateEditor());
    auto* effect = new CRTASEffectProcess(std::move(filter), std::move(editor),
                                          MixerProduct::GetProductInfo(), MixerProduct::GetRefreshRate());
    return {effect, effect};
}

} // namespace

CEffectGroupMIDI* CreateProcessGroup() {
    return new CRTASProcessGroup(CreateEffectProcess, MixerProduct::GetPluginID(),
                                 MixerProduct::GetProductInfo(), ProbeChannelCounts());
}

extern "C" __attribute__((visibility("default"))) int DllUnregisterServer() { return 0; }
