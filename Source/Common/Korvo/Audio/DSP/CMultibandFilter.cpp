#include "Korvo/Audio/DSP/CMultibandFilter.h"

#include "Korvo/Audio/DSP/CEmptyStreams.h"
#include "Korvo/Audio/DSP/EmptyOutputs.h"
#include "Korvo/Audio/DSP/MultibandParams.h"
#include "Korvo/Audio/DSP/StreamFunctions.h"

#include <algorithm>

namespace Korvo::Audio::DSP {

namespace {

constexpr float fadeTime = 10.0f; // ms
constexpr double twoPi = 6.28318530717958647692;

bool IsOn(float value) { return value > 0.5f; }

} // namespace

CMultibandFilter::CMultibandFilter(const CMultibandSettings& settings)
    : settings_(settings),
      bands_(static_cast<std::size_t>(settings.maxBands)),
      bandsCount_(settings.maxBands),
      wantedBands_(settings.maxBands),
      responses_(settings.maxBands) {}

CMultibandFilter::CMultibandFilter(const CMultibandFilter& other)
    : IFilter(),
      outputCurvesInfos_(other.outputCurvesInfos_),
      settings_(other.settings_),
      bands_(other.bands_),
      bandsCount_(other.bandsCount_),
      sampleRate_(other.sampleRate_),
      angleFactor_(other.angleFactor_),
      outputProduced_(other.outputProduced_),
      wantedBands_(other.wantedBands_),
      responses_(other.settings_.maxBands),
      responsesDirty_(other.responsesDirty_),
      inputParamsInfos_(other.inputParamsInfos_),
      outputParamsInfos_(other.outputParamsInfos_) {}

void CMultibandFilter::Declare() {
    CMultibandDeclaration declaration;
    declaration.minFrequency = settings_.minFrequency;
    declaration.maxFrequency = settings_.maxFrequency;
    declaration.slopesCount = settings_.slopesCount;
    declaration.defaultSlope = settings_.defaultSlope;
    DeclareCrossoverParams(inputParamsInfos_, declaration, GetStrip(0).GetInputParamsInfos(),
                           settings_.maxBands);
    DeclareBandParams(outputParamsInfos_, GetStrip(0).GetOutputParamsInfos(), settings_.maxBands);
}

void CMultibandFilter::Connect() {
    const IProcessInfo& ports = GetStrip(0).GetProcessInfo();
    inputsCount_ = ports.GetInputsInfos().GetCount();
    outputsCount_ = ports.GetOutputsInfos().GetCount();
    stripParamsCount_ = GetStrip(0).GetInputParamsInfos().GetCount();

    banks_.assign(static_cast<std::size_t>(inputsCount_),
                  Algorithm::TCrossoverBank(settings_.slopesCount, settings_.maxBands));
    for (Algorithm::TCrossoverBank& bank : banks_)
        bank.SetBandsInUse(bandsCount_);
    lanes_.resize(banks_.size());
    fade_.SetBanks(banks_);
    for (CBand& band : bands_) {
        band.streams.SetCount(inputsCount_);
        band.variations.SetStepsCount(3);
        band.variations.SetValuesCount(stripParamsCount_);
    }
    wanted_.resize(bands_.size());
    designed_.resize(bands_.size());
    ramps_.resize(bands_.size());
    bandSamples_.resize(bands_.size());
    plainBands_.resize(bands_.size());
    plainBlocks_.resize(bands_.size());
    UpdateCrossoverResponses();

    const int outputs = GetStrip(0).GetOutputParamsValues().GetCount();
    const int strings = GetStrip(0).GetOutputStringsValues().GetCount();
    outputParamsValues_ = CParamsValues(outputs * settings_.maxBands);
    outputStringsValues_.GetVector().SetSize(strings * settings_.maxBands, false);
    CopyStripOutputs();
}

const DataModel::Objects::IConstProductInfo& CMultibandFilter::GetProductInfo() const {
    return GetStrip(0).GetProductInfo();
}
const IProcessInfo& CMultibandFilter::GetProcessInfo() const { return GetStrip(0).GetProcessInfo(); }
IOutputDataSync* CMultibandFilter::GetOutputDataSync() { return GetStrip(0).GetOutputDataSync(); }
IDirtyFlags& CMultibandFilter::GetOutputCurvesDirtyFlags() { return EmptyOutputs::DirtyFlags(); }
const ISurfaces& CMultibandFilter::GetOutputSurfaces() const { return EmptyOutputs::Surfaces(); }
IDirtyFlags& CMultibandFilter::GetOutputSurfacesDirtyFlags() { return EmptyOutputs::DirtyFlags(); }
const ILegacyPresets& CMultibandFilter::GetLegacyPresets() const { return EmptyOutputs::LegacyPresets(); }

int CMultibandFilter::GetTailLength() const {
    int length = 0;
    for (int band = 0; band < settings_.maxBands; ++band)
        length = std::max(length, GetStrip(band).GetTailLength());
    return length;
}

int CMultibandFilter::GetLatency() const {
    int latency = 0;
    for (int band = 0; band < settings_.maxBands; ++band)
        latency = std::max(latency, GetStrip(band).GetLatency());
    return latency;
}

void CMultibandFilter::SetSampleRate(double rate, bool& applyDefaults) {
    if (rate != sampleRate_)
        for (Algorithm::TCrossoverBank& bank : banks_) {
            // Filters of another rate would turn what these remember into a burst.
            bank.SetBandsInUse(0);
            bank.SetBandsInUse(bandsCount_);
        }
    sampleRate_ = rate;
    angleFactor_ = rate == 0.0 ? 0.0f : static_cast<float>(twoPi / rate);
    outputProduced_ = false;
    fade_.End();
    for (int band = 0; band < settings_.maxBands; ++band)
        GetStrip(band).SetSampleRate(rate, applyDefaults);
    stripParamsCount_ = GetStrip(0).GetInputParamsInfos().GetCount();
    for (CBand& band : bands_) {
        band.strip.SetSampleRate(rate);
        band.strip.UpdateFadeStep(fadeTime);
        band.mute.SetSampleRate(rate);
        band.mute.UpdateFadeStep();
        band.SwitchOffWhenMuted();
    }
    if (applyDefaults) SetInputParamsValues(GetDefaults(inputParamsInfos_));
}

void CMultibandFilter::Reset() {
    for (CBand& band : bands_)
        band.SetSamplesCount(0); // keeps the memory for the next block
    for (int band = 0; band < settings_.maxBands; ++band)
        GetStrip(band).Reset();
}

void CMultibandFilter::SetInputParamsValues(const IConstParamsValues& values) {
    TellStrips(values, 0, settings_.maxBands);
    SetupBands(values);
}

void CMultibandFilter::TellStrips(const IConstParamsValues& values, int firstBand, int endBand) {
    const CMultibandLayout layout(stripParamsCount_);
    for (int band = firstBand; band < endBand; ++band)
        GetStrip(band).SetInputParamsValues(
            CConstParamsValuesDeMux(values, layout.GetBandParams(band), stripParamsCount_));
}

void CMultibandFilter::SetupBands(const IConstParamsValues& values) {
    const CMultibandLayout layout(stripParamsCount_);
    bool anySolo = false;
    for (int band = 0; band < settings_.maxBands && !anySolo; ++band)
        anySolo = IsOn(values.GetValue(layout.GetSolo(band)));
    for (int band = 0; band < settings_.maxBands; ++band) {
        const bool muted = IsOn(values.GetValue(layout.GetMute(band))) ||
                           (anySolo && !IsOn(values.GetValue(layout.GetSolo(band))));
        GetBand(band).SetSwitches(IsOn(values.GetValue(layout.GetBypass(band))), muted);
    }

    wantedBands_ = std::clamp(static_cast<int>(values.GetValue(layout.GetBands())), 0, settings_.maxBands);
    const int highestOrder = std::min(settings_.slopesCount, Algorithm::highestOrder);
    for (int i = 0; i < settings_.maxBands - 1; ++i)
        wanted_[static_cast<std::size_t>(i)] = {
            std::clamp(static_cast<int>(values.GetValue(layout.GetSlope(i)) + 0.5f), 1, highestOrder),
            values.GetValue(layout.GetFrequency(i)) * angleFactor_};
    SetupCrossovers();
    // Bands that wait for the end of a fade aren't processed, and values are told only once.
    TellStrips(values, GetSoundingBands(), wantedBands_);
}

bool CMultibandFilter::WantsOtherFilter(int crossover) const {
    const CCrossoverSettings& wanted = wanted_[static_cast<std::size_t>(crossover)];
    const CCrossoverSettings& designed = designed_[static_cast<std::size_t>(crossover)];
    return wanted.order != designed.order || !CanGlide(designed, wanted.angle, sampleRate_);
}

bool CMultibandFilter::WantsOtherFilters() const {
    if (wantedBands_ != bandsCount_) return true;
    for (int i = 0; i < bandsCount_ - 1; ++i)
        if (WantsOtherFilter(i)) return true;
    return false;
}

// Crossovers that begin anew, and one after the other all that hear them.
int CMultibandFilter::GetWarmUp() const {
    int length = 0;
    for (int i = 0; i < wantedBands_ - 1; ++i)
        if (length > 0 || i >= bandsCount_ - 1 || WantsOtherFilter(i))
            length += DSP::GetWarmUp(wanted_[static_cast<std::size_t>(i)], sampleRate_);
    return length;
}

// While one set of filters fades into another, the next one has to wait. Frequencies only wait to jump.
void CMultibandFilter::SetupCrossovers() {
    const bool waits = fade_.IsRunning();
    if (!waits) {
        if (outputProduced_ && WantsOtherFilters())
            fade_.Start(banks_, GetWarmUp(), GetFadeStep(sampleRate_, fadeTime));
        bandsCount_ = wantedBands_;
        for (Algorithm::TCrossoverBank& bank : banks_)
            bank.SetBandsInUse(bandsCount_);
    }
    const bool fadesIn = fade_.IsRunning() && !waits;
    for (int i = 0; i < bandsCount_ - 1; ++i) {
        CCrossoverSettings settings = wanted_[static_cast<std::size_t>(i)];
        const CCrossoverSettings& designed = designed_[static_cast<std::size_t>(i)];
        const bool glides = CanGlide(designed, settings.angle, sampleRate_);
        if (waits) settings = {designed.order, glides ? settings.angle : designed.angle};
        const bool beginsAnew = !glides || settings.order != designed.order;
        if (fadesIn && beginsAnew) // what it remembers would burst
            for (Algorithm::TCrossoverBank& bank : banks_)
                bank.ClearState(i);
        else if (outputProduced_) // the blocks take it downwards
            settings.angle = std::max(settings.angle, designed.angle);
        SetupCrossover(i, settings);
    }
    responsesDirty_ = true;
}

void CMultibandFilter::AdvanceFade(int samplesCount) {
    if (!fade_.IsRunning()) return;
    fade_.Advance(samplesCount);
    if (!fade_.IsRunning() && WantsOtherFilters()) SetupCrossovers();
}

void CMultibandFilter::CBand::SetSamplesCount(int count) {
    for (CBandStream& stream : streams.GetVector())
        stream.SetSamplesCount(count);
}

// A strip that is heard under a mute fade stays as it is until nobody hears it any more: taking it away at
// once would let the band through at its full level while the fade is still open.
void CMultibandFilter::CBand::SetSwitches(bool bypass, bool muted) {
    const bool inaudible = mute.IsOn() && !mute.IsFading();
    bypassed = bypass;
    mute.SetOn(muted);
    if (inaudible)
        strip.SwitchAtOnce(muted || bypass);
    else
        strip.SetBypass(bypass);
}

void CMultibandFilter::CBand::SwitchOffWhenMuted() {
    if (mute.IsOn() && !mute.IsFading()) strip.SwitchAtOnce(true);
}

void CMultibandFilter::SetupCrossover(int index, const CCrossoverSettings& settings) {
    CCrossoverSettings& designed = designed_[static_cast<std::size_t>(index)];
    if (designed.order == settings.order && designed.angle == settings.angle) return;
    designed = settings;
    const Algorithm::CDesignAngle design(settings.angle);
    for (Algorithm::TCrossoverBank& bank : banks_) {
        bank.SetOrder(index, settings.order);
        bank.Design(index, design);
    }
}

// A moving crossover is designed anew after every second sample.
void CMultibandFilter::PrepareRamp(int crossover, const CProcessBlock& block) {
    Algorithm::CDesignRamp& ramp = ramps_[static_cast<std::size_t>(crossover)];
    ramp.clear();
    CCrossoverSettings& wanted = wanted_[static_cast<std::size_t>(crossover)];
    const CCrossoverSettings& designed = designed_[static_cast<std::size_t>(crossover)];
    const int frequency = CMultibandLayout(stripParamsCount_).GetFrequency(crossover);
    const int steps = block.variations ? std::min(block.variations->GetStepsCount(), 3) : 0;
    float angles[3] = {wanted.angle, 0.0f, 0.0f};
    int highest = 0;
    for (int step = 0; step < steps; ++step) {
        angles[step] = block.variations->GetStep(step).GetValue(frequency) * angleFactor_;
        if (angles[step] != 0.0f) highest = step;
    }
    if (highest == 0 && designed.angle == wanted.angle) return;
    // Filters that can't follow wait until others may fade in.
    if (!CanGlide(designed, angles[0], sampleRate_)) return;
    const CCrossoverSettings start = {designed.order, Glide(designed, angles[0])};
    CCrossoverSettings reached = start;
    for (int i = 0; i < block.samplesCount; ++i) {
        for (int step = highest - 1; step >= 0; --step)
            angles[step] += angles[step + 1];
        if (i % 2 == 0) continue;
        reached.angle = Glide(reached, angles[0]);
        ramp.emplace_back(reached.angle);
    }
    if (!CanGlide(designed, angles[0], sampleRate_)) { // the next block names the new frequency
        ramp.clear();
        return;
    }
    SetupCrossover(crossover, start);
    designed_[static_cast<std::size_t>(crossover)] = reached;
    wanted.angle = angles[0];
    responsesDirty_ = true;
}

void CMultibandFilter::PrepareBandVariations(int band, const IParamsVariations* variations) {
    CDynamicParamsVariations& target = GetBand(band).variations;
    const int steps = variations ? variations->GetStepsCount() : 0;
    target.SetStepsCount(steps);
    if (steps == 0) return;
    const int first = CMultibandLayout(stripParamsCount_).GetBandParams(band);
    target.SetValuesCount(stripParamsCount_);
    for (int step = 0; step < steps; ++step)
        for (int i = 0; i < stripParamsCount_; ++i)
            target.GetStep(step).SetValue(i, variations->GetStep(step).GetValue(first + i));
    target.TrimZeroSteps();
}

void CMultibandFilter::Process(const CProcessBlock& block) {
    if (!block.inputs || !block.outputs || block.inputs->GetCount() < inputsCount_ ||
        block.outputs->GetCount() < outputsCount_)
        return;
    if (block.variations && block.variations->GetStepsCount() > 0) SetupBands(block.variations->GetStep(0));
    outputProduced_ = true; // from now on other filters have to fade in
    if (bandsCount_ < 1) return;
    const Algorithm::CFlushDenormals flush;
    SplitBands(block, *block.inputs);
    ProcessBands(block, false);
    MergeBands(block);
}

bool CMultibandFilter::ProcessSilence(const CProcessBlock& block) {
    if (block.variations && block.variations->GetStepsCount() > 0) SetupBands(block.variations->GetStep(0));
    if (!block.outputs || block.outputs->GetCount() < outputsCount_) return false;
    if (outputProduced_ && bandsCount_ > 0) {
        const Algorithm::CFlushDenormals flush;
        SplitBands(block, CEmptyStreams(inputsCount_, block.samplesCount));
        outputProduced_ = ProcessBands(block, true);
        MergeBands(block);
        return outputProduced_;
    }
    // The strips go on counting silence, and their meters fall.
    for (int band = 0; band < bandsCount_; ++band) {
        PrepareBandVariations(band, block.variations);
        CProcessBlock silent = block;
        silent.inputs = nullptr;
        silent.variations = &GetBand(band).variations;
        GetBand(band).strip.ProcessSilence(silent, GetStrip(band));
    }
    SkipMutes(0, block.samplesCount);
    AdvanceFade(block.samplesCount);
    ClearStreams(*block.outputs);
    return false;
}

void CMultibandFilter::CollectBands(int channel) {
    for (int band = 0; band < GetSoundingBands(); ++band)
        bandSamples_[static_cast<std::size_t>(band)] =
            GetBand(band).streams.GetVector()[channel].GetSamples();
}

// Everything that longer blocks need, also for bands, fades and ramps that come into use later.
void CMultibandFilter::Reserve(int samplesCount) {
    if (samplesCount <= reserved_) return;
    reserved_ = samplesCount;
    for (int band = 0; band < settings_.maxBands; ++band) {
        GetBand(band).SetSamplesCount(samplesCount);
        GetBand(band).strip.Reserve(samplesCount, GetStrip(band));
    }
    for (Algorithm::CDesignRamp& ramp : ramps_)
        ramp.reserve(static_cast<std::size_t>(samplesCount / 2));
    fade_.Reserve(settings_.maxBands, samplesCount);
}

void CMultibandFilter::SplitBands(const CProcessBlock& block, const IConstAudioStreams& inputs) {
    Reserve(block.samplesCount);
    for (int band = 0; band < GetSoundingBands(); ++band)
        GetBand(band).SetSamplesCount(block.samplesCount);
    for (int crossover = 0; crossover < bandsCount_ - 1; ++crossover)
        PrepareRamp(crossover, block);
    for (int channel = 0; channel < inputsCount_; ++channel) {
        Algorithm::CCrossoverLanes& lanes = lanes_[static_cast<std::size_t>(channel)];
        CopySound(*inputs.GetAt(channel), lanes.GetInput(block.samplesCount), block.samplesCount);
        CollectBands(channel);
        lanes.Split(banks_[static_cast<std::size_t>(channel)], ramps_.data(), bandSamples_.data(),
                    block.samplesCount);
        if (fade_.IsRunning())
            fade_.Split(channel, *inputs.GetAt(channel), bandSamples_.data(), bandsCount_,
                        block.samplesCount);
    }
}

// Runs the strips and the mutes in place. True when any band may still sound.
bool CMultibandFilter::ProcessBands(const CProcessBlock& block, bool silentInput) {
    bool sounds = false;
    int plain = 0;
    const int count = GetSoundingBands();
    for (int i = 0; i < count; ++i) {
        CBand& band = GetBand(i);
        PrepareBandVariations(i, block.variations);
        const CProcessBlock strip = {&band.streams, &band.streams, block.samplesCount, &band.variations};
        if (silentInput && AreStreamsSilent(band.streams)) {
            sounds |= band.strip.ProcessSilence(strip, GetStrip(i));
            continue;
        }
        sounds = true;
        if (band.strip.IsOn() && !band.strip.IsFading()) {
            plainBands_[static_cast<std::size_t>(plain)] = i;
            plainBlocks_[static_cast<std::size_t>(plain++)] = strip;
        } else {
            band.strip.Process(strip, GetStrip(i));
        }
    }
    if (plain > 0) ProcessStrips(plainBands_.data(), plainBlocks_.data(), plain);

    const CEmptyStreams silence(outputsCount_, block.samplesCount);
    for (int i = 0; i < count; ++i) {
        CBand& band = GetBand(i);
        if (!band.mute.IsOn() && !band.mute.IsFading()) continue; // as in most bands
        band.mute.Process(band.streams, silence, band.streams, block.samplesCount);
        band.SwitchOffWhenMuted();
    }
    SkipMutes(count, block.samplesCount);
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
        const bool direct = output.GetSamples() && output.GetStride() == 1;
        float* sum = direct ? output.GetSamples() : bandSamples_[0];
        if (fade_.IsRunning()) fade_.Merge(channel, bandSamples_.data(), block.samplesCount);
        lanes_[static_cast<std::size_t>(channel)].Merge(banks_[static_cast<std::size_t>(channel)],
                                                        ramps_.data(), bandSamples_.data(), sum,
                                                        block.samplesCount);
        if (fade_.IsRunning()) fade_.Mix(sum, block.samplesCount);
        if (!direct) CopyStream(*GetBand(0).streams.GetAt(channel), output, block.samplesCount);
    }
    AdvanceFade(block.samplesCount);
}

void CMultibandFilter::UpdateOutputs() {
    if (responsesDirty_) UpdateCrossoverResponses();
    responsesDirty_ = false;
    for (int band = 0; band < settings_.maxBands; ++band)
        GetStrip(band).UpdateOutputs();
    CopyStripOutputs();
}

void CMultibandFilter::CopyStripOutputs() {
    int nextValue = 0, nextString = 0;
    for (int band = 0; band < settings_.maxBands; ++band) {
        const IConstParamsValues& values = GetStrip(band).GetOutputParamsValues();
        for (int i = 0; i < values.GetCount(); ++i)
            outputParamsValues_.SetValue(nextValue++, values.GetValue(i));
        const IStringsValues& strings = GetStrip(band).GetOutputStringsValues();
        for (int i = 0; i < strings.GetCount(); ++i)
            outputStringsValues_.SetValue(nextString++, strings.GetValue(i));
    }
}

} // namespace Korvo::Audio::DSP
