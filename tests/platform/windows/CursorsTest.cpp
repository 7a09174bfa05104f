/*
 * Cursor files are built in memory, written to a temporary file and loaded through LoadImageA, and
 * the pointer of the desktop is then compared pixel by pixel. Broken and oversized files have to
 * give no cursor. The second test moves the mouse over windows and checks whose choice of cursor
 * wins. The current cursor outlives a test, so the first one puts the previous cursor back.
 */
#include "nativefile.h"
#include "windowtesting.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>
#include <unistd.h>

namespace {

// A cursor of 32 x 32 in black and white: its upper left pixel is white, the one beside it black, all others
// are transparent. The hot spot is (15, 14).
std::string MakeCursorFile(size_t size = 326) {
    // The rest stays zero, so only other bytes are written below. The size must be at least 326,
    // since the writes reach that far without a check; shorter files are cut from a whole one.
    std::string file(size, '\0');
    const auto write = [&file](size_t place, std::initializer_list<int> bytes) {
        for (const int byte : bytes) {
            file[place++] = static_cast<char>(byte);
        }
    };
    write(0, {0, 0, 2, 0, 1, 0, 32, 32, 2, 0, 15, 0, 14, 0, 0x30, 1, 0, 0, 22});
    write(22, {40, 0, 0, 0, 32, 0, 0, 0, 64, 0, 0, 0, 1, 0, 1});
    write(66, {255, 255, 255});
    // Rows are stored from the bottom up with 4 bytes for 32 pixels, so the top row is the last,
    // 31 * 4 = 124 bytes in. The highest bit is the leftmost pixel.
    write(70 + 31 * 4, {0x80});
    // Set bits in this mask mean transparent. 0x3F then clears the first two of the top row, which
    // makes those two pixels opaque.
    for (size_t i = 198; i < 326; ++i) {
        file[i] = '\xFF';
    }
    write(198 + 31 * 4, {0x3F});
    return file;
}

HCURSOR Load(const std::string& content) {
    char path[MAX_PATH] = "/tmp/cursorXXXXXX";
    // mkstemp has created the file and put its name into path. Its descriptor isn't needed, as the
    // stream opens the file by name.
    close(mkstemp(path));
    // The stream is a temporary that ends with this statement, so the content is on disk before it
    // is loaded.
    std::ofstream(path, std::ios::binary) << content;
    const std::string windowsPath = NativeFile::GetWindowsPath(path);
    const auto cursor = static_cast<HCURSOR>(
        LoadImageA(nullptr, windowsPath.c_str(), IMAGE_CURSOR, 0, 0, LR_LOADFROMFILE | LR_DEFAULTSIZE));
    std::remove(path);
    return cursor;
}

} // namespace

TEST(Cursors, ComeFromFiles) {
    const size_t handles = Desktop::CountHandles();
    const HCURSOR cursor = Load(MakeCursorFile());
    ASSERT_NE(nullptr, cursor);
    const HCURSOR previous = SetCursor(cursor);
    EXPECT_EQ(cursor, GetCursor());
    const Desktop::Pointer pointer = Desktop::GetPointer();
    EXPECT_EQ(15, pointer.hotSpot.x);
    EXPECT_EQ(14, pointer.hotSpot.y);
    ASSERT_EQ(32, pointer.picture.height);
    EXPECT_EQ(0xFFFFFFFFu, pointer.picture.pixels[0]);
    EXPECT_EQ(0xFF000000u, pointer.picture.pixels[1]);
    EXPECT_EQ(0u, pointer.picture.pixels[2]);
    EXPECT_EQ(0u, pointer.picture.pixels[32]);
    // A cursor can be destroyed while it is shown. The pointer then falls back to the arrow, and
    // the handle is refused the second time.
    EXPECT_TRUE(DestroyCursor(cursor));
    EXPECT_FALSE(DestroyCursor(cursor));
    EXPECT_EQ(32512, Desktop::GetPointer().systemCursor);
    SetCursor(previous);
    EXPECT_EQ(handles, Desktop::CountHandles());

    // From an empty file to one that lacks only its last byte.
    for (const size_t size : {0, 10, 30, 60, 325}) {
        EXPECT_EQ(nullptr, Load(MakeCursorFile().substr(0, size)));
    }
    EXPECT_EQ(nullptr, Load(MakeCursorFile(2 << 20))); // for each text that names it, it would be read again
}

TEST(Cursors, ParentsChooseBeforeTheirChildren) {
    TestClass arrows;
    TestClass choosing(0, [](HWND, UINT message, WPARAM, LPARAM, LRESULT& result) {
        if (message == WM_SETCURSOR) {
            SetCursor(LoadCursorA(nullptr, IDC_CROSS));
            result = TRUE;
        }
        // True marks the message as handled, and the result TRUE keeps the child from setting its
        // own arrow over the cross.
        return message == WM_SETCURSOR;
    });
    const HWND frame = choosing.Create("f", POPUP, {0, 0, 100, 100});
    arrows.Create("c", CHILD, {0, 0, 50, 50}, frame);
    Desktop::MoveMouse(10, 10);
    Settle();
    EXPECT_EQ(32515, Desktop::GetPointer().systemCursor);
    DestroyWindow(frame);
    // A border that sizes shows it.
    const HWND sized = arrows.Create("s", WS_OVERLAPPEDWINDOW | WS_VISIBLE, {0, 0, 100, 100});
    // One pixel in at half the height is the left border, where the cursor for sizing sideways is
    // due.
    Desktop::MoveMouse(1, 50);
    Settle();
    EXPECT_EQ(32644, Desktop::GetPointer().systemCursor);
    DestroyWindow(sized);
}
