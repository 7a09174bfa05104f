#include "gdihandles.h"

#include <windows.h>

#include <gtest/gtest.h>

#include <cstring>
#include <string>
#include <vector>

namespace {

struct OwnedRegion {
    explicit OwnedRegion(const RECT& r) : handle(CreateRectRgn(r.left, r.top, r.right, r.bottom)) {}
    ~OwnedRegion() { DeleteObject(handle); }
    const HRGN handle;
};

std::vector<RECT> GetRectangles(HRGN region) {
    const DWORD size = GetRegionData(region, 0, nullptr);
    std::vector<char> buffer(size);
    const auto data = reinterpret_cast<RGNDATA*>(buffer.data());
    EXPECT_EQ(size, GetRegionData(region, size, data));
    std::vector<RECT> rectangles(data->rdh.nCount);
    if (!rectangles.empty()) {
        std::memcpy(rectangles.data(), data->Buffer, data->rdh.nRgnSize);
    }
    return rectangles;
}

// One letter for each pixel of a 12 x 8 field: lets a region be seen.
std::string Paint(const std::vector<RECT>& rectangles) {
    std::string field;
    for (int y = 0; y < 8; ++y) {
        for (int x = 0; x < 12; ++x) {
            int covers = 0;
            for (const RECT& r : rectangles) {
                covers += x >= r.left && x < r.right && y >= r.top && y < r.bottom;
            }
            field += covers == 0 ? '.' : covers == 1 ? '#' : '!'; // never covered twice
        }
        field += '\n';
    }
    return field;
}

} // namespace

TEST(RegionHandles, CombineToTheRightPixels) {
    const RECT rectangles[] = {{1, 1, 7, 5}, {4, 3, 11, 7}, {2, 2, 3, 3},
                               {7, 1, 9, 5}, {0, 0, 12, 8}, {5, 5, 5, 9}};
    const auto contains = [](const RECT& r, int x, int y) {
        return x >= r.left && x < r.right && y >= r.top && y < r.bottom;
    };
    for (const RECT& a : rectangles) {
        for (const RECT& b : rectangles) {
            for (const RECT& c : rectangles) {
                const OwnedRegion first(a), second(b), third(c);
                // (a or b) minus c, with the destination among the sources.
                CombineRgn(first.handle, first.handle, second.handle, RGN_OR);
                CombineRgn(first.handle, first.handle, third.handle, RGN_DIFF);
                std::string expected;
                for (int y = 0; y < 8; ++y) {
                    for (int x = 0; x < 12; ++x) {
                        expected +=
                            (contains(a, x, y) || contains(b, x, y)) && !contains(c, x, y) ? '#' : '.';
                    }
                    expected += '\n';
                }
                ASSERT_EQ(expected, Paint(GetRectangles(first.handle)));
                // What was cut away has nothing in common with the rest.
                EXPECT_EQ(NULLREGION, CombineRgn(second.handle, first.handle, third.handle, RGN_AND));
            }
        }
    }
}

TEST(RegionHandles, TellTheirBoxAndFailQuietly) {
    const OwnedRegion region({10, 20, 30, 40}), other({50, 60, 70, 80});
    RECT box = {};
    EXPECT_EQ(COMPLEXREGION, CombineRgn(region.handle, region.handle, other.handle, RGN_OR));
    EXPECT_EQ(COMPLEXREGION, OffsetRgn(region.handle, -10, 5));
    EXPECT_EQ(COMPLEXREGION, GetRgnBox(region.handle, &box));
    EXPECT_EQ(0, box.left);
    EXPECT_EQ(25, box.top);
    EXPECT_EQ(60, box.right);
    EXPECT_EQ(85, box.bottom);

    const HRGN dead = CreateRectRgn(0, 0, 1, 1);
    DeleteObject(dead);
    for (const HRGN handle : {dead, static_cast<HRGN>(nullptr)}) {
        EXPECT_EQ(RGN_ERROR, GetRgnBox(handle, &box));
        EXPECT_EQ(RGN_ERROR, CombineRgn(region.handle, handle, other.handle, RGN_AND));
        EXPECT_EQ(RGN_ERROR, CombineRgn(handle, region.handle, other.handle, RGN_AND));
        EXPECT_FALSE(DeleteObject(handle));
    }
}
