// The display curves of a multiband mixer, in dB over the frequency: first those that sum all bands, then one
// for each band. A curve is built from functions that belong to the strips and the crossovers; it is made
// once, keeps its place, and only its parts are exchanged when bands are switched.
//
// A band that is bypassed shows its crossovers alone; one that is muted or not in use shows nothing.
#pragma once

#include "Korvo/Audio/DSP/Algorithm/CTodBFunction.h"
#include "Korvo/Audio/DSP/Descriptions.h"
#include "Korvo/Audio/DSP/IFilter.h"
#include "Korvo/Math/CFunctionsComposition.h"
#include "Korvo/Math/TFunctionsOperation.h"

#include <vector>

namespace PluginsFilters {

// Which response curves of a strip are shown.
struct CMixerCurvesSettings {
    std::vector<int> perBand;
    std::vector<int> overAllBands;
};

class CMixerCurves {
public:
    CMixerCurves(const CMixerCurvesSettings& settings, int bands);
    CMixerCurves(const CMixerCurves&) = delete; // its parts point at each other
    CMixerCurves& operator=(const CMixerCurves&) = delete;

    const CMixerCurvesSettings& GetSettings() const { return settings_; }
    int GetCount() const { return static_cast<int>(curves_.size()); }
    const Korvo::Math::IFunction& GetCurve(int index) const {
        return curves_[static_cast<std::size_t>(index)];
    }
    void Describe(Korvo::Audio::DSP::CCurvesInfos& infos) const;

    struct CBand {
        const Korvo::Audio::DSP::ICurves& stripCurves;
        const Korvo::Math::IFunction& response; // of its crossovers
        bool processed;                         // by its strip
        bool audible;
    };
    void Connect(int band, const CBand& parts);
    // Passes the flags of a band's strip on to the curves that show it, and clears them.
    void TakeDirtyFlags(int band, Korvo::Audio::DSP::IDirtyFlags& stripFlags);
    void SetAllDirty();
    Korvo::Audio::DSP::CDirtyFlags& GetDirtyFlags() { return dirtyFlags_; }

private:
    using CProduct = Korvo::Math::TFunctionsOperation<Korvo::Math::FunctionsLibrary::Product>;
    using CSum = Korvo::Math::TFunctionsOperation<Korvo::Math::FunctionsLibrary::Sum>;

    int GetBandCurve(std::size_t setting, int band) const {
        return static_cast<int>(sums_.size() + setting * static_cast<std::size_t>(bands_)) + band;
    }

    CMixerCurvesSettings settings_;
    int bands_;
    Korvo::Audio::DSP::Algorithm::CTodBFunction todB_;
    // For each setting one for each band.
    std::vector<CProduct> bandProducts_, summedProducts_;
    std::vector<CSum> sums_;
    std::vector<Korvo::Math::CFunctionsComposition> curves_;
    Korvo::Audio::DSP::CDirtyFlags dirtyFlags_;
};

} // namespace PluginsFilters
