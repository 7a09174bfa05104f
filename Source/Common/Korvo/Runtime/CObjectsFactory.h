// The registry of all creatable classes of the library. Static initialisers fill it before any other code
// runs; after that it is only read, from any thread.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Runtime/IObjectFactory.h"

#include <unordered_map>

namespace Korvo::Runtime {

class CObjectsFactory : public virtual IObjectFactory {
public:
    static CObjectsFactory& GetInstance();

    // False when the pair is known already: the first factory stays.
    bool Register(const char* classId, const char* interfaceId, IObjectFactory& factory);

    void* CreateObject(const char* classId) override;
    void* CreateObject(const char* classId, const char* interfaceId) override;

private:
    std::unordered_map<Core::CCharString, IObjectFactory*, Core::CCharStringHash, Core::CCharStringEquals>
        factories_;
};

// A new object of the class, as the interface I.
template <class I>
I* CreateObject(const char* classId) {
    return static_cast<I*>(CObjectsFactory::GetInstance().CreateObject(classId, I::ClassId()));
}

} // namespace Korvo::Runtime
