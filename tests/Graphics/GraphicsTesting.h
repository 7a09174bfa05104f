// What the tests of drawing share: a check that all handles are given back, and a surface with its pixels.
#pragma once

#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

#include <gdihandles.h>
#include <gtest/gtest.h>

#include <string>

namespace Korvo::Core {
inline void PrintTo(const C2DPoint& point, std::ostream* stream) { *stream << point.x << ", " << point.y; }
inline void PrintTo(const C2DRectangle& rectangle, std::ostream* stream) {
    *stream << rectangle.x << ", " << rectangle.y << ", " << rectangle.width << " x " << rectangle.height;
}
} // namespace Korvo::Core

namespace Korvo::Graphics {

inline void PrintTo(const CColor& color, std::ostream* stream) {
    *stream << int(color.red) << ", " << int(color.green) << ", " << int(color.blue);
}

// Fails a test that leaves handles behind.
class GraphicsTest : public testing::Test {
protected:
    GraphicsTest() {
        GetDefaultGUIFont(); // stays for the whole process
        handles_ = GdiHandles::Count();
    }
    ~GraphicsTest() override { EXPECT_EQ(GdiHandles::Count(), handles_) << "handles left"; }

private:
    size_t handles_;
};

// A bitmap in memory and the surface that draws into it.
class CCanvas {
public:
    explicit CCanvas(const Core::C2DPoint& size, int bitsPerPixel = 32)
        : bitmap(bitsPerPixel, size), surface(bitmap.CreateDrawSurface()) {}

    IDrawSurface* operator->() const { return surface.get(); }

    CColor GetColor(int x, int y) const { return bitmap.GetPixelAccess()->GetPixel({x, y}); }

    // 0xAARRGGBB; 32 bits only.
    uint32_t& At(int x, int y) const {
        const Core::C2DPoint size = bitmap.GetSize();
        return static_cast<uint32_t*>(const_cast<void*>(bitmap.GetBits()))[(size.y - 1 - y) * size.x + x];
    }

    // A character for each pixel, '.' for black ones, and a "/" after each row.
    std::string Show() const {
        const Core::C2DPoint size = bitmap.GetSize();
        std::string picture;
        for (int y = 0; y < size.y; ++y) {
            for (int x = 0; x < size.x; ++x)
                picture += GetColor(x, y) == CColor() ? '.' : '#';
            picture += '/';
        }
        return picture;
    }

    CDIBBitmap bitmap;
    std::unique_ptr<IDrawSurface> surface;
};

} // namespace Korvo::Graphics
