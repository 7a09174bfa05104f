// The multiband filter with a strip for each band and the curves that show it.
#pragma once

#include "Korvo/Audio/DSP/TMultibandFromFilterBase.h"
#include "Korvo/Core/CreateOrNull.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"
#include "mixer/CMixerCurves.h"

namespace PluginsFilters {

template <class TChannel>
class TVarnixMixerCore : public Korvo::Audio::DSP::TMultibandFromFilterBase<TChannel> {
    using Base = Korvo::Audio::DSP::TMultibandFromFilterBase<TChannel>;

public:
    struct CSettings {
        CMixerCurvesSettings curves;
        Korvo::Audio::DSP::CMultibandSettings multiband;
    };

    explicit TVarnixMixerCore(const CSettings& settings)
        : Base(settings.multiband), curves_(settings.curves, settings.multiband.maxBands) {
        curves_.Describe(this->outputCurvesInfos_);
        PublishCurves();
    }
    // Makes curves of its own from the same settings. The pointers in outputCurves_ have to lead
    // to the curves of this object, so PublishCurves runs here too.
    TVarnixMixerCore(const TVarnixMixerCore& other)
        : Korvo::Audio::DSP::IFilter(),
          Base(other),
          curves_(other.curves_.GetSettings(), other.GetMaxBands()) {
        PublishCurves();
    }

    Korvo::Audio::DSP::IFilter* Clone() const override {
        return Korvo::Core::CreateOrNull<TVarnixMixerCore>(*this);
    }
    const Korvo::DataModel::Objects::IConstProductInfo& GetProductInfo() const override {
        static const Korvo::DataModel::Objects::CProductInfo info("Varnix Mixer Core", "1.0",
                                                                  "Copyright (c) Wendrel", "");
        return info;
    }

    // Goes through all bands that there can be, not just those in use, so that a band that is
    // added later is already in the group.
    void JoinMeters(Korvo::Audio::DSP::Algorithm::CLevelGroup& group) {
        for (int band = 0; band < this->GetMaxBands(); ++band)
            this->GetBandFilter(band).JoinMeters(group);
    }

    void UpdateOutputs() override {
        // Asked before the base updates, which may clear the answer.
        const bool rebuilt = this->AreResponsesDirty();
        Base::UpdateOutputs();
        for (int band = 0; band < this->GetMaxBands(); ++band) {
            // Bands beyond the current count are connected too, as inaudible: with 3 bands of at
            // most 6, this holds for bands 3 to 5.
            if (rebuilt)
                Connect(band, !this->IsBandBypassed(band),
                        band < this->GetBandsCount() && !this->IsBandMuted(band));
            // Happens on each update, rebuilt or not, as the curves of a strip can change while
            // the responses stay.
            curves_.TakeDirtyFlags(band, this->GetBandFilter(band).GetOutputCurvesDirtyFlags());
        }
        // New responses or connections can alter curves whose strips report no change.
        if (rebuilt) curves_.SetAllDirty();
    }
    Korvo::Audio::DSP::IDirtyFlags& GetOutputCurvesDirtyFlags() override { return curves_.GetDirtyFlags(); }

private:
    // Stores the addresses of the curves, which therefore must stay where they are. The bands
    // start as processed and audible; UpdateOutputs puts in their real states once the responses
    // are dirty.
    void PublishCurves() {
        this->outputCurves_.GetVector().SetSize(curves_.GetCount(), false);
        for (int i = 0; i < curves_.GetCount(); ++i)
            this->outputCurves_.GetVector()[i] = &curves_.GetCurve(i);
        for (int band = 0; band < this->GetMaxBands(); ++band)
            Connect(band, true, true);
    }
    // Processed is false for a bypassed band, audible for one that is muted or not in use.
    void Connect(int band, bool processed, bool audible) {
        curves_.Connect(band, {this->GetBandFilter(band).GetOutputCurves(), this->GetBandResponse(band),
                               processed, audible});
    }

    CMixerCurves curves_;
};

} // namespace PluginsFilters
