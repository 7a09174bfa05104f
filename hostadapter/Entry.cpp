// Where the host comes in.
#include "hostadapter/CRTASEffectProcess.h"
#include "hostadapter/CRTASProcessGroup.h"
#include "mixer/MixerProduct.h"

#include <windows.h>

using namespace KorvoExt::RTASPlugin;
using namespace Korvo::Audio;
using Korvo::DataModel::Objects::IConstProductInfo;

namespace {

// The filter gets a sample rate at once, so both the probe and a new instance start with one that
// is set up. A factory that returns nothing ends in std::bad_alloc, so callers needn't check for
// null.
std::unique_ptr<DSP::IFilter> CreateFilter() {
    std::unique_ptr<DSP::IFilter> filter(MixerProduct::CreateDSP());
    if (!filter) throw std::bad_alloc();
    bool applyDefaults = true;
    filter->SetSampleRate(44100, applyDefaults);
    return filter;
}

// The channels of the signal path, asked of one made for it. Once for each loaded library.
const DSP::IProcessInfo& ProbeDSPProcessInfo() {
    // The filter lives only until the end of this statement; what remains is the copy of its
    // description.
    static const DSP::CProcessInfo info(CreateFilter()->GetProcessInfo());
    return info;
}

SNewEffect NewRTASEffectProcess(std::unique_ptr<Plugin::IPluginGUI> editor,
                                const IConstProductInfo& productInfo, double refreshRate,
                                std::unique_ptr<DSP::IFilter> filter) {
    // The same object fills both members of the result. Nothing here deletes it: it belongs to
    // whoever receives the result.
    auto* effect = new CRTASEffectProcess(std::move(filter), std::move(editor), productInfo, refreshRate);
    return {effect, effect};
}

// Called for every instance.
SNewEffect CreateEffectProcess() {
    // The editor is owned from the start, so it is freed if creating the filter throws.
    return NewRTASEffectProcess(std::unique_ptr<Plugin::IPluginGUI>(MixerProduct::CreateEditor()),
                                MixerProduct::GetProductInfo(), MixerProduct::GetRefreshRate(),
                                CreateFilter());
}

CEffectGroupMIDI* NewRTASProcessGroup(int32_t typeId, const IConstProductInfo& productInfo,
                                      const DSP::IProcessInfo& processInfo) {
    return new CRTASProcessGroup(CreateEffectProcess, typeId, productInfo, processInfo);
}

} // namespace

// Runs before there is any instance, so the channels have to come from the probe.
CEffectGroupMIDI* CreateProcessGroup() {
    return NewRTASProcessGroup(MixerProduct::GetPluginID(), MixerProduct::GetProductInfo(),
                               ProbeDSPProcessInfo());
}

// Nothing is registered, so there is nothing to undo; 0 reports success.
extern "C" __declspec(dllexport) int DllUnregisterServer() { return 0; }
