#include "host/CResultFile.h"

#include "host/CHostFailure.h"

#include <cstring>
#include <filesystem>

CResultFile::CResultFile(const std::string& path) : path_(path) {
    std::error_code error;
    if (std::filesystem::is_other(path, error)) return;
    file_.emplace(path);
    if (const int reason = file_->GetError())
        throw CHostFailure("Can't write " + path + ": " + std::strerror(reason));
}
