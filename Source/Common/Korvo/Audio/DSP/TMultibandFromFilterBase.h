// A multiband filter out of any filter: each band runs through its own TFilter. Cloning is left to the
// derived class.
//
// TFilter derives virtually from IFilter, is made by its default constructor and copied by its copy
// constructor, has as many outputs as inputs and may work in place. All its instances describe the same
// parameters and outputs. It may offer
//
//     static void ProcessTogether(TFilter* const* strips, const CStripBlock* blocks, int count);
//
// which has to leave all strips and blocks exactly as Process of each strip with its block would, but may run
// them side by side: the strips' meters are serial chains, and one at a time they cost more than the
// crossovers. It is called for all bands that are heard and not fading, bypassed ones too: those it leaves as
// they are and only measures. Without it, strips hear silence while they are bypassed.
#pragma once

#include "Korvo/Audio/DSP/CMultibandFilter.h"

#include <type_traits>

namespace Korvo::Audio::DSP {

template <class TFilter, class = void>
struct THasProcessTogether : std::false_type {};
template <class TFilter>
struct THasProcessTogether<TFilter, std::void_t<decltype(&TFilter::ProcessTogether)>> : std::true_type {};

template <class TFilter>
class TMultibandFromFilterBase : public CMultibandFilter {
public:
    using CSettings = CMultibandSettings;

    // What answers for band 0 answers for all.
    TFilter& GetBandFilter(int band) { return strips_[static_cast<std::size_t>(band)]; }
    const TFilter& GetBandFilter(int band) const { return strips_[static_cast<std::size_t>(band)]; }

protected:
    explicit TMultibandFromFilterBase(const CSettings& settings)
        : CMultibandFilter(settings), strips_(static_cast<std::size_t>(settings.maxBands)) {
        Declare();
        Connect();
        together_.reserve(strips_.size());
    }
    TMultibandFromFilterBase(const TMultibandFromFilterBase& other)
        : CMultibandFilter(other), strips_(other.strips_) {
        Connect();
        together_.reserve(strips_.size());
    }

    IFilter& GetStrip(int band) override { return GetBandFilter(band); }

    bool MeasuresBypassedBands() const override { return THasProcessTogether<TFilter>::value; }
    void ProcessStrips(const int* bands, const CStripBlock* blocks, int count) override {
        if constexpr (THasProcessTogether<TFilter>::value) {
            together_.clear();
            for (int i = 0; i < count; ++i)
                together_.push_back(&GetBandFilter(bands[i]));
            TFilter::ProcessTogether(together_.data(), blocks, count);
        } else {
            for (int i = 0; i < count; ++i)
                GetBandFilter(bands[i]).Process(blocks[i]);
        }
    }

private:
    std::vector<TFilter> strips_;
    std::vector<TFilter*> together_; // the strips of one call
};

} // namespace Korvo::Audio::DSP
