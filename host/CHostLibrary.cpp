#include "host/CHostLibrary.h"

#include <dlfcn.h>
#include <filesystem>

void CHostLibrary::SUnload::operator()(void* module) const { dlclose(module); }

CHostLibrary::CHostLibrary(const std::string& path) {
    CheckReadable("library", path);
    // Each plug-in keeps its symbols to itself: several of them share most of their names.
    module_.reset(dlopen(std::filesystem::absolute(path).c_str(), RTLD_NOW | RTLD_LOCAL));
    if (!module_) throw CHostFailure(path + " can't be loaded: " + dlerror());
    const auto getRoutines =
        reinterpret_cast<TGetRoutineDescriptor>(dlsym(module_.get(), "_PI_GetRoutineDescriptor"));
    const auto newPlugIn = reinterpret_cast<TNewPlugIn>(dlsym(module_.get(), "NewPlugIn"));
    if (!getRoutines || !newPlugIn) throw CHostFailure(path + " is no plug-in");
    routines_ = getRoutines();
    if (routines_->version != HOST_KIT_VERSION)
        throw CHostFailure(path + " was made for another version of this host");
    if (routines_->open() != HOST_OK) throw CHostFailure(path + " can't be opened");
    plugIn_.reset(newPlugIn());
    if (plugIn_ && plugIn_->GetTypeCount() > 0) return;
    plugIn_.reset();
    routines_->close();
    throw CHostFailure(path + " offers no effect");
}

CHostLibrary::~CHostLibrary() {
    plugIn_.reset();
    routines_->close();
}
