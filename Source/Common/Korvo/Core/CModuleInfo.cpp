#include "Korvo/Core/CModuleInfo.h"

namespace Korvo::Core {

namespace {

constexpr int LongestPath = 4096;

} // namespace

CModuleInfo CModuleInfo::GetCurrentModule() {
    static const char inside = 0; // each library has one of its own
    HMODULE module = nullptr;
    GetModuleHandleExA(GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS | GET_MODULE_HANDLE_EX_FLAG_UNCHANGED_REFCOUNT,
                       &inside, &module);
    return CModuleInfo(module);
}

CModuleInfo::CModuleInfo(HMODULE module) : handle_(module ? module : GetModuleHandleA(nullptr)) {
    char path[LongestPath] = "";
    GetModuleFileNameA(handle_, path, sizeof path);
    path_ = path;
}

const char* CModuleInfo::GetFileName() const { return path_.GetTextAt(path_.ReverseFind('\\', -1) + 1); }

} // namespace Korvo::Core
