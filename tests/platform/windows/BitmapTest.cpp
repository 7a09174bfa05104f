/*
 * Checks bitmaps made by CreateDIBSection and CreateCompatibleBitmap: how their rows lie in
 * memory, which sizes are refused, how much they may take together and whether their bits can be
 * reached. Create makes the DIB sections for the first three tests and hands back the address of
 * the pixels through `bits`; the callers delete the bitmaps.
 */
#include "TestBitmap.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

// BITMAPINFO has room for one colour, so a struct of the same layout holds two: 0 is black, 1 is
// white. At 8 bits the header must say 2, since 0 would mean 256 colours and lead past the struct;
// at 1 bit, 0 already means two.
HBITMAP Create(int width, int height, int depth, void** bits) {
    struct {
        BITMAPINFOHEADER header;
        RGBQUAD colours[2];
    } information = {};
    information.header = {
        sizeof(BITMAPINFOHEADER), width, height, 1, static_cast<WORD>(depth), BI_RGB, 0, 0, 0,
        depth == 8 ? 2u : 0u,     0};
    information.colours[1] = {255, 255, 255, 0};
    return CreateDIBSection(nullptr, reinterpret_cast<const BITMAPINFO*>(&information), DIB_RGB_COLORS, bits,
                            nullptr, 0);
}

} // namespace

TEST(Bitmap, HasRowsOfWholeWordsFromTheBottomUp) {
    // Rows are rounded up to 4 bytes: 5 pixels of 24 bits are 15 bytes and take 16, 5 of 16 bits
    // are 10 and take 12.
    const struct {
        int depth, rowBytes;
        BYTE white; // the first byte of a white pixel at the left edge
    } cases[] = {{1, 4, 0x80}, {8, 8, 1}, {16, 12, 0xFF}, {24, 16, 0xFF}, {32, 20, 0xFF}};
    for (const auto& c : cases) {
        // A positive height stores the bottom row first, a negative one the top row. The
        // description gives 3 for both.
        for (const int height : {3, -3}) {
            void* bits = nullptr;
            const HBITMAP bitmap = Create(5, height, c.depth, &bits);
            BITMAP description = {};
            GetObjectA(bitmap, sizeof(description), &description);
            EXPECT_EQ(5, description.bmWidth);
            EXPECT_EQ(3, description.bmHeight);
            EXPECT_EQ(c.rowBytes, description.bmWidthBytes) << c.depth;
            EXPECT_EQ(c.depth, description.bmBitsPixel);
            ASSERT_EQ(bits, description.bmBits);

            const HDC dc = CreateCompatibleDC(nullptr);
            const HGDIOBJ previous = SelectObject(dc, bitmap);
            // This is the row that comes first in memory: y = 2 from the bottom up, y = 0 from the
            // top down.
            SetPixel(dc, 0, height > 0 ? 2 : 0, RGB(255, 255, 255));
            EXPECT_EQ(c.white, *static_cast<BYTE*>(bits)) << c.depth;
            static_cast<BYTE*>(bits)[0] = 0;
            // The second row in memory is y = 1 in either order, so the other direction is
            // checked, too: written as bytes, read as a pixel.
            static_cast<BYTE*>(bits)[c.rowBytes] = c.white;
            EXPECT_NE(0u, GetPixel(dc, 0, 1)) << c.depth;
            EXPECT_EQ(0u, GetPixel(dc, 1, 1)) << c.depth;
            SelectObject(dc, previous);
            DeleteDC(dc);
            DeleteObject(bitmap);
        }
    }
}

TEST(Bitmap, IsRefusedInImpossibleSizes) {
    const struct {
        int width, height, depth;
    } cases[] = {{0, 5, 32},
                 {5, 0, 32},
                 {-5, 5, 32},
                 {0x7FFFFFFF, 0x7FFFFFFF, 32},
                 {100000, 100000, 8},
                 {5, 5, 7},
                 {5, static_cast<int>(0x80000000u), 32}};
    for (const auto& c : cases) {
        // Starts as something other than null, so that the check below shows that a failed call
        // clears it.
        void* bits = &bits;
        EXPECT_EQ(nullptr, Create(c.width, c.height, c.depth, &bits));
        EXPECT_EQ(nullptr, bits);
    }
}

// Skins come from anybody, and the host needs its memory.
TEST(Bitmap, TogetherTheyHaveAnEnd) {
    void* bits = nullptr;
    std::vector<HBITMAP> bitmaps;
    for (int i = 0; i < 100; ++i) { // of 64 MB, which nothing touches
        if (const HBITMAP bitmap = Create(4096, 4096, 32, &bits)) {
            bitmaps.push_back(bitmap);
        }
    }
    // The limit thus lies somewhere from 11 to 19 bitmaps, or 704 to 1216 MB.
    EXPECT_GT(bitmaps.size(), 10u);
    EXPECT_LT(bitmaps.size(), 20u);
    const HBITMAP pixel = Create(1, 1, 32, &bits); // what a new context draws on
    EXPECT_TRUE(pixel);
    bitmaps.push_back(pixel);
    for (const HBITMAP bitmap : bitmaps) {
        DeleteObject(bitmap);
    }
    // Succeeds only if deleting the others has given their share back.
    const HBITMAP next = Create(4096, 4096, 32, &bits);
    EXPECT_TRUE(next);
    DeleteObject(next);
}

TEST(Bitmap, ForADeviceHidesItsBits) {
    const TestBitmap compatible(1, 1);
    // Takes its depth from the context, whose bitmap has 32 bits, but its size from the arguments.
    const HBITMAP bitmap = CreateCompatibleBitmap(compatible.dc, 7, 4);
    BITMAP description = {};
    GetObjectA(bitmap, sizeof(description), &description);
    EXPECT_EQ(7, description.bmWidth);
    EXPECT_EQ(32, description.bmBitsPixel);
    EXPECT_EQ(nullptr, description.bmBits);
    DeleteObject(bitmap);
    EXPECT_EQ(nullptr, CreateCompatibleBitmap(compatible.dc, 0, 4));
    EXPECT_EQ(nullptr, CreateCompatibleBitmap(nullptr, 7, 4));
}
