// The descriptions that viewers and controls show while they are connected to nothing: empty texts and a
// range of 0 to 0.
#pragma once

#include "Korvo/DataModel/Objects/Infos/IObjectInfos.h"

namespace Korvo::DataModel::Objects {

IConstParamInfo& GetDefaultParamInfo();
IConstStringInfo& GetDefaultStringInfo();

} // namespace Korvo::DataModel::Objects
