#include "Korvo/Runtime/CObjectsFactory.h"

namespace Korvo::Runtime {

namespace {

Core::CCharString MakeKey(const char* classId, const char* interfaceId) {
    Core::CCharString key(classId);
    key.Append("-", false);
    key.Append(interfaceId, false);
    return key;
}

} // namespace

CObjectsFactory& CObjectsFactory::GetInstance() {
    static CObjectsFactory instance;
    return instance;
}

bool CObjectsFactory::Register(const char* classId, const char* interfaceId, IObjectFactory& factory) {
    return factories_.emplace(MakeKey(classId, interfaceId), &factory).second;
}

void* CObjectsFactory::CreateObject(const char* classId) { return CreateObject(classId, classId); }

void* CObjectsFactory::CreateObject(const char* classId, const char* interfaceId) {
    const auto factory = factories_.find(MakeKey(classId, interfaceId));
    return factory == factories_.end() ? nullptr : factory->second->CreateObject(classId, interfaceId);
}

} // namespace Korvo::Runtime
