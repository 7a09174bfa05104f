#include "Korvo/GUI/Native/CWin32WindowClassManager.h"

#include "Korvo/Core/CModuleInfo.h"

namespace Korvo::GUI {

CWin32WindowClassManager& CWin32WindowClassManager::Instance() {
    static CWin32WindowClassManager manager;
    return manager;
}

Core::CCharString CWin32WindowClassManager::MakeClassName(const char* suffix) {
    Core::CCharString name;
    name.Format("%p%s", static_cast<void*>(Core::CModuleInfo::GetCurrentModule().GetHandle()), suffix);
    return name;
}

bool CWin32WindowClassManager::Register(const WNDCLASSA& description) {
    const Core::CAutoLock lock(lock_);
    if (!RegisterClassA(&description)) return false;
    classes_.push_back({description.lpszClassName, description.hInstance});
    return true;
}

void CWin32WindowClassManager::UnregisterAll() {
    const Core::CAutoLock lock(lock_);
    for (const CEntry& entry : classes_)
        UnregisterClassA(entry.name, entry.instance);
    classes_.clear();
}

CWin32WindowClassManager::~CWin32WindowClassManager() { UnregisterAll(); }

} // namespace Korvo::GUI
