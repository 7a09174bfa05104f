#include "Korvo/Core/CModuleInfo.h"

#include <dlfcn.h>
#include <filesystem>
#include <link.h>
#include <nativefile.h>
#include <sys/auxv.h>

namespace Korvo::Core {

CModuleInfo CModuleInfo::GetCurrentModule() {
    static char inside; // each library has one of its own
    return CModuleInfo(reinterpret_cast<HMODULE>(&inside));
}

CModuleInfo::CModuleInfo(HMODULE module) : handle_(module) {
    const void* inside = module ? module : reinterpret_cast<const void*>(getauxval(AT_ENTRY));
    Dl_info info;
    link_map* loaded;
    if (!dladdr1(inside, &info, reinterpret_cast<void**>(&loaded), RTLD_DL_LINKMAP)) return;
    handle_ = static_cast<HMODULE>(info.dli_fbase);
    std::error_code error;
    const bool isProgram = *loaded->l_name == 0;
    const std::filesystem::path path = isProgram ? std::filesystem::read_symlink("/proc/self/exe", error)
                                                 : std::filesystem::absolute(loaded->l_name, error);
    path_ = NativeFile::GetWindowsPath(path.lexically_normal().string()).c_str();
}

const char* CModuleInfo::GetFileName() const { return path_.GetTextAt(path_.ReverseFind('\\', -1) + 1); }

} // namespace Korvo::Core
