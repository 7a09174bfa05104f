// What will take the place of a file, written beside it first: readers see the old content or the new one,
// never a part, and afterwards the same people may read and write it as before. Several programs may do so at
// once. What one leaves behind that ends in the middle, the next one for the same file removes.
//
//     NewFile file("/music/mixed.wav");
//     std::ofstream(file.GetPath()) << sound;
//     if (!file.Finish()) ...
#pragma once

#include <string>

class __attribute__((visibility("default"))) NewFile {
public:
    // With a native path; behind a link, the file that it leads to. Makes an empty one.
    explicit NewFile(const std::string& target);
    ~NewFile(); // removes what isn't finished
    NewFile(const NewFile&) = delete;
    NewFile& operator=(const NewFile&) = delete;

    int GetError() const { return error_; }              // why there is none, as in errno; else 0
    const std::string& GetPath() const { return path_; } // to be written to, and closed
    bool Finish();                                       // false: the target is as it was, and errno says why

private:
    std::string target_, path_;
    int file_ = -1; // locked for as long as it is being written
    int error_ = 0;
};
