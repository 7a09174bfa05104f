// Place, size, order and parents of windows.
#include "windowtesting.h"

#include <gtest/gtest.h>

#include <chrono>
#include <vector>

namespace {

// In screen coordinates, for children too. A dead window leaves the rectangle all zero.
RECT GetPlace(HWND window) {
    RECT place = {};
    GetWindowRect(window, &place);
    return place;
}

// Joins the titles of the children from the topmost down, so "co" means that c lies above o. The
// buffer holds seven characters of a title.
std::string GetOrder(HWND parent) {
    std::string order;
    for (HWND child = GetWindow(parent, GW_CHILD); child; child = GetWindow(child, GW_HWNDNEXT)) {
        char name[8];
        GetWindowTextA(child, name, sizeof(name));
        order += name;
    }
    return order;
}

} // namespace

TEST(WindowPlaces, OnlyRealChangesAreTold) {
    TestClass tested;
    const HWND frame = tested.Create("f", POPUP, {100, 100, 300, 300});
    const HWND child = tested.Create("c", CHILD, {5, 5, 25, 25}, frame);
    const HWND other = tested.Create("o", CHILD, {5, 5, 25, 25}, frame);
    // The size stays 20 by 20, so neither NCCALCSIZE nor SIZE is sent; the same call again tells
    // nothing.
    EXPECT_EQ("c:CHANGING c:CHANGED c:MOVE(7,8)", Record([&] { MoveWindow(child, 7, 8, 20, 20, TRUE); }));
    EXPECT_EQ("", Record([&] { MoveWindow(child, 7, 8, 20, 20, TRUE); }));
    EXPECT_EQ("c:CHANGING c:NCCALCSIZE c:CHANGED c:SIZE(9,10)",
              Record([&] { SetWindowPos(child, nullptr, 0, 0, 9, 10, 0x216); }));
    EXPECT_EQ("c:CHANGING c:NCCALCSIZE c:CHANGED c:MOVE(1,2) c:SIZE(3,4)",
              Record([&] { MoveWindow(child, 1, 2, 3, 4, TRUE); }));
    const RECT place = GetPlace(child);
    // The frame starts at 100, so the left edge is 100 + 1 and the bottom edge 100 + 2 + 4.
    EXPECT_EQ(101, place.left);
    EXPECT_EQ(106, place.bottom);

    // A new frame can take some of the client area.
    SetWindowLongA(child, GWL_STYLE, CHILD | WS_BORDER);
    EXPECT_EQ("c:CHANGING c:NCCALCSIZE c:CHANGED c:MOVE(2,3) c:SIZE(1,2)",
              Record([&] { SetWindowPos(child, nullptr, 0, 0, 0, 0, 0x217 | SWP_FRAMECHANGED); }));

    // A new child goes below its siblings, so the first one made is on top and raising it changes
    // nothing.
    EXPECT_EQ("co", GetOrder(frame));
    EXPECT_EQ("", Record([&] { SetWindowPos(child, HWND_TOP, 0, 0, 0, 0, 0x213); }));
    EXPECT_EQ("o:CHANGING o:CHANGED", Record([&] { SetWindowPos(other, HWND_TOP, 0, 0, 0, 0, 0x213); }));
    EXPECT_EQ("oc", GetOrder(frame));
    // The second argument is the window to lie behind, so o goes back under c. Naming the window
    // itself, as below, leaves the order alone.
    SetWindowPos(other, child, 0, 0, 0, 0, 0x213);
    EXPECT_EQ("co", GetOrder(frame));
    SetWindowPos(other, other, 0, 0, 0, 0, 0x213);
    EXPECT_EQ("co", GetOrder(frame));
    DestroyWindow(frame);
}

TEST(WindowPlaces, OwnedWindowsLieAboveTheirOwners) {
    TestClass tested;
    const HWND owner = tested.Create("a", POPUP, {0, 0, 10, 10});
    const HWND other = tested.Create("b", POPUP, {0, 0, 10, 10});
    const HWND owned = tested.Create("c", POPUP, {0, 0, 10, 10}, owner);
    const HWND topmost = tested.Create("d", POPUP, {0, 0, 10, 10});
    SetWindowPos(topmost, HWND_TOPMOST, 0, 0, 0, 0, 0x213);
    const auto getOrder = [&] {
        std::string order;
        for (HWND window = GetWindow(owner, GW_HWNDFIRST); window; window = GetWindow(window, GW_HWNDNEXT)) {
            // A window that is none of the first three counts as "d", so a stray top-level window
            // would also spoil the expected strings.
            order += window == owner ? "a" : window == other ? "b" : window == owned ? "c" : "d";
        }
        return order;
    };
    // Unlike children, new top-level windows go on top of the earlier ones.
    EXPECT_EQ("dcba", getOrder());
    SetWindowPos(other, HWND_TOP, 0, 0, 0, 0, 0x213);
    // HWND_TOP raises b above the other ordinary windows, but not above the topmost d.
    EXPECT_EQ("dbca", getOrder());
    SetWindowPos(owner, HWND_TOP, 0, 0, 0, 0, 0x213);
    // Raising a takes its owned c along, and c stays above it: "ab" alone would not do.
    EXPECT_EQ("dcab", getOrder());
    // The owned window is left out because it ends with its owner.
    for (const HWND window : {owner, other, topmost}) {
        DestroyWindow(window);
    }
}

TEST(WindowPlaces, AChildMovesIntoAnotherWindowAsItIs) {
    TestClass tested;
    const HWND hidden = tested.Create("h", 0, {0, 0, 10, 10});
    const HWND frame = tested.Create("f", POPUP, {100, 100, 300, 300});
    tested.Create("o", CHILD, {0, 0, 10, 10}, frame);
    const HWND child = tested.Create("c", CHILD, {5, 6, 25, 26}, hidden);
    // The child has the visible style, but its parent is hidden, and that counts for both.
    EXPECT_FALSE(IsWindowVisible(child));
    EXPECT_EQ("c:CHANGED", Record([&] { EXPECT_EQ(hidden, SetParent(child, frame)); }));
    EXPECT_TRUE(IsWindowVisible(child));
    // The place within the parent is kept: 100 + 5. The screen position changes with the new
    // parent.
    EXPECT_EQ(105, GetPlace(child).left);
    // A child that moves in goes on top, whereas a new one would go below "o".
    EXPECT_EQ("co", GetOrder(frame));
    // UpdateWindow paints at once if something is left to paint, so this shows that the move
    // marked the child for drawing.
    EXPECT_EQ("c:PAINT", Record(" PAINT ", [&] { UpdateWindow(child); }));
    // Nothing can lie inside itself.
    EXPECT_EQ(nullptr, SetParent(frame, child));
    // The old parent must not take the child with it.
    DestroyWindow(hidden);
    EXPECT_TRUE(IsWindow(child));
    DestroyWindow(frame);
}

TEST(WindowPlaces, FramesFitAroundTheirClientAreas) {
    TestClass tested;
    struct Case {
        DWORD style, extendedStyle;
    };
    for (const Case& frame : std::vector<Case>{{WS_OVERLAPPEDWINDOW, 0},
                                               {WS_OVERLAPPEDWINDOW, WS_EX_TOOLWINDOW},
                                               {WS_POPUP | WS_BORDER, 0},
                                               {WS_POPUP, WS_EX_CLIENTEDGE}}) {
        // The wanted client area, 200 by 100 at (50,60). AdjustWindowRectEx grows it outwards by
        // the frame, and the window made with the result must have that client area again.
        RECT place = {50, 60, 250, 160}, client = {};
        AdjustWindowRectEx(&place, frame.style, FALSE, frame.extendedStyle);
        const HWND window = tested.Create("f", frame.style, place, nullptr, frame.extendedStyle);
        GetClientRect(window, &client);
        POINT origin = {0, 0};
        ClientToScreen(window, &origin);
        EXPECT_EQ(200, client.right);
        EXPECT_EQ(100, client.bottom);
        EXPECT_EQ(50, origin.x);
        EXPECT_EQ(60, origin.y);
        DestroyWindow(window);
    }
}

TEST(WindowPlaces, HundredsOfChildrenMoveInNoTime) {
    TestClass tested;
    const HWND page = tested.Create("p", POPUP | WS_CLIPCHILDREN, {0, 0, 600, 700});
    std::vector<HWND> children;
    for (int i = 0; i < 400; ++i) {
        // They all start in the same place and clip their siblings, so each has hundreds of
        // overlapping windows to consider.
        children.push_back(tested.Create("c", CHILD | WS_CLIPSIBLINGS, {0, 0, 10, 10}, page));
    }
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < 400; ++i) {
        // Five columns, 110 apart, in rows 26 apart. Child 399 goes to x = 4 * 110 = 440 and y =
        // 79 * 26 = 2054, far below the 700 pixel high page, so many of them end up out of sight.
        MoveWindow(children[i], i % 5 * 110, i / 5 * 26, 100, 22, TRUE);
    }
    for (const HWND child : children) {
        ShowWindow(child, SW_HIDE);
    }
    // 0.1 s without sanitizers. It once grew with the cube of their number, to a minute here.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(10));
    DestroyWindow(page);
}
