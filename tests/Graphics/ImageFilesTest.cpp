#include "GraphicsTesting.h"
#include "PictureFile.h"

#include "Korvo/Graphics/CSharedImage.h"
#include "Korvo/Graphics/ImageFiles.h"

#include <sys/resource.h>

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

// The pixels from the upper left one on, and whether they are reported to have alpha.
std::string Load(const char* path) {
    bool hasAlpha = true;
    const HBITMAP handle = LoadImageByPath(path, hasAlpha);
    if (!handle) return hasAlpha ? "nothing, with alpha" : "nothing";
    const CSharedBitmap bitmap(handle);
    const C2DPoint size = bitmap.GetSize();
    std::string text = hasAlpha ? "alpha" : "opaque";
    if (bitmap.GetBitsPerPixel() != 32) text += " " + std::to_string(bitmap.GetBitsPerPixel()) + " bits";
    for (int i = 0; i < size.x * size.y && bitmap.GetBitsPerPixel() == 32; ++i) {
        char pixel[16];
        std::snprintf(
            pixel, sizeof(pixel), " %08X",
            static_cast<const uint32_t*>(bitmap.GetBits())[(size.y - 1 - i / size.x) * size.x + i % size.x]);
        text += pixel;
    }
    return text;
}

} // namespace

using ImageFiles = GraphicsTest;

TEST_F(ImageFiles, EveryKindOfPNGGivesPremultipliedPixels) {
    const std::vector<png_color> palette = {{255, 0, 0}, {0, 200, 0}, {0, 0, 100}};
    PNGForm grey1, grey8, grey16, colors, keyed, colors16, greyAlpha, rgba, palette2, palette8, paletteAlpha;
    grey1.depth = 1;
    grey16.depth = 16;
    grey1.colorType = grey8.colorType = grey16.colorType = PNG_COLOR_TYPE_GRAY;
    keyed.transparent = {{0, 1, 2, 3, 0}};
    colors16.depth = 16;
    greyAlpha.colorType = PNG_COLOR_TYPE_GRAY_ALPHA;
    rgba.colorType = PNG_COLOR_TYPE_RGBA;
    palette2.colorType = palette8.colorType = PNG_COLOR_TYPE_PALETTE;
    palette2.palette = palette8.palette = palette;
    palette2.depth = 2;
    paletteAlpha = palette8;
    paletteAlpha.paletteAlpha = {128};
    const struct {
        const char* name;
        PNGForm form;
        Bytes row;
        const char* expected;
    } cases[] = {
        {"grey of 1 bit", grey1, {0x40}, "opaque FF000000 FFFFFFFF"},
        {"grey", grey8, {7, 200}, "opaque FF070707 FFC8C8C8"},
        {"grey of 16 bits", grey16, {7, 99, 200, 99}, "opaque FF070707 FFC8C8C8"},
        {"colours", colors, {1, 2, 3, 200, 100, 50}, "opaque FF010203 FFC86432"},
        {"a transparent colour", keyed, {1, 2, 3, 200, 100, 50}, "alpha 00000000 FFC86432"},
        {"16 bits", colors16, {1, 99, 2, 99, 3, 99, 200, 0, 100, 0, 50, 0}, "opaque FF010203 FFC86432"},
        {"grey with alpha", greyAlpha, {200, 51, 200, 255}, "alpha 33282828 FFC8C8C8"},
        {"alpha", rgba, {200, 100, 50, 128, 1, 2, 3, 255}, "alpha 80643219 FF010203"},
        {"alpha that is full", rgba, {200, 100, 50, 255, 1, 2, 3, 255}, "opaque FFC86432 FF010203"},
        {"palette of 2 bits", palette2, {0x60}, "opaque FF00C800 FF000064"},
        {"palette", palette8, {1, 0}, "opaque FF00C800 FFFF0000"},
        {"palette with alpha", paletteAlpha, {1, 0}, "alpha FF00C800 80800000"},
    };
    for (const auto& [name, form, row, expected] : cases)
        EXPECT_EQ(Load(PictureFile(".PnG", MakePNG(2, 1, form, row))), expected) << name;

    PNGForm interlaced;
    interlaced.colorType = PNG_COLOR_TYPE_GRAY;
    interlaced.isInterlaced = true;
    EXPECT_EQ(Load(PictureFile(".png", MakePNG(3, 2, interlaced, {1, 2, 3, 4, 5, 6}))),
              "opaque FF010101 FF020202 FF030303 FF040404 FF050505 FF060606");
}

TEST_F(ImageFiles, BitmapFilesGetTheirAlpha) {
    const struct {
        int depth;
        Bytes pixels;
        const char* expected;
    } cases[] = {
        {24, {3, 2, 1, 50, 100, 200, 0, 0}, "opaque FF010203 FFC86432"},
        {32, {50, 100, 200, 128, 3, 2, 1, 255}, "alpha 80643219 FF010203"},
        {32, {3, 2, 1, 0, 50, 100, 200, 0}, "opaque FF010203 FFC86432"}, // the fourth byte means nothing
        {16, {0, 0x7C, 0, 0}, "opaque 16 bits"},
    };
    for (const auto& [depth, pixels, expected] : cases)
        EXPECT_EQ(Load(PictureFile(".png.bmp", MakeBMP(2, 1, depth, pixels))), expected) << depth;
    Bytes grey(1024 + 4);
    EXPECT_EQ(Load(PictureFile("", MakeBMP(2, 1, 8, grey))), "opaque 8 bits");
}

TEST_F(ImageFiles, BrokenFilesGiveNothing) {
    EXPECT_EQ(Load(nullptr), "nothing");
    EXPECT_EQ(Load(""), "nothing");
    EXPECT_EQ(Load("Z:\\no\\such\\file.png"), "nothing");
    EXPECT_EQ(Load("Z:\\no\\such\\file"), "nothing");

    const Bytes png = MakePlainPNG(20, 20, {200, 100, 50}, 77), bmp = MakeBMP(2, 1, 24, Bytes(8, 1));
    EXPECT_EQ(Load(PictureFile(".bmp", png)), "nothing") << "the path tells the kind";
    EXPECT_EQ(Load(PictureFile(".png", bmp)), "nothing");
    // Cut off anywhere, and with any byte changed: nothing or a picture, never a crash.
    const PictureFile file(".png", png);
    for (size_t i = 0; i < png.size(); ++i) {
        file.Write(Bytes(png.begin(), png.begin() + static_cast<ptrdiff_t>(i)));
        EXPECT_TRUE(Load(file) == "nothing" || i > 40) << i;
        for (const uint8_t change : {0xFF, 0x01}) {
            Bytes changed = png;
            changed[i] ^= change;
            file.Write(changed);
            Load(file);
        }
    }
}

// A few bytes that claim to be an enormous picture take neither memory nor time.
TEST_F(ImageFiles, HugeClaimsAreRefused) {
    const auto getPeak = [] {
        rusage usage = {};
        getrusage(RUSAGE_SELF, &usage);
        return usage.ru_maxrss; // kilobytes
    };
    PNGForm grey;
    grey.colorType = PNG_COLOR_TYPE_GRAY;
    const long before = getPeak();
    for (const int size : {8000, 60000, 999999}) {
        // A header of its own in front of the data of a small picture.
        Bytes huge = MakePNG(1, 1, grey, {0});
        for (const size_t offset : {16, 20}) {
            for (size_t i = 0; i < 4; ++i)
                huge[offset + i] = static_cast<uint8_t>(size >> (24 - 8 * i));
        }
        uint32_t crc = 0xFFFFFFFF;
        for (size_t i = 12; i < 29; ++i) {
            crc ^= huge[i];
            for (int bit = 0; bit < 8; ++bit)
                crc = crc >> 1 ^ (crc & 1 ? 0xEDB88320 : 0);
        }
        for (size_t i = 0; i < 4; ++i)
            huge[29 + i] = static_cast<uint8_t>(~crc >> (24 - 8 * i));
        EXPECT_EQ(Load(PictureFile(".png", huge)), "nothing") << size;
        EXPECT_EQ(Load(PictureFile(".bmp", MakeBMP(size, size, 32, Bytes(8)))), "nothing") << size;
    }
    EXPECT_LT(getPeak() - before, 50000);
}
