// Objects that carry named members: a user asks for the implementation of an interface by the interface's
// identifier.
#pragma once

#include "Korvo/Containers/IIterator.h"

namespace Korvo::Runtime {

class IRTTypeInfo {
public:
    virtual const char* GetName() const = 0;
    virtual const char* GetClassId() const = 0;
    virtual ~IRTTypeInfo() = default;
};

// T answers ClassName() and ClassId().
template <class T>
class TTypeInfo : public virtual IRTTypeInfo {
public:
    const char* GetName() const override { return T::ClassName(); }
    const char* GetClassId() const override { return T::ClassId(); }
};

class IDynamicObject {
public:
    virtual const IRTTypeInfo& GetTypeInfo() const = 0;
    virtual void* GetMember(const char* name) = 0; // null when there is none
    virtual const void* GetMember(const char* name) const = 0;
    virtual ~IDynamicObject() = default;
};

// A table of dynamic objects by identifier; the skin engine keeps its objects in one.
class IDynamicObjectsDictionary {
public:
    virtual void Clear() = 0;
    virtual bool Add(const char* id, IDynamicObject* object, bool owned) = 0; // false when the id is taken
    // Takes the entry out without deleting the object.
    virtual IDynamicObject* Detach(const char* id, bool& owned) = 0;
    virtual void Remove(const char* id) = 0;
    virtual IDynamicObject* Find(const char* id) const = 0;
    // New iterators, deleted by the caller.
    virtual Containers::IIterator<IDynamicObject>* CreateIterator() = 0;
    virtual Containers::IConstIterator<IDynamicObject>* CreateConstIterator() const = 0;
    virtual Containers::IConstValueIterator<const char*>* CreateIdIterator() const = 0;
    virtual ~IDynamicObjectsDictionary() = default;
};

} // namespace Korvo::Runtime
