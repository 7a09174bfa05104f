/*
 * Describes the plug-in to the host in two steps. The constructor sets the maker and the names of
 * the group; CreateEffectTypes later adds a single effect type with the same names, its features
 * and its channels. The creation callback is handed on to that type, so no effect is created here.
 */
#include "hostadapter/CRTASProcessGroup.h"

#include "hostadapter/AbbreviateName.h"

namespace KorvoExt::RTASPlugin {

using Korvo::Core::CCharString;
using Korvo::DataModel::Objects::IConstProductInfo;

namespace {

// The host's number for a format with so many channels; -1 when it has none.
int GetStemFormat(int channels) {
    // Indexed by the number of channels: 2 gives 1, 8 gives 10. No channels, or more than 8, give
    // -1.
    constexpr int Formats[] = {-1, 0, 1, 2, 3, 5, 6, 8, 10};
    return channels >= 0 && channels <= 8 ? Formats[channels] : -1;
}

} // namespace

// Keeps copies of both descriptions, since the channels are read only in CreateEffectTypes, when
// the caller's objects may be gone.
CRTASProcessGroup::CRTASProcessGroup(TCreateEffectProcess callback, int32_t typeId,
                                     const IConstProductInfo& productInfo,
                                     const Korvo::Audio::DSP::IProcessInfo& processInfo)
    : CEffectGroupMIDI(callback, typeId), productInfo_(productInfo), processInfo_(processInfo) {
    SetMaker("Wendrel Audio\nWDA", MakeHostId("wndr"));
    SetNames(BuildHostNames(productInfo_), 1);
}

void CRTASProcessGroup::CreateEffectTypes() {
    auto type = std::make_unique<CEffectTypeRTAS>(0, GetTypeId());
    type->SetNames(BuildHostNames(productInfo_));
    type->SetCategory(6);
    for (int feature : {8, 48, 55, 60})
        type->AddFeature(feature);
    type->SetCreationCallback(GetCreationCallback());
    type->AddFeature(29);
    // A side without channels is as wide as the other one.
    int inputs = processInfo_.GetInputsInfos().GetCount(),
        outputs = processInfo_.GetOutputsInfos().GetCount();
    // No inputs and 2 outputs become 2 and 2; with no channels on either side, both become stereo.
    if (!inputs) inputs = outputs;
    if (!outputs) outputs = inputs;
    if (!inputs) inputs = outputs = 2;
    const int inputStem = GetStemFormat(inputs), outputStem = GetStemFormat(outputs);
    // A width that the host has no format for is reported as -1 with 0 channels, so that the two
    // arguments agree.
    type->SetInputStem(inputStem, inputStem < 0 ? 0 : inputs);
    type->SetOutputStem(outputStem, outputStem < 0 ? 0 : outputs);
    if (type->GetProcessKind() == 3) type->SetGroup(this);
    // Hands over ownership, so everything about the type has to be set before.
    AddEffectType(std::move(type));
}

CCharString CRTASProcessGroup::BuildHostNames(const IConstProductInfo& productInfo) {
    CCharString name(productInfo.GetName());
    // The forms with a leading blank come first: "Mixer (Stereo)" becomes "Mixer S". The other way
    // round, the blank would stay and make two.
    const char* const suffixes[][2] = {{" (Stereo)", " S"}, {" (Mono)", " M"}, {" (Dual)", " Dual"},
                                       {"(Stereo)", " S"},  {"(Mono)", " M"},  {"(Dual)", " Dual"}};
    for (const auto& suffix : suffixes)
        name.Replace(suffix[0], suffix[1]);
    CCharString names = AbbreviateName(31, name);
    for (const int length : {16, 8}) {
        names.Append("\n", false);
        // The shorter names start again from the product's name, not from the long one already
        // shortened.
        names.Append(BuildShortName(productInfo.GetName(), length), false);
    }
    return names;
}

CCharString CRTASProcessGroup::BuildShortName(const char* productName, int length) {
    CCharString name(productName);
    // Replaced before abbreviating, so that the few characters left go to the rest of the name.
    name.Replace("Wendrel's", "WD");
    name.Replace("RTAS", "");
    return AbbreviateName(length, name);
}

} // namespace KorvoExt::RTASPlugin
