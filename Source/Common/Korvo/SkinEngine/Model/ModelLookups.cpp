/*
 * Finds an object by identifier and asks it for one interface, untyped, so that the typed lookups
 * only have to cast the result.
 */
#include "Korvo/SkinEngine/Model/ModelLookups.h"

#include <string>

namespace Korvo::SkinEngine {

void* FindMemberById(const char* id, const ISkinDynamicObjectsDictionary& objects, const char* interfaceId,
                     const char* kind) {
    Runtime::IDynamicObject* object = objects.Find(id);
    void* member = object ? object->GetMember(interfaceId) : nullptr;
    if (member || !objects.GetMessageLog()) return member;
    // A std::string must not be built from a null pointer, so a null identifier is reported as an
    // empty name.
    const std::string name(id ? id : "");
    const std::string message = object ? name + ": Unknown " + kind + " identifier (wrong object type)."
                                       : name + ": Unknown identifier (object does not exist).";
    objects.GetMessageLog()->Log(0, message.c_str(), 0);
    return nullptr;
}

} // namespace Korvo::SkinEngine
