/*
 * Hands a block from part to part, with the chain's outputs as the place where sound is passed on.
 * Sound runs through each item, while tail and latency are asked of the filter inside it. When the
 * input is silent, parts run in their silent form until one of them sounds, and the rest then
 * process what it left in the outputs.
 */
#include "Korvo/Audio/DSP/CFilterChain.h"

#include "Korvo/Audio/DSP/StreamFunctions.h"
#include "Korvo/Core/CreateOrNull.h"

namespace Korvo::Audio::DSP {

IFilter* CFilterChain::Clone() const { return Core::CreateOrNull<CFilterChain>(*this); }

// A later part starts its tail only when the earlier one has ended: lengths of 100 and 200 give
// 300.
int CFilterChain::GetTailLength() const {
    int length = 0;
    for (const auto& item : GetItems())
        length += item->filter.Get()->GetTailLength();
    return length;
}

int CFilterChain::GetLatency() const {
    int latency = 0;
    for (const auto& item : GetItems())
        latency += item->filter.Get()->GetLatency();
    return latency;
}

void CFilterChain::Process(const CProcessBlock& block) {
    const bool moves = block.variations && block.variations->GetStepsCount() > 0;
    const int ownOutputs = GetProcessInfo().GetOutputsInfos().GetCount();
    bool takenOver = false; // the outputs hold sound
    for (const auto& item : GetItems()) {
        CProcessBlock part = block;
        // Without steps the parts get null, which spares the mapping.
        part.variations = moves ? &MapVariations(*item, *block.variations) : nullptr;
        if (takenOver) {
            part.inputs = block.outputs;
        } else if (const int outputs = item->filter.Get()->GetProcessInfo().GetOutputsInfos().GetCount()) {
            takenOver = true;
            // In a chain of two channels, a first part with one output would leave the second
            // channel unwritten, and later parts would read it.
            if (outputs < ownOutputs && block.inputs && block.outputs) {
                // The channels that the part leaves alone pass through.
                CopyStreams(*block.inputs, *block.outputs, block.samplesCount);
                part.inputs = block.outputs;
            }
        }
        item->Process(part);
    }
}

bool CFilterChain::ProcessSilence(const CProcessBlock& block) {
    bool sounds = false;
    for (const auto& item : GetItems()) {
        CProcessBlock part = block;
        part.variations = block.variations ? &MapVariations(*item, *block.variations) : nullptr;
        if (!sounds) {
            sounds = item->ProcessSilence(part);
        } else {
            part.inputs = block.outputs;
            item->Process(part);
        }
    }
    return sounds;
}

} // namespace Korvo::Audio::DSP
