#include "nativefile.h"
#include "winbase.h"

#include <dlfcn.h>
#include <link.h>
#include <sys/auxv.h>

#include <filesystem>

// A module's handle is the address at which it lies.
BOOL GetModuleHandleExA(DWORD, LPCSTR address, HMODULE* module) {
    Dl_info info;
    const bool isFound = dladdr(address, &info) != 0;
    *module = isFound ? static_cast<HMODULE>(info.dli_fbase) : nullptr;
    return isFound;
}

HMODULE GetModuleHandleA(LPCSTR) {
    HMODULE program;
    GetModuleHandleExA(0, reinterpret_cast<LPCSTR>(getauxval(AT_ENTRY)), &program);
    return program;
}

DWORD GetModuleFileNameA(HMODULE module, LPSTR path, DWORD size) {
    Dl_info info;
    link_map* loaded;
    if (size == 0 || !dladdr1(module ? module : GetModuleHandleA(nullptr), &info,
                              reinterpret_cast<void**>(&loaded), RTLD_DL_LINKMAP))
        return 0;
    std::error_code error;
    const bool isProgram = *loaded->l_name == 0;
    const std::filesystem::path file = isProgram ? std::filesystem::read_symlink("/proc/self/exe", error)
                                                 : std::filesystem::absolute(loaded->l_name, error);
    const std::string found = NativeFile::GetWindowsPath(file.lexically_normal().string());
    const size_t length = found.copy(path, size - 1);
    path[length] = 0;
    return static_cast<DWORD>(length);
}
