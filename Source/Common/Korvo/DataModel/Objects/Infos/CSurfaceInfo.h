// Description of a surface: its name and those of its axes. A change of an axis fires the surface's own
// event.
#pragma once

#include "Korvo/DataModel/Objects/Infos/IObjectInfos.h"
#include "Korvo/DataModel/Objects/Infos/TAxesInfo.h"

namespace Korvo::DataModel::Objects {

class CSurfaceInfo : public TAxesInfo<IConstSurfaceInfo> {
public:
    CSurfaceInfo();
    CSurfaceInfo(const CSurfaceInfo& other);
    CSurfaceInfo& operator=(const CSurfaceInfo& other);
    CSurfaceInfo& operator=(const IConstSurfaceInfo& other);
    void CopyFrom(const IConstSurfaceInfo& other); // fires once

    const CParamInfo* GetZInfo() const override { return &z_; }
    CParamInfo* GetZInfo() override { return &z_; }

private:
    CParamInfo z_;
};

} // namespace Korvo::DataModel::Objects
