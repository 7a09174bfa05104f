#include "Korvo/DataModel/Objects/Infos/CSurfaceInfo.h"

namespace Korvo::DataModel::Objects {

CSurfaceInfo::CSurfaceInfo() : TAxesInfo("", "", CParamInfo(), CParamInfo()) { Follow(z_); }

CSurfaceInfo::CSurfaceInfo(const CSurfaceInfo& other)
    : TAxesInfo(other.GetName(), other.GetComment(), *other.GetXInfo(), *other.GetYInfo()), z_(other.z_) {
    Follow(z_);
}

CSurfaceInfo& CSurfaceInfo::operator=(const CSurfaceInfo& other) {
    CopyFrom(other);
    return *this;
}

CSurfaceInfo& CSurfaceInfo::operator=(const IConstSurfaceInfo& other) {
    CopyFrom(other);
    return *this;
}

void CSurfaceInfo::CopyFrom(const IConstSurfaceInfo& other) {
    CopyAxis(z_, *other.GetZInfo());
    Take(other);
    NotifyChanged();
}

} // namespace Korvo::DataModel::Objects
