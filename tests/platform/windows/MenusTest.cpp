// Menus: their items, and what comes of a choice.
#include "clock.h"
#include "windowtesting.h"

#include <gtest/gtest.h>

namespace {

// Gives each test an owner window and a popup of four rows, Load, a separator, Grey and More, the
// last of which opens a sub-menu with First and Second. Input and messages are queued before Track
// is called, since TrackPopupMenu doesn't return until the menu has closed.
class Menus : public testing::Test {
protected:
    // Attached sub-menus are destroyed along with their menu, so subMenu needs no call here; a
    // test that detaches it has to destroy it itself.
    ~Menus() override { DestroyMenu(menu); }

    void Add(HMENU target, const char* text, UINT state = 0, HMENU subMenu = nullptr) {
        std::string copy = text;
        MENUITEMINFOA item = {};
        item.cbSize = sizeof(item);
        item.fMask = MIIM_FTYPE | MIIM_STRING | MIIM_STATE | MIIM_SUBMENU;
        item.fType = *text ? MFT_STRING : MFT_SEPARATOR;
        item.fState = state;
        item.hSubMenu = subMenu;
        item.dwTypeData = &copy[0];
        InsertMenuItemA(target, GetMenuItemCount(target), TRUE, &item);
    }

    // What arrives at the owner: the text of the item that was chosen.
    std::string Track() {
        EXPECT_TRUE(TrackPopupMenu(menu, TPM_RIGHTBUTTON, 300, 300, 0, owner, nullptr));
        EXPECT_EQ(nullptr, GetCapture());
        MSG message = {};
        // With MNS_NOTIFYBYPOS a choice is posted as WM_MENUCOMMAND, with the item's position in
        // wParam and its menu in lParam, which is subMenu for "Second". No such message means no
        // choice.
        if (!PeekMessageA(&message, owner, WM_MENUCOMMAND, WM_MENUCOMMAND, PM_REMOVE)) {
            return "";
        }
        char text[32] = "";
        MENUITEMINFOA item = {};
        item.fMask = MIIM_STRING;
        item.dwTypeData = text;
        item.cch = sizeof(text);
        GetMenuItemInfoA(reinterpret_cast<HMENU>(message.lParam), static_cast<UINT>(message.wParam), TRUE,
                         &item);
        return text;
    }

    void SetUp() override {
        // The items get no identifiers, so WM_COMMAND couldn't tell them apart; this style reports
        // positions instead.
        const MENUINFO information = {sizeof(MENUINFO), MIM_STYLE, MNS_NOTIFYBYPOS, 0, nullptr, 0, 0};
        SetMenuInfo(menu, &information);
        Add(menu, "&Load");
        Add(menu, "");
        Add(menu, "Grey", MFS_GRAYED);
        Add(menu, "More", 0, subMenu);
        Add(subMenu, "First");
        Add(subMenu, "Second", MFS_CHECKED);
        Settle();
        Desktop::TakeDialogRecords();
    }

    TestClass tested;
    HWND owner = tested.Create("owner", POPUP, {0, 0, 100, 100});
    HMENU menu = CreatePopupMenu();
    HMENU subMenu = CreateMenu();
};

} // namespace

// Answers are given as paths of labels without the ampersand, one label for each level. A path
// that stops at a sub-menu, names a greyed item or is empty chooses nothing.
TEST_F(Menus, TakeAnswersGivenBefore) {
    struct Case {
        std::vector<std::string> path;
        const char* expected;
    };
    for (const Case& answer : std::vector<Case>{
             {{"Load"}, "&Load"}, {{"More", "Second"}, "Second"}, {{"More"}, ""}, {{"Grey"}, ""}, {{}, ""}}) {
        SetCapture(owner);
        Desktop::AnswerMenu(answer.path);
        EXPECT_EQ(answer.expected, Track());
        const auto records = Desktop::TakeDialogRecords();
        ASSERT_EQ(1u, records.size());
        EXPECT_EQ(owner, records[0].owner);
        EXPECT_EQ("&Load\n\nGrey\nMore", records[0].text);
        EXPECT_EQ(answer.expected, records[0].answer);
    }
}

TEST_F(Menus, FollowTheKeyboardAndTheMouse) {
    const size_t handles = Desktop::CountHandles();
    const auto press = [this](std::initializer_list<int> keys) {
        for (const int key : keys) {
            Desktop::PressKey(key);
            Desktop::ReleaseKey(key);
        }
        return Track();
    };
    EXPECT_EQ("&Load", press({VK_DOWN, VK_RETURN}));
    EXPECT_EQ("&Load", press({'L'}));
    // Up with nothing selected goes to the last row, More; Right opens the sub-menu on First, and
    // Down moves on to Second.
    EXPECT_EQ("Second", press({VK_UP, VK_RIGHT, VK_DOWN, VK_RETURN}));
    // The second Down passes over the separator to Grey, which Return doesn't choose, so Escape
    // has to close the menu.
    EXPECT_EQ("", press({VK_DOWN, VK_DOWN, VK_RETURN, VK_ESCAPE}));
    // Nobody is there to choose.
    EXPECT_EQ("", Track());

    // The menu opens with its corner at 300, 300, so this is 20 to the right and 10 down, on the
    // first row.
    Desktop::Click(320, 310);
    EXPECT_EQ("&Load", Track());
    // The release of the press that opened the menu chooses nothing.
    Desktop::MoveMouse(300, 300);
    Desktop::ReleaseButton(Desktop::Button::Left);
    EXPECT_EQ("", Track());
    Desktop::Click(20, 20);
    EXPECT_EQ("", Track());
    EXPECT_EQ(handles, Desktop::CountHandles());
}

TEST_F(Menus, RunOtherMessagesMeanwhileAndEndWithTheirOwner) {
    PostMessageA(owner, WM_APP, 7, 0);
    EXPECT_EQ("owner:APP(7)", Record(" APP ", [this] { Track(); }));
    // Whatever happens to the menu or its owner while it is open, the choice comes to nothing.
    for (const bool menuGoes : {false, true}) {
        // The handler is called from the menu's own loop, and before Down and Return, which would
        // choose Load if the menu were still usable.
        tested.handle = [&](HWND window, UINT message, WPARAM, LPARAM, LRESULT&) {
            if (message == WM_APP) {
                menuGoes ? DestroyMenu(menu) : EnableWindow(window, FALSE);
            }
            return false;
        };
        PostMessageA(owner, WM_APP, 0, 0);
        Desktop::PressKey(VK_DOWN);
        Desktop::PressKey(VK_RETURN);
        EXPECT_EQ("", Track());
        EnableWindow(owner, TRUE);
        Settle();
    }
}

TEST_F(Menus, EndWhenThePersonTurnsToSomethingElse) {
    bool isLeft = false;
    tested.handle = [&](HWND, UINT message, WPARAM, LPARAM, LRESULT&) {
        if (message == WM_USER) {
            EXPECT_NE(nullptr, GetCapture());
            Desktop::SetForeground(false);
            EXPECT_EQ(nullptr, GetCapture());
            isLeft = true;
        }
        return false;
    };
    PostMessageA(owner, WM_USER, 0, 0);
    EXPECT_EQ("", Track());
    EXPECT_TRUE(isLeft);
    Desktop::SetForeground(true);
}

TEST_F(Menus, EndWithTheChildThatOpenedThem) {
    using Action = void (*)(HWND child);
    // Four ways to go: the child is destroyed, disabled or told to cancel, or its parent is
    // destroyed and takes the child along.
    for (const Action end : std::initializer_list<Action>{
             [](HWND child) { DestroyWindow(child); }, [](HWND child) { EnableWindow(child, FALSE); },
             [](HWND child) { SendMessageA(child, WM_CANCELMODE, 0, 0); },
             [](HWND child) { DestroyWindow(GetParent(child)); }}) {
        const HWND frame = tested.Create("frame", POPUP, {0, 0, 100, 100});
        const HWND child = tested.Create("child", CHILD, {0, 0, 50, 50}, frame);
        std::string seen;
        tested.handle = [&](HWND window, UINT message, WPARAM wParam, LPARAM, LRESULT&) {
            if (message == WM_APP) {
                // The open menu's window holds the capture. Its handle is kept, since GetCapture
                // won't return it once the menu has closed.
                const HWND shown = GetCapture();
                seen += IsWindowVisible(shown) ? "open " : "";
                end(child);
                // At once, for the call may be kept from returning by something else.
                seen += IsWindowVisible(shown) ? "still open" : "closed";
            }
            return false;
        };
        PostMessageA(child, WM_APP, 0, 0);
        Desktop::PressKey(VK_DOWN);
        Desktop::PressKey(VK_RETURN);
        EXPECT_TRUE(TrackPopupMenu(menu, TPM_RIGHTBUTTON, 300, 300, 0, child, nullptr));
        EXPECT_EQ("open closed", seen);
        EXPECT_EQ("", Desktop::TakeDialogRecords().back().answer);
        DestroyWindow(frame);
        Settle();
    }
}

TEST_F(Menus, KeepTheWholeClickThatDismissesThem) {
    const auto click = [] { Desktop::Click(20, 20); };
    click();
    EXPECT_EQ("", Record(" LBUTTONDOWN LBUTTONUP ", [this] {
                  Track();
                  Settle();
              }));
    // GetKeyState is negative while a button is down, so the swallowed click must still leave the
    // button up.
    EXPECT_GE(GetKeyState(VK_LBUTTON), 0);
    EXPECT_EQ("owner:LBUTTONDOWN(1) owner:LBUTTONUP(0)", Record(" LBUTTONDOWN LBUTTONUP ", [&] {
                  click();
                  Settle();
              }));
}

TEST_F(Menus, WaitForAPointerOnItsWayToTheSubMenu) {
    Desktop::SetAttended(true); // or the menu wouldn't wait for the next step
    Clock::Freeze();
    // The pointer rests on Load for this many milliseconds on its way from More. After 300 the
    // sub-menu is still open and the click lands on Second; after 450 it has closed, and the same
    // click falls beside the menu.
    for (const DWORD rest : {300u, 450u}) {
        RECT place = {};
        int row = 0;
        const std::function<void()> steps[] = {
            [&] {
                GetWindowRect(GetCapture(), &place);
                // A quarter of the height for each of four rows; the last step uses it to aim one
                // row below More, at the sub-menu's second item.
                row = (place.bottom - place.top) / 4;
                Desktop::MoveMouse(place.left + 30, place.bottom - 8); // "More"
            },
            [&] { Desktop::MoveMouse(place.right - 10, place.top + 8); },       // over "Load"
            [&] { Clock::Step(rest); }, [] {},                                  // the menu hears of the time
            [&] { Desktop::Click(place.right + 30, place.bottom - 8 + row); }}; // "Second"
        size_t done = 0;
        // Timers wait for everything else, so each step finds what the one before has brought about.
        tested.handle = [&](HWND, UINT message, WPARAM, LPARAM, LRESULT&) {
            if (message == WM_TIMER && done < std::size(steps)) {
                steps[done++]();
                // Makes the 10 ms timer due again, so that the next step follows; the clock is
                // frozen and wouldn't get there by itself.
                Clock::Step(10);
            }
            return false;
        };
        SetTimer(owner, 1, 10, nullptr);
        Clock::Step(10);
        EXPECT_EQ(rest < 400 ? "Second" : "", Track());
        EXPECT_EQ(std::size(steps), done);
        KillTimer(owner, 1);
        // The handler refers to variables of this round.
        tested.handle = nullptr;
    }
    Clock::Resume();
    Desktop::SetAttended(false);
}

TEST_F(Menus, KeepTheirOtherStatesWhenOneChanges) {
    MENUITEMINFOA item = {};
    item.cbSize = sizeof(item);
    item.fMask = MIIM_STATE;
    // MIIM_STATE replaces the whole state, so it is read first and written back with one flag
    // added.
    EXPECT_TRUE(GetMenuItemInfoA(subMenu, 1, TRUE, &item));
    item.fState |= MFS_GRAYED;
    EXPECT_TRUE(SetMenuItemInfoA(subMenu, 1, TRUE, &item));
    item.fState = 0;
    GetMenuItemInfoA(subMenu, 1, TRUE, &item);
    EXPECT_EQ(MFS_CHECKED | MFS_GRAYED, item.fState);
    // An item can go when its sub-menu is gone already; else the sub-menu stays.
    EXPECT_TRUE(RemoveMenu(menu, 3, MF_BYPOSITION));
    EXPECT_TRUE(IsMenu(subMenu));
    // The menu no longer owns it, so the fixture's destructor wouldn't destroy it.
    DestroyMenu(subMenu);
    EXPECT_FALSE(GetMenuItemInfoA(subMenu, 1, TRUE, &item));
}
