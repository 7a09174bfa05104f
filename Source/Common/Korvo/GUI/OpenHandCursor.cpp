#include "Korvo/GUI/OpenHandCursor.h"

#include <array>

namespace Korvo::GUI {

namespace {

// '#' black, '.' white, ' ' transparent. The hot spot is the middle.
// clang-format off
constexpr const char* Picture[32] = {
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

using TPlane = std::array<BYTE, 32 * 4>;

// A bit for each pixel of the picture, 1 for those that are `colour`.
TPlane MakePlane(char colour) {
    TPlane plane = {};
    for (int i = 0; i < 32 * 32; ++i)
        if (Picture[i / 32][i % 32] == colour) plane[i / 8] |= 0x80 >> i % 8;
    return plane;
}

} // namespace

HCURSOR MakeOpenHandCursor() {
    return CreateCursor(nullptr, 15, 15, 32, 32, MakePlane(' ').data(), MakePlane('.').data());
}

} // namespace Korvo::GUI
