// A DIB section selected into a memory context, and its pixels as text and numbers.
#pragma once

#include <windows.h>

#include <cstdint>
#include <string>

class TestBitmap {
public:
    TestBitmap(int width, int height, int depth = 32)
        : dc(CreateCompatibleDC(nullptr)), width(width), height(height) {
        struct {
            BITMAPINFOHEADER header;
            RGBQUAD colours[256];
        } information = {};
        information.header = {
            sizeof(BITMAPINFOHEADER), width, height, 1, static_cast<WORD>(depth), BI_RGB, 0, 0, 0, 0, 0};
        const int count = depth <= 8 ? 1 << depth : 0;
        for (int i = 0; i < count; ++i) {
            const BYTE grey = static_cast<BYTE>(i * 255 / (count - 1));
            information.colours[i] = {grey, grey, grey, 0};
        }
        bitmap = CreateDIBSection(nullptr, reinterpret_cast<const BITMAPINFO*>(&information), DIB_RGB_COLORS,
                                  &bits, nullptr, 0);
        SelectObject(dc, bitmap);
    }
    ~TestBitmap() {
        DeleteDC(dc);
        DeleteObject(bitmap);
    }
    TestBitmap(const TestBitmap&) = delete;
    TestBitmap& operator=(const TestBitmap&) = delete;

    // 0xAARRGGBB; 32 bits only.
    uint32_t& At(int x, int y) { return static_cast<uint32_t*>(bits)[(height - 1 - y) * width + x]; }

    void Clear(uint32_t word) {
        for (int i = 0; i < width * height; ++i) {
            static_cast<uint32_t*>(bits)[i] = word;
        }
    }

    // One character for each pixel, '.' where it is black, and a "/" after each row.
    std::string Show() const {
        std::string picture;
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                const COLORREF colour = GetPixel(dc, x, y);
                picture += colour == 0                    ? '.'
                           : colour == RGB(255, 0, 0)     ? 'r'
                           : colour == RGB(0, 255, 0)     ? 'g'
                           : colour == RGB(255, 255, 255) ? 'w'
                                                          : '?';
            }
            picture += '/';
        }
        return picture;
    }

    const HDC dc;
    const int width, height;
    HBITMAP bitmap;
    void* bits = nullptr;
};
