// Tabs: the change is announced, may be refused, and is then told.
#include "controltesting.h"

#include <commctrl.h>

namespace {

class Tabs : public ControlTest {
protected:
    void Insert(const char* text) {
        std::string copy = text;
        TCITEMA item = {};
        item.mask = TCIF_TEXT | TCIF_IMAGE;
        item.pszText = &copy[0];
        item.iImage = -1;
        Ask(tabs, TCM_INSERTITEMA, Ask(tabs, TCM_GETITEMCOUNT), reinterpret_cast<LPARAM>(&item));
    }
    void ClickTab(int index) {
        RECT place = {};
        ASSERT_TRUE(Ask(tabs, TCM_GETITEMRECT, index, reinterpret_cast<LPARAM>(&place)));
        Click(tabs, (place.left + place.right) / 2, (place.top + place.bottom) / 2);
    }
    int GetSelected() { return static_cast<int>(Ask(tabs, TCM_GETCURSEL)); }

    HWND tabs = Add("tabs", WC_TABCONTROLA, "", WS_TABSTOP, {10, 10, 300, 200});
};

} // namespace

TEST_F(Tabs, TellOfWhatAPersonChooses) {
    EXPECT_EQ(-1, GetSelected());
    for (const char* text : {"General", "Input", "Output"}) {
        Insert(text);
        EXPECT_EQ(0, GetSelected());
    }
    EXPECT_EQ(0, Ask(tabs, TCM_SETCURSEL, 2));
    EXPECT_EQ(-1, Ask(tabs, TCM_SETCURSEL, 3));
    EXPECT_EQ(2, GetSelected());
    EXPECT_EQ("", TakeNotes());

    std::vector<int> selections;
    onNotify = [&](HWND, int) { selections.push_back(GetSelected()); };
    ClickTab(1);
    EXPECT_EQ("tabs:SELCHANGING tabs:SELCHANGE", TakeNotes());
    EXPECT_EQ((std::vector<int>{2, 1}), selections);
    ClickTab(1);
    EXPECT_EQ("", TakeNotes());
    Press({VK_LEFT, VK_LEFT});
    EXPECT_EQ("tabs:SELCHANGING tabs:SELCHANGE", TakeNotes());
    EXPECT_EQ(0, GetSelected());

    // The parent refuses.
    onMessage = [](HWND, UINT message, WPARAM, LPARAM, LRESULT& result) {
        result = TRUE;
        return message == WM_NOTIFY;
    };
    ClickTab(1);
    EXPECT_EQ(0, GetSelected());

    Ask(tabs, TCM_DELETEALLITEMS);
    EXPECT_EQ(-1, GetSelected());
}

TEST_F(Tabs, LeaveRoomForTheirPages) {
    Insert("General");
    Insert("Input");
    RECT second = {};
    Ask(tabs, TCM_GETITEMRECT, 1, reinterpret_cast<LPARAM>(&second));
    // Pages are placed 24 pixels down; the row ends above.
    EXPECT_LT(second.bottom, 24);
    Settle();
    EXPECT_EQ(GetSysColor(COLOR_WINDOW), GetColour(tabs, 5, 24));
    EXPECT_EQ(GetSysColor(COLOR_WINDOW), GetColour(tabs, 5, second.bottom)); // joined to its page
    EXPECT_EQ(GetSysColor(COLOR_BTNFACE), GetColour(tabs, second.left + 3, second.bottom - 2));
    EXPECT_EQ(GetSysColor(COLOR_BTNFACE), GetColour(tabs, 280, 5)); // the parent beside the tabs
}
