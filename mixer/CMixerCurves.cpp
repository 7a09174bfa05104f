/*
 * Builds the display curves as a fixed graph of functions and tracks which need drawing again.
 * Each product multiplies a strip's response by that of the band's crossovers; sums add such
 * products over all bands, and every curve ends in the conversion to dB. The constructor wires all
 * but the factors of the products, so Connect has to supply these for each band before its curves
 * can be used. After that, only Connect changes the graph.
 */
#include "mixer/CMixerCurves.h"

#include "Korvo/Math/CConstantFunction.h"

namespace PluginsFilters {

using namespace Korvo::Audio::DSP;
using Korvo::DataModel::Objects::CParamInfo;
using Korvo::Math::CConstantFunction;
using Korvo::Math::IFunction;

namespace {

// Only pointers are handed over, so both parts must outlive the function or be replaced first.
template <class T>
void SetParts(T& function, const IFunction& first, const IFunction& second) {
    // Functions that only evaluate their parts take them like those that they own.
    function.SetFunction(0, const_cast<IFunction*>(&first));
    function.SetFunction(1, const_cast<IFunction*>(&second));
}

} // namespace

// With one setting per band, two over all bands and 5 bands, there are 5 band products, 10 summed
// products, 2 sums and 7 curves. The sizes build on each other, so the members must stay declared
// in this order.
CMixerCurves::CMixerCurves(const CMixerCurvesSettings& settings, int bands)
    : settings_(settings),
      bands_(bands),
      bandProducts_(settings.perBand.size() * static_cast<std::size_t>(bands)),
      summedProducts_(settings.overAllBands.size() * static_cast<std::size_t>(bands)),
      sums_(settings.overAllBands.size()),
      curves_(sums_.size() + bandProducts_.size()),
      dirtyFlags_(static_cast<int>(curves_.size())) {
    for (CProduct& product : bandProducts_)
        product.SetCount(2);
    for (CProduct& product : summedProducts_)
        product.SetCount(2);
    // Sums and curves point into these vectors, which therefore must not be resized later.
    for (std::size_t i = 0; i < sums_.size(); ++i) {
        sums_[i].SetCount(bands);
        for (int band = 0; band < bands; ++band)
            sums_[i].SetFunction(
                band, &summedProducts_[i * static_cast<std::size_t>(bands) + static_cast<std::size_t>(band)]);
    }
    for (std::size_t i = 0; i < curves_.size(); ++i) {
        const bool isSum = i < sums_.size();
        const IFunction& linear =
            isSum ? static_cast<const IFunction&>(sums_[i]) : bandProducts_[i - sums_.size()];
        curves_[i].SetCount(2);
        SetParts(curves_[i], linear, todB_);
    }
}

void CMixerCurves::Describe(CCurvesInfos& infos) const {
    using Korvo::DataModel::Objects::EParamType;
    infos.SetCount(GetCount());
    const CParamInfo frequency("Frequency", EParamType::Float, 20.0f, 22000.0f, 20.0f, "Hz", "");
    for (int i = 0; i < GetCount(); ++i) {
        const float silence = -60.0f, unchanged = 0.0f;
        // Sums start at 0 dB, single bands at the bottom of the range.
        const float value = static_cast<std::size_t>(i) < sums_.size() ? unchanged : silence;
        infos.GetVector()[i] = Korvo::DataModel::Objects::CCurveInfo(
            "", frequency, CParamInfo("Gain", EParamType::Float, silence, 60.0f, value, "dB", ""));
    }
}

// Products lie setting by setting: with 5 bands, setting 1 of band 3 is at 1 * 5 + 3 = 8. A factor
// of One leaves the crossovers alone to be seen, and Zero blanks the band whatever its strip does.
// No flag is set here, so the caller has to mark the curves that change.
void CMixerCurves::Connect(int band, const CBand& parts) {
    const auto connect = [&](std::vector<CProduct>& products, const std::vector<int>& stripCurves) {
        for (std::size_t i = 0; i < stripCurves.size(); ++i)
            SetParts(products[i * static_cast<std::size_t>(bands_) + static_cast<std::size_t>(band)],
                     parts.processed ? parts.stripCurves.GetValue(stripCurves[i]) : CConstantFunction::One(),
                     parts.audible ? parts.response : CConstantFunction::Zero());
    };
    connect(bandProducts_, settings_.perBand);
    connect(summedProducts_, settings_.overAllBands);
}

void CMixerCurves::TakeDirtyFlags(int band, IDirtyFlags& stripFlags) {
    for (std::size_t i = 0; i < settings_.perBand.size(); ++i)
        if (stripFlags.GetAt(settings_.perBand[i])->IsDirty())
            dirtyFlags_.GetVector()[GetBandCurve(i, band)].SetDirty();
    for (std::size_t i = 0; i < settings_.overAllBands.size(); ++i)
        if (stripFlags.GetAt(settings_.overAllBands[i])->IsDirty())
            dirtyFlags_.GetVector()[static_cast<int>(i)].SetDirty();
    // Cleared only after both loops, since one strip curve may be shown per band and in a sum.
    // Flags of curves that are not shown are cleared too.
    for (int i = 0; i < stripFlags.GetCount(); ++i)
        stripFlags.GetAt(i)->ClearDirty();
}

void CMixerCurves::SetAllDirty() {
    for (Korvo::Core::CDirty& flag : dirtyFlags_.GetVector())
        flag.SetDirty();
}

} // namespace PluginsFilters
