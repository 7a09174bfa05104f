// Bitmaps in memory.
#include "devicecontext.h"
#include "memorylimit.h"

#include <cstdlib>
#include <limits>

using namespace Gdi;

namespace {

// Makes the pixel memory of bitmaps and the handles that GDI calls return for it. CreateDIBSection
// and CreateCompatibleBitmap settle size, depth and row order; MakeBitmap checks them, takes a
// share of the common memory limit and allocates zeroed rows, and Register gives the handle.
// Depths up to 8 bits start with a palette of greys, which CreateDIBSection replaces with the
// caller's colours.
std::vector<uint32_t> MakeGreys(int depth) {
    const uint32_t count = 1u << depth;
    std::vector<uint32_t> greys(count);
    for (uint32_t i = 0; i < count; ++i) {
        // The level is complete before it is spread over three channels: at depth 4, i = 3 gives
        // 765 / 15 = 51, or 0x333333.
        greys[i] = i * 255 / (count - 1) * 0x010101;
    }
    return greys;
}

MemoryLimit limit(1 << 30, 4); // each new context has a bitmap of one pixel

bool IsKnownDepth(int depth) {
    return depth == 1 || depth == 4 || depth == 8 || depth == 16 || depth == 24 || depth == 32;
}

} // namespace

std::shared_ptr<Bitmap> Gdi::MakeBitmap(LONG width, LONG height, int depth, bool topDown) {
    if (width < 1 || height < 1 || !IsKnownDepth(depth)) {
        return nullptr;
    }
    const int64_t stride = (int64_t(width) * depth + 31) / 32 * 4;
    // Dividing the limit avoids an overflowing product and keeps the whole size within a LONG.
    if (stride > std::numeric_limits<LONG>::max() / height) {
        return nullptr;
    }
    auto bitmap = std::make_shared<Bitmap>();
    bitmap->share = limit.Take(height * stride);
    if (bitmap->share) {
        // The memory must be zeroed: the reader of compressed BMP files ors its pixels in and
        // leaves gaps untouched.
        bitmap->memory.reset(
            static_cast<BYTE*>(std::calloc(static_cast<size_t>(height), static_cast<size_t>(stride))));
    }
    if (!bitmap->memory) {
        return nullptr;
    }
    Pixels& pixels = bitmap->pixels;
    pixels.width = width;
    pixels.height = height;
    pixels.depth = depth;
    pixels.stride = topDown ? stride : -stride;
    // Bottom-up bitmaps are walked backwards: with 3 rows of 8 bytes, top is at offset 16 and the
    // stride is -8.
    pixels.top = bitmap->memory.get() + (topDown ? 0 : (height - 1) * stride);
    if (depth <= 8) {
        pixels.palette = MakeGreys(depth);
    }
    return bitmap;
}

HBITMAP CreateDIBSection(HDC, const BITMAPINFO* information, UINT usage, void** bits, HANDLE, DWORD) {
    if (bits) {
        *bits = nullptr;
    }
    // The lowest LONG has no positive counterpart, so std::abs below couldn't take it.
    if (!information || information->bmiHeader.biSize < sizeof(BITMAPINFOHEADER) || usage != DIB_RGB_COLORS ||
        information->bmiHeader.biCompression != BI_RGB ||
        information->bmiHeader.biHeight == std::numeric_limits<LONG>::min()) {
        return nullptr;
    }
    const BITMAPINFOHEADER& header = information->bmiHeader;
    const auto bitmap =
        MakeBitmap(header.biWidth, std::abs(header.biHeight), header.biBitCount, header.biHeight < 0);
    if (!bitmap) {
        return nullptr;
    }
    bitmap->isSection = true;
    std::vector<uint32_t>& palette = bitmap->pixels.palette;
    if (!palette.empty()) {
        const size_t count =
            std::min<size_t>(header.biClrUsed ? header.biClrUsed : palette.size(), palette.size());
        // Entries the caller doesn't supply become black instead of staying grey.
        palette.assign(palette.size(), 0);
        const RGBQUAD* colours = information->bmiColors;
        for (size_t i = 0; i < count; ++i) {
            palette[i] = colours[i].rgbRed << 16 | colours[i].rgbGreen << 8 | colours[i].rgbBlue;
        }
    }
    // The caller gets the start of the memory, which is the bottom row when the height is
    // positive.
    if (bits) {
        *bits = bitmap->memory.get();
    }
    return static_cast<HBITMAP>(Register(bitmap));
}

HBITMAP CreateCompatibleBitmap(HDC dc, int width, int height) {
    const auto context = Find<DeviceContext>(dc);
    if (!context) {
        return nullptr;
    }
    // A context that holds the monochrome bitmap of its beginnings gives monochrome ones.
    const bool isMonochrome = !context->IsOnWindow() && context->state.bitmap->pixels.depth == 1;
    const auto bitmap = MakeBitmap(width, height, isMonochrome ? 1 : 32, true);
    return bitmap ? static_cast<HBITMAP>(Register(bitmap)) : nullptr;
}
