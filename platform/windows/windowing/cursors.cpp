#include "cursors.h"

#include "gdihandles.h"
#include "nativefile.h"
#include "windowstate.h"

#include <cstring>
#include <map>
#include <memory>
#include <mutex>
#include <utility>

namespace {

constexpr LONG LARGEST_CURSOR = 256;

struct Loaded {
    std::mutex lock;
    std::map<HCURSOR, Desktop::Pointer> cursors;
    uintptr_t lastHandle = 0x10000; // above all numbers of system cursors
};

Loaded& GetLoaded() {
    static Loaded& loaded = *new Loaded;
    return loaded;
}

WORD ReadWord(const BYTE* bytes) { return static_cast<WORD>(bytes[0] | bytes[1] << 8); }
DWORD ReadDword(const BYTE* bytes) { return ReadWord(bytes) | static_cast<DWORD>(ReadWord(bytes + 2)) << 16; }

// A picture as cursor files hold it: a bitmap without its file header, whose height counts the mask below.
class CursorImage {
public:
    CursorImage(const BYTE* bytes, size_t size) : bytes_(bytes) {
        if (size < sizeof(BITMAPINFOHEADER)) {
            return;
        }
        std::memcpy(&header_, bytes, sizeof(header_));
        const LONG width = header_.biWidth, height = header_.biHeight / 2;
        const WORD depth = header_.biBitCount;
        const bool isKnown = depth == 1 || depth == 4 || depth == 8 || depth == 24 || depth == 32;
        if (width < 1 || width > LARGEST_CURSOR || height < 1 || height > LARGEST_CURSOR || !isKnown ||
            header_.biCompression != BI_RGB || header_.biSize < sizeof(header_) || header_.biSize > size) {
            return;
        }
        const size_t colours = depth > 8 ? 0 : header_.biClrUsed ? header_.biClrUsed : size_t(1) << depth;
        stride_ = GetStride(width, depth);
        palette_ = header_.biSize;
        pixels_ = palette_ + colours * sizeof(RGBQUAD);
        mask_ = pixels_ + stride_ * height;
        isGood_ = colours <= 256 && mask_ + GetStride(width, 1) * height <= size;
    }

    bool IsGood() const { return isGood_; }

    Picture Read() const {
        Picture picture{header_.biWidth, header_.biHeight / 2, {}};
        for (int y = 0; y < picture.height; ++y) {
            for (int x = 0; x < picture.width; ++x) {
                picture.pixels.push_back(GetPixel(x, picture.height - 1 - y));
            }
        }
        return picture;
    }

private:
    static size_t GetStride(LONG width, WORD depth) { return (size_t(width) * depth + 31) / 32 * 4; }

    uint32_t GetPixel(int x, int row) const {
        const BYTE* line = bytes_ + pixels_ + stride_ * row;
        const int depth = header_.biBitCount;
        if (depth == 32) {
            return ReadDword(line + x * 4);
        }
        const BYTE* mask = bytes_ + mask_ + GetStride(header_.biWidth, 1) * row;
        if (mask[x / 8] >> (7 - x % 8) & 1) {
            return 0;
        }
        const BYTE* colour = line + x * 3;
        if (depth <= 8) {
            const int shift = 8 - depth - x * depth % 8;
            const size_t index = line[x * depth / 8] >> shift & ((1 << depth) - 1);
            const size_t place = palette_ + index * sizeof(RGBQUAD);
            colour = bytes_ + (place + sizeof(RGBQUAD) <= pixels_ ? place : palette_);
        }
        return 0xFF000000u | static_cast<uint32_t>(colour[2]) << 16 | colour[1] << 8 | colour[0];
    }

    const BYTE* bytes_;
    BITMAPINFOHEADER header_ = {};
    size_t stride_ = 0, palette_ = 0, pixels_ = 0, mask_ = 0;
    bool isGood_ = false;
};

HCURSOR Keep(Desktop::Pointer pointer) {
    Loaded& loaded = GetLoaded();
    const std::lock_guard<std::mutex> lock(loaded.lock);
    const auto handle = reinterpret_cast<HCURSOR>(++loaded.lastHandle);
    loaded.cursors[handle] = std::move(pointer);
    return handle;
}

} // namespace

HCURSOR Cursors::Load(const char* path) {
    constexpr size_t DIRECTORY = 6, ENTRY = 16;
    constexpr WORD CURSOR_FILE = 2;
    constexpr size_t LARGEST_FILE = 1 << 20; // a skin may name it thousands of times
    const std::vector<BYTE> content = path ? NativeFile::Read(path, LARGEST_FILE) : std::vector<BYTE>();
    if (content.size() < DIRECTORY + ENTRY || ReadWord(&content[0]) != 0 ||
        ReadWord(&content[2]) != CURSOR_FILE || ReadWord(&content[4]) == 0) {
        return nullptr;
    }
    const BYTE* entry = &content[DIRECTORY];
    const size_t offset = ReadDword(entry + 12);
    if (offset >= content.size()) {
        return nullptr;
    }
    const CursorImage image(&content[offset], content.size() - offset);
    if (!image.IsGood()) {
        return nullptr;
    }
    return Keep({0, image.Read(), {ReadWord(entry + 4), ReadWord(entry + 6)}});
}

Desktop::Pointer Cursors::Find(HCURSOR cursor) {
    const auto number = reinterpret_cast<uintptr_t>(cursor);
    if (number <= 0xFFFF) {
        return {static_cast<int>(number), Picture(), {0, 0}};
    }
    Loaded& loaded = GetLoaded();
    const std::lock_guard<std::mutex> lock(loaded.lock);
    const auto found = loaded.cursors.find(cursor);
    return found == loaded.cursors.end() ? Desktop::Pointer() : found->second;
}

size_t Cursors::Count() {
    Loaded& loaded = GetLoaded();
    const std::lock_guard<std::mutex> lock(loaded.lock);
    return loaded.cursors.size();
}

HCURSOR LoadCursorA(HINSTANCE, LPCSTR name) {
    // The system's cursors are their numbers; there are no others by name.
    const auto number = reinterpret_cast<uintptr_t>(name);
    const bool isKnown = (number >= 32512 && number <= 32516) || (number >= 32642 && number <= 32651);
    return isKnown ? reinterpret_cast<HCURSOR>(number) : nullptr;
}

HCURSOR CreateCursor(HINSTANCE, int hotX, int hotY, int width, int height, LPCVOID mask, LPCVOID colours) {
    const size_t stride = (width + 15) / 16 * 2;
    const auto isSet = [stride](LPCVOID plane, int x, int y) {
        return (static_cast<const BYTE*>(plane)[stride * y + x / 8] >> (7 - x % 8) & 1) != 0;
    };
    Picture picture{width, height, {}};
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            picture.pixels.push_back(isSet(mask, x, y) ? 0 : isSet(colours, x, y) ? 0xFFFFFFFF : 0xFF000000);
        }
    }
    return Keep({0, std::move(picture), {hotX, hotY}});
}

BOOL DestroyCursor(HCURSOR cursor) {
    Loaded& loaded = GetLoaded();
    const std::lock_guard<std::mutex> lock(loaded.lock);
    return loaded.cursors.erase(cursor) > 0;
}

HCURSOR SetCursor(HCURSOR cursor) {
    const Windowing::DesktopLock desktop;
    return std::exchange(desktop->cursor, cursor);
}

HCURSOR GetCursor() {
    const Windowing::DesktopLock desktop;
    return desktop->cursor;
}

HANDLE LoadImageA(HINSTANCE, LPCSTR path, UINT kind, int, int, UINT flags) {
    if (!path || !(flags & LR_LOADFROMFILE)) {
        return nullptr;
    }
    return kind == IMAGE_BITMAP   ? static_cast<HANDLE>(GdiHandles::LoadBitmapFile(path))
           : kind == IMAGE_CURSOR ? static_cast<HANDLE>(Cursors::Load(path))
                                  : nullptr;
}
