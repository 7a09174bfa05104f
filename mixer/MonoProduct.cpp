/*
 * Makes the library the mono product: a new mixer for each CreateDSP call, and one description
 * that is built on first request and then shared.
 */
#include "Korvo/Core/CreateOrNull.h"
#include "mixer/CVarnixMixer.h"
#include "mixer/MixerProduct.h"

namespace MixerProduct {

using namespace Korvo::DataModel::Objects;

Korvo::Audio::DSP::IFilter* CreateDSP() { return Korvo::Core::CreateOrNull<PluginsFilters::CVarnixMixer>(); }

const IConstProductInfo& GetProductInfo() {
    static const CProductInfo info("Wendrel's Tessel Mixer (Mono)", "1.1", "Copyright (c) Wendrel",
                                   TESSEL_WEBSITE);
    return info;
}

// From the highest byte down: 0x31 is 1, 0x33 is 3, 0x74 is t and 0x6B is k.
std::uint32_t GetPluginID() { return 0x3133746B; } // "13tk"

} // namespace MixerProduct
