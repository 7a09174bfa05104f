// Parameter values as the host's controls carry them: the whole range of 32 bits from the minimum to the
// maximum.
#pragma once

#include "Korvo/DataModel/Objects/Infos/IParamInfo.h"
#include "platform/hostkit/hosttypes.h"

namespace KorvoExt::RTASPlugin {

// Parameters that count something, such as bands, take the nearest whole number, switches one of their ends.
float RoundToStep(float value, const Korvo::DataModel::Objects::IConstParamInfo& info);

// Values outside the range, and what is no number, count as the nearest end.
int32_t ToHostValue(float value, const Korvo::DataModel::Objects::IConstParamInfo& info);
float FromHostValue(int32_t value, const Korvo::DataModel::Objects::IConstParamInfo& info);

} // namespace KorvoExt::RTASPlugin
