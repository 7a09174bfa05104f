/*
 * Checks how BitBlt, StretchBlt and AlphaBlend move pixels between contexts: conversion of depths,
 * clipping, overlap, averaging, mirroring, blending and the alpha of windows. Most tests fill a
 * TestBitmap through At or Clear, copy from its context to another and compare either exact ARGB
 * words or the text from Show, with a letter per pixel and a slash after each row. The last one
 * draws into a Picture through a window context instead.
 */
#include "TestBitmap.h"
#include "windowdc.h"

#include <gtest/gtest.h>

namespace {

// Source colours count as already multiplied by their alpha; 255 leaves them at full strength.
constexpr BLENDFUNCTION OVER = {AC_SRC_OVER, 0, 255, AC_SRC_ALPHA};

} // namespace

TEST(Blits, ConvertBetweenDepths) {
    // Only 32 bits keep the alpha. With 16 bits a channel keeps its upper five, which are repeated
    // to fill eight: 0x80 becomes 16, then 16 * 8 + 16 / 4 = 0x84. With 8 bits 255, 128 and 32
    // become their mean, 138 or 0x8A.
    const uint32_t colours[] = {0x80FF8020u, 0xFFFFFFFFu, 0x00000000u, 0x407F7F80u};
    const struct {
        int depth;
        uint32_t expected[4];
    } cases[] = {
        {32, {0x80FF8020u, 0xFFFFFFFFu, 0x00000000u, 0x407F7F80u}},
        {24, {0x00FF8020u, 0x00FFFFFFu, 0x00000000u, 0x007F7F80u}},
        {16, {0x00FF8421u, 0x00FFFFFFu, 0x00000000u, 0x007B7B84u}},
        {8, {0x008A8A8Au, 0x00FFFFFFu, 0x00000000u, 0x007F7F7Fu}},
        {1, {0x00FFFFFFu, 0x00FFFFFFu, 0x00000000u, 0x00000000u}}, // the nearer of black and white
    };
    for (const auto& c : cases) {
        TestBitmap source(4, 1), target(4, 1);
        // Column 6 lies inside a byte at 1 bit per pixel, and the four pixels run on into the next
        // byte. Columns 5 and 10 are checked below for spilled bits.
        const TestBitmap between(11, 3, c.depth);
        for (int i = 0; i < 4; ++i) {
            source.At(i, 0) = colours[i];
        }
        EXPECT_TRUE(BitBlt(between.dc, 6, 1, 4, 1, source.dc, 0, 0, SRCCOPY));
        EXPECT_TRUE(BitBlt(target.dc, 0, 0, 4, 1, between.dc, 6, 1, SRCCOPY));
        for (int i = 0; i < 4; ++i) {
            EXPECT_EQ(c.expected[i], target.At(i, 0)) << c.depth << " bits, pixel " << i;
        }
        EXPECT_EQ(0u, GetPixel(between.dc, 5, 1));
        EXPECT_EQ(0u, GetPixel(between.dc, 10, 1));
    }
}

TEST(Blits, LeaveTheTargetAloneOutsideTheSource) {
    TestBitmap source(4, 3), target(6, 4);
    source.Clear(0xFFFF0000u);
    // From here on (0, 0) in the source context means pixel (1, 1).
    OffsetViewportOrgEx(source.dc, 1, 1, nullptr);
    // Starts at pixel (-1, 1) of the source, so target column 0 has no source, columns 1 to 4 do,
    // and two rows are left.
    BitBlt(target.dc, 0, 0, 6, 4, source.dc, -2, 0, SRCCOPY);
    EXPECT_EQ(".rrrr./.rrrr./....../....../", target.Show());

    target.Clear(0);
    SetStretchBltMode(target.dc, HALFTONE);
    // Reads columns 3 to 5, of which only 3 exists. Three columns become six, so it fills two.
    StretchBlt(target.dc, 0, 0, 6, 4, source.dc, 2, -1, 3, 2, SRCCOPY);
    EXPECT_EQ("rr..../rr..../rr..../rr..../", target.Show());

    // Blending needs the whole source.
    target.Clear(0);
    // Would need columns 1 to 4 and rows 1 to 3 of a 4 by 3 bitmap. The next call starts at its
    // pixel (0, 0) and fits; that it leaves the target is no error, it is just cut to two pixels.
    EXPECT_FALSE(AlphaBlend(target.dc, 0, 0, 4, 3, source.dc, 0, 0, 4, 3, OVER));
    EXPECT_TRUE(AlphaBlend(target.dc, 4, 3, 4, 3, source.dc, -1, -1, 4, 3, OVER));
    EXPECT_EQ("....../....../....../....rr/", target.Show());
}

TEST(Blits, TakeNothingFromAContextWithoutABitmap) {
    TestBitmap target(2, 1);
    target.Clear(0xFFFF0000u);
    const HDC source = CreateCompatibleDC(nullptr);
    // Selecting null is refused and leaves the context as it was.
    EXPECT_EQ(nullptr, SelectObject(source, nullptr));
    BitBlt(target.dc, 0, 0, 2, 1, source, 0, 0, SRCCOPY);
    StretchBlt(target.dc, 0, 0, 2, 1, source, 0, 0, 1, 1, SRCCOPY);
    EXPECT_FALSE(BitBlt(target.dc, 0, 0, 2, 1, nullptr, 0, 0, SRCCOPY));
    EXPECT_EQ("rr/", target.Show());
    DeleteDC(source);
}

TEST(Blits, ScrollABitmapOverItself) {
    TestBitmap bitmap(3, 6);
    for (int y = 0; y < 6; ++y) {
        for (int x = 0; x < 3; ++x) {
            bitmap.At(x, y) = static_cast<uint32_t>(y * 3 + x);
        }
    }
    // Moves down and to the right. Copied from the top, row 0 would overwrite row 1 before that is
    // read and so repeat all the way down. The next call moves up and needs the opposite order.
    BitBlt(bitmap.dc, 1, 1, 2, 5, bitmap.dc, 0, 0, SRCCOPY);
    BitBlt(bitmap.dc, 0, 0, 3, 5, bitmap.dc, 0, 1, SRCCOPY);
    for (int y = 0; y < 5; ++y) {
        // After both moves column x holds the old value from one column to the left in the same
        // row, so column 1 has y * 3.
        EXPECT_EQ(static_cast<uint32_t>(y * 3), bitmap.At(1, y));
        EXPECT_EQ(static_cast<uint32_t>(y * 3 + 1), bitmap.At(2, y));
    }
}

TEST(Blits, StretchByAveragingAllChannels) {
    TestBitmap source(4, 2), target(2, 1), same(4, 2), large(8, 4);
    // The left four pixels have blue 0, 255, 0, 0: 63.75 on average, rounded to 0x40. Their alpha
    // is 510 / 4 = 127.5, rounded to 0x80. On the right a single 1 in four is rounded away.
    const uint32_t words[] = {0x00000000u, 0xFF0000FFu, 0x80402000u, 0x80402000u,
                              0x00000000u, 0xFF00FF00u, 0x80402000u, 0x80402001u};
    for (int i = 0; i < 8; ++i) {
        source.At(i % 4, i / 4) = words[i];
    }
    for (TestBitmap* bitmap : {&target, &same, &large}) {
        // The call returns the mode before, here the default of a new context.
        EXPECT_EQ(BLACKONWHITE, SetStretchBltMode(bitmap->dc, HALFTONE));
        StretchBlt(bitmap->dc, 0, 0, bitmap->width, bitmap->height, source.dc, 0, 0, 4, 2, SRCCOPY);
    }
    EXPECT_EQ(0x80004040u, target.At(0, 0));
    EXPECT_EQ(0x80402000u, target.At(1, 0));
    for (int i = 0; i < 8; ++i) {
        EXPECT_EQ(words[i], same.At(i % 4, i / 4));
        // Each source pixel covers 2 by 2 pixels here; the upper right one is compared.
        EXPECT_EQ(words[i], large.At(i % 4 * 2 + 1, i / 4 * 2));
    }
    EXPECT_EQ(HALFTONE, SetStretchBltMode(target.dc, COLORONCOLOR));
}

TEST(Blits, MirrorWhereOneOfTheSizesIsNegative) {
    TestBitmap source(3, 2);
    const uint32_t words[] = {0xFFFF0000u, 0xFF00FF00u, 0, 0xFFFFFFFFu, 0, 0};
    for (int i = 0; i < 6; ++i) {
        source.At(i % 3, i / 3) = words[i];
    }
    ASSERT_EQ("rg./w../", source.Show());
    struct Size {
        int x, y, width, height;
    };
    // A negative size runs left or up from the starting pixel, which itself belongs to the area: x
    // = 2 with width -3 covers columns 2, 1 and 0. So "rg." drawn there becomes ".gr".
    const struct {
        Size target, source;
        const char* expected;
    } cases[] = {
        {{2, 0, -3, 2}, {0, 0, 3, 2}, ".gr.../..w.../"},    {{0, 0, 3, 2}, {2, 1, -3, -2}, "..w.../.gr.../"},
        {{0, 1, 3, -2}, {0, 0, 3, 2}, "w...../rg..../"},    {{5, 0, -6, 2}, {0, 0, 3, 2}, "..ggrr/....ww/"},
        {{2, 1, -3, -2}, {2, 1, -3, -2}, "rg..../w...../"}, // turned twice
        {{3, 0, -3, 2}, {1, 0, 3, 2}, "...g../....../"},    // reaches beyond the source
    };
    // Sizes stay equal or double, so averaging has nothing to mix and both modes must agree.
    for (const int mode : {COLORONCOLOR, HALFTONE}) {
        for (const auto& c : cases) {
            const TestBitmap target(6, 2);
            SetStretchBltMode(target.dc, mode);
            StretchBlt(target.dc, c.target.x, c.target.y, c.target.width, c.target.height, source.dc,
                       c.source.x, c.source.y, c.source.width, c.source.height, SRCCOPY);
            EXPECT_EQ(c.expected, target.Show());
        }
    }
}

TEST(Blits, BlendAllFourChannels) {
    // Each channel is source * constant / 255 plus target * (255 - alpha) / 255, where alpha is
    // scaled by the constant as well. For 0x80800000 on 0xFF0000FF that leaves 127 of the blue and
    // 128 + 127 = 255 of alpha. A constant of 51 makes 128 into 25.6, rounded to 0x1A. Sums above
    // 255 stop there.
    const struct {
        uint32_t source, target;
        BYTE constant, format;
        uint32_t expected;
    } cases[] = {
        {0x00000000u, 0x12345678u, 255, AC_SRC_ALPHA, 0x12345678u},
        {0xFF102030u, 0x12345678u, 255, AC_SRC_ALPHA, 0xFF102030u},
        {0x80800000u, 0xFF0000FFu, 255, AC_SRC_ALPHA, 0xFF80007Fu},
        {0x80800000u, 0x00000000u, 255, AC_SRC_ALPHA, 0x80800000u}, // reads the alpha of the image back
        {0xFFFF0000u, 0xFF000000u, 128, AC_SRC_ALPHA, 0xFF800000u},
        {0x80800000u, 0x00000000u, 51, AC_SRC_ALPHA, 0x1A1A0000u},
        {0x00FF0000u, 0x00000000u, 255, 0, 0xFFFF0000u}, // without alpha the source is opaque
        {0x00FF0000u, 0xFF0000FFu, 51, 0, 0xFF3300CCu},
        {0xFFFFFFFFu, 0x12345678u, 0, AC_SRC_ALPHA, 0x12345678u},
        {0x10FFFFFFu, 0xFFFFFFFFu, 255, AC_SRC_ALPHA, 0xFFFFFFFFu}, // brighter than its alpha allows
    };
    for (const auto& c : cases) {
        // Several pixels are blended at once, but each for itself.
        constexpr int WIDTH = 7, OTHER = 2;
        TestBitmap source(WIDTH, 1), target(WIDTH, 1);
        source.Clear(c.source);
        target.Clear(c.target);
        // A pixel with its own alpha among equal ones: its neighbours would change if a group
        // shared one alpha. Its own result isn't compared.
        source.At(OTHER, 0) = 0xC0204060u;
        const BLENDFUNCTION function = {AC_SRC_OVER, 0, c.constant, c.format};
        EXPECT_TRUE(AlphaBlend(target.dc, 0, 0, WIDTH, 1, source.dc, 0, 0, WIDTH, 1, function));
        for (int x = 0; x < WIDTH; ++x) {
            if (x != OTHER) {
                EXPECT_EQ(c.expected, target.At(x, 0)) << std::hex << c.source << " on " << c.target;
            }
        }
    }
}

TEST(Blits, KeepWindowsOpaque) {
    const auto screen = std::make_shared<Picture>(Picture{2, 1, {0xFF000000u, 0xFF000000u}});
    const HDC dc = CreateWindowDC(nullptr, screen, {0, 0}, Region(RECT{0, 0, 2, 1}));
    TestBitmap source(2, 1);
    // Has alpha 0, which a plain copy between 32-bit bitmaps would keep; in the window it must
    // become 0xFF.
    source.At(0, 0) = 0x00FF0000u;
    source.At(1, 0) = 0x80008000u;
    BitBlt(dc, 0, 0, 1, 1, source.dc, 0, 0, SRCCOPY);
    AlphaBlend(dc, 1, 0, 1, 1, source.dc, 1, 0, 1, 1, OVER);
    EXPECT_EQ(0xFFFF0000u, screen->pixels[0]);
    EXPECT_EQ(0xFF008000u, screen->pixels[1]);
    // What a window shows can be copied from it, too.
    BitBlt(source.dc, 0, 0, 2, 1, dc, 0, 0, SRCCOPY);
    EXPECT_EQ(0xFF008000u, source.At(1, 0));
    DeleteWindowDC(dc);
}
