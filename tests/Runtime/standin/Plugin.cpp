// A small library in the place of a plug-in: its own registry, filled by registrations of its own. Built
// three times.
#include "Korvo/Core/CModuleInfo.h"
#include "Korvo/Runtime/TStaticFactory.h"

#include <memory>

using namespace Korvo::Runtime;

namespace {

bool* unloaded = nullptr; // set when the library's statics are destroyed

struct SGoodbye {
    ~SGoodbye() {
        if (unloaded) *unloaded = true;
    }
} goodbye;

} // namespace

struct CShared {
    static const char* ClassId() { return "{shared}"; }
    int number = LIBRARY_NUMBER;
};
struct COwn {
    static const char* ClassId() { return "{own" LIBRARY_NAME "}"; }
};
KORVO_REGISTER(CShared);
KORVO_REGISTER(COwn);

#define EXPORT extern "C" __attribute__((visibility("default")))

EXPORT int CreateShared() {
    const std::unique_ptr<CShared> object(CreateObject<CShared>(CShared::ClassId()));
    return object ? object->number : -1;
}
EXPORT bool Knows(const char* classId) {
    void* object = CObjectsFactory::GetInstance().CreateObject(classId);
    const std::unique_ptr<COwn> owner(static_cast<COwn*>(object));
    return object;
}
EXPORT void TellWhenUnloaded(bool* flag) { unloaded = flag; }
EXPORT Korvo::Core::CModuleInfo* CreateModuleInfo() {
    return new Korvo::Core::CModuleInfo(Korvo::Core::CModuleInfo::GetCurrentModule());
}
