#include "host/States.h"

#include "host/CHostFailure.h"
#include "host/CResultFile.h"

#include <nativefile.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <vector>

namespace {

// Skins and settings are such texts, too, and one that was cut off behind a tag still looks like one.
bool IsWholeState(const std::string& text) {
    std::vector<std::string> open;
    bool hasRoot = false;
    for (std::size_t end, start = text.find('<'); start != std::string::npos; start = text.find('<', end)) {
        end = text.find(text.compare(start, 4, "<!--") == 0 ? "-->" : ">", start);
        if (end == std::string::npos) return false;
        const std::string tag = text.substr(start + 1, end - start - 1);
        const std::string name = tag.substr(0, tag.find_first_of(" \t\r\n/", 1));
        if (tag[0] == '?' || tag[0] == '!') continue;
        if (name.empty()) return false;
        if (tag[0] == '/') {
            if (open.empty() || name != "/" + open.back()) return false;
            open.pop_back();
            continue;
        }
        if (open.empty() && (hasRoot || name != "Preset")) return false;
        hasRoot = true;
        if (tag.back() != '/') open.push_back(name);
    }
    return hasRoot && open.empty();
}

bool Write(const std::string& path, const std::string& text) {
    std::ofstream file(path, std::ios::binary);
    file << text;
    file.close();
    return !file.fail();
}

// Up to what no state needs: it may be somebody's recording.
std::string ReadAll(const std::string& path) {
    constexpr std::size_t Longest = 64 << 20;
    std::ifstream file(path, std::ios::binary);
    std::string text;
    char piece[65536];
    while (text.size() < Longest && (file.read(piece, sizeof piece), file.gcount() > 0))
        text.append(piece, file.gcount());
    return text;
}

// Answers where it is now, readable only for its owner; nothing when there is no room anywhere.
std::string WriteElsewhere(const std::string& path, const std::string& state, const char* firstFolder) {
    const char* home = std::getenv("HOME");
    for (const char* folder : {firstFolder, home, "/var/tmp", "/tmp"}) {
        if (!folder) continue;
        std::string other = folder + ("/" + std::filesystem::path(path).stem().string()) + "-XXXXXX.xml";
        const int file = mkstemps(other.data(), 4);
        if (file == -1) continue;
        close(file);
        if (Write(other, state)) return other;
        std::remove(other.c_str());
    }
    return {};
}

} // namespace

std::string ReadState(const std::string& path) {
    CheckReadable("state", path);
    const std::string text = ReadAll(path);
    if (!IsWholeState(text)) throw CHostFailure(path + " holds no whole state");
    return text;
}

bool HoldsState(const std::string& path) {
    std::error_code error;
    return std::filesystem::is_regular_file(path, error) && IsWholeState(ReadAll(path));
}

void WriteState(const std::string& path, const std::string& state, const std::string* start) {
    std::error_code error;
    const std::filesystem::path file = std::filesystem::absolute(path, error);
    const NativeFile::Lock lock(NativeFile::GetWindowsPath(file).c_str()); // sessions may end together
    const std::string present = start && std::filesystem::is_regular_file(path, error) ? ReadAll(path) : "";
    const bool isAnothers = !present.empty() && present != *start && present != state;
    if (isAnothers && state == *start) return; // only that one has mixed
    std::string reason = path + " has another session's mix by now";
    if (!isAnothers) {
        try {
            CResultFile target(path);
            if (Write(target.GetTemporaryPath(), state) && target.Finish()) return;
            reason = "Can't write " + path + ": " + std::strerror(errno);
        } catch (const CHostFailure& failure) { // the folder is gone
            reason = failure.what();
        }
    }
    const std::string folder = file.parent_path();
    const std::string other = WriteElsewhere(path, state, isAnothers ? folder.c_str() : nullptr);
    throw CHostFailure(reason + (other.empty() ? "; this mix is:\n" + state : "; this mix is in " + other));
}

int CountParameters(const std::string& state) {
    constexpr char Start[] = "<paramCount>";
    const std::size_t count = state.find(Start, state.find("<inputParams>"));
    return count == std::string::npos ? 0 : std::atoi(state.c_str() + count + std::strlen(Start));
}

// What a state says of the skin stands before the editor's version.
std::string Dress(std::string state, const std::string& skin) {
    constexpr char Editor[] = "<GUI>";
    std::error_code error;
    const std::filesystem::path file = std::filesystem::absolute(skin, error);
    CheckReadable("skin", skin);
    std::string name;
    for (const char c : NativeFile::GetWindowsPath(file.lexically_normal().string()))
        name += c == '&' ? "&amp;" : c == '<' ? "&lt;" : std::string(1, c);
    const std::size_t start = state.find(Editor) + std::strlen(Editor);
    const std::size_t end = state.find("<version>", start);
    if (end == std::string::npos) throw CHostFailure("The plug-in has no skins");
    return state.replace(start, end - start, "<useDefault>0</useDefault><skinFile>" + name + "</skinFile>");
}
