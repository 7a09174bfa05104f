/*
 * Translates between a parameter's own range and the 32-bit integers of the host's control.
 * Numbers pass through ToHostValue and FromHostValue, texts through the parameter's own reading
 * and writing, so the host shows the same words as the plug-in. The control keeps no copy of the
 * description and asks it again on each call.
 */
#include "hostadapter/CRTASPluginControl.h"

#include "hostadapter/HostValue.h"
#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/DataModel/Objects/Infos/ParamText.h"

#include <cmath>

namespace KorvoExt::RTASPlugin {

using namespace Korvo::DataModel::Objects;

CRTASPluginControl::CRTASPluginControl(const IConstParamInfo& info, int controlIndex, bool isOutput)
    : info_(info), controlIndex_(controlIndex), isOutput_(isOutput) {
    // Outputs start at their minimum, not their default: the strips' meters have a default of 0
    // dB, which would show a loud signal before there is any.
    SetCurrentValue(isOutput ? ToHostValue(info.GetMin(), info) : CRTASPluginControl::GetDefaultValue());
}

int32_t CRTASPluginControl::GetDefaultValue() const { return ToHostValue(info_.GetDefault(), info_); }

int CRTASPluginControl::GetStepCount() const {
    switch (info_.GetType()) {
    case EParamType::Boolean:
    case EParamType::Trigger:
        return 2;
    case EParamType::Integer:
        // Both ends count, so 0 to 7 makes 8 steps; std::abs allows for a reversed range.
        return Korvo::Core::TruncateToInt(std::abs(info_.GetMax() - info_.GetMin()) + 1);
    default:
        return -1;
    }
}

bool CRTASPluginControl::GetValueFromText(const char* text, int32_t& value) const {
    float paramValue = 0;
    // The value is left untouched when the text can't be read.
    if (!ReadParamText(info_, text, paramValue)) return false;
    value = ToHostValue(paramValue, info_);
    return true;
}

void CRTASPluginControl::GetName(int size, char* text) const {
    Korvo::Core::CCharString name(isOutput_ ? "OUT:" : "");
    name.Append(info_.GetName(), false);
    CopyHostText(name, text, size);
}

void CRTASPluginControl::GetValueText(int32_t value, char* text, int size) const {
    if (text) CopyHostText(GetParamText(info_, FromHostValue(value, info_)), text, size);
}

} // namespace KorvoExt::RTASPlugin
