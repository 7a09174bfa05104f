#include "GUITesting.h"

#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/Objects/CAction.h"
#include "Korvo/GUI/CMenu.h"

#include <memory>

using namespace Korvo::GUI;
using Korvo::DataModel::Objects::CAction;

namespace {

// Counts its runs, and does something else if it is told to.
class CCountedAction {
public:
    explicit CCountedAction(const char* name)
        : command_(this, &CCountedAction::Run), action(new CAction(&command_, false)) {
        action->GetInfo().SetName(name);
    }

    int runs = 0;
    std::function<void()> also;

private:
    void Run() {
        ++runs;
        if (also) also();
    }
    Korvo::Core::TCommand<CCountedAction> command_;

public:
    std::unique_ptr<CAction> action;
};

class MenuTest : public GUITest {
protected:
    ~MenuTest() override { Desktop::TakeDialogRecords(); }

    CCountedAction undo{"Undo"}, redo{"Redo"};
};

} // namespace

TEST_F(MenuTest, RunsWhatIsChosen) {
    CMenu presets("Presets");
    presets.AppendSeparator();
    presets.AppendItem(*redo.action, false);
    CPopupMenu menu;
    menu.AppendText("Tessel");
    menu.AppendItem(*undo.action, false);
    menu.AppendSubMenu(presets, false);
    menu.CheckItem(1, true);

    Desktop::AnswerMenu({"Undo"});
    EXPECT_EQ(menu.Track(frame, {150, 150}), 1);
    EXPECT_EQ(undo.runs, 1);
    Desktop::AnswerMenu({"Presets", "Redo"});
    EXPECT_EQ(menu.Track(frame, {150, 150}), 1); // its place in the sub-menu
    EXPECT_EQ(redo.runs, 1);
    Desktop::AnswerMenu({"Tessel"});
    EXPECT_EQ(menu.Track(frame, {150, 150}), -1);
    Desktop::AnswerMenu({});
    EXPECT_EQ(menu.Track(frame, {150, 150}), -1);
    EXPECT_EQ(undo.runs + redo.runs, 2);

    // Greyed at once, with its tick.
    undo.action->Enable(false);
    MENUITEMINFOA item = {};
    item.cbSize = sizeof(item);
    item.fMask = MIIM_STATE;
    GetMenuItemInfoA(menu.GetHandle(), 1, TRUE, &item);
    EXPECT_EQ(item.fState, UINT(MFS_DISABLED | MFS_GRAYED | MFS_CHECKED));

    menu.RemoveAll(true);
    EXPECT_EQ(GetMenuItemCount(presets.GetHandle()), 0);
    undo.action->Enable(true); // nobody listens any more
}

// Presets are named by people.
TEST_F(MenuTest, ShowsNamesAsTheyAre) {
    redo.action->GetInfo().SetName("R&B && more");
    CPopupMenu menu;
    menu.AppendItem(*redo.action, false);
    char text[50] = "";
    MENUITEMINFOA item = {};
    item.cbSize = sizeof(item);
    item.fMask = MIIM_STRING;
    item.dwTypeData = text;
    item.cch = sizeof(text);
    GetMenuItemInfoA(menu.GetHandle(), 0, TRUE, &item);
    EXPECT_STREQ(text, "R&&B &&&& more"); // each pair is seen as one
}

// A restored state may close the editor with its menu; so may the host while the menu is open.
TEST_F(MenuTest, EndsInItsOwnCommand) {
    const size_t handles = Desktop::CountHandles();
    auto menu = std::make_unique<CPopupMenu>();
    menu->AppendItem(*undo.action.release(), true);
    menu->AppendSubMenu(*new CMenu("Empty"), true);
    undo.also = [&menu] { menu.reset(); };
    Desktop::AnswerMenu({"Undo"});
    EXPECT_EQ(menu->Track(frame, {150, 150}), 0);
    EXPECT_FALSE(menu);
    EXPECT_EQ(Desktop::CountHandles(), handles);
}
