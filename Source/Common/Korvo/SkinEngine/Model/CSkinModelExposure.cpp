#include "Korvo/SkinEngine/Model/CSkinModelExposure.h"

#include <cstring>

namespace Korvo::SkinEngine {

void CSkinModelExposure::Add(const char* id) {
    if (id && std::strchr(id, '*'))
        patterns_.Add(id);
    else
        ids_.insert(id);
}

void CSkinModelExposure::Clear() {
    ids_.clear();
    patterns_ = CWildcardPatterns();
}

bool CSkinModelExposure::Contains(const char* id) {
    const Core::CCharString sought(id);
    return ids_.count(sought) || patterns_.WildcardMatch(sought);
}

bool CSkinModelExposure::ContainsDerived(const char* id, const char* suffix) {
    Core::CCharString derived(id);
    derived.Append(suffix, false);
    return Contains(derived);
}

int CSkinModelExposure::GetParamFlags(const char* id) {
    return (Contains(id) ? RegisterObject : 0) + (ContainsDerived(id, ".info") ? RegisterInfo : 0) +
           (ContainsDerived(id, ".default") ? RegisterDefault : 0) +
           (ContainsDerived(id, ".min") ? RegisterMin : 0) + (ContainsDerived(id, ".max") ? RegisterMax : 0);
}

int CSkinModelExposure::GetCurveFlags(const char* id) {
    const bool hasInfo = ContainsDerived(id, ".x_info") || ContainsDerived(id, ".y_info");
    return (Contains(id) ? RegisterObject : 0) + (hasInfo ? RegisterInfo : 0);
}

int CSkinModelExposure::GetSurfaceFlags(const char* id) {
    const bool hasInfo =
        ContainsDerived(id, ".x_info") || ContainsDerived(id, ".y_info") || ContainsDerived(id, ".z_info");
    return (Contains(id) ? RegisterObject : 0) + (hasInfo ? RegisterInfo : 0);
}

} // namespace Korvo::SkinEngine
