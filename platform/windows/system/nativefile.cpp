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
#include <memory>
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

// The name under which the folder keeps `name`, or an empty text.
std::string FindName(const std::string& folder, const std::string& name) {
    const std::unique_ptr<DIR, int (*)(DIR*)> entries(opendir(folder.empty() ? "." : folder.c_str()),
                                                      closedir);
    if (!entries) return {};
    const std::string key = MakeKey(name);
    const std::string asCodePage = CodePage::ToLower(name);
    std::string second;
    while (const dirent* entry = readdir(entries.get())) {
        if (IsPlain(entry->d_name)) {
            if (HasKey(entry->d_name, key)) return entry->d_name;
            continue;
        }
        const std::string candidate = MakeKey(entry->d_name);
        if (candidate == key) return entry->d_name;
        if (candidate == asCodePage) second = entry->d_name;
    }
    return second;
}

// How a name that nobody has made yet is written on the disk.
std::string MakeNewName(const std::string& name) {
    return CodePage::IsUtf8(name) ? name : CodePage::ToUtf8(name);
}

} // namespace

std::string GetNativePath(const char* windowsPath) {
    std::string path(windowsPath ? windowsPath : "");
    std::replace(path.begin(), path.end(), '\\', '/');
    const bool hasDrive =
        path.size() >= 2 && path[1] == ':' && std::isalpha(static_cast<unsigned char>(path[0]));
    if (hasDrive) path.erase(0, 2);
    if (hasDrive && path.empty()) path = "/";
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

// Skins and presets say what is opened: a pipe or a device in the place of a file would keep the host waiting
// for ever.
std::FILE* Open(const char* windowsPath, const char* mode) {
    const std::string path = GetNativePath(windowsPath);
    struct stat status;
    const bool isOther = stat(path.c_str(), &status) == 0 && !S_ISREG(status.st_mode);
    return isOther ? nullptr : std::fopen(path.c_str(), mode);
}

std::vector<BYTE> Read(const char* windowsPath) {
    const std::string content = ReadText(windowsPath, SIZE_MAX).value_or("");
    return {content.begin(), content.end()};
}

std::optional<std::string> ReadText(const char* windowsPath, std::size_t longest) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(Open(windowsPath, "rb"), std::fclose);
    if (!file) return std::nullopt;
    std::string text;
    char piece[65536];
    while (const std::size_t count = std::fread(piece, 1, sizeof piece, file.get())) {
        text.append(piece, count);
        if (text.size() > longest) return std::nullopt;
    }
    if (std::ferror(file.get())) return std::nullopt;
    return text;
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
