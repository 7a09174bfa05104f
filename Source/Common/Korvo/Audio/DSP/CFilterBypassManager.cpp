/*
 * Runs a filter in one of three states, heard, unheard or fading, for blocks with sound and for
 * silent ones. Whenever the filter isn't heard alone, it writes to the scratch streams, and the
 * real outputs get the dry input, silence or a mix. position_ and step_ carry a fade from block to
 * block, and on_ names the end it heads for. A new sample rate needs a new fade step after it,
 * because the step is worked out from the rate.
 */
#include "Korvo/Audio/DSP/CFilterBypassManager.h"

#include "Korvo/Audio/DSP/CCrossFader.h"
#include "Korvo/Audio/DSP/CEmptyStreams.h"
#include "Korvo/Audio/DSP/StreamFunctions.h"

#include <cmath>

namespace Korvo::Audio::DSP {

// The delegated copy brings the other object's scratch pointer along, so it is replaced here
// before anything can use it. With reserved_ at 0, the next block that isn't empty grows these
// streams.
CFilterBypassManagerBase::CFilterBypassManagerBase(CScratchStreams& scratch,
                                                   const CFilterBypassManagerBase& other)
    : CFilterBypassManagerBase(other) {
    scratch_ = &scratch;
    reserved_ = 0;
}

// Leaves scratch_, reserved_ and feedsWhenOff_ alone: they belong to this object, not to the state
// of its switch.
CFilterBypassManagerBase& CFilterBypassManagerBase::operator=(const CFilterBypassManagerBase& other) {
    sampleRate_ = other.sampleRate_;
    fading_ = other.fading_;
    position_ = other.position_;
    step_ = other.step_;
    on_ = other.on_;
    return *this;
}

void CFilterBypassManagerBase::SetSampleRate(double rate) {
    sampleRate_ = rate;
    fading_ = false;
    position_ = on_ ? 1.0f : 0.0f;
}

void CFilterBypassManagerBase::UpdateFadeStep(float fadeTime) {
    step_ = GetFadeStep(sampleRate_, fadeTime);
    if (!on_) step_ = -step_;
}

void CFilterBypassManagerBase::SetBypass(bool bypassed) {
    // The two flags have opposite senses, so unequal means that nothing changes. Without this
    // return, a repeated call would turn step_ the wrong way.
    if (bypassed != on_) return;
    on_ = !bypassed;
    step_ = -step_;
    // A step of 0 would never reach an end, so the switch then takes effect with the next block.
    fading_ = step_ != 0.0f;
}

void CFilterBypassManagerBase::SwitchAtOnce(bool bypassed) {
    on_ = !bypassed;
    step_ = on_ ? std::fabs(step_) : -std::fabs(step_);
    fading_ = false;
    position_ = on_ ? 1.0f : 0.0f;
}

void CFilterBypassManagerBase::Grow(int samplesCount, const IFilter& filter) {
    ResizeScratch(*scratch_, filter.GetProcessInfo().GetOutputsInfos().GetCount(), samplesCount);
    reserved_ = samplesCount;
}

CProcessBlock CFilterBypassManagerBase::GetScratchBlock(const CProcessBlock& block, const IFilter& filter) {
    ResizeScratch(*scratch_, filter.GetProcessInfo().GetOutputsInfos().GetCount(), block.samplesCount);
    CProcessBlock scratch = block;
    scratch.outputs = scratch_;
    return scratch;
}

void CFilterBypassManagerBase::Process(const CProcessBlock& block, IFilter& filter) {
    Reserve(block.samplesCount, filter);
    if (fading_) {
        // The input has to survive the filter's run, since the fade still mixes it in afterwards.
        filter.Process(GetScratchBlock(block, filter));
        if (block.samplesCount > 0) // an empty block doesn't end a fade
            fading_ = CrossFadeStreams(*block.inputs, *scratch_, *block.outputs, block.samplesCount,
                                       position_, step_);
    } else if (on_) {
        filter.Process(block);
    } else {
        CProcessBlock scratch = GetScratchBlock(block, filter);
        if (feedsWhenOff_) {
            filter.Process(scratch);
        } else {
            scratch.inputs = nullptr;
            filter.ProcessSilence(scratch);
        }
        // Copied last, so that a filter that is fed while off has read its inputs before outputs
        // that may share their memory are written.
        CopyStreams(*block.inputs, *block.outputs, block.samplesCount);
    }
}

bool CFilterBypassManagerBase::ProcessSilence(const CProcessBlock& block, IFilter& filter) {
    Reserve(block.samplesCount, filter);
    if (!fading_ && on_) return filter.ProcessSilence(block);

    const CEmptyStreams silence(filter.GetProcessInfo().GetOutputsInfos().GetCount(), block.samplesCount);
    const CProcessBlock scratch = GetScratchBlock(block, filter);
    if (!fading_) {
        CopyStreams(silence, *block.outputs, block.samplesCount);
        // Passes on the filter's own answer, although the outputs got silence here.
        return filter.ProcessSilence(scratch);
    }
    const bool sounds = filter.ProcessSilence(scratch);
    if (block.samplesCount > 0)
        fading_ = CrossFadeStreams(silence, *scratch_, *block.outputs, block.samplesCount, position_, step_);
    return sounds;
}

} // namespace Korvo::Audio::DSP
