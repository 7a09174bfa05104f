// The user's folders, and documents opened with his programs.
#include "dialoganswers.h"
#include "nativefile.h"
#include "shellapi.h"
#include "shlobj.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

// Answers Windows shell calls on a POSIX system: it looks up two of the user's folders, makes
// directories and opens documents. The folders come from environment variables, which must hold
// absolute paths, and NativeFile translates between native and Windows paths in both directions.
// Opening a document records it first, then checks it and hands it to xdg-open in a process of its
// own. The list of those processes is kept between calls, behind a lock.
extern char** environ;

namespace {

constexpr INT_PTR OPENED = 33; // anything above 32
constexpr INT_PTR NOT_FOUND = 2;
constexpr INT_PTR DENIED = 5;
constexpr INT_PTR NO_PROGRAM = 31;

std::filesystem::path GetHomeFolder() {
    const char* home = std::getenv("HOME");
    // A relative or missing HOME counts as none. The empty path makes the folder lookup fail
    // instead of pointing into the current directory.
    return home && *home == '/' ? home : "";
}

std::filesystem::path GetConfigurationFolder() {
    const char* given = std::getenv("XDG_CONFIG_HOME");
    if (given && *given == '/') {
        return given;
    }
    const std::filesystem::path home = GetHomeFolder();
    // An empty home must stay empty: joined with .config it would become a path relative to the
    // current directory.
    return home.empty() ? home : home / ".config";
}

// Web and mail addresses go to the browser as they are.
bool IsAddress(const std::string& document) {
    for (const char* scheme : {"http://", "https://", "mailto:"}) {
        if (strncasecmp(document.c_str(), scheme, std::strlen(scheme)) == 0) {
            return true;
        }
    }
    return false;
}

// Skins choose what is opened, so it must be something to look at and nothing that runs.
bool IsHarmless(const std::string& nativePath) {
    const std::filesystem::path path(nativePath);
    std::error_code error;
    // Directories are tested first because they normally carry the execute bit, which for a file
    // means refusal.
    return std::filesystem::is_directory(path, error) ||
           (access(nativePath.c_str(), X_OK) != 0 && path.extension() != ".desktop");
}

// False when the system has nothing to open documents with.
bool Start(const std::string& document) {
    // Earlier ones that have ended are given back to the system, and no other process of the host.
    static std::mutex lock;
    static std::vector<pid_t> started;
    const std::lock_guard<std::mutex> guard(lock);
    // WNOHANG keeps this from blocking: waitpid gives 0 for a child that still runs, which stays
    // listed. One that has ended is reaped and dropped, as is one that gives an error.
    started.erase(std::remove_if(started.begin(), started.end(),
                                 [](pid_t process) { return waitpid(process, nullptr, WNOHANG) != 0; }),
                  started.end());
    std::string program = "xdg-open", argument = document;
    char* arguments[] = {&program[0], &argument[0], nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ) != 0) {
        return false;
    }
    // Success means only that xdg-open was launched; how it ends is not looked at.
    started.push_back(process);
    return true;
}

} // namespace

LONG SHGetFolderPathA(HWND, int folder, HANDLE, DWORD, LPSTR path) {
    if (!path) {
        return E_INVALIDARG;
    }
    *path = 0;
    const int kind = folder & ~CSIDL_FLAG_CREATE;
    if (kind != CSIDL_APPDATA && kind != CSIDL_PERSONAL) {
        return E_INVALIDARG;
    }
    const std::filesystem::path native = kind == CSIDL_APPDATA ? GetConfigurationFolder() : GetHomeFolder();
    std::error_code error;
    if (folder & CSIDL_FLAG_CREATE) {
        std::filesystem::create_directories(native, error);
    }
    const std::string found = NativeFile::GetWindowsPath(native.string());
    // The terminator needs a place too, so a path must be shorter than MAX_PATH. On failure the
    // caller's buffer keeps the empty string set above.
    if (!std::filesystem::is_directory(native, error) || found.size() >= MAX_PATH) {
        return E_FAIL;
    }
    std::memcpy(path, found.c_str(), found.size() + 1);
    return S_OK;
}

int SHCreateDirectoryExA(HWND, LPCSTR path, LPVOID) {
    const std::string native = path ? NativeFile::GetNativePath(path) : "";
    if (native.empty() || native[0] != '/') {
        return ERROR_BAD_PATHNAME;
    }
    std::error_code error;
    if (std::filesystem::is_directory(native, error)) {
        return ERROR_ALREADY_EXISTS;
    }
    std::filesystem::create_directories(native, error);
    return error ? ERROR_PATH_NOT_FOUND : ERROR_SUCCESS;
}

HINSTANCE ShellExecuteA(HWND, LPCSTR, LPCSTR file, LPCSTR, LPCSTR, INT) {
    const std::string document = file ? file : "";
    // Recorded even when unattended, where nothing is checked or launched and the call reports
    // success.
    DialogAnswers::RecordDocument(document);
    INT_PTR result = OPENED;
    if (Desktop::IsAttended()) {
        const std::string native =
            IsAddress(document) ? document : NativeFile::GetNativePath(document.c_str());
        if (!IsAddress(document) &&
            (native.empty() || native[0] != '/' || access(native.c_str(), R_OK) != 0)) {
            result = NOT_FOUND;
        } else if (!IsAddress(document) && !IsHarmless(native)) {
            result = DENIED;
        } else if (!Start(native)) {
            result = NO_PROGRAM;
        }
    }
    return reinterpret_cast<HINSTANCE>(result);
}
