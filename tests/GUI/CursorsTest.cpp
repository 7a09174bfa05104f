/*
 * Checks cursor lookup by name, by number and from a file, the sharing of the open hand, and the
 * registering of window classes. Cursors come back as shared objects that are empty on failure, so
 * a lookup is tested by its truth value. The last two tests touch state of the whole process, the
 * current pointer and the registered classes, and put it back.
 */
#include "Korvo/GUI/CCursor.h"
#include "Korvo/GUI/Native/CWin32WindowClassManager.h"

#include <desktop.h>
#include <gtest/gtest.h>

using namespace Korvo::GUI;

TEST(CursorsTest, SkinsNameTheSystemsCursors) {
    EXPECT_EQ(FindSystemCursor("hand"), CursorHand);
    // Names are matched with their case, and an unknown one gives -1.
    EXPECT_EQ(FindSystemCursor("Hand"), -1);
    EXPECT_EQ(FindSystemCursor("open_hand"), CursorOpenHand);
    for (int index = CursorArrow; index <= CursorOpenHand; ++index)
        EXPECT_TRUE(CCursor::FromSystemCursor(index)) << index;
    // The system hands out one shared handle for each of its own cursors, so comparing handles is
    // enough.
    EXPECT_EQ(CCursor::FromSystemCursor(CursorSizeVertical)->GetHandle(), LoadCursorA(nullptr, IDC_SIZENS));
    EXPECT_FALSE(CCursor::FromSystemCursor(14));
    EXPECT_FALSE(CCursor::FromFile("Z:\\no\\such.cur"));
    EXPECT_FALSE(CCursor::FromFile(nullptr));
}

// The hand that is made at run time: white with a black edge, and a hot spot in its palm.
TEST(CursorsTest, OpenHandIsSharedByAll) {
    const auto first = CCursor::FromSystemCursor(CursorOpenHand);
    auto second = CCursor::FromSystemCursor(CursorOpenHand);
    EXPECT_EQ(first->GetHandle(), second->GetHandle());
    // Counted while both references exist: dropping one must not destroy the handle that the other
    // still uses.
    const size_t handles = Desktop::CountHandles();
    second.reset();
    EXPECT_EQ(Desktop::CountHandles(), handles);

    SetCursor(first->GetHandle());
    const Desktop::Pointer pointer = Desktop::GetPointer();
    // The arrow goes back before the checks, because a failed ASSERT leaves the test at once and
    // the hand would remain the current pointer.
    SetCursor(LoadCursorA(nullptr, IDC_ARROW));
    // The pixel index below needs this width: row 15, column 15 is 15 * 32 + 15 = 495.
    ASSERT_EQ(pointer.picture.width, 32);
    EXPECT_EQ(pointer.hotSpot.x, 15);
    EXPECT_EQ(pointer.picture.pixels[15 * 32 + 15], 0xFFFFFFFF);
    EXPECT_EQ(pointer.picture.pixels[0], 0u);
}

TEST(CursorsTest, WindowClassesAreRegisteredOnce) {
    CWin32WindowClassManager& manager = CWin32WindowClassManager::Instance();
    const Korvo::Core::CCharString name = CWin32WindowClassManager::MakeClassName("::CursorsTest");
    WNDCLASSA description = {};
    description.lpfnWndProc = DefWindowProcA;
    description.lpszClassName = name;
    EXPECT_TRUE(manager.Register(description));
    EXPECT_FALSE(manager.Register(description));
    manager.UnregisterAll();
    EXPECT_TRUE(manager.Register(description));
    manager.UnregisterAll();
}
