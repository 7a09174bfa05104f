#include "Korvo/DataModel/Objects/Infos/DefaultInfos.h"

#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/Objects/Infos/CStringInfo.h"

namespace Korvo::DataModel::Objects {

IConstParamInfo& GetDefaultParamInfo() {
    static CParamInfo info;
    return info;
}

IConstStringInfo& GetDefaultStringInfo() {
    static CStringInfo info;
    return info;
}

} // namespace Korvo::DataModel::Objects
