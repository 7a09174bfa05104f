// Words that stand for types and response curves in skins. Anything else stands for the usual one.
#pragma once

#include "Korvo/DataModel/Objects/EParamValueCurve.h"
#include "Korvo/DataModel/Objects/Infos/IParamInfo.h"

namespace Korvo::SkinEngine {

DataModel::Objects::EParamType ParseParamType(const char* text);        // usually a float
DataModel::Objects::EParamValueCurve ParseValueCurve(const char* text); // usually linear

} // namespace Korvo::SkinEngine
