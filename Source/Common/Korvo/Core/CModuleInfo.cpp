#include "Korvo/Core/CModuleInfo.h"

namespace Korvo::Core {

CModuleInfo CModuleInfo::GetCurrentModule() {
    // Each library has this object of its own.
    static const char inside = 0;
    MEMORY_BASIC_INFORMATION information = {};
    VirtualQuery(&inside, &information, sizeof information);
    return CModuleInfo(static_cast<HMODULE>(information.AllocationBase));
}

CModuleInfo::CModuleInfo(HMODULE module) : handle_(module ? module : GetModuleHandleA(nullptr)) {
    char path[2048] = "";
    GetModuleFileNameA(module, path, sizeof path);
    path_ = path;
}

const char* CModuleInfo::GetFileName() const { return path_.GetTextAt(path_.ReverseFind('\\', -1) + 1); }

} // namespace Korvo::Core
