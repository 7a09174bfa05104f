// The plain dynamic object. Whoever makes it adds its members before anybody asks for them.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/TOwnership.h"
#include "Korvo/Runtime/IDynamicObject.h"

#include <memory>
#include <unordered_map>

namespace Korvo::Runtime {

class CDynamicObject : public virtual IDynamicObject {
public:
    static const char* ClassName() { return "CDynamicObject"; }
    static const char* ClassId() { return "{333790A5-1B99-4191-9302-B44A3503D4E4}"; }

    // Owns the holder in any case. False when the name is taken: the first member stays.
    bool AddMember(const char* name, Core::IVoid* holder);

    const IRTTypeInfo& GetTypeInfo() const override;
    void* GetMember(const char* name) override;
    const void* GetMember(const char* name) const override;

private:
    std::unordered_map<Core::CCharString, std::unique_ptr<Core::IVoid>, Core::CCharStringHash,
                       Core::CCharStringEquals>
        members_;
};

} // namespace Korvo::Runtime
