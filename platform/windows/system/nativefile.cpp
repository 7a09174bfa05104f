#include "nativefile.h"

#include "codepage.h"

#include <dirent.h>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstdint>
#include <cstring>
#include <filesystem>
#include <memory>
#include <mutex>
#include <thread>

namespace NativeFile {

namespace {

bool Exists(const std::string& path) {
    struct stat status;
    return stat(path.c_str(), &status) == 0;
}

// What two names that differ only in the case of their letters have in common. Of names with characters
// outside the code page only the plain letters are folded: folding their other bytes would turn one name into
// another. Their slash, which no name holds, keeps them apart from all others.
std::string MakeKey(const std::string& name) {
    const std::optional<std::string> converted = CodePage::FromUtf8(name);
    const bool isForeign = !converted && CodePage::IsUtf8(name);
    std::string key = converted.value_or(name);
    std::transform(key.begin(), key.end(), key.begin(), [isForeign](char character) {
        return isForeign && static_cast<unsigned char>(character) >= 0x80 ? character
                                                                          : CodePage::ToLower(character);
    });
    return isForeign ? "/" + key : key;
}

bool IsPlain(const char* name) {
    return std::none_of(name, name + std::strlen(name),
                        [](char character) { return static_cast<unsigned char>(character) >= 0x80; });
}

// Whether MakeKey would give `key` for a plain name. Skins ask for many files that aren't there, in folders
// with many others.
bool HasKey(const char* plainName, const std::string& key) {
    return std::equal(key.begin(), key.end(), plainName, plainName + std::strlen(plainName),
                      [](char lower, char character) { return lower == CodePage::ToLower(character); });
}

// The names in a folder. A skin asks for hundreds of files that aren't there, mostly in the same one: that is
// read again when it has changed.
class FolderNames {
public:
    const std::vector<std::string>& Read(const std::string& folder) {
        namespace fs = std::filesystem;
        std::error_code error;
        const fs::file_time_type changed = fs::last_write_time(folder, error);
        if (isSettled_ && folder == folder_ && changed == changed_) {
            return names_;
        }
        // Two changes soon after each other may have the same time.
        isSettled_ = changed + std::chrono::seconds(2) < fs::file_time_type::clock::now();
        folder_ = folder;
        changed_ = changed;
        names_.clear();
        const std::unique_ptr<DIR, int (*)(DIR*)> entries(opendir(folder.c_str()), closedir);
        while (const dirent* entry = entries ? readdir(entries.get()) : nullptr) {
            names_.emplace_back(entry->d_name);
        }
        return names_;
    }

private:
    std::string folder_;
    std::filesystem::file_time_type changed_;
    bool isSettled_ = false;
    std::vector<std::string> names_;
};

// The name under which the folder keeps `name`, or an empty text.
std::string FindName(const std::string& folder, const std::string& name) {
    static std::mutex lock;
    static FolderNames& names = *new FolderNames; // also for threads that outlive the program's end
    const std::lock_guard<std::mutex> guard(lock);
    const std::string key = MakeKey(name);
    const std::string asCodePage = CodePage::ToLower(name);
    std::string second;
    for (const std::string& entry : names.Read(folder.empty() ? "." : folder)) {
        if (IsPlain(entry.c_str())) {
            if (HasKey(entry.c_str(), key)) return entry;
            continue;
        }
        const std::string candidate = MakeKey(entry);
        if (candidate == key) return entry;
        if (candidate == asCodePage) second = entry;
    }
    return second;
}

// The file behind all links; an empty path when there is none.
std::filesystem::path FollowLinks(const std::string& windowsPath) {
    std::error_code error;
    return std::filesystem::canonical(GetNativePath(windowsPath.c_str()), error);
}

// Where all programs keep their files: in each user's home.
bool IsForAllPrograms(const std::filesystem::path& folder) {
    const std::string name = folder.filename();
    const bool isInLocal = folder.parent_path().filename() == ".local";
    return name == ".config" || name == ".cache" || name == ".local" ||
           (isInLocal && (name == "share" || name == "state"));
}

// How a name that nobody has made yet is written on the disk.
std::string MakeNewName(const std::string& name) {
    return CodePage::IsUtf8(name) ? name : CodePage::ToUtf8(name);
}

} // namespace

std::string GetShownPath(const char* windowsPath) {
    std::string path(windowsPath ? windowsPath : "");
    std::replace(path.begin(), path.end(), '\\', '/');
    const bool hasDrive =
        path.size() >= 2 && path[1] == ':' && std::isalpha(static_cast<unsigned char>(path[0]));
    if (hasDrive) path.erase(0, 2);
    return hasDrive && path.empty() ? "/" : path;
}

std::string GetNativePath(const char* windowsPath) {
    const std::string path = GetShownPath(windowsPath);
    if (path.empty() || Exists(path)) return path;

    std::string found;
    bool isNew = false; // from the first name on that isn't there
    std::size_t start = 0;
    const std::size_t last = path.rfind('/') + 1;
    if (last > 1 && path.find("..") == std::string::npos && path.find("//") == std::string::npos &&
        Exists(path.substr(0, last))) {
        found = path.substr(0, last); // mostly only the file is missing
        start = last;
    }
    while (start < path.size()) {
        if (path[start] == '/') {
            if (found.empty() || found.back() != '/') found += '/';
            ++start;
            continue;
        }
        const std::size_t end = std::min(path.find('/', start), path.size());
        const std::string name = path.substr(start, end - start);
        start = end;
        if (name == ".." && !found.empty() && !Exists(found + name)) {
            // Windows takes the folder before it away without looking whether it is there.
            found.erase(found.find_last_of('/', found.size() - 2) + 1);
            isNew = !found.empty() && !Exists(found);
            if (start < path.size()) ++start; // its separator stands in `found` already
            continue;
        }
        if (!isNew && !Exists(found + name)) {
            const std::string existing = FindName(found, name);
            isNew = existing.empty();
            found += isNew ? MakeNewName(name) : existing;
        } else {
            found += isNew ? MakeNewName(name) : name;
        }
    }
    return found;
}

std::string GetWindowsPath(const std::string& nativePath) {
    std::string path = CodePage::FromUtf8(nativePath).value_or(nativePath);
    std::replace(path.begin(), path.end(), '/', '\\');
    return !path.empty() && path[0] == '\\' ? "Z:" + path : path;
}

std::string GetPlainPath(const char* windowsPath) {
    const std::filesystem::path file = GetNativePath(windowsPath);
    std::error_code error;
    const std::filesystem::path folder = std::filesystem::canonical(file.parent_path(), error);
    return error ? windowsPath : GetWindowsPath(folder / file.filename());
}

bool IsHidden(const char* windowsPath, const std::vector<std::string>& folders) {
    namespace fs = std::filesystem;
    const fs::path file = FollowLinks(windowsPath);
    const auto isOpen = [&file](const fs::path& folder) {
        const fs::path way = file.lexically_relative(folder); // begins with ".." when it lies elsewhere
        return std::none_of(way.begin(), way.end(),
                            [](const fs::path& name) { return name.native()[0] == '.'; });
    };
    return !file.empty() && !isOpen("/") &&
           std::none_of(folders.begin(), folders.end(), [&](const std::string& name) {
               const fs::path folder = FollowLinks(name);
               return !folder.empty() && !IsForAllPrograms(folder) && isOpen(folder);
           });
}

// Skins and presets say what is opened: a pipe or a device in the place of a file would keep the host waiting
// for ever.
std::FILE* Open(const char* windowsPath, const char* mode) {
    const std::string path = GetNativePath(windowsPath);
    struct stat status;
    const bool isOther = stat(path.c_str(), &status) == 0 && !S_ISREG(status.st_mode);
    return isOther ? nullptr : std::fopen(path.c_str(), mode);
}

namespace {

// Not more than the system says there is: some files in /proc claim to be empty and never end.
template <class Content>
std::optional<Content> ReadWhole(const char* windowsPath, std::size_t longest) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(Open(windowsPath, "rb"), std::fclose);
    struct stat status;
    if (!file || fstat(fileno(file.get()), &status) != 0 || static_cast<uint64_t>(status.st_size) > longest) {
        return std::nullopt;
    }
    Content content(static_cast<std::size_t>(status.st_size), 0);
    content.resize(std::fread(content.data(), 1, content.size(), file.get()));
    if (std::ferror(file.get())) {
        return std::nullopt;
    }
    return content;
}

} // namespace

std::vector<BYTE> Read(const char* windowsPath, std::size_t longest) {
    return ReadWhole<std::vector<BYTE>>(windowsPath, longest).value_or(std::vector<BYTE>());
}

std::optional<std::string> ReadText(const char* windowsPath, std::size_t longest) {
    return ReadWhole<std::string>(windowsPath, longest);
}

// The folder stays while its files are replaced.
Lock::Lock(const char* windowsPath) {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::seconds LONGEST(3); // nobody writes for so long, unless it was halted
    const std::string path = GetNativePath(windowsPath);
    folder_ = open(path.substr(0, path.rfind('/') + 1).c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const Clock::time_point end = Clock::now() + LONGEST;
    while (folder_ != -1 && flock(folder_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        isFree_ = Clock::now() < end;
        if (!isFree_) {
            return;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
}

Lock::~Lock() {
    if (folder_ != -1) {
        close(folder_);
    }
}

} // namespace NativeFile

int _access(const char* windowsPath, int) {
    return access(NativeFile::GetNativePath(windowsPath).c_str(), F_OK);
}
