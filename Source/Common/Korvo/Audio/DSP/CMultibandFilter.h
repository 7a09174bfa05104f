// Splits sound into bands, runs each band through a filter of its own, its strip, and sums the bands again so
// that the sum stays flat: with all strips at rest the output is the input passed through the crossovers'
// all-passes. Everything here is the same for every kind of strip; TMultibandFromFilterBase adds the strips.
//
// One flat vector holds all parameters: the number of bands, and then for each band its bypass, mute and solo
// switches, the parameters of its strip, and the frequency and slope of the crossover above it (see
// MultibandParams.h). Output values follow band after band.
//
// Switches of bands fade. Other crossovers begin at once, with what the filters hold of the sound: to hear
// nothing of that, a second multiband filter takes the sound over, and this one begins anew and is faded in.
//
// All of it runs on the audio thread. A block allocates only while it is longer than all before it.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/CCrossoverLanes.h"
#include "Korvo/Audio/DSP/CBandResponses.h"
#include "Korvo/Audio/DSP/CCrossFader.h"
#include "Korvo/Audio/DSP/CFilterBypassManager.h"
#include "Korvo/Audio/DSP/MultibandParams.h"
#include "Korvo/Containers/ValueVectors.h"

#include <vector>

namespace Korvo::Audio::DSP {

// One channel of a band, in a buffer that the crossovers' lanes can work on.
class CBandStream final : public virtual IAudioStream {
public:
    void SetSamplesCount(int count) {
        samples_.SetSamplesCount(count);
        count_ = count;
    }
    float* GetSamples() override { return samples_.GetSamples(); }
    const float* GetSamples() const override { return samples_.GetSamples(); }
    int GetSamplesCount() const override { return count_; }
    int GetStride() const override { return 1; }

private:
    Algorithm::CLaneSamples samples_;
    int count_ = 0;
};

struct CMultibandSettings : CCrossoverSettings {
    int maxBands = 7;
};

class CMultibandFilter : public virtual IFilter {
public:
    const DataModel::Objects::IConstProductInfo& GetProductInfo() const override;
    void SetSampleRate(double rate, bool& applyDefaults) override;
    void Reset() override;
    IParamsInfos& GetInputParamsInfos() override { return inputParamsInfos_; }
    const IParamsInfos& GetInputParamsInfos() const override { return inputParamsInfos_; }
    void SetInputParamsValues(const IConstParamsValues& values) override;
    const IProcessInfo& GetProcessInfo() const override;
    int GetTailLength() const override; // the largest of all strips, used or not
    int GetLatency() const override;
    void Process(const CProcessBlock& block) override;
    bool ProcessSilence(const CProcessBlock& block) override;

    IOutputDataSync* GetOutputDataSync() override;
    void UpdateOutputs() override;
    IParamsInfos& GetOutputParamsInfos() override { return outputParamsInfos_; }
    const IParamsInfos& GetOutputParamsInfos() const override { return outputParamsInfos_; }
    const IConstParamsValues& GetOutputParamsValues() const override { return outputParamsValues_; }
    IStringsInfos& GetOutputStringsInfos() override { return outputStringsInfos_; }
    const IStringsInfos& GetOutputStringsInfos() const override { return outputStringsInfos_; }
    const IStringsValues& GetOutputStringsValues() const override { return outputStringsValues_; }
    ICurvesInfos& GetOutputCurvesInfos() override { return outputCurvesInfos_; }
    const ICurvesInfos& GetOutputCurvesInfos() const override { return outputCurvesInfos_; }
    const ICurves& GetOutputCurves() const override { return outputCurves_; }
    IDirtyFlags& GetOutputCurvesDirtyFlags() override;
    ISurfacesInfos& GetOutputSurfacesInfos() override { return outputSurfacesInfos_; }
    const ISurfacesInfos& GetOutputSurfacesInfos() const override { return outputSurfacesInfos_; }
    const ISurfaces& GetOutputSurfaces() const override;
    IDirtyFlags& GetOutputSurfacesDirtyFlags() override;
    const ILegacyPresets& GetLegacyPresets() const override;

    // Memory for blocks of this length, whatever is switched or comes into use.
    void Reserve(int samplesCount);
    // Whether these values ask for other crossovers than there are.
    bool WantsOtherCrossovers(const IConstParamsValues& values) const;
    // How many samples it takes until nobody hears any more that the crossovers began from silence.
    int GetWarmUp() const;
    void BeginAnew();                                  // from silence, with all fades at their ends
    void TakeSoundFrom(const CMultibandFilter& other); // of the same kind; strips keep their own

    int GetMaxBands() const { return settings_.maxBands; }
    int GetBandsCount() const { return bandsCount_; } // in use
    // What the switches ask for, whatever fades are still under way. A muted band may be muted by the solo of
    // another.
    bool IsBandBypassed(int band) const { return bands_[static_cast<std::size_t>(band)].bypassed; }
    bool IsBandMuted(int band) const { return bands_[static_cast<std::size_t>(band)].mute.IsOn(); }
    // The magnitude of the band over the frequency in Hz, without its strip. The object stays for the life of
    // the filter; UpdateOutputs brings it up to date when the flag below is set.
    const Math::IFunction& GetBandResponse(int band) const { return responses_.GetBand(band); }
    bool AreResponsesDirty() const { return responsesDirty_; }

protected:
    explicit CMultibandFilter(const CMultibandSettings& settings);
    CMultibandFilter(const CMultibandFilter& other);
    CMultibandFilter& operator=(const CMultibandFilter&) = delete;

    // One of these ends the constructors of the class that holds the strips: the first declares the
    // parameters, a copy has them already.
    void Declare();
    void Connect();

    virtual IFilter& GetStrip(int band) = 0;
    const IFilter& GetStrip(int band) const { return const_cast<CMultibandFilter*>(this)->GetStrip(band); }
    // Whether the function below takes bands that pass by their strips, and only measures them. Without it,
    // other strips would be heard in bands that are bypassed.
    virtual bool MeasuresBypassedBands() const = 0;
    // Runs the strips of some bands, one block for each.
    virtual void ProcessStrips(const int* bands, const CStripBlock* blocks, int count) = 0;

    // For the curves of a derived class, which fills both and answers the dirty flags.
    CCurvesInfos outputCurvesInfos_;
    Containers::TPointersValueVector<const Math::IFunction> outputCurves_;

private:
    struct CCrossoverDesign {
        int order = 0;
        float angle = 0.0f; // radians for each sample

        bool operator==(const CCrossoverDesign& other) const {
            return order == other.order && angle == other.angle;
        }
        bool operator!=(const CCrossoverDesign& other) const { return !(*this == other); }
    };
    struct CBand {
        CFilterBypassManager strip; // off: the band passes by its strip
        CCrossFader mute;           // on: muted
        bool bypassed = false;
        // What the crossovers give, and in its place what the strip makes of it.
        Containers::TDynamicCollection<CBandStream, IAudioStream> streams;
        std::vector<float*> channels;        // their samples
        CDynamicParamsVariations variations; // of the strip's parameters

        void SetSamplesCount(int count);
        void SetSwitches(bool bypass, bool muted);
        void SwitchOffWhenMuted();
        bool IsSilenced() const { return mute.IsOn() && !mute.IsFading(); } // to the end
    };

    void SetupBands(const IConstParamsValues& values);
    int GetBandsCount(const IConstParamsValues& values) const;
    CCrossoverDesign GetCrossover(int index, const IConstParamsValues& values) const;
    void SetupCrossover(int index, const CCrossoverDesign& wanted);
    void EndFades();
    // Those of the strip's parameters, null when nothing moves.
    const IParamsVariations* PrepareBandVariations(int band, const IParamsVariations* variations);

    void SetBlockLength(int samplesCount); // of all bands' streams
    void SplitBands(const CProcessBlock& block, const IConstAudioStreams& inputs);
    bool ProcessBands(const CProcessBlock& block, bool silentInput);
    void MergeBands(const CProcessBlock& block);
    void SkipMutes(int firstBand, int samplesCount);
    // One channel of every band in use.
    void CollectBands(int channel);

    void UpdateCrossoverResponses() { responses_.Update(banks_[0], sampleRate_); }
    void CopyStripOutputs();

    CBand& GetBand(int band) { return bands_[static_cast<std::size_t>(band)]; }

    CMultibandSettings settings_;
    std::vector<CBand> bands_;
    int inputsCount_ = 0;
    int outputsCount_ = 0;
    int stripParamsCount_ = 0;
    int bandsCount_;   // in use
    int reserved_ = 0; // length of the longest block
    int blockLength_ = 0;

    double sampleRate_ = 0.0;
    float angleFactor_ = 0.0f; // from Hz to radians for each sample
    bool outputProduced_ = false;

    std::vector<Algorithm::TCrossoverBank> banks_; // one for each input
    std::vector<CCrossoverDesign> designed_;
    std::vector<Algorithm::CCrossoverLanes> lanes_; // one for each bank
    CBandResponses responses_;
    bool responsesDirty_ = true;

    // One entry for each band, filled anew for each block.
    std::vector<float*> bandSamples_;
    std::vector<int> plainBands_;
    std::vector<CStripBlock> plainBlocks_;

    CParamsInfos inputParamsInfos_;
    CParamsInfos outputParamsInfos_;
    CStringsInfos outputStringsInfos_;
    CSurfacesInfos outputSurfacesInfos_;
    CParamsValues outputParamsValues_{0};
    Containers::CTextVector outputStringsValues_;
};

} // namespace Korvo::Audio::DSP
