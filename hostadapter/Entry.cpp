// Where the host comes in.
#include "hostadapter/CRTASEffectProcess.h"
#include "hostadapter/CRTASProcessGroup.h"
#include "mixer/MixerProduct.h"

using namespace KorvoExt::RTASPlugin;
using namespace Korvo::Audio;

namespace {

std::unique_ptr<DSP::IFilter> CreateFilter() {
    std::unique_ptr<DSP::IFilter> filter(MixerProduct::CreateDSP());
    if (!filter) throw std::bad_alloc();
    bool applyDefaults = true;
    filter->SetSampleRate(44100, applyDefaults);
    return filter;
}

// The channels of the signal path, asked of one made for it. Once for each loaded library.
const DSP::IProcessInfo& ProbeDSPProcessInfo() {
    static const DSP::CProcessInfo info(CreateFilter()->GetProcessInfo());
    return info;
}

SNewEffect CreateEffectProcess() {
    std::unique_ptr<DSP::IFilter> filter = CreateFilter();
    std::unique_ptr<Plugin::IPluginGUI> editor(MixerProduct::CreateEditor());
    auto* effect = new CRTASEffectProcess(std::move(filter), std::move(editor),
                                          MixerProduct::GetProductInfo(), MixerProduct::GetRefreshRate());
    return {effect, effect};
}

} // namespace

CEffectGroupMIDI* CreateProcessGroup() {
    return new CRTASProcessGroup(CreateEffectProcess, MixerProduct::GetPluginID(),
                                 MixerProduct::GetProductInfo(), ProbeDSPProcessInfo());
}

extern "C" __attribute__((visibility("default"))) int DllUnregisterServer() { return 0; }
