#include "host/CNewFile.h"

#include <unistd.h>

#include <cstdio>
#include <filesystem>

CNewFile::CNewFile(const std::string& path) {
    std::error_code error;
    path_ = std::filesystem::weakly_canonical(path, error); // what a link points to, not the link
    if (error) path_ = path;
    // Devices and pipes are written to as they are.
    isFinished_ = std::filesystem::exists(path_, error) && !std::filesystem::is_regular_file(path_, error);
    temporary_ = isFinished_ ? path_ : path_ + "." + std::to_string(getpid()) + ".part";
}

CNewFile::~CNewFile() {
    if (!isFinished_) std::remove(temporary_.c_str());
}

bool CNewFile::Finish() {
    if (!isFinished_) isFinished_ = std::rename(temporary_.c_str(), path_.c_str()) == 0;
    return isFinished_;
}
