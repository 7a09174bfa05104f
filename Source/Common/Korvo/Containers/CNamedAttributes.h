#pragma once

#include "Korvo/Containers/INamedAttributes.h"
#include "Korvo/Core/CCharString.h"

#include <unordered_map>

namespace Korvo::Containers {

class CNamedAttributes : public virtual INamedAttributes {
public:
    CNamedAttributes() = default;
    CNamedAttributes(const CNamedAttributes& other) = default;
    explicit CNamedAttributes(const IConstNamedAttributes& other);
    CNamedAttributes& operator=(const CNamedAttributes& other) = default;

    const char* GetValue(const char* name) const override;
    IConstValueIterator<const char*>* CreateNamesIterator() const override;
    IConstValueIterator<const char*>* CreateValuesIterator() const override;
    void SetValue(const char* name, const char* value) override;
    void Remove(const char* name) override;
    void Clear() override;

private:
    using Pairs = std::unordered_map<Core::CCharString, Core::CCharString, Core::CCharStringHash,
                                     Core::CCharStringEquals>;
    Pairs pairs_;
};

} // namespace Korvo::Containers
