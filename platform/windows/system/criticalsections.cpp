#include "winbase.h"

#include <mutex>

namespace {

std::recursive_mutex& GetMutex(CRITICAL_SECTION* section) {
    return *static_cast<std::recursive_mutex*>(section->lock);
}

} // namespace

void InitializeCriticalSection(CRITICAL_SECTION* section) { section->lock = new std::recursive_mutex; }
void EnterCriticalSection(CRITICAL_SECTION* section) { GetMutex(section).lock(); }
BOOL TryEnterCriticalSection(CRITICAL_SECTION* section) { return GetMutex(section).try_lock(); }
void LeaveCriticalSection(CRITICAL_SECTION* section) { GetMutex(section).unlock(); }
void DeleteCriticalSection(CRITICAL_SECTION* section) {
    delete &GetMutex(section);
    section->lock = nullptr;
}
