#include "mixer/CMixerChain.h"

#include "Korvo/Audio/DSP/CCrossFader.h"
#include "Korvo/Audio/DSP/CEmptyStreams.h"
#include "Korvo/Audio/DSP/StreamFunctions.h"

#include <algorithm>

namespace PluginsFilters {

namespace {

constexpr float FadeTime = 10.0f; // ms
constexpr int PieceLength = 512;  // samples to catch up at a time
// The most samples that are caught up in the time of one: several low and steep crossovers take up to twice
// the time below, so that no block takes too long.
constexpr int HighestSpeed = 36;

// In seconds, like all that follow. Twice this and two fades make less than 50 ms: what comes while a change
// is on its way waits for it.
constexpr double CatchUpTime = 0.012;
constexpr double LongestPast = 0.7;
// What comes so soon joins the change: hosts hand over the values of a preset one by one, and a block may
// come in between.
constexpr double JoinTime = 0.005;
// What comes later waits, and is in force within 50 ms all the same: two catch-ups may take this long, the
// rest are two fades and a block.
constexpr double TwoCatchUps = 0.026;
constexpr double LongestWarmUp = 0.08; // of crossovers whose bands are heard at once

bool HoldsZeros(const DSP::CProcessBlock& block) {
    for (int channel = 0; block.outputs && channel < block.outputs->GetCount(); ++channel) {
        const DSP::IAudioStream& stream = *block.outputs->GetAt(channel);
        const float* samples = stream.GetSamples();
        for (int i = 0; samples && i < block.samplesCount; ++i)
            if (samples[std::ptrdiff_t(i) * stream.GetStride()] != 0.0f) return false;
    }
    return true;
}

template <class TItem>
bool IsListener(const TItem& item) {
    return item.filter.Get()->GetProcessInfo().GetOutputsInfos().GetCount() == 0;
}

} // namespace

int CMixerChain::GetTailLength() const {
    int length = 0;
    for (const auto& item : GetItems())
        length = std::max(length, item->filter.Get()->GetTailLength());
    return length;
}

void CMixerChain::SetComment(const char* comment) {
    SetProductInfo(
        Korvo::DataModel::Objects::CProductInfo("Tessel Mixer", "1.0", "Copyright (c) Wendrel", comment));
}

void CMixerChain::AddMultiband(DSP::CMultibandFilter& multiband) {
    multiband_ = &multiband;
    multibandParams_ = GetInputParamsInfos().GetCount();
    AddFilter(multiband);
    ExposeAllInputParams();
    ExposeAllOutputParams();
    ExposeAllOutputCurves();
}

void CMixerChain::SetSampleRate(double rate, bool& applyDefaults) {
    if (!before_) before_.reset(dynamic_cast<CMixerChain*>(Clone()));
    CFilterChain::SetSampleRate(rate, applyDefaults);
    ramp_.Start(GetInputParamsInfos(), rate);
    isChanging_ = hasNewValues_ = false;
    isSilent_ = true;
    sampleRate_ = rate;
    fadeStep_ = DSP::GetFadeStep(rate, FadeTime);
    past_.SetLength(GetProcessInfo().GetInputsInfos().GetCount(), static_cast<int>(LongestPast * rate));
    if (before_) {
        before_->ramp_ = ramp_;
        for (const auto& item : before_->GetItems())
            if (bool ignored = false; !IsListener(*item)) item->filter.Get()->SetSampleRate(rate, ignored);
    }
    Reserve(PieceLength);
}

// So that no change has to take memory.
void CMixerChain::Reserve(int samplesCount) {
    if (samplesCount <= reserved_) return;
    reserved_ = samplesCount;
    multiband_->Reserve(samplesCount);
    for (const auto& item : GetItems())
        if (item->bypass) item->bypass->Reserve(samplesCount, *item->filter.Get());
    meters_.Open(samplesCount);
    meters_.Close();
    if (!before_) return;
    before_->Reserve(samplesCount);
    for (DSP::CScratchStreams* streams : {&beforeStreams_, &heardStreams_, &pastStreams_})
        ResizeScratch(*streams, GetProcessInfo().GetOutputsInfos().GetCount(), samplesCount);
}

void CMixerChain::SetInputParamsValues(const DSP::IConstParamsValues& values) {
    values_.SetCount(values.GetCount());
    for (int i = 0; i < values.GetCount(); ++i)
        values_.SetValue(i, values.GetValue(i));
    hasNewValues_ = true;
    if (!isChanging_ || (!HasCaughtUp() && waited_ < joinLength_ && !ramp_.IsGoingTo(values_)))
        TakeValues();
    else if (const DSP::IConstParamsValues* now = ramp_.JumpToTriggers(values_)) // which can't wait
        CFilterChain::SetInputParamsValues(*now);
}

void CMixerChain::TakeNews(const DSP::CProcessBlock& block) {
    if (block.variations && block.variations->GetStepsCount() > 0)
        SetInputParamsValues(block.variations->GetStep(0));
    else if (hasNewValues_ && !isChanging_)
        TakeValues();
}

void CMixerChain::TakeValues() {
    hasNewValues_ = false;
    if (!isChanging_ && before_ && fadeStep_ != 0.0f && !isSilent_) {
        if (!IsOtherMix()) {
            ramp_.GlideTo(values_);
            return;
        }
        LeaveSoundToOther();
    }
    ramp_.JumpTo(values_);
    CFilterChain::SetInputParamsValues(values_);
    BeginAnew();
}

// Gains can move by themselves. But the all-passes of the sum delay those of lower bands: when several jump,
// they would be heard one after the other, and behind low and steep crossovers even a single one comes late.
bool CMixerChain::IsOtherMix() const {
    for (const auto& item : GetItems())
        if (item->bypass && !IsListener(*item) && item->bypass->IsOn() != IsSwitchedOn(*item, values_))
            return true;
    const int count = multiband_->GetInputParamsInfos().GetCount();
    if (multiband_->WantsOtherCrossovers(DSP::CConstParamsValuesDeMux(values_, multibandParams_, count)))
        return true;
    return ramp_.CountJumps(values_) > (multiband_->GetWarmUp() > LongestWarmUp * sampleRate_ ? 0 : 1);
}

void CMixerChain::LeaveSoundToOther() {
    before_->multiband_->TakeSoundFrom(*multiband_);
    before_->ramp_.GoOnFrom(ramp_);
    for (std::size_t i = 0; i < GetItems().size(); ++i)
        if (GetItems()[i]->bypass) *before_->GetItems()[i]->bypass = *GetItems()[i]->bypass;
    isChanging_ = true;
    position_ = 0.0f;
    waited_ = 0;
}

void CMixerChain::BeginAnew() {
    multiband_->BeginAnew();
    for (const auto& item : GetItems())
        if (item->bypass && !IsListener(*item)) item->bypass->SwitchAtOnce(!IsSwitchedOn(*item, values_));
    if (!isChanging_) return;
    past_.Rewind(multiband_->GetWarmUp());
    speed_ = std::min(2 + static_cast<int>(past_.GetBehind() / (CatchUpTime * sampleRate_)), HighestSpeed);
    const int length = past_.GetBehind() / (speed_ - 1);
    joinLength_ = static_cast<int>(std::max(JoinTime * sampleRate_, 2 * length - TwoCatchUps * sampleRate_));
}

void CMixerChain::CatchUp(int samplesCount) {
    for (std::int64_t left = std::int64_t(speed_) * samplesCount; left > 0 && !HasCaughtUp();) {
        const int count = static_cast<int>(std::min<std::int64_t>({left, past_.GetBehind(), PieceLength}));
        ResizeScratch(pastStreams_, pastStreams_.GetCount(), count);
        past_.Replay(pastStreams_, count);
        meters_.Open(count, nullptr);
        for (const auto& item : GetItems())
            if (!IsListener(*item)) item->Process({&pastStreams_, &pastStreams_, count, nullptr});
        meters_.Close();
        left -= count;
    }
}

void CMixerChain::Process(const DSP::CProcessBlock& block) {
    TakeNews(block);
    const DSP::IProcessInfo& ports = GetProcessInfo();
    if (!block.inputs || !block.outputs || block.samplesCount < 1 ||
        block.inputs->GetCount() < ports.GetInputsInfos().GetCount() ||
        block.outputs->GetCount() < ports.GetOutputsInfos().GetCount())
        return;
    Reserve(block.samplesCount);
    isSilent_ = false;
    if (isChanging_) CatchUp(block.samplesCount);
    past_.Add(*block.inputs, block.samplesCount);
    if (isChanging_) {
        ProcessChange(block);
        return;
    }
    DSP::CProcessBlock moving = block;
    moving.variations = ramp_.Advance(block.samplesCount);
    meters_.Open(block.samplesCount);
    CFilterChain::Process(moving);
    meters_.Close();
}

void CMixerChain::ProcessChange(const DSP::CProcessBlock& block) {
    const int count = block.samplesCount;
    ResizeScratch(beforeStreams_, beforeStreams_.GetCount(), count);
    ResizeScratch(heardStreams_, heardStreams_.GetCount(), count);
    DSP::CopyStreams(*block.inputs, beforeStreams_, count);

    const DSP::IParamsVariations* const moves = before_->ramp_.Advance(count);
    before_->meters_.Open(count, HasCaughtUp() ? nullptr : &meters_);
    meters_.Open(count);
    const DSP::IConstAudioStreams* inputs = block.inputs;
    for (std::size_t i = 0; i < GetItems().size(); ++i) {
        CFilterItem& item = *GetItems()[i];
        if (IsListener(item)) {
            Mix(*block.outputs, heardStreams_, count);
            item.Process({&heardStreams_, &heardStreams_, count, nullptr});
            continue;
        }
        before_->RunPart(*before_->GetItems()[i], {&beforeStreams_, &beforeStreams_, count, moves});
        if (!HasCaughtUp()) continue;
        item.Process({inputs, block.outputs, count, nullptr});
        inputs = block.outputs;
    }
    before_->meters_.Close();
    meters_.Close();
    position_ = Mix(*block.outputs, *block.outputs, count);
    isChanging_ = position_ < 1.0f;
    waited_ += count;
}

void CMixerChain::RunPart(CFilterItem& item, const DSP::CProcessBlock& block) {
    DSP::CProcessBlock part = block;
    part.variations = block.variations ? &MapVariations(item, *block.variations) : nullptr;
    item.Process(part);
}

float CMixerChain::Mix(const DSP::IConstAudioStreams& sound, DSP::IAudioStreams& heard,
                       int samplesCount) const {
    float position = position_;
    if (HasCaughtUp())
        CrossFadeStreams(beforeStreams_, sound, heard, samplesCount, position, fadeStep_);
    else
        CopyStreams(beforeStreams_, heard, samplesCount);
    return position;
}

bool CMixerChain::ProcessSilence(const DSP::CProcessBlock& block) {
    TakeNews(block);
    if (!block.outputs || block.samplesCount < 1) return false;
    if (isChanging_) {
        Reserve(block.samplesCount);
        CatchUp(block.samplesCount);
        past_.AddSilence(block.samplesCount);
        const DSP::CEmptyStreams silence(GetProcessInfo().GetInputsInfos().GetCount(), block.samplesCount);
        ProcessChange({&silence, block.outputs, block.samplesCount, nullptr});
        return true;
    }
    past_.AddSilence(block.samplesCount);
    DSP::CProcessBlock moving = block;
    moving.variations = ramp_.Advance(block.samplesCount);
    meters_.Open(block.samplesCount);
    const bool sounds = ProcessSilentParts(moving);
    meters_.Close();
    isSilent_ = past_.IsSilent() && DSP::AreStreamsSilent(*block.outputs);
    return sounds;
}

// The bands say that they sound until their meters have fallen, but their sound is over long before. From
// then on all parts count silence.
bool CMixerChain::ProcessSilentParts(const DSP::CProcessBlock& block) {
    bool sounds = false, silent = true;
    for (const auto& item : GetItems()) {
        DSP::CProcessBlock part = block;
        if (!silent) part.inputs = block.outputs;
        if (silent) {
            part.variations = block.variations ? &MapVariations(*item, *block.variations) : nullptr;
            const bool soundsItself = item->ProcessSilence(part);
            sounds |= soundsItself;
            silent = !soundsItself || HoldsZeros(block);
        } else {
            RunPart(*item, part);
        }
    }
    return sounds;
}

} // namespace PluginsFilters
