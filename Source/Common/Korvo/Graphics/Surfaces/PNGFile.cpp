// Reads PNG files with libpng, whose errors jump out of it: nothing with a destructor may live in the
// functions that call it.
#include "Korvo/Graphics/Surfaces/DIBSections.h"
#include "Korvo/Graphics/Surfaces/ImageFiles.h"

#include <nativefile.h>
#include <png.h>

#include <memory>

namespace Korvo::Graphics {

namespace {

void LeaveOnError(png_structp png, png_const_charp) { png_longjmp(png, 1); }
void IgnoreWarning(png_structp, png_const_charp) {}

class CPNGReader {
public:
    explicit CPNGReader(std::FILE* file)
        : file_(file),
          png_(png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, LeaveOnError, IgnoreWarning)),
          info_(png_ ? png_create_info_struct(png_) : nullptr) {}
    ~CPNGReader() { png_destroy_read_struct(&png_, &info_, nullptr); }
    CPNGReader(const CPNGReader&) = delete;
    CPNGReader& operator=(const CPNGReader&) = delete;

    // Prepares all kinds of pixels to come as blue, green, red and alpha of 8 bits.
    bool ReadHeader() {
        if (!info_ || setjmp(png_jmpbuf(png_))) return false;
        png_init_io(png_, file_);
        png_set_chunk_cache_max(png_, 1); // no texts, which may unpack to gigabytes
        png_read_info(png_, info_);
        png_set_expand(png_); // palettes, few bits and transparent colours
        png_set_strip_16(png_);
        png_set_gray_to_rgb(png_);
        png_set_bgr(png_);
        png_set_add_alpha(png_, 255, PNG_FILLER_AFTER); // where there is none
        passes_ = png_set_interlace_handling(png_);
        png_read_update_info(png_, info_);
        return true;
    }

    Core::C2DPoint GetSize() const {
        return {static_cast<int>(png_get_image_width(png_, info_)),
                static_cast<int>(png_get_image_height(png_, info_))};
    }

    // Into the bits of a 32-bit bitmap, bottom row first.
    bool ReadPixels(png_bytep bits) {
        if (setjmp(png_jmpbuf(png_))) return false;
        const size_t stride = png_get_rowbytes(png_, info_);
        for (int pass = 0; pass < passes_; ++pass) {
            for (png_uint_32 row = png_get_image_height(png_, info_); row > 0; --row)
                png_read_row(png_, bits + (row - 1) * stride, nullptr);
        }
        return true;
    }

private:
    std::FILE* file_;
    png_structp png_;
    png_infop info_;
    int passes_ = 0;
};

} // namespace

HBITMAP LoadPNGFile(const char* path, bool& hasAlpha) {
    hasAlpha = false;
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(NativeFile::Open(path, "rb"), std::fclose);
    if (!file) return nullptr;
    CPNGReader reader(file.get());
    if (!reader.ReadHeader()) return nullptr;
    const Core::C2DPoint size = reader.GetSize();
    if (1LL * size.x * size.y > MaximumImagePixels) return nullptr;
    const HBITMAP bitmap = CreateDIBSectionBitmap(size, 32);
    BITMAP description = {};
    GetObjectA(bitmap, sizeof(description), &description);
    if (!description.bmBits) return nullptr;
    if (!reader.ReadPixels(static_cast<png_bytep>(description.bmBits))) {
        DeleteObject(bitmap);
        return nullptr;
    }
    hasAlpha = PremultiplyAlpha(bitmap);
    return bitmap;
}

} // namespace Korvo::Graphics
