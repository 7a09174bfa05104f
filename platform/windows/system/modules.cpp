// Libraries and the program itself. A module's handle is the address at which it lies.
#include "nativefile.h"
#include "winbase.h"

#include <dlfcn.h>
#include <link.h>
#include <sys/auxv.h>

#include <cstring>
#include <filesystem>
#include <map>
#include <mutex>

namespace {

// What the loader knows of the module that an address lies in; false for an address outside all of them.
bool FindModule(const void* address, Dl_info& info) { return address && dladdr(address, &info) != 0; }

HMODULE GetProgram() {
    Dl_info info;
    const void* headers = reinterpret_cast<const void*>(getauxval(AT_PHDR));
    return FindModule(headers, info) ? static_cast<HMODULE>(info.dli_fbase) : nullptr;
}

// The loader's own handles of the libraries that were loaded here, one for each load.
struct Loaded {
    std::mutex lock;
    std::multimap<HMODULE, void*> handles;
};

Loaded& GetLoaded() {
    static Loaded& loaded = *new Loaded;
    return loaded;
}

HMODULE GetModuleOf(void* handle) {
    link_map* map = nullptr;
    Dl_info info;
    if (dlinfo(handle, RTLD_DI_LINKMAP, &map) != 0 || !FindModule(map->l_ld, info)) return nullptr;
    return static_cast<HMODULE>(info.dli_fbase);
}

std::string GetAbsolutePath(const std::string& path) {
    std::error_code error;
    const std::filesystem::path absolute = std::filesystem::absolute(path, error);
    return error ? path : absolute.lexically_normal().string();
}

} // namespace

SIZE_T VirtualQuery(LPCVOID address, MEMORY_BASIC_INFORMATION* information, SIZE_T size) {
    Dl_info info;
    if (size < sizeof *information || !FindModule(address, info)) return 0;
    *information = {const_cast<PVOID>(address), info.dli_fbase, 0};
    return sizeof *information;
}

HMODULE LoadLibraryA(LPCSTR path) {
    // Each plug-in keeps its symbols to itself: several of them share most of their names.
    const std::string nativePath = GetAbsolutePath(NativeFile::GetNativePath(path));
    void* handle = dlopen(nativePath.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!handle) {
        SetLastError(ERROR_MOD_NOT_FOUND);
        return nullptr;
    }
    const HMODULE module = GetModuleOf(handle);
    Loaded& loaded = GetLoaded();
    std::lock_guard<std::mutex> lock(loaded.lock);
    loaded.handles.emplace(module, handle);
    return module;
}

BOOL FreeLibrary(HMODULE module) {
    void* handle;
    {
        Loaded& loaded = GetLoaded();
        std::lock_guard<std::mutex> lock(loaded.lock);
        const auto entry = loaded.handles.find(module);
        if (entry == loaded.handles.end()) return FALSE;
        handle = entry->second;
        loaded.handles.erase(entry);
    }
    return dlclose(handle) == 0; // runs the library's own code, which may come back here
}

FARPROC GetProcAddress(HMODULE module, LPCSTR name) {
    Loaded& loaded = GetLoaded();
    std::lock_guard<std::mutex> lock(loaded.lock);
    const auto entry = loaded.handles.find(module);
    if (entry == loaded.handles.end()) return nullptr;
    return reinterpret_cast<FARPROC>(dlsym(entry->second, name));
}

HMODULE GetModuleHandleA(LPCSTR name) {
    if (!name) return GetProgram();
    void* handle = dlopen(GetAbsolutePath(NativeFile::GetNativePath(name)).c_str(), RTLD_LAZY | RTLD_NOLOAD);
    if (!handle) return nullptr;
    const HMODULE module = GetModuleOf(handle);
    dlclose(handle);
    return module;
}

DWORD GetModuleFileNameA(HMODULE module, LPSTR path, DWORD size) {
    if (size == 0) return 0;
    path[0] = 0;
    std::string nativePath;
    Dl_info info;
    if (!module || module == GetProgram())
        nativePath = std::filesystem::read_symlink("/proc/self/exe").string();
    else if (FindModule(module, info) && info.dli_fbase == module)
        nativePath = GetAbsolutePath(info.dli_fname);
    else
        return 0;
    const std::string windowsPath = NativeFile::GetWindowsPath(nativePath);
    const std::size_t length = std::min<std::size_t>(windowsPath.size(), size - 1);
    std::memcpy(path, windowsPath.data(), length);
    path[length] = 0;
    return static_cast<DWORD>(length);
}
