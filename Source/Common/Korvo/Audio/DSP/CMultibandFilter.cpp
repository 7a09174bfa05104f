#include "Korvo/Audio/DSP/CMultibandFilter.h"

#include "Korvo/Audio/DSP/EmptyOutputs.h"
#include "Korvo/Audio/DSP/MultibandParams.h"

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
    for (Algorithm::TCrossoverBank& bank : banks_) {
        bank.SetBandsInUse(bandsCount_);
        // Until there are parameters: the curves are copied many times, and those of steep filters are large.
        for (int i = 0; i < bank.crossoversInUse; ++i)
            bank.SetOrder(i, 1);
    }
    lanes_.resize(banks_.size());
    fade_.SetBanks(banks_);
    for (CBand& band : bands_) {
        band.streams.SetCount(inputsCount_);
        band.channels.resize(banks_.size());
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
    SetBlockLength(0); // keeps the memory for the next block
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

void CMultibandFilter::SetBlockLength(int samplesCount) {
    if (samplesCount == blockLength_) return;
    blockLength_ = samplesCount;
    for (CBand& band : bands_)
        band.SetSamplesCount(samplesCount);
}

void CMultibandFilter::CBand::SetSamplesCount(int count) {
    std::size_t channel = 0;
    for (CBandStream& stream : streams.GetVector()) {
        stream.SetSamplesCount(count);
        channels[channel++] = stream.GetSamples();
    }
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
