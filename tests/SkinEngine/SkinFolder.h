// A folder of skin files that a test writes.
#pragma once

#include <nativefile.h>

#include <filesystem>
#include <fstream>
#include <string>

class SkinFolder {
public:
    SkinFolder() {
        char folder[] = "/tmp/tessel-skin-XXXXXX";
        root = mkdtemp(folder);
    }
    ~SkinFolder() { std::filesystem::remove_all(root); }
    SkinFolder(const SkinFolder&) = delete;
    SkinFolder& operator=(const SkinFolder&) = delete;

    // Answers the file's path in Windows form.
    std::string Write(const std::string& name, const std::string& text) {
        std::filesystem::create_directories((root / name).parent_path());
        std::ofstream(root / name, std::ios::binary) << text;
        return NativeFile::GetWindowsPath((root / name).string());
    }

    std::filesystem::path root;
};

// A message without the first line of that file as its place.
inline std::string WithoutPlace(std::string message, const std::string& file) {
    const std::string place = " (" + file + ", line 1)";
    const std::size_t found = message.find(place);
    return found == std::string::npos ? message : message.erase(found, place.size());
}
