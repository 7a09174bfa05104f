#include "Korvo/Audio/Plugin/CAudioPluginLegacyPresets.h"

#include "Korvo/Audio/Plugin/CAudioPluginInternalsBase.h"
#include "Korvo/Audio/Plugin/RandomGenerator.h"

#include <algorithm>

namespace Korvo::Audio::Plugin {

namespace {

enum EProgramKind { FixedProgram = 0, RandomProgram = 1 };

void SetProgram(IInputParams& params, const DSP::ILegacyPreset& program) {
    const DSP::IConstParamsValues& values = program.GetValues();
    params.GetAt(0)->SetValue(0);
    if (program.GetKind() == RandomProgram) InitRandomGenerator();
    const int count = std::min(params.GetCount() - 1, values.GetCount());
    for (int i = 0; i < count; ++i) {
        DataModel::Objects::ICaptureParam& param = *params.GetAt(i + 1);
        const float value = values.GetValue(i);
        if (program.GetKind() == FixedProgram)
            param.SetValue(value);
        else if (program.GetKind() == RandomProgram && value != 0)
            param.SetValue(RandomFloat(param.GetInfo().GetMin(), param.GetInfo().GetMax()));
    }
}

} // namespace

const char* CAudioPluginLegacyPreset::GetName() {
    const DSP::ILegacyPresets& programs = core_->GetFilter().GetLegacyPresets();
    return index_ < programs.GetCount() ? programs.GetAt(index_).GetName() : "";
}

void CAudioPluginLegacyPreset::Apply() {
    const DSP::ILegacyPresets& programs = core_->GetFilter().GetLegacyPresets();
    if (index_ >= programs.GetCount()) return;
    const DSP::ILegacyPreset& program = programs.GetAt(index_);
    if (IInputParams* params = core_->GetConnections().GetInputParams()) {
        const CStateGate::CPassage passage(core_->GetStateGate());
        SetProgram(*params, program);
    }
    core_->SetProgramName(program.GetName());
}

CAudioPluginLegacyPresets::CAudioPluginLegacyPresets(CAudioPluginInternalsBase& core) {
    for (int i = 0; i < core.GetFilter().GetLegacyPresets().GetCount(); ++i)
        presets_.emplace_back(core, i);
}

} // namespace Korvo::Audio::Plugin
