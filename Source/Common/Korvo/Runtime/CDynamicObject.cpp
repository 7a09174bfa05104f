#include "Korvo/Runtime/CDynamicObject.h"

namespace Korvo::Runtime {

bool CDynamicObject::AddMember(const char* name, Core::IVoid* holder) {
    std::unique_ptr<Core::IVoid> owned(holder);
    return members_.try_emplace(name, std::move(owned)).second;
}

const IRTTypeInfo& CDynamicObject::GetTypeInfo() const {
    static const TTypeInfo<CDynamicObject> info;
    return info;
}

void* CDynamicObject::GetMember(const char* name) {
    const auto member = members_.find(name);
    return member == members_.end() ? nullptr : member->second->GetPointer();
}

const void* CDynamicObject::GetMember(const char* name) const {
    return const_cast<CDynamicObject*>(this)->GetMember(name);
}

} // namespace Korvo::Runtime
