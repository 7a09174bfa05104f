/*
 * Runs a leaf filter's blocks and decides when silent input lets it rest. Process restarts the
 * silence count, while ProcessSilence feeds zeros through the same ProcessBlock forms until the
 * count reaches the tail length, then clears the outputs instead. The output getters fall back to
 * shared empty objects.
 */
#include "Korvo/Audio/DSP/CBaseCoreDSPFilter.h"

#include "Korvo/Audio/DSP/CEmptyStreams.h"
#include "Korvo/Audio/DSP/EmptyOutputs.h"
#include "Korvo/Audio/DSP/StreamFunctions.h"

#include <limits>

namespace Korvo::Audio::DSP {

void CBaseCoreDSPFilter::SetSampleRate(double rate, bool& applyDefaults) {
    sampleRate_ = rate;
    OnSampleRateChanged(applyDefaults);
    // Read only after OnSampleRateChanged, which may set the flag itself.
    if (applyDefaults) SetInputParamsValues(GetDefaults(inputParamsInfos_));
    silentSamples_ = 0;
    ResetState();
    UpdateOutputs();
}

void CBaseCoreDSPFilter::Process(const CProcessBlock& block) {
    silentSamples_ = 0;
    if (block.inputs && block.outputs)
        ProcessBlock(*block.inputs, *block.outputs, block.samplesCount, block.variations);
    ProcessBlock(block);
}

bool CBaseCoreDSPFilter::ProcessSilence(const CProcessBlock& block) {
    if (!block.outputs) return false;
    // With a tail of 1000 and blocks of 512, the count goes 0, 512, 1024: two blocks are processed
    // and the third is cleared. Without a tail the first silent block is cleared.
    if (silentSamples_ < GetTailLength()) {
        silentSamples_ += block.samplesCount;
        const CEmptyStreams silence(GetProcessInfo().GetInputsInfos().GetCount(), block.samplesCount);
        CProcessBlock silent = block;
        silent.inputs = &silence;
        ProcessBlock(silence, *block.outputs, block.samplesCount, block.variations);
        ProcessBlock(silent);
        return true;
    }
    // No ProcessBlock runs from here on, so the values of the first step are handed over directly.
    if (block.variations && block.variations->GetStepsCount() > 0)
        SetInputParamsValues(block.variations->GetStep(0));
    OnSilence(block.samplesCount);
    ClearStreams(*block.outputs);
    // Subtracting first keeps the sum from overflowing; near the limit the count just stops.
    if (silentSamples_ <= std::numeric_limits<std::int64_t>::max() - block.samplesCount)
        silentSamples_ += block.samplesCount;
    return false;
}

void CBaseCoreDSPFilter::UpdateOutputs() {
    UpdateOutputParams();
    UpdateOutputCurves();
}

const IConstParamsValues& CBaseCoreDSPFilter::GetOutputParamsValues() const {
    return EmptyOutputs::ParamsValues();
}
const IStringsValues& CBaseCoreDSPFilter::GetOutputStringsValues() const {
    return EmptyOutputs::StringsValues();
}
const ICurves& CBaseCoreDSPFilter::GetOutputCurves() const { return EmptyOutputs::Curves(); }
IDirtyFlags& CBaseCoreDSPFilter::GetOutputCurvesDirtyFlags() { return EmptyOutputs::DirtyFlags(); }
const ISurfaces& CBaseCoreDSPFilter::GetOutputSurfaces() const { return EmptyOutputs::Surfaces(); }
IDirtyFlags& CBaseCoreDSPFilter::GetOutputSurfacesDirtyFlags() { return EmptyOutputs::DirtyFlags(); }
const ILegacyPresets& CBaseCoreDSPFilter::GetLegacyPresets() const { return EmptyOutputs::LegacyPresets(); }

} // namespace Korvo::Audio::DSP
