// The file boundary. Inside the system every path is a Windows path: "Z:\music\skins\a.xml" is
// /music/skins/a.xml. Whoever opens a file, itself or through a library, maps its path here.
#pragma once

#include "windef.h"

#include <cstdio>
#include <optional>
#include <string>
#include <vector>

namespace NativeFile {

// The native path that a Windows path designates. Both separators count, a drive letter stands for the root,
// and names match whatever the case of their letters. Their bytes are taken as they are and, where that finds
// nothing, as windows-1252. For a file that doesn't exist yet: where it will be made.
__attribute__((visibility("default"))) std::string GetNativePath(const char* windowsPath);

// The path as messages show it, in the code page: "/music/skins/a.xml". It names the file to people only.
__attribute__((visibility("default"))) std::string GetShownPath(const char* windowsPath);

// The Windows form of an absolute native path: "/a/b" gives "Z:\a\b".
__attribute__((visibility("default"))) std::string GetWindowsPath(const std::string& nativePath);

// The path without detours such as "..\" and links between folders; as given when there is no such folder.
__attribute__((visibility("default"))) std::string GetPlainPath(const char* windowsPath);

// Whether the file is hidden, or lies in a hidden folder such as ".config". What one of the given folders
// holds openly isn't, wherever that folder is, unless all programs keep their files there. Links are followed
// first.
__attribute__((visibility("default"))) bool IsHidden(const char* windowsPath,
                                                     const std::vector<std::string>& folders);

// fopen of a Windows path. Null for what is there and no file.
__attribute__((visibility("default"))) std::FILE* Open(const char* windowsPath, const char* mode);

// The whole file; nothing when it can't be read or is longer than that.
__attribute__((visibility("default"))) std::vector<BYTE> Read(const char* windowsPath, std::size_t longest);
__attribute__((visibility("default"))) std::optional<std::string> ReadText(const char* windowsPath,
                                                                           std::size_t longest);

// Keeps out whoever else takes the lock of a file in the same folder, in this process or another: for reading
// a file, changing it and writing it back. It ends with its process, too.
class __attribute__((visibility("default"))) Lock {
public:
    explicit Lock(const char* windowsPath); // waits, but not for ever
    ~Lock();
    Lock(const Lock&) = delete;
    Lock& operator=(const Lock&) = delete;

    // False while another one holds it. Where the disk has no locks, nobody does.
    bool IsFree() const { return isFree_; }

private:
    int folder_;
    bool isFree_ = true;
};

} // namespace NativeFile

// True (0) when the file or folder exists; mode 0 is the only one in use.
WINDOWS_API int _access(const char* windowsPath, int mode);
