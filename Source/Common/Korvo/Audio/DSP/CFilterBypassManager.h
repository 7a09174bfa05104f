// Puts a filter behind a switch. On, the filter is heard; off, its input passes through and the filter is fed
// silence, so that it falls silent in its own time, or goes on with the input, so that it is ready at any
// moment; in between, a linear fade goes from one to the other and turns back from where it stands when the
// switch does.
//
// The plug-in runs its whole filter behind one of these, a chain each part that has a switch, the multiband
// filter each band. Audio thread only.
#pragma once

#include "Korvo/Audio/DSP/CDynamicAudioStream.h"
#include "Korvo/Audio/DSP/IFilter.h"
#include "Korvo/Core/THolder.h"

namespace Korvo::Audio::DSP {

class CFilterBypassManagerBase {
public:
    // Ends a fade at its target. UpdateFadeStep has to follow.
    void SetSampleRate(double rate);
    void UpdateFadeStep(float fadeTime); // ms
    void SetBypass(bool bypassed);
    void SwitchAtOnce(bool bypassed); // without a fade
    void FeedWhenOff() { feedsWhenOff_ = true; }

    // Room for fades of such blocks, so that a switch needn't allocate while sound runs. Both forms of
    // Process do it too.
    void Reserve(int samplesCount, const IFilter& filter) {
        if (samplesCount > reserved_) Grow(samplesCount, filter);
    }
    void Process(const CProcessBlock& block, IFilter& filter);
    bool ProcessSilence(const CProcessBlock& block, IFilter& filter); // what the filter answers

    bool IsOn() const { return on_; }
    bool IsFading() const { return fading_; }

protected:
    explicit CFilterBypassManagerBase(CScratchStreams& scratch) : scratch_(&scratch) {}
    CFilterBypassManagerBase(CScratchStreams& scratch, const CFilterBypassManagerBase& other);
    CFilterBypassManagerBase& operator=(const CFilterBypassManagerBase& other); // of the switch and its fade
    ~CFilterBypassManagerBase() = default;

private:
    CFilterBypassManagerBase(const CFilterBypassManagerBase& other) = default;
    void Grow(int samplesCount, const IFilter& filter);
    // The block with outputs that reach nobody.
    CProcessBlock GetScratchBlock(const CProcessBlock& block, const IFilter& filter);

    CScratchStreams* scratch_;
    int reserved_ = 0; // samples
    double sampleRate_ = 0.0;
    bool fading_ = false;
    float position_ = 0.0f; // 0: dry, 1: wet
    float step_ = 0.0f;     // for each sample, towards the end that the switch names
    bool on_ = true;
    bool feedsWhenOff_ = false;
};

class CFilterBypassManager : private Core::THolder<CScratchStreams>, public CFilterBypassManagerBase {
public:
    CFilterBypassManager() : CFilterBypassManagerBase(held_) {}
    CFilterBypassManager(const CFilterBypassManager& other) // the copy grows streams of its own
        : Core::THolder<CScratchStreams>(), CFilterBypassManagerBase(held_, other) {}
    CFilterBypassManager& operator=(const CFilterBypassManager& other) {
        CFilterBypassManagerBase::operator=(other);
        return *this;
    }
};

} // namespace Korvo::Audio::DSP
