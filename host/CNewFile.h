// A file on its way: it gets its name only when it is complete, and whatever stood there before stays until
// then. Afterwards the same people may read and write it as before.
#pragma once

#include <string>

class CNewFile {
public:
    // Throws CHostFailure where nothing can be written: at once, and not when an hour's work is done.
    explicit CNewFile(const std::string& path);
    ~CNewFile(); // removes what isn't finished
    CNewFile(const CNewFile&) = delete;
    CNewFile& operator=(const CNewFile&) = delete;

    const std::string& GetTemporaryPath() const { return temporary_; } // to be written to, and closed
    bool Finish();

private:
    std::string path_, temporary_;
    bool isFinished_ = false;
};
