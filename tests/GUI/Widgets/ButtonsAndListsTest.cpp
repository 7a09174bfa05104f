#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/Widgets/CButton.h"
#include "Korvo/GUI/Widgets/CCheckBoxBase.h"
#include "Korvo/GUI/Widgets/CDropDownListWidgetBase.h"
#include "tests/GUI/GUITesting.h"

#include <functional>

using namespace Korvo::Core;
using namespace Korvo::GUI;
using namespace Korvo::GUI::Widgets;
using Korvo::Graphics::CColorDrawer;

namespace {

class CCheckBox : public CCheckBoxBase, public virtual IButtonEventsHandler {
public:
    void OnClick() override {
        ++clicks;
        if (onClick) onClick();
    }
    int clicks = 0;
    std::function<void()> onClick;

protected:
    IButtonEventsHandler& GetEventsHandler() override { return *this; }
};

class CList : public CDropDownListWidgetBase, public virtual IDropDownListEventsHandler {
public:
    void OnSelectionEndOk() override { Tell("ok "); }
    void OnSelectionChanged(int index) override { Tell(std::to_string(index) + " "); }
    void OnSelectionEndCancel() override { Tell("cancel "); }
    std::string log;
    std::function<void()> onEvent;

protected:
    IDropDownListEventsHandler& GetEventsHandler() override { return *this; }

private:
    void Tell(const std::string& what) {
        log += what;
        if (onEvent) onEvent();
    }
};

std::unique_ptr<CColorDrawer> MakeBackground() {
    auto background = std::make_unique<CColorDrawer>(Korvo::Graphics::CColor(200, 210, 190), true);
    background->SetSize({300, 200});
    return background;
}

} // namespace

// A page with a colour of its own.
class ButtonsAndListsTest : public GUITest {
protected:
    ButtonsAndListsTest() { page.CreateChild(GetFrame()); }

    void Count() { ++clicks; }

    LightWidgets::CGraphicsLightWidget background{MakeBackground()};
    CLightWidgetAdapter page{background, false};
    int clicks = 0;
    TCommand<ButtonsAndListsTest> count{this, &ButtonsAndListsTest::Count};
};

TEST_F(ButtonsAndListsTest, ButtonsAreClickedByMouseAndKeys) {
    CButton button;
    button.SetText("Browse...");
    button.SetPosition({20, 20});
    button.CreateChild(page);
    button.GetClickEvents().AddListener(count);
    CButton other;
    other.SetPosition({120, 20});
    other.CreateChild(page);
    other.SetText("Cancel");

    Click({30, 30});
    EXPECT_EQ(clicks, 1);
    Press({30, 30}); // the second half of a double click
    Release();
    EXPECT_EQ(clicks, 2);
    Drag({30, 30}, {200, 150});
    EXPECT_EQ(clicks, 2);
    PressKey(VK_RETURN);
    EXPECT_EQ(clicks, 3);
    PressKey(VK_SPACE);
    EXPECT_EQ(clicks, 4);
    button.Click();
    EXPECT_EQ(clicks, 5);
    const auto isMarked = [](const CButton& one) {
        return (GetWindowLongA(one.GetHandle(), GWL_STYLE) & BS_DEFPUSHBUTTON) != 0;
    };
    EXPECT_TRUE(isMarked(button) && !isMarked(other));
    other.SetFocus(true);
    EXPECT_TRUE(!isMarked(button) && isMarked(other));
    button.Enable(false);
    Settle();
    Click({30, 30});
    EXPECT_EQ(clicks, 5);
    button.Enable(true);
    Settle();
    SavePicture("buttons");
}

TEST_F(ButtonsAndListsTest, CheckBoxesKeepTheirState) {
    CCheckBox box, pushLike;
    box.SetPosition({20, 20});
    box.CreateChild(page);
    box.GetClickEvents().AddListener(count);
    pushLike.SetPushLike(true);
    pushLike.SetPosition({60, 20});
    pushLike.SetSize({60, 23});
    pushLike.CreateChild(page);
    pushLike.SetText("Learn");

    bool seen = false;
    box.onClick = [&] { seen = box.IsChecked(); };
    Click({25, 25});
    EXPECT_TRUE(seen); // the handler finds the new state
    PressKey(VK_RETURN);
    EXPECT_FALSE(box.IsChecked());
    EXPECT_TRUE(box.clicks == 2 && clicks == 2);
    box.SetChecked(true);
    Click({80, 30});
    EXPECT_TRUE(box.IsChecked() && pushLike.IsChecked());
    EXPECT_TRUE(box.clicks == 2 && pushLike.clicks == 1);
    MoveTo({250, 150});
    SavePicture("check_boxes");

    // Both may be deleted by what they tell.
    auto* mortal = new CCheckBox;
    mortal->SetPosition({20, 60});
    mortal->onClick = [&mortal] { delete std::exchange(mortal, nullptr); };
    mortal->CreateChild(page);
    Click({25, 65});
    EXPECT_EQ(mortal, nullptr);
}

TEST_F(ButtonsAndListsTest, ListsTellWhatIsPicked) {
    CList list;
    EXPECT_EQ(list.GetSelection(), -1);
    list.SetPosition({20, 20});
    list.SetSize({120, 150});
    list.CreateChild(page);
    list.InitStorage(100);
    for (const char* text : {"6 dB/oct", "12 dB/oct", "24 dB/oct"})
        list.AddString(text);
    EXPECT_EQ(list.GetCount(), 3);
    EXPECT_EQ(list.GetSelection(), -1);
    list.SetSelection(2);
    EXPECT_EQ(list.log, "");

    Click({60, 30});
    SavePicture("open_list");
    PressKey(VK_UP);
    PressKey(VK_RETURN);
    EXPECT_EQ(list.GetSelection(), 1);
    Click({60, 30});
    PressKey(VK_ESCAPE);
    EXPECT_EQ(list.log, "1 ok cancel ");
    list.log.clear();
    PressKey(VK_DOWN);
    EXPECT_EQ(list.log, "ok 2 ");

    const HWND window = list.GetHandle();
    const auto getFont = [window] { return reinterpret_cast<HFONT>(SendMessageA(window, WM_GETFONT, 0, 0)); };
    EXPECT_EQ(list.GetFont(), nullptr);
    EXPECT_EQ(getFont(), GetStockObject(DEFAULT_GUI_FONT));
    list.SetFont(Korvo::Graphics::GetDefaultGUIFont());
    EXPECT_EQ(getFont(), list.GetFont()->GetHandle());

    auto* mortal = new CList;
    mortal->SetPosition({20, 60});
    mortal->onEvent = [&mortal] { delete std::exchange(mortal, nullptr); };
    mortal->SetSize({120, 150});
    mortal->CreateChild(page);
    mortal->AddString("only one");
    SetFocus(mortal->GetHandle());
    PressKey(VK_DOWN);
    EXPECT_EQ(mortal, nullptr);
}
