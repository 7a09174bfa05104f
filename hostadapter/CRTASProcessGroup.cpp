#include "hostadapter/CRTASProcessGroup.h"

#include "hostadapter/HostNames.h"

namespace KorvoExt::RTASPlugin {

namespace {

// The host's number for a format with so many channels; -1 when it has none.
int GetStemFormat(int channels) {
    constexpr int formats[] = {-1, 0, 1, 2, 3, 5, 6, 8, 10};
    return channels >= 0 && channels <= 8 ? formats[channels] : -1;
}

} // namespace

CRTASProcessGroup::CRTASProcessGroup(TCreateEffectProcess callback, int32_t typeId,
                                     const Korvo::DataModel::Objects::IConstProductInfo& productInfo,
                                     const SChannelCounts& channels)
    : CEffectGroupMIDI(callback, typeId), productInfo_(productInfo), channels_(channels) {
    SetMaker("Wendrel Audio\nWDA", MakeHostId("wndr"));
    SetNames(BuildHostNames(productInfo_.GetName()), 1);
}

void CRTASProcessGroup::CreateEffectTypes() {
    auto type = std::make_unique<CEffectTypeRTAS>(0, GetTypeId());
    type->SetNames(BuildHostNames(productInfo_.GetName()));
    type->SetCategory(6);
    for (int feature : {8, 48, 55, 60})
        type->AddFeature(feature);
    type->SetCreationCallback(GetCreationCallback());
    type->AddFeature(29);
    // A side without channels is as wide as the other one.
    int inputs = channels_.inputs ? channels_.inputs : channels_.outputs;
    int outputs = channels_.outputs ? channels_.outputs : channels_.inputs;
    if (!inputs) inputs = outputs = 2;
    const int inputStem = GetStemFormat(inputs), outputStem = GetStemFormat(outputs);
    type->SetInputStem(inputStem, inputStem < 0 ? 0 : inputs);
    type->SetOutputStem(outputStem, outputStem < 0 ? 0 : outputs);
    if (type->GetProcessKind() == 3) type->SetGroup(this);
    AddEffectType(std::move(type));
}

} // namespace KorvoExt::RTASPlugin
