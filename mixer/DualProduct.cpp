/*
 * Makes the library the dual product: a new mixer for each CreateDSP call, and one description
 * that is built on first request and then shared.
 */
#include "Korvo/Core/CreateOrNull.h"
#include "mixer/CDualVarnixMixer.h"
#include "mixer/MixerProduct.h"

namespace MixerProduct {

using namespace Korvo::DataModel::Objects;

Korvo::Audio::DSP::IFilter* CreateDSP() {
    return Korvo::Core::CreateOrNull<PluginsFilters::CDualVarnixMixer>();
}

const IConstProductInfo& GetProductInfo() {
    static const CProductInfo info("Wendrel's Tessel Mixer (Dual)", "1.1", "Copyright (c) Wendrel",
                                   TESSEL_WEBSITE);
    return info;
}

// From the highest byte down: 0x6B is k, 0x36 is 6, 0x39 is 9 and 0x32 is 2.
std::uint32_t GetPluginID() { return 0x6B363932; } // "k692"

} // namespace MixerProduct
