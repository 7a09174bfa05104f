// Graphics without a window.
#pragma once

#include "Korvo/Graphics/I2DGraphics.h"
#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"

#include <cstring>
#include <string>

// What a graphics draws on black.
class CSheet {
public:
    explicit CSheet(const Korvo::Core::C2DPoint& size) : bitmap_(32, size) {}
    // Takes the size as it is now, so set the size of the graphics before making a sheet of it.
    explicit CSheet(Korvo::Graphics::I2DGraphics& graphics) : CSheet(graphics.GetSize()) {
        Draw(graphics, {});
    }
    // May be called repeatedly to draw several graphics on one sheet. The draw surface is new each
    // time, so the corners don't add up.
    void Draw(Korvo::Graphics::I2DGraphics& graphics, const Korvo::Core::C2DPoint& corner) {
        const auto surface = bitmap_.CreateDrawSurface();
        surface->OffsetOrigin(corner);
        graphics.Draw(*surface, nullptr);
    }
    // The length comes from this sheet alone, so both must have the same size. Unlike GetColour it
    // also compares the fourth byte of each pixel.
    bool operator==(const CSheet& other) const {
        const size_t bytes = size_t(4) * bitmap_.GetSize().x * bitmap_.GetSize().y;
        return std::memcmp(bitmap_.GetBits(), other.bitmap_.GetBits(), bytes) == 0;
    }
    uint32_t GetColour(int x, int y) const {
        const Korvo::Core::C2DPoint size = bitmap_.GetSize();
        // The bitmap keeps its bottom row first: at 100 by 60, (0, 0) is element 59 * 100 = 5900.
        // The mask drops the byte above red. Coordinates aren't checked.
        return static_cast<const uint32_t*>(bitmap_.GetBits())[(size.y - 1 - y) * size.x + x] & 0xFFFFFF;
    }
    // "25r 50g": the columns or rows that aren't black, by colour.
    std::string GetColumns(int row) const {
        return Describe(bitmap_.GetSize().x, [&](int x) { return GetColour(x, row); });
    }
    std::string GetRows(int column) const {
        return Describe(bitmap_.GetSize().y, [&](int y) { return GetColour(column, y); });
    }

private:
    // Only pure red and pure green have letters of their own; anything else that isn't black,
    // blends included, becomes 'b'.
    template <class TGetColour>
    static std::string Describe(int length, const TGetColour& getColour) {
        std::string text;
        for (int i = 0; i < length; ++i) {
            const uint32_t colour = getColour(i);
            if (colour == 0) continue;
            if (!text.empty()) text += ' ';
            text += std::to_string(i) + (colour == 0xFF0000 ? 'r' : colour == 0x00FF00 ? 'g' : 'b');
        }
        return text;
    }

    Korvo::Graphics::CDIBBitmap bitmap_;
};
