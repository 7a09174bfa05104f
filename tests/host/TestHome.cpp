#include "tests/host/TestPlugIns.h"

#include <cstdlib>

namespace {

// Set before any plug-in is loaded: they read their settings only once.
struct Home {
    Home() {
        char folder[] = "/tmp/tessel-host-XXXXXX";
        path = mkdtemp(folder);
        setenv("XDG_CONFIG_HOME", path.c_str(), 1);
    }
    ~Home() { std::filesystem::remove_all(path); }
    std::filesystem::path path;
} home;

} // namespace

std::filesystem::path GetTestHome() { return home.path; }
