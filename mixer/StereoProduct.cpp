/*
 * Makes the library the stereo product: a new mixer for each CreateDSP call, and one description
 * that is built on first request and then shared.
 */
#include "Korvo/Core/CreateOrNull.h"
#include "mixer/CStereoVarnixMixer.h"
#include "mixer/MixerProduct.h"

namespace MixerProduct {

using namespace Korvo::DataModel::Objects;

Korvo::Audio::DSP::IFilter* CreateDSP() {
    return Korvo::Core::CreateOrNull<PluginsFilters::CStereoVarnixMixer>();
}

const IConstProductInfo& GetProductInfo() {
    static const CProductInfo info("Wendrel's Tessel Mixer (Stereo)", "1.1", "Copyright (c) Wendrel",
                                   TESSEL_WEBSITE);
    return info;
}

// From the highest byte down: 0x31 is 1, 0x34 is 4, 0x63 is c and 0x30 is 0.
std::uint32_t GetPluginID() { return 0x31346330; } // "14c0"

} // namespace MixerProduct
