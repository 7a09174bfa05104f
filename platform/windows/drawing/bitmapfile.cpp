// Reads BMP files: every depth, with and without compression.
#include "gdihandles.h"
#include "gdiobjects.h"
#include "nativefile.h"

#include <cstring>

using namespace Gdi;

namespace {

// Turns the bytes of a BMP file into a registered bitmap handle, or null when they don't make
// sense. LoadBitmapFile gives the content to a BitmapReader, whose Read first lets ReadLayout fill
// the layout from the headers; the later steps rely on what was checked there. MakeBitmap then
// supplies zeroed pixels, and the rows are either copied, with their channels reordered where
// needed, or unpacked by ReadCompressed. A reader serves for one Read, since palette entries are
// appended to its layout.
constexpr size_t FILE_HEADER = 14;
constexpr DWORD CORE_HEADER = 12; // the oldest form, with 16-bit sizes and 3-byte colours

// What the headers say, checked only for what fits into the file.
struct Layout {
    // 64 bits, so that even the lowest 32-bit height has an absolute value.
    int64_t width = 0, height = 0; // a negative height: the top row comes first
    int depth = 0;
    DWORD compression = BI_RGB;
    uint32_t masks[3] = {}; // red, green, blue; 16 and 32 bits only
    std::vector<uint32_t> palette;
    size_t pixels = 0; // where they start
};

class BitmapReader {
public:
    explicit BitmapReader(std::vector<BYTE> content) : content_(std::move(content)) {}

    std::shared_ptr<Bitmap> Read() {
        if (!ReadLayout()) {
            return nullptr;
        }
        const bool isCompressed = layout_.compression == BI_RLE4 || layout_.compression == BI_RLE8;
        // Rows are padded to 4 bytes: 3 pixels of 24 bits are 72 bits, (72 + 31) / 32 = 3 words,
        // 12 bytes.
        const int64_t stride = (layout_.width * layout_.depth + 31) / 32 * 4;
        // The limits on height and width come first so that the product after them can't overflow,
        // and ReadLayout has made sure that the subtraction doesn't wrap. The length of compressed
        // data doesn't follow from the dimensions, so ReadCompressed checks bounds as it goes.
        if (std::abs(layout_.height) > (1 << 20) || layout_.width > (1 << 20) ||
            (!isCompressed &&
             static_cast<uint64_t>(stride * std::abs(layout_.height)) > content_.size() - layout_.pixels)) {
            return nullptr;
        }
        const int height = static_cast<int>(std::abs(layout_.height));
        const std::shared_ptr<Bitmap> bitmap =
            MakeBitmap(static_cast<LONG>(layout_.width), height, layout_.depth, false);
        if (!bitmap) {
            return nullptr;
        }
        bitmap->isSection = true;
        if (!bitmap->pixels.palette.empty()) {
            // The file may list fewer or more colours than the depth has: 16 entries at 8 bits are
            // filled up to 256 with black, 200 entries at 4 bits are cut to 16. Each possible
            // index then has its colour.
            layout_.palette.resize(bitmap->pixels.palette.size());
            bitmap->pixels.palette = layout_.palette;
        }
        if (isCompressed) {
            ReadCompressed(bitmap->pixels);
            return bitmap;
        }
        for (int i = 0; i < height; ++i) {
            // With a positive height the file begins with the bottom row, so its first row goes to
            // height - 1.
            BYTE* row = bitmap->pixels.GetRow(layout_.height < 0 ? i : height - 1 - i);
            std::memcpy(row, &content_[layout_.pixels + static_cast<size_t>(i * stride)],
                        static_cast<size_t>(stride));
            if (layout_.depth == 16) {
                OrderChannels<uint16_t>(row, 5);
            } else if (layout_.depth == 32) {
                OrderChannels<uint32_t>(row, 8);
            }
        }
        return bitmap;
    }

private:
    // Little-endian, as the whole format.
    uint32_t GetNumber(size_t position, int bytes) const {
        uint32_t number = 0;
        // Bytes past the end count as 0, so callers may read headers, palettes and runs without
        // checking the position first.
        for (int i = 0; i < bytes && position + static_cast<size_t>(i) < content_.size(); ++i) {
            number |= static_cast<uint32_t>(content_[position + static_cast<size_t>(i)]) << i * 8;
        }
        return number;
    }

    bool ReadLayout() {
        if (content_.size() < FILE_HEADER + CORE_HEADER || content_[0] != 'B' || content_[1] != 'M') {
            return false;
        }
        layout_.pixels = GetNumber(10, 4);
        const DWORD headerSize = GetNumber(FILE_HEADER, 4);
        // The palette follows the header, whatever length that gives for itself.
        size_t colours = FILE_HEADER + headerSize;
        DWORD usedColours = 0;
        if (headerSize == CORE_HEADER) {
            layout_.width = GetNumber(18, 2);
            layout_.height = GetNumber(20, 2);
            layout_.depth = static_cast<int>(GetNumber(24, 2));
        } else if (headerSize >= sizeof(BITMAPINFOHEADER)) {
            layout_.width = static_cast<int32_t>(GetNumber(18, 4));
            layout_.height = static_cast<int32_t>(GetNumber(22, 4));
            layout_.depth = static_cast<int>(GetNumber(28, 2));
            layout_.compression = GetNumber(30, 4);
            usedColours = GetNumber(46, 4);
        } else {
            return false;
        }
        switch (layout_.compression) {
        case BI_RGB:
            for (int i = 0; i < 3; ++i) {
                // Without masks in the file, 16 bits are split 5-5-5 as 0x7C00, 0x3E0 and 0x1F,
                // and 32 bits as 0xFF0000, 0xFF00 and 0xFF.
                layout_.masks[i] = layout_.depth == 16 ? 0x7C00u >> i * 5 : 0xFF0000u >> i * 8;
            }
            break;
        case BI_BITFIELDS:
            if (layout_.depth != 16 && layout_.depth != 32) {
                return false;
            }
            // They follow the shortest header, and are part of the longer ones.
            for (int i = 0; i < 3; ++i) {
                layout_.masks[i] =
                    GetNumber(FILE_HEADER + sizeof(BITMAPINFOHEADER) + static_cast<size_t>(i) * 4, 4);
            }
            break;
        case BI_RLE8:
        case BI_RLE4:
            // ReadCompressed starts at the bottom row and works upwards, so a top-down compressed
            // file is refused.
            if (layout_.depth != (layout_.compression == BI_RLE8 ? 8 : 4) || layout_.height < 0) {
                return false;
            }
            break;
        default:
            return false;
        }
        if (layout_.width < 1 || layout_.height == 0 || layout_.pixels > content_.size()) {
            return false;
        }
        if (layout_.depth <= 8) {
            const size_t entry = headerSize == CORE_HEADER ? 3 : 4;
            const size_t count = usedColours && usedColours < 256 ? usedColours : size_t(1) << layout_.depth;
            for (size_t i = 0; i < count; ++i, colours += entry) {
                // The bytes are blue, green, red, which read as a little-endian number give
                // 0xRRGGBB. The fourth byte of the longer entries is skipped.
                layout_.palette.push_back(GetNumber(colours, 3));
            }
        }
        return true;
    }

    // Brings the channels of a row into the usual order; `bits` is how many each has there.
    template <class Word>
    void OrderChannels(BYTE* row, int bits) {
        const uint32_t usual = (1u << bits) - 1;
        if (layout_.masks[0] == usual << bits * 2 && layout_.masks[1] == usual << bits &&
            layout_.masks[2] == usual) {
            return;
        }
        Word* words = reinterpret_cast<Word*>(row);
        for (int64_t x = 0; x < layout_.width; ++x) {
            uint32_t ordered = 0;
            for (const uint32_t mask : layout_.masks) {
                const uint64_t most = mask ? mask / (mask & -mask) : 1;
                // Dividing by the lowest set bit of the mask moves the channel down; the next line
                // scales it with rounding. Green in 5-6-5 has the mask 0x7E0 and most = 63, so 32
                // becomes (32 * 31 + 31) / 63 = 16. The product can exceed 32 bits when a mask is
                // wide.
                const uint64_t value = mask ? (words[x] & mask) / (mask & -mask) : 0;
                ordered = ordered << bits | static_cast<uint32_t>((value * usual + most / 2) / most);
            }
            words[x] = static_cast<Word>(ordered);
        }
    }

    // Runs of equal pixels, pixels as they are, and jumps; what is jumped over keeps colour 0.
    void ReadCompressed(const Pixels& pixels) {
        int x = 0, y = pixels.height - 1;
        const int perByte = 8 / pixels.depth, mask = (1 << pixels.depth) - 1;
        const auto put = [&](int byte, int i) {
            if (x < pixels.width && y >= 0) {
                // The left pixel sits in the high bits: at 4 bits, 0x3A gives 3 for an even i and
                // 10 for an odd one, so a run alternates between two colours.
                const int index = byte >> (perByte - 1 - i % perByte) * pixels.depth & mask;
                // Or-ing works only on pixels that are still 0. Positions move right and up, never
                // back, so none is written twice.
                pixels.GetRow(y)[x / perByte] |=
                    static_cast<BYTE>(index << (perByte - 1 - x % perByte) * pixels.depth);
            }
            // What a run has beyond the right edge is dropped and doesn't continue in the next
            // row.
            x = std::min(x + 1, pixels.width);
        };
        for (size_t position = layout_.pixels; position + 1 < content_.size() && y >= 0;) {
            const int count = content_[position], value = content_[position + 1];
            position += 2;
            if (count > 0) {
                for (int i = 0; i < count; ++i) {
                    put(value, i);
                }
            } else if (value == 0) {
                x = 0;
                --y;
            } else if (value == 1) {
                return;
            } else if (value == 2) {
                x = std::min(x + static_cast<int>(GetNumber(position, 1)), pixels.width);
                y -= static_cast<int>(GetNumber(position + 1, 1));
                position += 2;
            } else {
                for (int i = 0; i < value; ++i) {
                    put(static_cast<int>(GetNumber(position + static_cast<size_t>(i / perByte), 1)), i);
                }
                // Literal pixels are padded to an even number of bytes: 5 pixels of 4 bits fill 3
                // bytes, and 4 are skipped.
                position += static_cast<size_t>((value + perByte - 1) / perByte + 1) / 2 * 2;
            }
        }
    }

    const std::vector<BYTE> content_;
    Layout layout_;
};

} // namespace

HBITMAP GdiHandles::LoadBitmapFile(const char* path) {
    constexpr size_t LARGEST = 260 << 20; // 8192 by 8192 pixels, and what else is in the file
    // Empty content fails the size check in ReadLayout and so gives no bitmap.
    const std::shared_ptr<Bitmap> bitmap =
        path ? BitmapReader(NativeFile::Read(path, LARGEST)).Read() : nullptr;
    return bitmap ? static_cast<HBITMAP>(Register(bitmap)) : nullptr;
}
