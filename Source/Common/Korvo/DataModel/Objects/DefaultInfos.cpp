#include "Korvo/DataModel/Objects/DefaultInfos.h"

#include "Korvo/DataModel/Objects/CParamInfo.h"
#include "Korvo/DataModel/Objects/CStringInfo.h"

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
