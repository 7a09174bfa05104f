#include "winbase.h"

#include <mutex>
#include <new>

namespace {

using TLock = std::recursive_mutex;
static_assert(sizeof(TLock) <= sizeof(CRITICAL_SECTION) && alignof(TLock) <= alignof(CRITICAL_SECTION));

TLock& GetLock(CRITICAL_SECTION* section) { return *std::launder(reinterpret_cast<TLock*>(section->lock)); }

} // namespace

void InitializeCriticalSection(CRITICAL_SECTION* section) { new (section->lock) TLock; }
void EnterCriticalSection(CRITICAL_SECTION* section) { GetLock(section).lock(); }
BOOL TryEnterCriticalSection(CRITICAL_SECTION* section) { return GetLock(section).try_lock(); }
void LeaveCriticalSection(CRITICAL_SECTION* section) { GetLock(section).unlock(); }
void DeleteCriticalSection(CRITICAL_SECTION* section) { GetLock(section).~TLock(); }
