#include "host/CNewFile.h"

#include "host/CHostLibrary.h"

#include <fcntl.h>
#include <nativefile.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>

CNewFile::CNewFile(const std::string& path) {
    std::error_code error;
    path_ = std::filesystem::weakly_canonical(path, error); // what a link points to, not the link
    if (error) path_ = path;
    struct stat old;
    const bool isThere = stat(path_.c_str(), &old) == 0;
    isFinished_ = isThere && !S_ISREG(old.st_mode); // devices and pipes are written to as they are
    temporary_ = isFinished_ ? path_ : path_ + "." + std::to_string(getpid()) + ".part";
    if (isFinished_) return;
    // The folder alone would let a protected one be replaced. Until it has the rights of the old one, the new
    // one is nobody else's.
    const bool isProtected = isThere && faccessat(AT_FDCWD, path_.c_str(), W_OK, AT_EACCESS) != 0;
    const int file =
        isProtected ? -1 : open(temporary_.c_str(), O_CREAT | O_WRONLY | O_CLOEXEC, isThere ? 0600 : 0666);
    if (file == -1) throw CHostFailure("Can't write " + path + ": " + std::strerror(errno));
    close(file);
}

CNewFile::~CNewFile() {
    if (!isFinished_) std::remove(temporary_.c_str());
}

bool CNewFile::Finish() {
    if (!isFinished_) isFinished_ = NativeFile::ReplaceNative(path_, temporary_);
    return isFinished_;
}
