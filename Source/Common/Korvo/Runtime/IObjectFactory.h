// Objects are stored with the identifier of their class and created again from it. Identifiers are GUID texts
// in braces, compared byte by byte. Every class and interface that takes part answers its own from a static
// ClassId().
#pragma once

namespace Korvo::Runtime {

class IObjectFactory {
public:
    // A new object, owned by the caller, as an untyped pointer to the class itself or to the interface; null
    // when there is no such class.
    virtual void* CreateObject(const char* classId) = 0;
    virtual void* CreateObject(const char* classId, const char* interfaceId) = 0;
    virtual ~IObjectFactory() = default;
};

} // namespace Korvo::Runtime
