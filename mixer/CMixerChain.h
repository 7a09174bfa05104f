// A mixer as a whole: parts in series that fall silent at the same time, so that the longest tail counts and
// not their sum. What changes together is heard together.
//
// Gains, pans and mutes glide to new values. Other crossovers, middle and side, or many new values at once
// make another mix: a second set of parts takes the sound over as it was, while this one begins anew,
// unheard, with the new values. It runs through the last part of the input, several times faster than that
// came, until its filters ring as if it had always been like this. Then the whole old mix fades into the
// whole new one. Values that come meanwhile wait for the next time. Parts without outputs, such as meters,
// hear what is heard.
//
//     before_  plays plays plays fades out
//     this     ..catches up..... fades in  plays plays
//
// All of it runs on the audio thread, apart from SetSampleRate, which takes the memory. Only a block that is
// longer than all before it takes more.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/CLevelGroup.h"
#include "Korvo/Audio/DSP/CFilterChain.h"
#include "Korvo/Audio/DSP/CMultibandFilter.h"
#include "Korvo/Audio/DSP/CParamsRamp.h"
#include "Korvo/Audio/DSP/CPastSound.h"

namespace PluginsFilters {

namespace DSP = Korvo::Audio::DSP;

class CMixerChain : public DSP::CFilterChain {
public:
    void SetSampleRate(double rate, bool& applyDefaults) override;
    void SetInputParamsValues(const DSP::IConstParamsValues& values) override;
    int GetTailLength() const override;
    // Both take only the first step of the block's variations, and glide there by themselves.
    void Process(const DSP::CProcessBlock& block) override;
    bool ProcessSilence(const DSP::CProcessBlock& block) override;

protected:
    CMixerChain() = default;
    CMixerChain(const CMixerChain&) = delete;

    void SetComment(const char* comment); // of the product info
    // The part that splits the sound, with all that it publishes.
    void AddMultiband(DSP::CMultibandFilter& multiband);

    // For the meters of all parts: those of the bands run side by side with that of the output.
    DSP::Algorithm::CLevelGroup meters_;

private:
    void Reserve(int samplesCount);

    void TakeNews(const DSP::CProcessBlock& block);
    void TakeValues();
    bool IsOtherMix() const; // when it has the new values
    void LeaveSoundToOther();
    void BeginAnew();
    void CatchUp(int samplesCount);
    bool HasCaughtUp() const { return past_.GetBehind() == 0; }
    void ProcessChange(const DSP::CProcessBlock& block);
    bool ProcessSilentParts(const DSP::CProcessBlock& block);
    void RunPart(CFilterItem& item, const DSP::CProcessBlock& block);
    // What is heard of both mixes. Answers where the fade stands after it.
    float Mix(const DSP::IConstAudioStreams& sound, DSP::IAudioStreams& heard, int samplesCount) const;

    DSP::CMultibandFilter* multiband_ = nullptr;
    int multibandParams_ = 0; // where they begin

    DSP::CParamsRamp ramp_;
    DSP::CDynamicParamsValues values_; // what was asked for last
    bool hasNewValues_ = false;

    std::unique_ptr<CMixerChain> before_; // of the same kind; null until there is a sample rate
    DSP::CPastSound past_;
    bool isSilent_ = true; // nobody hears how the next change comes
    bool isChanging_ = false;
    double sampleRate_ = 0.0;
    int speed_ = 0;         // how many it runs through in the time of one
    int waited_ = 0;        // samples since the change came
    int joinLength_ = 0;    // so long others may still join it
    float position_ = 0.0f; // of the fade
    float fadeStep_ = 0.0f;
    int reserved_ = 0;
    DSP::CScratchStreams beforeStreams_, heardStreams_, pastStreams_;
};

} // namespace PluginsFilters
