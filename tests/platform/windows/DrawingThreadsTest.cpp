/*
 * Lets six threads draw the same picture at once, each in bitmaps of its own, and checks that the
 * results agree and that no GDI handle is left over. The fonts and regions are made and deleted
 * over and over, so the threads work on the handles at the same time.
 */
#include "gdihandles.h"
#include "TestBitmap.h"

#include <gtest/gtest.h>

#include <thread>
#include <vector>

namespace {

// Makes, uses and deletes objects of every kind; what comes out is always the same.
std::string DrawPicture(const TestBitmap& image) {
    const TestBitmap bitmap(80, 60);
    for (int size = 8; size < 20; ++size) {
        LOGFONTA description = {};
        description.lfHeight = -size;
        // In tenths of a degree: size 8 gives 200, size 9 gives 0 and size 10 gives 100, so both
        // level and turned text is drawn.
        description.lfEscapement = size % 3 * 100;
        const HGDIOBJ font = SelectObject(bitmap.dc, CreateFontIndirectA(&description));
        SetBkMode(bitmap.dc, TRANSPARENT);
        SetTextColor(bitmap.dc, RGB(255, 255, 255));
        TextOutA(bitmap.dc, size, 2 * size, "Threads", 7);
        DeleteObject(SelectObject(bitmap.dc, font));

        const HRGN region = CreateRectRgn(size, size, 3 * size, 3 * size);
        SelectClipRgn(bitmap.dc, region);
        AlphaBlend(bitmap.dc, size, size, 8, 8, image.dc, 0, 0, 8, 8, {AC_SRC_OVER, 0, 200, AC_SRC_ALPHA});
        SelectClipRgn(bitmap.dc, nullptr);
        // SelectClipRgn works with a copy, so the region is ours to delete.
        DeleteObject(region);
    }
    return bitmap.Show();
}

} // namespace

TEST(DrawingThreads, DrawSideBySide) {
    // Counted before the inner block, whose end destroys what the test itself holds.
    const size_t handles = GdiHandles::Count();
    {
        std::vector<std::string> pictures(6);
        std::vector<std::thread> threads;
        for (std::string& picture : pictures) {
            threads.emplace_back([&picture] {
                TestBitmap image(8, 8);
                image.Clear(0x80008000u);
                for (int i = 0; i < 20; ++i) {
                    picture = DrawPicture(image);
                }
            });
        }
        for (std::thread& thread : threads) {
            thread.join();
        }
        for (const std::string& picture : pictures) {
            EXPECT_EQ(pictures.front(), picture);
        }
        EXPECT_NE(std::string::npos, pictures.front().find('w'));
    }
    EXPECT_EQ(handles, GdiHandles::Count());
}
