#include "mixer/CMixerChain.h"

#include <algorithm>

namespace PluginsFilters {

namespace DSP = Korvo::Audio::DSP;

namespace {

bool HoldsZeros(const DSP::CProcessBlock& block) {
    for (int channel = 0; block.outputs && channel < block.outputs->GetCount(); ++channel) {
        const DSP::IAudioStream& stream = *block.outputs->GetAt(channel);
        const float* samples = stream.GetSamples();
        for (int i = 0; samples && i < block.samplesCount; ++i)
            if (samples[std::ptrdiff_t(i) * stream.GetStride()] != 0.0f) return false;
    }
    return true;
}

} // namespace

int CMixerChain::GetTailLength() const {
    int length = 0;
    for (const auto& item : GetItems())
        length = std::max(length, item->filter.Get()->GetTailLength());
    return length;
}

void CMixerChain::Process(const DSP::CProcessBlock& block) {
    meters_.Open(block.samplesCount);
    CFilterChain::Process(block);
    meters_.Close();
}

// The bands say that they sound until their meters have fallen, but their sound is over long before. From
// then on all parts count silence.
bool CMixerChain::ProcessSilence(const DSP::CProcessBlock& block) {
    bool sounds = false, silent = true;
    meters_.Open(block.samplesCount);
    for (const auto& item : GetItems()) {
        DSP::CProcessBlock part = block;
        part.variations = block.variations ? &MapVariations(*item, *block.variations) : nullptr;
        if (silent) {
            const bool soundsItself = item->ProcessSilence(part);
            sounds |= soundsItself;
            silent = !soundsItself || HoldsZeros(block);
        } else {
            part.inputs = block.outputs;
            item->Process(part);
        }
    }
    meters_.Close();
    return sounds;
}

void CMixerChain::SetComment(const char* comment) {
    SetProductInfo(
        Korvo::DataModel::Objects::CProductInfo("Tessel Mixer", "1.0", "Copyright (c) Wendrel", comment));
}

} // namespace PluginsFilters
