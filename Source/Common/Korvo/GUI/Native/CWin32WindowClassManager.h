// Registers the toolkit's window classes, and unregisters them when the library is unloaded. Any thread.
//
// Whatever keeps windows until the library is unloaded asks for the instance when it is made: so the classes
// go last.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/System/CCriticalSection.h"

#include <windows.h>

#include <vector>

namespace Korvo::GUI {

class CWin32WindowClassManager {
public:
    static CWin32WindowClassManager& Instance();

    // The library's own name for a class: its handle and the suffix, so that libraries that are loaded side
    // by side never share one.
    static Core::CCharString MakeClassName(const char* suffix);

    // False when the system refuses, as it does for a class that exists already; that is no error.
    bool Register(const WNDCLASSA& description);
    void UnregisterAll();

    ~CWin32WindowClassManager();

private:
    struct CEntry {
        Core::CCharString name;
        HINSTANCE instance;
    };

    CWin32WindowClassManager() = default;

    System::CCriticalSection lock_;
    std::vector<CEntry> classes_;
};

} // namespace Korvo::GUI
