#include "mixer/CMixerChain.h"

#include <algorithm>

namespace PluginsFilters {

int CMixerChain::GetTailLength() const {
    int length = 0;
    for (const auto& item : GetItems())
        length = std::max(length, item->filter.Get()->GetTailLength());
    return length;
}

void CMixerChain::Process(const Korvo::Audio::DSP::CProcessBlock& block) {
    meters_.Open(block.samplesCount);
    CFilterChain::Process(block);
    meters_.Close();
}

void CMixerChain::SetComment(const char* comment) {
    SetProductInfo(
        Korvo::DataModel::Objects::CProductInfo("Tessel Mixer", "1.0", "Copyright (c) Wendrel", comment));
}

} // namespace PluginsFilters
