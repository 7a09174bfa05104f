// One filter made of several. It keeps its parts in the order in which they were added and publishes chosen
// parameters, outputs and curves of theirs as its own, under its own indices; a parameter that isn't
// published keeps its default. A part may stand behind a switch, which is a parameter of the whole; several
// parts may share one switch.
//
// Built once, before any audio:
//
//     AddFilter(core_);
//     ExposeAllInputParams();
//     AddFilter(analyzer_);
//     AddBypassSwitch("Analysis", true);
//     ExposeOutputCurve(0);
//
// Texts and surfaces of the parts stay with them. Parts are owned by whoever added them, those of a copy by
// the copy. How parts share a block is left to the derived class.
#pragma once

#include "Korvo/Audio/DSP/CFilterBypassManager.h"
#include "Korvo/Audio/DSP/CProcessInfo.h"
#include "Korvo/Audio/DSP/Descriptions.h"
#include "Korvo/Containers/ValueVectors.h"
#include "Korvo/Containers/VectorViews.h"
#include "Korvo/Core/TOwnership.h"
#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"

#include <memory>
#include <vector>

namespace Korvo::Audio::DSP {

class CAggregateFilter : public virtual IFilter {
public:
    virtual void SetProductInfo(const DataModel::Objects::IConstProductInfo& info);

    // All of these concern the part that was added last and do nothing without one. A description that is
    // given replaces the part's own.
    void AddFilter(IFilter& filter);
    void ExposeInputParam(int index, const DataModel::Objects::IConstParamInfo* info = nullptr);
    void ExposeOutputParam(int index, const DataModel::Objects::IConstParamInfo* info = nullptr);
    void ExposeOutputCurve(int index, const DataModel::Objects::IConstCurveInfo* info = nullptr);
    void ExposeAllInputParams();
    void ExposeAllOutputParams();
    void ExposeAllOutputCurves();
    // Adds an "Off;On" parameter that switches the part. The part starts in the default position. Answers the
    // number of the switch, -1 when the part has one already.
    int AddBypassSwitch(const char* name, bool defaultOn);
    void BindToSwitch(int switchIndex);

    const DataModel::Objects::IConstProductInfo& GetProductInfo() const override { return productInfo_; }
    void SetSampleRate(double rate, bool& applyDefaults) override;
    void Reset() override;
    IParamsInfos& GetInputParamsInfos() override { return inputParamsInfos_; }
    const IParamsInfos& GetInputParamsInfos() const override { return inputParamsInfos_; }
    void SetInputParamsValues(const IConstParamsValues& values) override;
    const IProcessInfo& GetProcessInfo() const override { return processInfo_; }
    IOutputDataSync* GetOutputDataSync() override { return nullptr; }
    void UpdateOutputs() override;
    IParamsInfos& GetOutputParamsInfos() override { return outputParams_.infos; }
    const IParamsInfos& GetOutputParamsInfos() const override { return outputParams_.infos; }
    const IConstParamsValues& GetOutputParamsValues() const override { return outputParamsValues_; }
    IStringsInfos& GetOutputStringsInfos() override { return outputStringsInfos_; }
    const IStringsInfos& GetOutputStringsInfos() const override { return outputStringsInfos_; }
    const IStringsValues& GetOutputStringsValues() const override;
    ICurvesInfos& GetOutputCurvesInfos() override { return outputCurves_.infos; }
    const ICurvesInfos& GetOutputCurvesInfos() const override { return outputCurves_.infos; }
    const ICurves& GetOutputCurves() const override { return outputCurvesValues_; }
    IDirtyFlags& GetOutputCurvesDirtyFlags() override { return curvesDirtyFlags_; }
    ISurfacesInfos& GetOutputSurfacesInfos() override { return outputSurfacesInfos_; }
    const ISurfacesInfos& GetOutputSurfacesInfos() const override { return outputSurfacesInfos_; }
    const ISurfaces& GetOutputSurfaces() const override;
    IDirtyFlags& GetOutputSurfacesDirtyFlags() override;
    const ILegacyPresets& GetLegacyPresets() const override;

protected:
    // Where a parameter of a part takes its value from.
    struct CFilterParamMapper {
        int aggregateIndex = -1; // the published parameter, -1 when there is none
        float ownValue = 0.0f;
    };

    struct CFilterItem {
        int switchIndex = -1;
        std::unique_ptr<CFilterBypassManager> bypass; // null without a switch
        std::vector<CFilterParamMapper> params;
        Core::TOwnership<IFilter> filter;

        void Process(const CProcessBlock& block);
        bool ProcessSilence(const CProcessBlock& block);
    };

    CAggregateFilter();
    CAggregateFilter(const CAggregateFilter& other); // owns clones of the parts
    CAggregateFilter& operator=(const CAggregateFilter&) = delete;

    const std::vector<std::unique_ptr<CFilterItem>>& GetItems() const { return items_; }
    // The variations as one part sees them; valid until the next call.
    const IParamsVariations& MapVariations(CFilterItem& item, const IParamsVariations& variations);
    bool IsSwitchedOn(const CFilterItem& item,
                      const IConstParamsValues& values) const; // true without a switch

private:
    // Published outputs of one kind: their descriptions and where their values come from.
    struct Source {
        int item;
        int index;
    };
    template <class I>
    struct Outputs {
        Containers::TVectorMapper<I> infos;
        std::vector<Source> sources;
    };

    CFilterItem* GetLastItem() const { return items_.empty() ? nullptr : items_.back().get(); }
    IFilter& GetFilter(const Source& source) const {
        return *items_[static_cast<std::size_t>(source.item)]->filter.Get();
    }
    void TakeCurve(int curve);
    // Makes copied descriptions point into this aggregate instead of the one they were copied from.
    template <class I, class G>
    void Repoint(Containers::TVectorMapper<I>& infos, const CAggregateFilter& other, G getInfos,
                 Containers::IVector<I>* replacements, const Containers::IVector<I>* otherReplacements);

    std::vector<std::unique_ptr<CFilterItem>> items_;
    std::vector<int> switches_; // the input parameter of each switch

    // One part's values while they are handed on; sized when parts are added.
    CDynamicParamsValues mappedValues_;
    CDynamicParamsVariations mappedVariations_;

    CParamsInfos replacementParamsInfos_; // and those of the switches
    CCurvesInfos replacementCurvesInfos_;

    CProcessInfo processInfo_;
    DataModel::Objects::CProductInfo productInfo_;

    Containers::TVectorMapper<DataModel::Objects::IConstParamInfo> inputParamsInfos_;
    Outputs<DataModel::Objects::IConstParamInfo> outputParams_;
    Outputs<DataModel::Objects::IConstCurveInfo> outputCurves_;
    CDynamicParamsValues outputParamsValues_;
    Containers::TPointersValueVector<const Math::IFunction> outputCurvesValues_;
    CDirtyFlags curvesDirtyFlags_;
    CStringsInfos outputStringsInfos_; // there are none
    CSurfacesInfos outputSurfacesInfos_;
};

} // namespace Korvo::Audio::DSP
