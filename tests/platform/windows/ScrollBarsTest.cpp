// Scroll bars in the frames of windows: when they show, and what a press on them asks for.
#include "controltesting.h"

namespace {

class ScrollBars : public ControlTest {
protected:
    ScrollBars() {
        pane = panes.Create("pane", CHILD, {10, 10, 110, 210}, frame);
        Settle();
    }

    int Set(int bar, int range, int page, int position = 0) {
        const SCROLLINFO information = {sizeof(information),
                                        SIF_RANGE | SIF_PAGE | SIF_POS,
                                        0,
                                        range,
                                        static_cast<UINT>(page),
                                        position,
                                        0};
        return SetScrollInfo(pane, bar, &information, TRUE);
    }
    int MoveBar(int position) {
        const SCROLLINFO information = {sizeof(information), SIF_POS, 0, 0, 0, position, 0};
        return SetScrollInfo(pane, SB_VERT, &information, TRUE);
    }
    SCROLLINFO Get(int bar) {
        SCROLLINFO information = {sizeof(information), SIF_ALL, 0, 0, 0, 0, 0};
        EXPECT_TRUE(GetScrollInfo(pane, bar, &information));
        return information;
    }
    bool HasBar(DWORD style) { return (GetWindowLongA(pane, GWL_STYLE) & style) != 0; }

    TestClass panes{0, [this](HWND, UINT message, WPARAM wParam, LPARAM, LRESULT&) {
                        if (message == WM_VSCROLL || message == WM_HSCROLL) {
                            const int request = LOWORD(wParam);
                            requests += (message == WM_VSCROLL ? " V" : " H") + std::to_string(request);
                            const SCROLLINFO now = Get(SB_VERT);
                            if (request == SB_PAGEDOWN) {
                                MoveBar(now.nPos + static_cast<int>(now.nPage));
                            } else if (request == SB_THUMBTRACK) {
                                tracked = now.nTrackPos;
                                MoveBar(now.nTrackPos);
                            }
                        }
                        return false;
                    }};
    HWND pane = nullptr;
    std::string requests;
    int tracked = -1;
};

} // namespace

TEST_F(ScrollBars, ShowWhileThereIsMoreThanAPage) {
    const int width = GetSystemMetrics(SM_CXVSCROLL);
    EXPECT_EQ("pane:SIZE(" + std::to_string(100 - width) + ",200)",
              Record(" SIZE ", [this] { Set(SB_VERT, 500, 200); }));
    EXPECT_TRUE(HasBar(WS_VSCROLL));
    EXPECT_EQ("", Record(" SIZE ", [this] { Set(SB_VERT, 600, 200); }));
    EXPECT_EQ("pane:SIZE(100,200)", Record(" SIZE ", [this] { Set(SB_VERT, 100, 200); }));
    EXPECT_FALSE(HasBar(WS_VSCROLL));
    Set(SB_HORZ, 300, 100);
    EXPECT_TRUE(HasBar(WS_HSCROLL));
    RECT client = {};
    GetClientRect(pane, &client);
    EXPECT_EQ(200 - width, client.bottom);
}

TEST_F(ScrollBars, KeepThePositionWithinTheRange) {
    EXPECT_EQ(301, Set(SB_VERT, 500, 200, 400));
    EXPECT_EQ(0, MoveBar(-5));
    EXPECT_EQ(301, MoveBar(1000));
    // More room moves the position back.
    const SCROLLINFO page = {sizeof(page), SIF_PAGE, 0, 0, 300, 0, 0};
    EXPECT_EQ(201, SetScrollInfo(pane, SB_VERT, &page, TRUE));
    EXPECT_EQ(201, Get(SB_VERT).nPos);
    // Large and strange ranges are no danger.
    EXPECT_EQ(0, Set(SB_VERT, -10, 5, 3));
    EXPECT_EQ(0x7FFFFFFF, Set(SB_VERT, 0x7FFFFFFF, 0, 0x7FFFFFFF));
    EXPECT_EQ(0, SetScrollInfo(nullptr, SB_VERT, &page, TRUE));
}

// One bar takes room that then makes the other necessary, while the messages for that run inside each other.
TEST_F(ScrollBars, SettleInPanesThatFollowTheirSize) {
    const int width = GetSystemMetrics(SM_CXVSCROLL);
    SIZE content = {0, 0};
    panes.handle = [&](HWND, UINT message, WPARAM, LPARAM lParam, LRESULT&) {
        if (message == WM_SIZE) {
            Set(SB_VERT, content.cy, HIWORD(lParam));
            Set(SB_HORZ, content.cx, LOWORD(lParam));
        }
        return false;
    };
    struct Case {
        SIZE content;
        bool hasVertical, hasHorizontal;
    };
    for (const Case& size :
         {Case{{50, 50}, false, false}, Case{{50, 500}, true, false}, Case{{95, 500}, true, true},
          Case{{500, 190}, true, true}, Case{{500, 100}, false, true}, Case{{95, 190}, false, false}}) {
        content = size.content;
        MoveWindow(pane, 10, 10, 99, 199, TRUE);
        MoveWindow(pane, 10, 10, 100, 200, TRUE);
        EXPECT_EQ(size.hasVertical, HasBar(WS_VSCROLL)) << content.cx << " x " << content.cy;
        EXPECT_EQ(size.hasHorizontal, HasBar(WS_HSCROLL)) << content.cx << " x " << content.cy;
        RECT client = {};
        GetClientRect(pane, &client);
        EXPECT_EQ(100 - (size.hasVertical ? width : 0), client.right);
        EXPECT_EQ(200 - (size.hasHorizontal ? width : 0), client.bottom);
    }
}

TEST_F(ScrollBars, SayWhereTheyArePressed) {
    Set(SB_VERT, 100000, 20000);
    const int x = 100 - 5;
    const auto press = [&](POINT from, POINT to) {
        requests.clear();
        Drag(pane, from, to);
        return requests;
    };
    EXPECT_EQ(" V0 V8", press({x, 5}, {x, 5}));
    EXPECT_EQ(" V1 V8", press({x, 195}, {x, 195}));
    EXPECT_EQ(" V3 V8", press({x, 150}, {x, 150}));
    EXPECT_EQ(20000, Get(SB_VERT).nPos);
    EXPECT_EQ(" V2 V8", press({x, 20}, {x, 20}));
    // The thumb goes with the pointer to the end, far beyond 16 bits.
    EXPECT_EQ(" V5 V4 V8", press({x, 60}, {x, 400}));
    EXPECT_EQ(80001, tracked);
    EXPECT_EQ(80001, Get(SB_VERT).nPos);
    EXPECT_EQ(nullptr, GetCapture());
}

TEST_F(ScrollBars, MayLoseTheirWindowWhilePressed) {
    Set(SB_VERT, 500, 200);
    panes.handle = [](HWND window, UINT message, WPARAM, LPARAM, LRESULT&) {
        if (message == WM_VSCROLL) {
            DestroyWindow(window);
        }
        return false;
    };
    Drag(pane, {95, 5}, {95, 5});
    EXPECT_FALSE(IsWindow(pane));
}
