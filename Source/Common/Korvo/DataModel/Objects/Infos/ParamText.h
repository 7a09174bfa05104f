// A parameter's value as the text that users see, and back: for text fields and for the host, which both let
// people type values.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/DataModel/Objects/Infos/IParamInfo.h"

namespace Korvo::DataModel::Objects {

// What the parameter's own formatter shows; empty without one.
Core::CCharString GetParamText(const IConstParamInfo& info, float value);

// Reads what somebody typed. A text that one of the parameter's steps shows means that step, whatever its
// case and blanks: "12db/oct" the second slope, "on" the value 1. The number at its start is enough: "12".
// Otherwise the leading number counts, brought into the parameter's range: "1.5k" and "1 500" are 1500 for a
// frequency. Where steps have numbers of their own, as slopes do, no other number is read.
// False, with `value` untouched, for a text that is neither. Fields that show the parameter in a form of
// their own give their formatter too.
bool ReadParamText(const IConstParamInfo& info, const char* text, float& value,
                   const IParamValueToText* shownBy = nullptr);

} // namespace Korvo::DataModel::Objects
