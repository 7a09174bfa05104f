#include "Korvo/GUI/OpenHandCursor.h"

#include <array>
#include <cstdint>
#include <fstream>

#include <nativefile.h>

namespace Korvo::GUI {

namespace {

// '#' black, '.' white, ' ' transparent. The hot spot is the middle.
// clang-format off
constexpr const char* PICTURE[32] = {
    "                                ",
    "                                ",
    "                                ",
    "                                ",
    "                                ",
    "                                ",
    "                                ",
    "               ##               ",
    "            ###..###            ",
    "           #..#..#..#           ",
    "           #..#..#..##          ",
    "            #..#.#..#.##        ",
    "            #..#.#..#..#        ",
    "         ## #.......#..#        ",
    "        #..##..........#        ",
    "        #...#.........#         ",
    "         #............#         ",
    "          #...........#         ",
    "          #..........#          ",
    "           #.........#          ",
    "            #.......#           ",
    "             #......#           ",
    "             #......#           ",
    "             ########           ",
    "                                ",
    "                                ",
    "                                ",
    "                                ",
    "                                ",
    "                                ",
    "                                ",
    "                                ",
};
// clang-format on

void Append(std::vector<uint8_t>& file, uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i)
        file.push_back(static_cast<uint8_t>(value >> i * 8));
}

// A row of the picture as bits, where `set` says which characters are 1.
uint32_t GetRow(const char* row, bool (*set)(char)) {
    uint32_t bits = 0;
    for (int x = 0; x < 32; ++x)
        bits = bits << 1 | (set(row[x]) ? 1 : 0);
    return bits;
}

void AppendBitmap(std::vector<uint8_t>& file, bool (*set)(char)) {
    for (int y = 31; y >= 0; --y) {
        const uint32_t row = GetRow(PICTURE[y], set);
        for (int shift = 24; shift >= 0; shift -= 8)
            file.push_back(static_cast<uint8_t>(row >> shift));
    }
}

// As cursor files are: a directory with one entry, then a bitmap of two colours and its mask.
std::vector<uint8_t> MakeFile() {
    std::vector<uint8_t> file;
    Append(file, 0, 2);
    Append(file, 2, 2); // a cursor
    Append(file, 1, 2);
    file.insert(file.end(), {32, 32, 2, 0});
    Append(file, 15, 2); // the hot spot
    Append(file, 15, 2);
    Append(file, 40 + 8 + 2 * 128, 4);
    Append(file, 22, 4);

    Append(file, 40, 4);
    Append(file, 32, 4);
    Append(file, 64, 4); // colours and mask
    Append(file, 1, 2);
    Append(file, 1, 2);
    for (int i = 0; i < 6; ++i)
        Append(file, 0, 4);
    Append(file, 0x000000, 4);
    Append(file, 0xFFFFFF, 4);
    AppendBitmap(file, [](char pixel) { return pixel == '.'; });
    AppendBitmap(file, [](char pixel) { return pixel == ' '; });
    return file;
}

} // namespace

HCURSOR LoadOpenHandCursor() {
    char folder[MAX_PATH] = "";
    char path[MAX_PATH] = "";
    if (!GetTempPathA(sizeof(folder), folder) || !GetTempFileNameA(folder, "CUR", 0, path)) return nullptr;
    const std::vector<uint8_t> content = MakeFile();
    std::FILE* file = NativeFile::Open(path, "wb");
    const bool written = file && std::fwrite(content.data(), 1, content.size(), file) == content.size();
    const bool closed = file && std::fclose(file) == 0;
    const HCURSOR cursor = written && closed ? LoadCursorFromFileA(path) : nullptr;
    DeleteFileA(path);
    return cursor;
}

} // namespace Korvo::GUI
