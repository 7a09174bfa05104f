#include "host/CHostFailure.h"

#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>

void CheckReadable(const std::string& kind, const std::string& path) {
    std::error_code error;
    int reason = access(path.c_str(), R_OK) == 0 ? 0 : errno;
    if (std::filesystem::is_directory(path, error)) reason = EISDIR;
    if (reason) throw CHostFailure("Can't read the " + kind + " " + path + ": " + std::strerror(reason));
}
