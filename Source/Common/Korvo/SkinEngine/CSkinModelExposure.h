/*
 * Collects the identifiers that a model refers to and answers which objects are wanted, keeping
 * those with '*' apart from the hashed ones.
 */
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/SkinEngine/ISkinModelExposure.h"

#include <set>
#include <unordered_set>

namespace Korvo::SkinEngine {

class CSkinModelExposure : public ISkinModelExposure {
public:
    void Add(const char* id) override;
    // The collection handlers take 0 to mean that nobody wants the parameter, and don't create it.
    int GetParamFlags(const char* id) override;
    bool IsExposed(const char* id) override { return Contains(id); }
    int GetCurveFlags(const char* id) override;
    int GetSurfaceFlags(const char* id) override;
    bool Contains(const char* id) override;

private:
    bool ContainsDerived(const char* id, const char* suffix);

    std::unordered_set<Core::CCharString, Core::CCharStringHash, Core::CCharStringEquals> ids_;
    std::set<Core::CCharString> patterns_; // with '*'
};

} // namespace Korvo::SkinEngine
