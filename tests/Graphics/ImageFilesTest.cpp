/*
 * Writes PNG and BMP files, loads them by path and compares the result as one line of text. That
 * text holds the alpha report and the 32-bit pixels from the top left on, so a single comparison
 * covers format, premultiplication and row order. The later tests feed in damaged, mislabelled and
 * oversized files, where the loader has to give up cleanly and without claiming much memory.
 */
#include "GraphicsTesting.h"
#include "PictureFile.h"

#include "Korvo/Graphics/Surfaces/CSharedImage.h"
#include "Korvo/Graphics/Surfaces/ImageFiles.h"

#include <sys/resource.h>

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

// The pixels from the upper left one on, and whether they are reported to have alpha.
std::string Load(const char* path) {
    // Starts as true so that a failed load which leaves it untouched shows up as "nothing, with
    // alpha".
    bool hasAlpha = true;
    const HBITMAP handle = LoadImageByPath(path, hasAlpha);
    if (!handle) return hasAlpha ? "nothing, with alpha" : "nothing";
    const CSharedBitmap bitmap(handle);
    const C2DPoint size = bitmap.GetSize();
    std::string text = hasAlpha ? "alpha" : "opaque";
    if (bitmap.GetBitsPerPixel() != 32) text += " " + std::to_string(bitmap.GetBitsPerPixel()) + " bits";
    // The rows lie bottom up in memory, so the row is mirrored: in a 3 x 2 picture i = 4 is column
    // 1 of the lower row, element 1. Other depths are reported by their bit count only.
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
    // The fields are index, red, green, blue and grey, so the colour {1, 2, 3} becomes
    // transparent.
    keyed.transparent = {{0, 1, 2, 3, 0}};
    colors16.depth = 16;
    greyAlpha.colorType = PNG_COLOR_TYPE_GRAY_ALPHA;
    rgba.colorType = PNG_COLOR_TYPE_RGBA;
    palette2.colorType = palette8.colorType = PNG_COLOR_TYPE_PALETTE;
    palette2.palette = palette8.palette = palette;
    palette2.depth = 2;
    // Copied only after palette8 has its type and palette; the single alpha value then belongs to
    // entry 0, and the other entries stay opaque.
    paletteAlpha = palette8;
    paletteAlpha.paletteAlpha = {128};
    const struct {
        const char* name;
        PNGForm form;
        // Packed pixels start at the high bits: 0x40 at 1 bit is black, white, and 0x60 at 2 bits
        // is entries 1 and 2. Samples of 16 bits have the high byte first.
        Bytes row;
        // Colours are multiplied by alpha: 200 at alpha 128 gives 200 * 128 / 255 = 100, or 0x64,
        // and grey 200 at alpha 51 gives 40, or 0x28. Alpha that is full everywhere counts as
        // opaque.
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

    // Interlacing stores the pixels in several passes; they still have to come out in reading
    // order.
    PNGForm interlaced;
    interlaced.colorType = PNG_COLOR_TYPE_GRAY;
    interlaced.isInterlaced = true;
    EXPECT_EQ(Load(PictureFile(".png", MakePNG(3, 2, interlaced, {1, 2, 3, 4, 5, 6}))),
              "opaque FF010101 FF020202 FF030303 FF040404 FF050505 FF060606");
}

TEST_F(ImageFiles, BitmapFilesGetTheirAlpha) {
    const struct {
        int depth;
        // Bytes are in the order blue, green, red, and each row is padded to a multiple of four,
        // hence the two zeros after the 24-bit pixels.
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
    // 256 colours of four bytes, then one row of two pixels padded to four. The path has no
    // extension and is still read as a bitmap.
    Bytes grey(1024 + 4);
    EXPECT_EQ(Load(PictureFile("", MakeBMP(2, 1, 8, grey))), "opaque 8 bits");
}

TEST_F(ImageFiles, BrokenFilesGiveNothing) {
    EXPECT_EQ(Load(nullptr), "nothing");
    EXPECT_EQ(Load(""), "nothing");
    EXPECT_EQ(Load("Z:\\no\\such\\file.png"), "nothing");
    EXPECT_EQ(Load("Z:\\no\\such\\file"), "nothing");

    const Bytes png = MakePlainPNG(20, 20, {200, 100, 50}, 77), bmp = MakeBMP(5, 5, 32, Bytes(100, 7));
    EXPECT_EQ(Load(PictureFile(".bmp", png)), "nothing") << "the path tells the kind";
    EXPECT_EQ(Load(PictureFile(".png", bmp)), "nothing");
    // Cut off anywhere, and with any byte changed: nothing or a picture, never a crash.
    for (const auto& [extension, content] : {std::make_pair(".png", png), std::make_pair(".bmp", bmp)}) {
        const PictureFile file(extension, content);
        EXPECT_NE(Load(file), "nothing");
        for (size_t i = 0; i < content.size(); ++i) {
            // Keeps only the first i bytes; up to 40 of them can never make a picture.
            file.Write(Bytes(content.begin(), content.begin() + static_cast<ptrdiff_t>(i)));
            EXPECT_TRUE(Load(file) == "nothing" || i > 40) << extension << ' ' << i;
            Bytes changed = content;
            // Flips the highest and the lowest bit, which alters sizes and lengths strongly as
            // well as slightly. The outcome is open, so only returning without a crash or a lost
            // handle counts.
            changed[i] ^= 0x81;
            file.Write(changed);
            Load(file);
        }
    }
}

// Small files can hold enormous pictures and texts, or claim to.
TEST_F(ImageFiles, HugePicturesAreRefused) {
    // The peak never falls, so the difference between two calls is the additional memory needed in
    // between.
    const auto getPeak = [] {
        rusage usage = {};
        getrusage(RUSAGE_SELF, &usage);
        return usage.ru_maxrss; // kilobytes
    };
    PNGForm grey;
    grey.depth = 1;
    grey.colorType = PNG_COLOR_TYPE_GRAY;
    // About 10 MB of zero bits pack into a small file, but as 32-bit pixels they would take 324
    // MB.
    const PictureFile png(".png", MakePNG(9000, 9000, grey, Bytes(9000 * 9000 / 8)));
    PNGForm commented;
    commented.comment = std::string(5000000, 'a');
    Bytes pixel = MakePNG(1, 1, commented, {1, 2, 3});
    // The two files differ only in the comment, so the difference in size is the length of its
    // chunk.
    const size_t length = pixel.size() - MakePNG(1, 1, {}, {1, 2, 3}).size();
    // The signature takes 8 bytes and the header chunk 25.
    const auto comment = pixel.begin() + 33; // behind the header
    // A separate copy is needed because inserting into pixel invalidates iterators into it. With
    // 50 more comments the file unpacks to 255 MB of text around a single pixel.
    const Bytes copy(comment, comment + static_cast<ptrdiff_t>(length));
    for (int i = 0; i < 50; ++i)
        pixel.insert(pixel.begin() + 33, copy.begin(), copy.end());
    // Taken after the files are built, so that making them does not count against the loader.
    const long before = getPeak();
    EXPECT_EQ(Load(png), "nothing");
    // This file has the same path as png and overwrites it, so the huge picture has to be loaded
    // first.
    EXPECT_EQ(Load(PictureFile(".png", pixel)), "opaque FF010203");
    // Only the headers claim these sizes; eight bytes of pixels follow.
    for (const int size : {8000, 60000, 999999})
        EXPECT_EQ(Load(PictureFile(".bmp", MakeBMP(size, size, 32, Bytes(8)))), "nothing") << size;
    EXPECT_LT(getPeak() - before, 50000);
}
