#include "fontfiles.h"

#include "codepage.h"
#include "freetype.h"
#include "nativefile.h"
#include "wingdi.h"

#include <algorithm>
#include <atomic>
#include <filesystem>
#include <unistd.h>
#include <vector>

namespace Gdi {

namespace {

// Version 2 of Liberation, whose letters look a little different, stands in the first one on Debian 12 and in
// the second one on Debian 13.
constexpr const char* FOLDERS[] = {"/usr/share/fonts/truetype/liberation2/",
                                   "/usr/share/fonts/truetype/liberation/",
                                   "/usr/share/fonts/truetype/dejavu/"};

// Regular, bold, italic, bold italic.
struct Family {
    const char* files[4];
};
constexpr Family SANS = {{"LiberationSans-Regular.ttf", "LiberationSans-Bold.ttf",
                          "LiberationSans-Italic.ttf", "LiberationSans-BoldItalic.ttf"}};
constexpr Family NARROW = {{"LiberationSansNarrow-Regular.ttf", "LiberationSansNarrow-Bold.ttf",
                            "LiberationSansNarrow-Italic.ttf", "LiberationSansNarrow-BoldItalic.ttf"}};
constexpr Family SERIF = {{"LiberationSerif-Regular.ttf", "LiberationSerif-Bold.ttf",
                           "LiberationSerif-Italic.ttf", "LiberationSerif-BoldItalic.ttf"}};
constexpr Family MONO = {{"LiberationMono-Regular.ttf", "LiberationMono-Bold.ttf",
                          "LiberationMono-Italic.ttf", "LiberationMono-BoldItalic.ttf"}};
constexpr Family WIDE = {{"DejaVuSans.ttf", "DejaVuSans-Bold.ttf", "DejaVuSans.ttf", "DejaVuSans-Bold.ttf"}};

// Each has the widths of the face that it stands in for, or comes near them.
constexpr struct {
    const char* faceName;
    const Family& family;
} INSTALLED[] = {
    {"arial", SANS},          {"helvetica", SANS},
    {"ms shell dlg", SANS},   {"ms shell dlg 2", SANS},
    {"ms sans serif", SANS},  {"microsoft sans serif", SANS},
    {"tahoma", SANS},         {"arial narrow", NARROW},
    {"verdana", WIDE},        {"times new roman", SERIF},
    {"ms serif", SERIF},      {"georgia", SERIF},
    {"courier new", MONO},    {"courier", MONO},
    {"lucida console", MONO}, {"consolas", MONO},
};

struct PrivateFace {
    std::string file;
    std::vector<std::string> names; // lower case
    int index;
    bool isBold, isItalic;
};

struct PrivateFonts {
    std::mutex lock;
    std::vector<PrivateFace> faces; // once for every time that its file was added
    std::atomic<int> generation{0};
};

PrivateFonts& GetPrivateFonts() {
    static PrivateFonts& fonts = *new PrivateFonts;
    return fonts;
}

// The family and the full name, as font lists show them.
std::vector<std::string> GetNames(FT_Face face) {
    constexpr FT_UShort FAMILY = 1, FULL_NAME = 4, UNICODE_PLATFORM = 3;
    std::vector<std::string> names;
    if (face->family_name) {
        names.push_back(CodePage::ToLower(face->family_name));
    }
    for (FT_UInt i = 0; i < FT_Get_Sfnt_Name_Count(face); ++i) {
        FT_SfntName entry;
        if (FT_Get_Sfnt_Name(face, i, &entry) || entry.platform_id != UNICODE_PLATFORM ||
            (entry.name_id != FAMILY && entry.name_id != FULL_NAME)) {
            continue;
        }
        std::string name; // two bytes for each character, the upper one first
        for (FT_UInt j = 1; j < entry.string_len; j += 2) {
            name += entry.string[j - 1] ? '?' : static_cast<char>(entry.string[j]);
        }
        names.push_back(CodePage::ToLower(name));
    }
    return names;
}

std::vector<PrivateFace> ReadFaces(const std::string& path) {
    std::vector<PrivateFace> faces;
    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error)) {
        return faces; // a pipe would keep us waiting
    }
    constexpr int MOST = 64; // collections have some ten; a small file can claim 32767
    FreeType& freeType = GetFreeType();
    const std::lock_guard lock(freeType.lock);
    for (int index = 0, count = 1; index < std::min(count, MOST); ++index) {
        FT_Face face;
        if (FT_New_Face(freeType.library, path.c_str(), index, &face)) {
            break;
        }
        count = static_cast<int>(face->num_faces);
        if (FT_IS_SCALABLE(face)) {
            faces.push_back({path, GetNames(face), index, (face->style_flags & FT_STYLE_FLAG_BOLD) != 0,
                             (face->style_flags & FT_STYLE_FLAG_ITALIC) != 0});
        }
        FT_Done_Face(face);
    }
    return faces;
}

} // namespace

FontFile FindFontFile(const std::string& faceName, bool bold, bool italic) {
    const std::string name = CodePage::ToLower(faceName);
    {
        PrivateFonts& fonts = GetPrivateFonts();
        const std::lock_guard lock(fonts.lock);
        const PrivateFace* nearest = nullptr;
        int most = -1;
        for (const PrivateFace& face : fonts.faces) {
            const int likeness = (face.isBold == bold) * 2 + (face.isItalic == italic);
            if (likeness > most && std::count(face.names.begin(), face.names.end(), name)) {
                nearest = &face;
                most = likeness;
            }
        }
        if (nearest) {
            return {nearest->file, nearest->index};
        }
    }
    const Family* wanted = &SANS;
    for (const auto& entry : INSTALLED) {
        if (name == entry.faceName) {
            wanted = &entry.family;
        }
    }
    for (const Family* family : {wanted, &SANS, &WIDE}) {
        for (const char* folder : FOLDERS) {
            const std::string path = std::string(folder) + family->files[(bold ? 1 : 0) + (italic ? 2 : 0)];
            if (access(path.c_str(), R_OK) == 0) {
                return {path, 0};
            }
        }
    }
    return {};
}

int GetFontGeneration() { return GetPrivateFonts().generation; }

} // namespace Gdi

int AddFontResourceExA(LPCSTR path, DWORD, PVOID) {
    if (!path) {
        return 0;
    }
    std::vector<Gdi::PrivateFace> faces = Gdi::ReadFaces(NativeFile::GetNativePath(path));
    Gdi::PrivateFonts& fonts = Gdi::GetPrivateFonts();
    const std::lock_guard lock(fonts.lock);
    ++fonts.generation;
    fonts.faces.insert(fonts.faces.end(), faces.begin(), faces.end());
    return static_cast<int>(faces.size());
}

BOOL RemoveFontResourceExA(LPCSTR path, DWORD, PVOID) {
    const std::string file = path ? NativeFile::GetNativePath(path) : std::string();
    Gdi::PrivateFonts& fonts = Gdi::GetPrivateFonts();
    const std::lock_guard lock(fonts.lock);
    // The faces of one adding follow each other, the first one leading.
    const auto begin = std::find_if(fonts.faces.begin(), fonts.faces.end(),
                                    [&](const Gdi::PrivateFace& face) { return face.file == file; });
    if (begin == fonts.faces.end()) {
        return FALSE;
    }
    const auto end = std::find_if(begin + 1, fonts.faces.end(), [&](const Gdi::PrivateFace& face) {
        return face.file != file || face.index <= begin->index;
    });
    fonts.faces.erase(begin, end);
    ++fonts.generation;
    return TRUE;
}
