// A table from names to texts: the attributes of an XML element, the variables of the skin preprocessor.
// Names are compared byte by byte.
#pragma once

#include "Korvo/Containers/IIterator.h"

namespace Korvo::Containers {

class IConstNamedAttributes {
public:
    virtual const char* GetValue(const char* name) const = 0; // null when absent
    // Both walk the pairs in the same order; the caller deletes them.
    virtual IConstValueIterator<const char*>* CreateNamesIterator() const = 0;
    virtual IConstValueIterator<const char*>* CreateValuesIterator() const = 0;
    virtual ~IConstNamedAttributes() = default;
};

class INamedAttributes : public virtual IConstNamedAttributes {
public:
    virtual void SetValue(const char* name, const char* value) = 0;
    virtual void Remove(const char* name) = 0;
    virtual void Clear() = 0;
};

} // namespace Korvo::Containers
