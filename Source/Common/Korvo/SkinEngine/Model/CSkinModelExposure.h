// The exposure filter that each skin model has.
#pragma once

#include "Korvo/Containers/TNameMap.h"
#include "Korvo/SkinEngine/Model/CWildcardPatterns.h"
#include "Korvo/SkinEngine/Model/ISkinModelExposure.h"

#include <unordered_set>

namespace Korvo::SkinEngine {

class CSkinModelExposure : public ISkinModelExposure {
public:
    void Add(const char* id) override;
    void Clear() override;
    int GetParamFlags(const char* id) override;
    // Being listed is enough here; the flags play no part.
    bool IsExposed(const char* id) override { return Contains(id); }
    int GetCurveFlags(const char* id) override;
    int GetSurfaceFlags(const char* id) override;
    bool Contains(const char* id) override;

private:
    bool ContainsDerived(const char* id, const char* suffix);

    // Identifiers without '*' are found by hash, however many there are. Patterns can't be looked
    // up that way and are kept apart. CWildcardPatterns has no way to remove one, so dropping them
    // means replacing the whole object.
    std::unordered_set<Core::CCharString, Containers::CNameHash, Core::CCharStringEquals> ids_;
    CWildcardPatterns patterns_; // identifiers with '*'
};

} // namespace Korvo::SkinEngine
