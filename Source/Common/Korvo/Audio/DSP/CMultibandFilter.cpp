/*
 * Prepares what the bands run on: it turns one flat vector of values into strip parameters,
 * switches and crossover designs, and collects the strips' outputs into flat vectors again.
 * Connect sizes everything from strip 0, which speaks for all strips, so it has to run before any
 * values are set. Crossover angles depend on the sample rate, but are worked out only when values
 * are set, so a new rate reaches the crossovers with the next values. designed_ remembers what the
 * banks were last given, and unchanged crossovers are left alone.
 */
#include "Korvo/Audio/DSP/CMultibandFilter.h"

#include "Korvo/Audio/DSP/EmptyOutputs.h"

#include <algorithm>

namespace Korvo::Audio::DSP {

namespace {

constexpr float FadeTime = 10.0f; // ms
constexpr double TwoPi = 6.28318530717958647692;

// Switches arrive as floats; exactly 0.5 still counts as off.
bool IsOn(float value) { return value > 0.5f; }

} // namespace

CMultibandFilter::CMultibandFilter(const CMultibandSettings& settings)
    : settings_(settings),
      bands_(static_cast<std::size_t>(settings.maxBands)),
      bandsCount_(settings.maxBands),
      responses_(settings.maxBands) {}

// Banks, designs and block length aren't taken over. Connect builds the banks anew, and
// blockLength_ starts at 0, so the first block with samples renews the channel pointers, which
// come over with bands_ and still lead into the other filter's streams.
CMultibandFilter::CMultibandFilter(const CMultibandFilter& other)
    : IFilter(),
      outputCurvesInfos_(other.outputCurvesInfos_),
      settings_(other.settings_),
      bands_(other.bands_),
      bandsCount_(other.bandsCount_),
      sampleRate_(other.sampleRate_),
      angleFactor_(other.angleFactor_),
      outputProduced_(other.outputProduced_),
      responses_(other.settings_.maxBands),
      responsesDirty_(other.responsesDirty_),
      inputParamsInfos_(other.inputParamsInfos_),
      outputParamsInfos_(other.outputParamsInfos_) {}

// GetStrip is pure virtual here, so this and Connect can't be called from this class's own
// constructors; the derived class calls them once its strips exist.
void CMultibandFilter::Declare() {
    DeclareCrossoverParams(inputParamsInfos_, CMultibandDeclaration{settings_},
                           GetStrip(0).GetInputParamsInfos(), settings_.maxBands);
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
    for (CBand& band : bands_) {
        band.streams.SetCount(inputsCount_);
        band.channels.resize(banks_.size());
        band.variations.SetStepsCount(3);
        band.variations.SetValuesCount(stripParamsCount_);
    }
    // New entries have order 0, while a wanted order is at least 1, so the first values design
    // every crossover in use.
    designed_.resize(bands_.size());
    bandSamples_.resize(bands_.size());
    plainBands_.resize(bands_.size());
    plainBlocks_.resize(bands_.size());
    // Reads the first bank, so the banks must be there and the strips need at least one input.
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

// Bands run side by side, so the longest tail counts, not the sum: 100 and 300 give 300. Latency
// follows the same rule.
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
    // Filters of another rate would turn what these remember into a burst.
    if (rate != sampleRate_)
        for (Algorithm::TCrossoverBank& bank : banks_)
            bank.ClearState();
    sampleRate_ = rate;
    // At 48000 Hz the factor is about 0.000131, so 1000 Hz becomes 0.131 radians for each sample.
    // A rate of 0 would divide to infinity.
    angleFactor_ = rate == 0.0 ? 0.0f : static_cast<float>(TwoPi / rate);
    outputProduced_ = false;
    for (int band = 0; band < settings_.maxBands; ++band)
        GetStrip(band).SetSampleRate(rate, applyDefaults);
    stripParamsCount_ = GetStrip(0).GetInputParamsInfos().GetCount();
    // Must come before the fade steps below, which need the rate that this hands on.
    EndFades();
    for (CBand& band : bands_) {
        band.strip.UpdateFadeStep(FadeTime);
        band.mute.UpdateFadeStep();
    }
    if (applyDefaults) SetInputParamsValues(GetDefaults(inputParamsInfos_));
}

void CMultibandFilter::EndFades() {
    for (CBand& band : bands_) {
        band.strip.SetSampleRate(sampleRate_);
        band.mute.SetSampleRate(sampleRate_);
        band.SwitchOffWhenMuted();
    }
}

// Designs, switches and parameters stay; only the crossovers' memory and fades under way are
// dropped.
void CMultibandFilter::BeginAnew() {
    for (Algorithm::TCrossoverBank& bank : banks_)
        bank.ClearState();
    EndFades();
}

// The banks bring both their designs and the sound they hold, so designed_ has to come with them,
// or later comparisons would be made against the wrong crossovers. Both filters need the same
// number of bands.
void CMultibandFilter::TakeSoundFrom(const CMultibandFilter& other) {
    banks_ = other.banks_;
    designed_ = other.designed_;
    bandsCount_ = other.bandsCount_;
    outputProduced_ = other.outputProduced_;
    for (std::size_t i = 0; i < bands_.size(); ++i) {
        bands_[i].strip = other.bands_[i].strip;
        bands_[i].mute = other.bands_[i].mute;
    }
}

void CMultibandFilter::Reset() {
    SetBlockLength(0); // keeps the memory for the next block
    for (int band = 0; band < settings_.maxBands; ++band)
        GetStrip(band).Reset();
}

void CMultibandFilter::SetInputParamsValues(const IConstParamsValues& values) {
    const CMultibandLayout layout(stripParamsCount_);
    for (int band = 0; band < settings_.maxBands; ++band)
        GetStrip(band).SetInputParamsValues(
            CConstParamsValuesDeMux(values, layout.GetBandParams(band), stripParamsCount_));
    SetupBands(values);
}

void CMultibandFilter::SetupBands(const IConstParamsValues& values) {
    const CMultibandLayout layout(stripParamsCount_);
    bool anySolo = false;
    for (int band = 0; band < settings_.maxBands && !anySolo; ++band)
        anySolo = IsOn(values.GetValue(layout.GetSolo(band)));
    for (int band = 0; band < settings_.maxBands; ++band) {
        // Mute wins over solo. With solo on band 1 of four, bands 0, 2 and 3 count as muted, and
        // band 1 is heard unless its own mute is on.
        const bool muted = IsOn(values.GetValue(layout.GetMute(band))) ||
                           (anySolo && !IsOn(values.GetValue(layout.GetSolo(band))));
        GetBand(band).SetSwitches(IsOn(values.GetValue(layout.GetBypass(band))), muted);
    }

    bandsCount_ = GetBandsCount(values);
    for (Algorithm::TCrossoverBank& bank : banks_)
        bank.SetBandsInUse(bandsCount_);
    // Four bands have three crossovers; with one band or none the loop doesn't run.
    for (int i = 0; i < bandsCount_ - 1; ++i)
        SetupCrossover(i, GetCrossover(i, values));
    responsesDirty_ = true;
}

int CMultibandFilter::GetBandsCount(const IConstParamsValues& values) const {
    // The fraction is cut off, so 3.9 gives 3, and the clamp keeps the count within the bands that
    // exist.
    return std::clamp(static_cast<int>(values.GetValue(CMultibandLayout::GetBands())), 0, settings_.maxBands);
}

CMultibandFilter::CCrossoverDesign CMultibandFilter::GetCrossover(int index,
                                                                  const IConstParamsValues& values) const {
    const CMultibandLayout layout(stripParamsCount_);
    const int highestOrder = std::min(settings_.slopesCount, Algorithm::HighestOrder);
    // Slopes are rounded to the nearest order: 2.6 + 0.5 = 3.1 gives 3.
    return {std::clamp(static_cast<int>(values.GetValue(layout.GetSlope(index)) + 0.5f), 1, highestOrder),
            values.GetValue(layout.GetFrequency(index)) * angleFactor_};
}

// Goes through the same conversions as SetupBands, so equal values give equal floats and the exact
// comparison holds.
bool CMultibandFilter::WantsOtherCrossovers(const IConstParamsValues& values) const {
    if (GetBandsCount(values) != bandsCount_) return true;
    for (int i = 0; i < bandsCount_ - 1; ++i)
        if (GetCrossover(i, values) != designed_[static_cast<std::size_t>(i)]) return true;
    return false;
}

// One after the other hears the one before.
int CMultibandFilter::GetWarmUp() const {
    double length = 0;
    for (int i = 0; i < bandsCount_ - 1; ++i) {
        const CCrossoverDesign& crossover = designed_[static_cast<std::size_t>(i)];
        // Lower and steeper crossovers take longer: order 2 at an angle of 0.131 adds 12 / 0.131,
        // about 92 samples, and a tenth of that frequency ten times as many.
        length += (5.0 * crossover.order + 2) / crossover.angle;
    }
    // Capped at one second. An angle of 0 makes the length infinite, which must not reach the cast
    // to int.
    return static_cast<int>(length < sampleRate_ ? length : sampleRate_); // also for what isn't a number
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
        // Fetched again after each change of length, since a buffer that grows may move. Connect
        // gives channels one entry for each stream.
        channels[channel++] = stream.GetSamples();
    }
}

// A strip that is heard under a mute fade stays as it is until nobody hears it any more: taking it away at
// once would let the band through at its full level while the fade is still open.
void CMultibandFilter::CBand::SetSwitches(bool bypass, bool muted) {
    // Must be read before mute changes. A band that was silent gets its strip set at once, so it
    // opens with the strip already in place; one still heard keeps its strip and only fades the
    // bypass.
    const bool inaudible = IsSilenced();
    bypassed = bypass;
    mute.SetOn(muted);
    if (inaudible)
        strip.SwitchAtOnce(muted || bypass);
    else
        strip.SetBypass(bypass);
}

// Ends what SetSwitches had to put off: once the mute fade is over, the strip can go without being
// heard.
void CMultibandFilter::CBand::SwitchOffWhenMuted() {
    if (IsSilenced()) strip.SwitchAtOnce(true);
}

void CMultibandFilter::SetupCrossover(int index, const CCrossoverDesign& wanted) {
    CCrossoverDesign& designed = designed_[static_cast<std::size_t>(index)];
    // Values are set as a whole, so most calls may concern other parameters; this spares a new
    // design for each bank.
    if (designed == wanted) return;
    designed = wanted;
    const Algorithm::CDesignAngle angle(wanted.angle);
    for (Algorithm::TCrossoverBank& bank : banks_) {
        bank.SetOrder(index, wanted.order);
        bank.Design(index, angle);
    }
}

// Clears the dirty flag, so whoever wants to know whether the responses changed has to ask before
// this call.
void CMultibandFilter::UpdateOutputs() {
    if (responsesDirty_) UpdateCrossoverResponses();
    responsesDirty_ = false;
    for (int band = 0; band < settings_.maxBands; ++band) {
        if (band >= bandsCount_) GetStrip(band).Reset(); // nobody plays it, and its meters would stand still
        GetStrip(band).UpdateOutputs();
    }
    CopyStripOutputs();
}

// Writes one strip after the other without gaps. Connect made room for maxBands times the counts
// of strip 0, so all strips must have the same number of outputs.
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
