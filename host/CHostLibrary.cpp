#include "host/CHostLibrary.h"

#include <nativefile.h>
#include <windows.h>

#include <unistd.h>

namespace {

template <class TFunction>
TFunction Find(void* module, const char* name) {
    return reinterpret_cast<TFunction>(
        reinterpret_cast<void*>(GetProcAddress(static_cast<HMODULE>(module), name)));
}

} // namespace

void CHostLibrary::SUnload::operator()(void* module) const { FreeLibrary(static_cast<HMODULE>(module)); }

CHostLibrary::CHostLibrary(const std::string& path) {
    if (access(path.c_str(), R_OK) != 0) throw CHostFailure("There is no library " + path);
    module_.reset(LoadLibraryA(NativeFile::GetWindowsPath(path).c_str()));
    const auto getRoutines =
        module_ ? Find<TGetRoutineDescriptor>(module_.get(), "_PI_GetRoutineDescriptor") : nullptr;
    const auto newPlugIn = module_ ? Find<TNewPlugIn>(module_.get(), "NewPlugIn") : nullptr;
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
