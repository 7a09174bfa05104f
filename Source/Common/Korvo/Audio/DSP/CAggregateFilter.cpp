/*
 * Presents a row of filters as one, with a single list of parameters, output values and curves. It
 * is built in order: AddFilter appends a part, and the Expose and switch methods then act on the
 * last part, so they have to be called before the next one is added. Published descriptions are
 * pairs of a list and an index, pointing into a part or into the replacements kept here. At run
 * time parameter values are mapped from the aggregate to each part, and UpdateOutputs gathers the
 * results in the other direction.
 */
#include "Korvo/Audio/DSP/CAggregateFilter.h"

#include "Korvo/Audio/DSP/EmptyOutputs.h"
#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"

#include <algorithm>
#include <utility>

namespace Korvo::Audio::DSP {

using namespace DataModel::Objects;

namespace {

constexpr float FadeTime = 10.0f; // of the switches, in ms

// Publishes one more description: the part's own, or a copy of the one that replaces it.
template <class T, class I>
void AppendInfo(Containers::TVectorMapper<I>& infos, Containers::IVector<I>& source, int index,
                Containers::TDynamicCollection<T, I>& replacements, const I* replacement) {
    if (!replacement) {
        // Only a reference to the part's list is kept, so the part has to outlive the entry.
        Core::Append(infos.GetItems(), {&source, index});
        return;
    }
    // The copy is found by its index and not by its address, so entries published earlier stay
    // valid when the collection grows.
    const int last = replacements.GetCount();
    replacements.GetVector().SetSize(last + 1, false);
    replacements.GetVector()[last].CopyFrom(*replacement);
    Core::Append(infos.GetItems(), {&replacements, last});
}

} // namespace

// A part with a bypass is run through it, which gets both the block and the filter; other parts
// run directly. An item without a filter leaves the block as it is.
void CAggregateFilter::CFilterItem::Process(const CProcessBlock& block) {
    if (!filter.Get()) return;
    if (bypass)
        bypass->Process(block, *filter.Get());
    else
        filter.Get()->Process(block);
}

// Takes the same way as Process, so that a bypass also learns of silent blocks. An item without a
// filter answers false.
bool CAggregateFilter::CFilterItem::ProcessSilence(const CProcessBlock& block) {
    if (!filter.Get()) return false;
    return bypass ? bypass->ProcessSilence(block, *filter.Get()) : filter.Get()->ProcessSilence(block);
}

// Starts without any ports; AddFilter widens them for each part.
CAggregateFilter::CAggregateFilter() : processInfo_(0, 0), productInfo_("", "", "", "") {}

CAggregateFilter::CAggregateFilter(const CAggregateFilter& other)
    : IFilter(),
      switches_(other.switches_),
      mappedValues_(other.mappedValues_),
      mappedVariations_(other.mappedVariations_),
      replacementParamsInfos_(other.replacementParamsInfos_),
      replacementCurvesInfos_(other.replacementCurvesInfos_),
      processInfo_(other.processInfo_),
      productInfo_(other.productInfo_),
      inputParamsInfos_(other.inputParamsInfos_),
      outputParams_(other.outputParams_),
      outputCurves_(other.outputCurves_),
      outputParamsValues_(other.outputParamsValues_),
      outputCurvesValues_(other.outputCurvesValues_),
      curvesDirtyFlags_(other.curvesDirtyFlags_) {
    // The clones keep the order of the originals. Repoint and the recorded sources of the outputs
    // find a part by its position, so both rely on this.
    for (const auto& item : other.items_) {
        auto copy = std::make_unique<CFilterItem>();
        copy->switchIndex = item->switchIndex;
        copy->params = item->params;
        if (item->bypass) copy->bypass = std::make_unique<CFilterBypassManager>(*item->bypass);
        if (item->filter.Get()) copy->filter.Reset(item->filter.Get()->Clone(), true);
        items_.push_back(std::move(copy));
    }
    // The copied descriptions still lie in the other aggregate and its parts.
    Repoint(
        inputParamsInfos_, other, [](IFilter& filter) { return &filter.GetInputParamsInfos(); },
        &replacementParamsInfos_, &other.replacementParamsInfos_);
    Repoint(
        outputParams_.infos, other, [](IFilter& filter) { return &filter.GetOutputParamsInfos(); },
        &replacementParamsInfos_, &other.replacementParamsInfos_);
    Repoint(
        outputCurves_.infos, other, [](IFilter& filter) { return &filter.GetOutputCurvesInfos(); },
        &replacementCurvesInfos_, &other.replacementCurvesInfos_);
    // The copied curve values still point to curves inside the other aggregate's parts. Taking
    // each one again points it to the clone's curve.
    for (int i = 0; i < outputCurvesValues_.GetCount(); ++i)
        TakeCurve(i);
}

// Redirects each description from a list of the other aggregate to the matching list here: the
// replacements to the own replacements, the list of part i to that of clone i. The index within
// the list stays, so a clone has to describe its parameters and curves in the same order as its
// original.
template <class I, class G>
void CAggregateFilter::Repoint(Containers::TVectorMapper<I>& infos, const CAggregateFilter& other, G getInfos,
                               Containers::IVector<I>* replacements,
                               const Containers::IVector<I>* otherReplacements) {
    for (auto& info : infos.GetItems()) {
        if (info.source == otherReplacements) {
            info.source = replacements;
            continue;
        }
        for (std::size_t i = 0; i < items_.size(); ++i) {
            if (info.source != getInfos(*other.items_[i]->filter.Get())) continue;
            info.source = getInfos(*items_[i]->filter.Get());
            break;
        }
    }
}

void CAggregateFilter::SetProductInfo(const IConstProductInfo& info) { productInfo_.CopyFrom(info); }

void CAggregateFilter::AddFilter(IFilter& filter) {
    auto item = std::make_unique<CFilterItem>();
    item->filter.Reset(&filter, false);
    const IParamsInfos& infos = filter.GetInputParamsInfos();
    // An aggregate index of -1 marks a parameter that isn't exposed. The part then gets the
    // default stored here on every update, unless ExposeInputParam links it to a parameter of the
    // aggregate.
    for (int i = 0; i < infos.GetCount(); ++i)
        item->params.push_back({-1, infos.GetAt(i)->GetDefault()});
    items_.push_back(std::move(item));

    // Room for the largest part, so that no block has to allocate it.
    mappedValues_.SetCount(std::max(mappedValues_.GetCount(), infos.GetCount()));
    mappedVariations_.SetStepsCount(3);
    // Both buffers serve all parts in turn and are set to the size of the part at hand whenever
    // values are mapped.
    mappedVariations_.SetValuesCount(mappedValues_.GetCount());
    const IProcessInfo& ports = filter.GetProcessInfo();
    processInfo_.Widen(ports.GetInputsInfos().GetCount(), ports.GetOutputsInfos().GetCount());
}

void CAggregateFilter::ExposeInputParam(int index, const IConstParamInfo* info) {
    CFilterItem* item = GetLastItem();
    if (!item) return;
    // Has to be read before AppendInfo adds the entry: with 2 parameters published so far, the new
    // one gets index 2.
    item->params[static_cast<std::size_t>(index)].aggregateIndex = inputParamsInfos_.GetCount();
    AppendInfo(inputParamsInfos_, item->filter.Get()->GetInputParamsInfos(), index, replacementParamsInfos_,
               info);
}

void CAggregateFilter::ExposeOutputParam(int index, const IConstParamInfo* info) {
    CFilterItem* item = GetLastItem();
    if (!item) return;
    AppendInfo(outputParams_.infos, item->filter.Get()->GetOutputParamsInfos(), index,
               replacementParamsInfos_, info);
    // Sources, descriptions and values run in parallel, so entry i of each belongs to the same
    // output. The source names the part by its position and the output within it.
    outputParams_.sources.push_back({static_cast<int>(items_.size()) - 1, index});
    outputParamsValues_.SetCount(outputParams_.infos.GetCount());
}

void CAggregateFilter::ExposeOutputCurve(int index, const IConstCurveInfo* info) {
    CFilterItem* item = GetLastItem();
    if (!item) return;
    AppendInfo(outputCurves_.infos, item->filter.Get()->GetOutputCurvesInfos(), index,
               replacementCurvesInfos_, info);
    outputCurves_.sources.push_back({static_cast<int>(items_.size()) - 1, index});
    const int count = outputCurves_.infos.GetCount();
    outputCurvesValues_.GetVector().SetSize(count, false);
    curvesDirtyFlags_.GetVector().SetSize(count, false);
    // Comes after both vectors have grown, because it writes to their last entry. This way the
    // curve can be read even before the first UpdateOutputs.
    TakeCurve(count - 1);
}

void CAggregateFilter::ExposeAllInputParams() {
    if (CFilterItem* item = GetLastItem())
        for (int i = 0; i < item->filter.Get()->GetInputParamsInfos().GetCount(); ++i)
            ExposeInputParam(i);
}

void CAggregateFilter::ExposeAllOutputParams() {
    if (CFilterItem* item = GetLastItem())
        for (int i = 0; i < item->filter.Get()->GetOutputParamsInfos().GetCount(); ++i)
            ExposeOutputParam(i);
}

void CAggregateFilter::ExposeAllOutputCurves() {
    if (CFilterItem* item = GetLastItem())
        for (int i = 0; i < item->filter.Get()->GetOutputCurvesInfos().GetCount(); ++i)
            ExposeOutputCurve(i);
}

// Adds an on/off parameter that no part knows about and binds the last part to it. The result is a
// number for BindToSwitch, with which later parts can share the switch; it is -1 if there is no
// part or if it already has a switch.
int CAggregateFilter::AddBypassSwitch(const char* name, bool defaultOn) {
    CFilterItem* item = GetLastItem();
    if (!item || item->switchIndex != -1) return -1;
    CParamInfo info(name, EParamType::Boolean, 0.0f, 1.0f, defaultOn ? 1.0f : 0.0f, "", "",
                    new CEnumToText("Off;On", 0));
    const int switchIndex = static_cast<int>(switches_.size());
    // A switch is stored as the index of its parameter, which is the count before AppendInfo adds
    // it.
    switches_.push_back(inputParamsInfos_.GetCount());
    // The description is a local variable, so it has to go in as a replacement, which is copied.
    // The source list and the index 0 aren't used in that case.
    AppendInfo<CParamInfo, IConstParamInfo>(inputParamsInfos_, replacementParamsInfos_, 0,
                                            replacementParamsInfos_, &info);
    BindToSwitch(switchIndex);
    return switchIndex;
}

// Lets a part follow a switch that AddBypassSwitch has made. The first binding stays: a part that
// already has a switch is left alone.
void CAggregateFilter::BindToSwitch(int switchIndex) {
    CFilterItem* item = GetLastItem();
    if (!item || item->switchIndex != -1) return;
    item->switchIndex = switchIndex;
    if (!item->bypass) item->bypass = std::make_unique<CFilterBypassManager>();
    // Otherwise the first values would start a fade in the first milliseconds of sound.
    const int param = switches_[static_cast<std::size_t>(switchIndex)];
    item->bypass->SwitchAtOnce(inputParamsInfos_.GetAt(param)->GetDefault() < 0.5f);
}

// All parts get the same applyDefaults, so each of them can change it for the caller.
void CAggregateFilter::SetSampleRate(double rate, bool& applyDefaults) {
    for (const auto& item : items_) {
        item->filter.Get()->SetSampleRate(rate, applyDefaults);
        if (!item->bypass) continue;
        item->bypass->SetSampleRate(rate);
        // Follows the new rate because the fade is given in ms: 10 ms are 480 samples at 48000 Hz
        // but 960 at 96000 Hz.
        item->bypass->UpdateFadeStep(FadeTime);
    }
}

// Only the filters are reset; the bypasses keep their switch position.
void CAggregateFilter::Reset() {
    for (const auto& item : items_)
        item->filter.Get()->Reset();
}

// A part without a switch is always on. The negated comparison also counts a value that isn't a
// number as on, as the default does in BindToSwitch.
bool CAggregateFilter::IsSwitchedOn(const CFilterItem& item, const IConstParamsValues& values) const {
    return item.switchIndex == -1 ||
           !(values.GetValue(switches_[static_cast<std::size_t>(item.switchIndex)]) < 0.5f);
}

void CAggregateFilter::SetInputParamsValues(const IConstParamsValues& values) {
    for (const auto& item : items_) {
        if (item->bypass) item->bypass->SetBypass(!IsSwitchedOn(*item, values));
        const int count = static_cast<int>(item->params.size());
        // One buffer is refilled for each part, so a part can't rely on these values after its
        // call returns. With aggregate indices -1 and 4, for example, it gets its own default
        // first and then value 4 of the aggregate.
        mappedValues_.SetCount(count);
        for (int i = 0; i < count; ++i) {
            const CFilterParamMapper& param = item->params[static_cast<std::size_t>(i)];
            mappedValues_.SetValue(i, param.aggregateIndex < 0 ? param.ownValue
                                                               : values.GetValue(param.aggregateIndex));
        }
        item->filter.Get()->SetInputParamsValues(mappedValues_);
    }
}

// Translates the variations of a block for one part. The result lies in a buffer that the next
// call overwrites, so it has to be used up before another part is mapped.
const IParamsVariations& CAggregateFilter::MapVariations(CFilterItem& item,
                                                         const IParamsVariations& variations) {
    const int steps = variations.GetStepsCount();
    const int count = static_cast<int>(item.params.size());
    mappedVariations_.SetStepsCount(steps);
    mappedVariations_.SetValuesCount(count);
    // The switch is read from step 0 alone. Without any step there is nothing to read and the
    // bypass stays as it is.
    if (steps > 0 && item.bypass) item.bypass->SetBypass(!IsSwitchedOn(item, variations.GetStep(0)));
    for (int step = 0; step < steps; ++step) {
        const IConstParamsValues& source = variations.GetStep(step);
        CDynamicParamsValues& target = mappedVariations_.GetStep(step);
        for (int i = 0; i < count; ++i) {
            const CFilterParamMapper& param = item.params[static_cast<std::size_t>(i)];
            // A parameter that isn't exposed never moves: step 0 carries its value and each later
            // step gets 0.
            const float own = step == 0 ? param.ownValue : 0.0f;
            target.SetValue(i, param.aggregateIndex < 0 ? own : source.GetValue(param.aggregateIndex));
        }
    }
    // When none of the parameters that move belong to this part, its later steps hold nothing but
    // zeros, and it needn't deal with them.
    mappedVariations_.TrimZeroSteps();
    return mappedVariations_;
}

void CAggregateFilter::UpdateOutputs() {
    // All parts have to be updated before anything is gathered, or the aggregate would publish the
    // values of the previous update.
    for (const auto& item : items_)
        item->filter.Get()->UpdateOutputs();
    for (int i = 0; i < outputParamsValues_.GetCount(); ++i) {
        const Source& source = outputParams_.sources[static_cast<std::size_t>(i)];
        outputParamsValues_.SetValue(i, GetFilter(source).GetOutputParamsValues().GetValue(source.index));
    }
    for (int i = 0; i < outputCurvesValues_.GetCount(); ++i)
        TakeCurve(i);
}

// Publishes a curve by pointing to the one in the part, without copying its points, so it stays
// valid only as long as the part does.
void CAggregateFilter::TakeCurve(int curve) {
    const Source& source = outputCurves_.sources[static_cast<std::size_t>(curve)];
    IFilter& filter = GetFilter(source);
    outputCurvesValues_.GetVector()[curve] = &filter.GetOutputCurves().GetValue(source.index);
    Core::IDirty& changed = *filter.GetOutputCurvesDirtyFlags().GetAt(source.index);
    // The aggregate's own flag isn't cleared here, so an earlier change that nobody has handled
    // yet stays marked.
    if (!changed.IsDirty()) return;
    curvesDirtyFlags_.GetVector()[curve].SetDirty();
    // The change has now moved to the aggregate's flag. If the part's flag stayed set, each
    // further update would report the same change again.
    changed.ClearDirty();
}

// Strings, surfaces and legacy presets of the parts aren't passed on; the aggregate answers with
// empty ones for all of them.
const IStringsValues& CAggregateFilter::GetOutputStringsValues() const {
    return EmptyOutputs::StringsValues();
}
const ISurfaces& CAggregateFilter::GetOutputSurfaces() const { return EmptyOutputs::Surfaces(); }
IDirtyFlags& CAggregateFilter::GetOutputSurfacesDirtyFlags() { return EmptyOutputs::DirtyFlags(); }

const ILegacyPresets& CAggregateFilter::GetLegacyPresets() const { return EmptyOutputs::LegacyPresets(); }

} // namespace Korvo::Audio::DSP
