// Where a library or the program lies: the data folder is found beside the plug-in's file, and names of
// window classes are made from its handle.
#pragma once

#include "Korvo/Core/CCharString.h"

#include <windows.h>

namespace Korvo::Core {

class CModuleInfo {
public:
    // The library that holds the calling code.
    static CModuleInfo GetCurrentModule();

    // Null stands for the program.
    explicit CModuleInfo(HMODULE module);

    HMODULE GetHandle() const { return handle_; }
    const char* GetPath() const { return path_; }
    const char* GetFileName() const; // the part of the path behind its last backslash

private:
    HMODULE handle_;
    CCharString path_;
};

} // namespace Korvo::Core
