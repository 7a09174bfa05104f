// The plain table of named texts, in no order that anybody may rely on.
#pragma once

#include "Korvo/Containers/INamedAttributes.h"
#include "Korvo/Containers/TNameMap.h"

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
    using Pairs = TNameMap<Core::CCharString>;
    Pairs pairs_;
};

} // namespace Korvo::Containers
