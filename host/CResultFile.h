// A file that the host writes: it gets its name only when it is complete, and whatever stood there before
// stays until then. Devices and pipes are written to as they are.
#pragma once

#include <newfile.h>

#include <optional>

class CResultFile {
public:
    // Throws CHostFailure where nothing can be written: at once, and not when an hour's work is done.
    explicit CResultFile(const std::string& path);

    // To be written to, and closed.
    const std::string& GetTemporaryPath() const { return file_ ? file_->GetPath() : path_; }
    bool Finish() { return !file_ || file_->Finish(); }

private:
    std::string path_;
    std::optional<NewFile> file_;
};
