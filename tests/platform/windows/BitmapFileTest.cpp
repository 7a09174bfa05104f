/*
 * Builds small BMP images byte by byte, loads them through GdiHandles::LoadBitmapFile and compares
 * what comes out. MakeFile joins header, colours or masks, and pixels; Load passes the bytes on in
 * a temporary file, because the loader takes a path. One test copies each loaded bitmap onto a
 * TestBitmap and reads it as text, a letter per pixel and a slash after each row, top row first.
 * The other expects null for damaged or impossible input.
 */
#include "gdihandles.h"
#include "TestBitmap.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <string>
#include <unistd.h>
#include <vector>

namespace {

using Bytes = std::vector<BYTE>;

// Writes the low `count` bytes of the number, lowest first, as BMP fields are stored: 54 in 4
// bytes becomes 54, 0, 0, 0.
void Append(Bytes& bytes, uint32_t number, int count) {
    for (int i = 0; i < count; ++i) {
        bytes.push_back(static_cast<BYTE>(number >> i * 8));
    }
}

// A file with the usual header; `extra` is what lies between that and the pixels: masks or colours.
Bytes MakeFile(int width, int height, int depth, DWORD compression, const Bytes& extra, const Bytes& pixels) {
    Bytes file = {'B', 'M', 0, 0, 0, 0, 0, 0, 0, 0};
    // Where the pixels start, counted from the beginning of the file: 14 bytes of file header, 40
    // of information header, then `extra`.
    Append(file, static_cast<uint32_t>(54 + extra.size()), 4);
    Append(file, 40, 4);
    Append(file, static_cast<uint32_t>(width), 4);
    Append(file, static_cast<uint32_t>(height), 4);
    Append(file, 1, 2);
    Append(file, static_cast<uint32_t>(depth), 2);
    Append(file, compression, 4);
    // 34 bytes are written by now. The zeros up to 54 stand for the remaining header fields, the
    // number of colours among them.
    file.resize(54);
    file.insert(file.end(), extra.begin(), extra.end());
    file.insert(file.end(), pixels.begin(), pixels.end());
    return file;
}

// Calls in one process share a path, so they must not overlap; the process id keeps parallel test
// processes apart. The caller has to delete the bitmap.
HBITMAP Load(const Bytes& content) {
    const std::string path = testing::TempDir() + "picture" + std::to_string(getpid()) + ".bmp";
    std::FILE* file = std::fopen(path.c_str(), "wb");
    std::fwrite(content.data(), 1, content.size(), file);
    std::fclose(file);
    const HBITMAP bitmap = GdiHandles::LoadBitmapFile(path.c_str());
    std::remove(path.c_str());
    return bitmap;
}

// Black, red, green, white.
const Bytes COLOURS = {0, 0, 0, 0, 0, 0, 255, 0, 0, 255, 0, 0, 255, 255, 255, 0};

} // namespace

TEST(BitmapFile, LoadsEveryDepthAndForm) {
    // A 12-byte header with 16-bit sizes and colours of three bytes, so the pixels start at 14 +
    // 12 + 6 = 32. The first row stored is the bottom one: 0xA0 is 101 in bits, hence "w.w" comes
    // last.
    Bytes core = {'B', 'M', 0, 0, 0, 0, 0, 0, 0, 0,   32,  0,   0,    0, 12, 0, 0,    0, 3, 0,
                  2,   0,   1, 0, 1, 0, 0, 0, 0, 255, 255, 255, 0xA0, 0, 0,  0, 0x40, 0, 0, 0};
    const struct {
        const char* name;
        Bytes file;
        int depth;
        // In the runs with a jump, 3, 1 paints "rrr" at the bottom and 0, 0 ends the row. Then 0,
        // 3 announces three single pixels, "rgw", padded to an even length. 0, 2, 0, 1 moves up
        // one row in the same column, 3, where 1, 3 sets the last white pixel.
        const char* expected;
    } cases[] = {
        {"oldest header", core, 1, ".w./w.w/"},
        {"1 bit", MakeFile(3, 2, 1, BI_RGB, {0, 0, 255, 0, 0, 255, 0, 0}, {0xA0, 0, 0, 0, 0x40, 0, 0, 0}), 1,
         "rgr/grg/"},
        {"4 bits", MakeFile(3, 2, 4, BI_RGB, COLOURS, {0x12, 0x30, 0, 0, 0x30, 0x10, 0, 0}), 4, "w.r/rgw/"},
        {"8 bits", MakeFile(3, 2, 8, BI_RGB, COLOURS, {1, 2, 3, 0, 3, 0, 1, 0}), 8, "w.r/rgw/"},
        {"top row first", MakeFile(3, -2, 8, BI_RGB, COLOURS, {1, 2, 3, 0, 3, 0, 1, 0}), 8, "rgw/w.r/"},
        {"16 bits", MakeFile(2, 1, 16, BI_RGB, {}, {0x00, 0x7C, 0xE0, 0x03}), 16, "rg/"},
        {"16 bits, 6 of them green",
         MakeFile(2, 1, 16, BI_BITFIELDS, {0, 0xF8, 0, 0, 0xE0, 7, 0, 0, 0x1F, 0, 0, 0},
                  {0x00, 0xF8, 0xE0, 0x07}),
         16, "rg/"},
        {"24 bits", MakeFile(2, 1, 24, BI_RGB, {}, {0, 0, 255, 255, 255, 255, 0, 0}), 24, "rw/"},
        {"32 bits", MakeFile(2, 1, 32, BI_RGB, {}, {0, 0, 255, 9, 0, 255, 0, 0}), 32, "rg/"},
        {"32 bits in another order",
         MakeFile(2, 1, 32, BI_BITFIELDS, {255, 0, 0, 0, 0, 255, 0, 0, 0, 0, 255, 0},
                  {255, 0, 0, 9, 0, 255, 0, 0}),
         32, "rg/"},
        {"8 bits in runs, with a jump",
         MakeFile(4, 3, 8, BI_RLE8, COLOURS, {3, 1, 0, 0, 0, 3, 1, 2, 3, 0, 0, 2, 0, 1, 1, 3, 0, 1}), 8,
         "...w/rgw./rrr./"},
        {"4 bits in runs", MakeFile(4, 2, 4, BI_RLE4, COLOURS, {4, 0x12, 0, 0, 0, 3, 0x32, 0x10, 0, 1}), 4,
         "wgr./rgrg/"},
        {"runs that leave the picture", MakeFile(2, 1, 8, BI_RLE8, COLOURS, {255, 1, 255, 2, 0, 0, 9, 3}), 8,
         "rr/"},
    };
    const size_t handles = GdiHandles::Count();
    for (const auto& c : cases) {
        const HBITMAP bitmap = Load(c.file);
        BITMAP description = {};
        // Stops here if loading failed, as there would be nothing to draw.
        ASSERT_TRUE(GetObjectA(bitmap, sizeof(description), &description)) << c.name;
        EXPECT_EQ(c.depth, description.bmBitsPixel) << c.name;
        EXPECT_NE(nullptr, description.bmBits) << c.name;
        const TestBitmap seen(description.bmWidth, description.bmHeight);
        const HDC source = CreateCompatibleDC(nullptr);
        SelectObject(source, bitmap);
        BitBlt(seen.dc, 0, 0, seen.width, seen.height, source, 0, 0, SRCCOPY);
        EXPECT_EQ(c.expected, seen.Show()) << c.name;
        // The context goes first, because a bitmap can't be deleted while it is selected.
        DeleteDC(source);
        DeleteObject(bitmap);
    }
    EXPECT_EQ(handles, GdiHandles::Count());
}

TEST(BitmapFile, RefusesWhatIsNoBitmap) {
    // Rows of 6 bytes are padded to 8, so two of them take the 16 bytes. The loop cuts the file at
    // every length from 1 to 69; even missing padding at the end is refused.
    const Bytes good = MakeFile(2, 2, 24, BI_RGB, {}, Bytes(16));
    for (size_t length = 1; length < good.size(); ++length) {
        EXPECT_EQ(nullptr, Load(Bytes(good.begin(), good.begin() + static_cast<ptrdiff_t>(length))))
            << length;
    }
    EXPECT_EQ(nullptr, Load(MakeFile(0x7FFFFFFF, 0x7FFFFFFF, 32, BI_RGB, {}, Bytes(16))));
    // A negative height means top row first, but this one has no positive counterpart in an int.
    EXPECT_EQ(nullptr, Load(MakeFile(2, static_cast<int>(0x80000000u), 8, BI_RLE8, {}, Bytes(16))));
    EXPECT_EQ(nullptr, Load(MakeFile(2, 2, 7, BI_RGB, {}, Bytes(16))));
    EXPECT_EQ(nullptr, Load({0x89, 'P', 'N', 'G'}));
    EXPECT_EQ(nullptr, GdiHandles::LoadBitmapFile("Z:\\no\\such\\file.bmp"));
    EXPECT_EQ(nullptr, GdiHandles::LoadBitmapFile(nullptr));
}
