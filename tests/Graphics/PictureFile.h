// Small picture files, written for a test and removed with it.
#pragma once

#include "Korvo/Graphics/CColor.h"

#include <nativefile.h>
#include <png.h>

#include <cstdio>
#include <string>
#include <unistd.h>
#include <vector>

using Bytes = std::vector<uint8_t>;

// Owns one file on disk for as long as the object lives. It can't be copied, since the first copy
// to go would delete the file under the other.
class PictureFile {
public:
    // The process id keeps parallel test programs apart, but two objects with the same name in one
    // process share a path and overwrite each other.
    PictureFile(const char* name, const Bytes& content)
        : nativePath_("/tmp/picture" + std::to_string(getpid()) + name),
          path_(NativeFile::GetWindowsPath(nativePath_)) {
        Write(content);
    }
    // The result is ignored because the file may already be gone, through Remove or another object
    // with the same path.
    ~PictureFile() { std::remove(nativePath_.c_str()); }
    PictureFile(const PictureFile&) = delete;
    PictureFile& operator=(const PictureFile&) = delete;

    // Opening with "wb" empties the file first, so shorter content leaves no old bytes behind. It
    // is const because only the disk changes.
    void Write(const Bytes& content) const {
        std::FILE* file = std::fopen(nativePath_.c_str(), "wb");
        for (const uint8_t byte : content)
            std::fputc(byte, file);
        std::fclose(file);
    }
    void Remove() const { std::remove(nativePath_.c_str()); }
    // Gives the Windows form of the path, which the loaders take; the pointer is valid only while
    // the object lives.
    operator const char*() const { return path_.c_str(); }

private:
    // The order matters: path_ is made from nativePath_, and members are initialised as they are
    // declared.
    std::string nativePath_, path_;
};

// How a PNG file stores its pixels.
struct PNGForm {
    int depth = 8;
    int colorType = PNG_COLOR_TYPE_RGB;
    std::vector<png_color> palette = {};
    Bytes paletteAlpha = {};                    // of the first colours
    std::vector<png_color_16> transparent = {}; // none or one colour
    bool isInterlaced = false;
    std::string comment = {}; // packed
};

// `rows` are the bytes of one row after another, as the form stores them.
inline Bytes MakePNG(int width, int height, const PNGForm& form, const Bytes& rows) {
    Bytes file;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    png_set_write_fn(
        png, &file,
        [](png_structp writer, png_bytep data, size_t count) {
            // The pointer to the result travels through libpng and comes back here, so the PNG
            // grows in memory.
            Bytes& target = *static_cast<Bytes*>(png_get_io_ptr(writer));
            target.insert(target.end(), data, data + count);
        },
        nullptr);
    png_set_IHDR(png, info, static_cast<png_uint_32>(width), static_cast<png_uint_32>(height), form.depth,
                 form.colorType, form.isInterlaced ? PNG_INTERLACE_ADAM7 : PNG_INTERLACE_NONE,
                 PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    if (!form.palette.empty())
        png_set_PLTE(png, info, form.palette.data(), static_cast<int>(form.palette.size()));
    // One call serves both kinds of transparency: alpha values for the first palette entries, or a
    // single colour for pictures without a palette.
    if (!form.paletteAlpha.empty() || !form.transparent.empty()) {
        png_set_tRNS(png, info, form.paletteAlpha.data(), static_cast<int>(form.paletteAlpha.size()),
                     form.transparent.data());
    }
    png_text comment = {};
    comment.compression = PNG_TEXT_COMPRESSION_zTXt;
    comment.key = const_cast<png_charp>("Comment");
    comment.text = const_cast<png_charp>(form.comment.c_str());
    // Set before png_write_info, so the comment lands ahead of the pixels; HugePicturesAreRefused
    // relies on finding it right behind the header.
    if (!form.comment.empty()) png_set_text(png, info, &comment, 1);
    png_write_info(png, info);
    std::vector<png_bytep> pointers;
    // The row length follows from the data, so it suits any depth: six bytes in two rows give 3.
    // The height must not be 0, and rows must hold whole rows.
    const size_t stride = rows.size() / static_cast<size_t>(height);
    for (size_t i = 0; i < static_cast<size_t>(height); ++i)
        pointers.push_back(const_cast<png_bytep>(rows.data()) + i * stride);
    // Takes the complete picture and runs the interlace passes itself, so callers pass plain rows
    // either way.
    png_write_image(png, pointers.data());
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    return file;
}

// A picture of one colour, with alpha.
inline Bytes MakePlainPNG(int width, int height, const Korvo::Graphics::CColor& color, uint8_t alpha) {
    Bytes rows;
    for (int i = 0; i < width * height; ++i)
        rows.insert(rows.end(), {color.red, color.green, color.blue, alpha});
    PNGForm form;
    form.colorType = PNG_COLOR_TYPE_RGBA;
    return MakePNG(width, height, form, rows);
}

// `pixels` holds the colours of shallow bitmaps too, and the rows from the bottom up, padded.
inline Bytes MakeBMP(int width, int height, int depth, const Bytes& pixels) {
    // Four bytes for each possible colour, 1024 at 8 bits; deeper bitmaps have no table.
    const size_t colors = depth <= 8 ? size_t(4) << depth : 0;
    Bytes file = {'B', 'M'};
    // Writes a number with its lowest byte first: 1078 in four bytes becomes 36 04 00 00 in
    // hexadecimal.
    const auto append = [&file](size_t number, int count) {
        for (int i = 0; i < count; ++i)
            file.push_back(static_cast<uint8_t>(number >> i * 8));
    };
    append(54 + pixels.size(), 4);
    append(0, 4);
    // Where the pixels start: behind 54 bytes of headers and the colour table, which the caller
    // supplies at the front of `pixels`.
    append(54 + colors, 4);
    append(40, 4);
    append(static_cast<size_t>(width), 4);
    // A positive height means that the rows run from the bottom up.
    append(static_cast<size_t>(height), 4);
    append(1, 2);
    append(static_cast<size_t>(depth), 2);
    // Only 30 bytes are written so far; the zeros that fill up the rest mean, among other things,
    // no compression.
    file.resize(54);
    file.insert(file.end(), pixels.begin(), pixels.end());
    return file;
}
