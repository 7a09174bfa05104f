// What happens to a block; CMultibandFilter.cpp has the settings.
#include "Korvo/Audio/DSP/CMultibandFilter.h"

#include "Korvo/Audio/DSP/CEmptyStreams.h"
#include "Korvo/Audio/DSP/MultibandParams.h"
#include "Korvo/Audio/DSP/StreamFunctions.h"

#include <algorithm>

namespace Korvo::Audio::DSP {

// Copies the values of one band's parameters out of the variations of the whole filter and numbers
// them from 0, as the strip expects them. With 10 values for each strip, and a band whose values
// begin at 20, value 23 becomes value 3. Null or no steps gives null. The result belongs to the
// band and is overwritten by the next call for the same band.
const IParamsVariations* CMultibandFilter::PrepareBandVariations(int band,
                                                                 const IParamsVariations* variations) {
    const int steps = variations ? variations->GetStepsCount() : 0;
    if (steps == 0) return nullptr;
    CDynamicParamsVariations& target = GetBand(band).variations;
    target.SetStepsCount(steps);
    const int first = CMultibandLayout(stripParamsCount_).GetBandParams(band);
    target.SetValuesCount(stripParamsCount_);
    for (int step = 0; step < steps; ++step)
        for (int i = 0; i < stripParamsCount_; ++i)
            target.GetStep(step).SetValue(i, variations->GetStep(step).GetValue(first + i));
    target.TrimZeroSteps();
    return &target;
}

// Splits the input into bands, runs the strips and mutes on them in place and adds the bands up
// again. Missing streams, or too few of them, end the call before any state changes. Inputs and
// outputs may be the same streams, because all input channels are split before the first output is
// written.
void CMultibandFilter::Process(const CProcessBlock& block) {
    if (!block.inputs || !block.outputs || block.inputs->GetCount() < inputsCount_ ||
        block.outputs->GetCount() < outputsCount_)
        return;
    // Step 0 holds the values at the start of the block. The bands are set up from it first, as
    // bandsCount_ is read below.
    if (block.variations && block.variations->GetStepsCount() > 0) SetupBands(block.variations->GetStep(0));
    // Makes the next ProcessSilence run the filters on, so that what still rings in them is heard.
    outputProduced_ = true;
    if (bandsCount_ < 1) return;
    const Algorithm::CFlushDenormals flush;
    SplitBands(block, *block.inputs);
    ProcessBands(block, false);
    MergeBands(block);
}

// Feeds zeros through the whole chain for as long as ProcessBands reports sound, and after that
// only clears the outputs. The settings are taken over even when there is nowhere to write to.
bool CMultibandFilter::ProcessSilence(const CProcessBlock& block) {
    if (block.variations && block.variations->GetStepsCount() > 0) SetupBands(block.variations->GetStep(0));
    if (!block.outputs || block.outputs->GetCount() < outputsCount_) return false;
    if (outputProduced_ && bandsCount_ > 0) {
        const Algorithm::CFlushDenormals flush;
        SplitBands(block, CEmptyStreams(inputsCount_, block.samplesCount));
        outputProduced_ = ProcessBands(block, true);
        // Merged even when the strips have just reported silence, since the outputs need samples
        // for this block too.
        MergeBands(block);
        return outputProduced_;
    }
    // The strips go on counting silence, and their meters fall.
    for (int band = 0; band < bandsCount_; ++band) {
        CProcessBlock silent = block;
        silent.inputs = nullptr;
        silent.variations = PrepareBandVariations(band, block.variations);
        GetBand(band).strip.ProcessSilence(silent, GetStrip(band));
    }
    // From band 0, because here no band is heard, not even those in use.
    SkipMutes(0, block.samplesCount);
    ClearStreams(*block.outputs);
    return false;
}

// bandSamples_ has room for one channel only, so this has to run again for each channel before
// Split or Merge.
void CMultibandFilter::CollectBands(int channel) {
    for (int band = 0; band < bandsCount_; ++band)
        bandSamples_[static_cast<std::size_t>(band)] =
            GetBand(band).channels[static_cast<std::size_t>(channel)];
}

// Only grows. It covers maxBands and not just the bands in use, so that a band that is switched on
// later finds its strip prepared.
void CMultibandFilter::Reserve(int samplesCount) {
    if (samplesCount <= reserved_) return;
    reserved_ = samplesCount;
    for (int band = 0; band < settings_.maxBands; ++band)
        GetBand(band).strip.Reserve(samplesCount, GetStrip(band));
    for (Algorithm::CCrossoverLanes& lanes : lanes_)
        lanes.GetInput(samplesCount);
    SetBlockLength(samplesCount);
}

void CMultibandFilter::SplitBands(const CProcessBlock& block, const IConstAudioStreams& inputs) {
    Reserve(block.samplesCount);
    // Reserve returns early for lengths that it has covered before, so the length of this block is
    // set separately.
    SetBlockLength(block.samplesCount);
    for (int channel = 0; channel < inputsCount_; ++channel) {
        Algorithm::CCrossoverLanes& lanes = lanes_[static_cast<std::size_t>(channel)];
        CopySound(*inputs.GetAt(channel), lanes.GetInput(block.samplesCount), block.samplesCount);
        CollectBands(channel);
        lanes.Split(banks_[static_cast<std::size_t>(channel)], bandSamples_.data(), block.samplesCount);
    }
}

// Runs the strips and the mutes in place. True when any band may still sound.
bool CMultibandFilter::ProcessBands(const CProcessBlock& block, bool silentInput) {
    bool sounds = false;
    int plain = 0;
    for (int i = 0; i < bandsCount_; ++i) {
        CBand& band = GetBand(i);
        // The slot is filled for each band but kept only when plain goes up below. If bands 0 and
        // 2 are plain and band 1 isn't, band 1 borrows slot 1, is processed at once, and band 2
        // overwrites it: plainBands_ begins with 0, 2. So each field has to be set anew here.
        CStripBlock& strip = plainBlocks_[static_cast<std::size_t>(plain)];
        strip.inputs = strip.outputs = &band.streams;
        strip.samplesCount = block.samplesCount;
        strip.variations = PrepareBandVariations(i, block.variations);
        strip.channels = band.channels.data();
        strip.isBypassed = !band.strip.IsOn();
        // Even with silent input the crossover may still ring into a band, so the band's own
        // samples decide. A strip can go on sounding after its input has ended, hence its answer
        // counts too.
        if (silentInput && AreStreamsSilent(band.streams)) {
            sounds |= band.strip.ProcessSilence(strip, GetStrip(i));
            continue;
        }
        sounds = true;
        // Strips that aren't fading are collected for one common call, bypassed ones only if their
        // level is to be measured and the band isn't silenced. The others are processed one by
        // one.
        if (!band.strip.IsFading() &&
            (!strip.isBypassed || (MeasuresBypassedBands() && !band.IsSilenced()))) {
            plainBands_[static_cast<std::size_t>(plain++)] = i;
        } else {
            band.strip.Process(strip, GetStrip(i));
        }
    }
    // Has to come before the mutes, which work on what the strips leave in the same streams.
    if (plain > 0) ProcessStrips(plainBands_.data(), plainBlocks_.data(), plain);

    const CEmptyStreams silence(outputsCount_, block.samplesCount);
    for (int i = 0; i < bandsCount_; ++i) {
        CBand& band = GetBand(i);
        if (!band.mute.IsOn() && !band.mute.IsFading()) continue; // as in most bands
        band.mute.Process(band.streams, silence, band.streams, block.samplesCount);
        band.SwitchOffWhenMuted();
    }
    // The bands in use were dealt with in the loop above, so only the rest is skipped and no fade
    // advances twice in a block.
    SkipMutes(bandsCount_, block.samplesCount);
    return sounds;
}

// Nobody hears these bands, so their fades end here instead of when sound returns.
void CMultibandFilter::SkipMutes(int firstBand, int samplesCount) {
    for (int i = firstBand; i < settings_.maxBands; ++i) {
        GetBand(i).mute.Skip(samplesCount);
        GetBand(i).SwitchOffWhenMuted();
    }
}

void CMultibandFilter::MergeBands(const CProcessBlock& block) {
    for (int channel = 0; channel < outputsCount_; ++channel) {
        IAudioStream& output = *block.outputs->GetAt(channel);
        CollectBands(channel);
        // Merge writes plain consecutive floats. Any other output gets its sum by way of the
        // samples of band 0, which the next split overwrites anyway. Merge must therefore cope
        // with a sum that is also its first input.
        const bool direct = output.GetSamples() && output.GetStride() == 1;
        float* sum = direct ? output.GetSamples() : bandSamples_[0];
        lanes_[static_cast<std::size_t>(channel)].Merge(banks_[static_cast<std::size_t>(channel)],
                                                        bandSamples_.data(), sum, block.samplesCount);
        if (!direct) CopyStream(*GetBand(0).streams.GetAt(channel), output, block.samplesCount);
    }
}

} // namespace Korvo::Audio::DSP
