// Files, folders and memory.
#include "nativefile.h"
#include "winbase.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>

namespace {

thread_local DWORD lastError = 0;

BOOL Answer(bool isDone) {
    if (isDone) return TRUE;
    switch (errno) {
    case ENOENT:
        SetLastError(ERROR_PATH_NOT_FOUND);
        break;
    case EEXIST:
        SetLastError(ERROR_ALREADY_EXISTS);
        break;
    default:
        SetLastError(ERROR_ACCESS_DENIED);
    }
    return FALSE;
}

// Cut to the buffer, and always terminated. Answers the length of the whole text.
DWORD CopyText(const std::string& text, LPSTR buffer, DWORD size) {
    if (size == 0) return static_cast<DWORD>(text.size());
    const std::size_t length = std::min<std::size_t>(text.size(), size - 1);
    std::memcpy(buffer, text.data(), length);
    buffer[length] = 0;
    return static_cast<DWORD>(text.size());
}

} // namespace

DWORD GetLastError() { return lastError; }
void SetLastError(DWORD error) { lastError = error; }

BOOL CreateDirectoryA(LPCSTR path, LPVOID) {
    return Answer(mkdir(NativeFile::GetNativePath(path).c_str(), 0777) == 0);
}

BOOL DeleteFileA(LPCSTR path) { return Answer(unlink(NativeFile::GetNativePath(path).c_str()) == 0); }

DWORD GetFileAttributesA(LPCSTR path) {
    struct stat status;
    if (!Answer(stat(NativeFile::GetNativePath(path).c_str(), &status) == 0)) return INVALID_FILE_ATTRIBUTES;
    return S_ISDIR(status.st_mode) ? FILE_ATTRIBUTE_DIRECTORY : FILE_ATTRIBUTE_NORMAL;
}

DWORD GetTempPathA(DWORD size, LPSTR path) {
    const char* folder = std::getenv("TMPDIR");
    std::string windowsPath = NativeFile::GetWindowsPath(folder && *folder ? folder : "/tmp");
    if (windowsPath.back() != '\\') windowsPath += '\\';
    return CopyText(windowsPath, path, size);
}

// `path` has room for MAX_PATH characters. The file is made, so that nobody else gets the same name.
UINT GetTempFileNameA(LPCSTR folder, LPCSTR prefix, UINT, LPSTR path) {
    static std::atomic<unsigned> counter{0};
    const std::string start = std::string(folder) + "\\" + std::string(prefix ? prefix : "").substr(0, 3) +
                              std::to_string(getpid()) + "-";
    std::string name;
    int file;
    do {
        name = start + std::to_string(++counter) + ".tmp";
        file = open(NativeFile::GetNativePath(name.c_str()).c_str(), O_CREAT | O_EXCL | O_WRONLY, 0666);
    } while (file < 0 && errno == EEXIST);
    if (!Answer(file >= 0)) return 0;
    close(file);
    if (CopyText(name, path, MAX_PATH) < MAX_PATH) return counter;
    DeleteFileA(name.c_str());
    return 0;
}
