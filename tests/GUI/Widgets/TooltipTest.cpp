// When tooltips come and go, for native and light widgets.
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/LightWidgets/CTextLightWidget.h"
#include "Korvo/GUI/Widgets/CButton.h"
#include "Korvo/GUI/Widgets/CTooltip.h"
#include "tests/GUI/GUITesting.h"

using namespace Korvo;
using namespace Korvo::GUI;
using Widgets::CTooltip;

namespace {

// Two light widgets of 100 by 20 beside each other.
class CPair : public LightWidgets::CTextLightWidget {
public:
    CPair() {
        SetSize({200, 20});
        for (CTextLightWidget* widget : {&left, &right}) {
            widget->SetSize({100, 20});
            AddChild(*widget, false);
        }
        right.SetPosition({100, 0});
    }
    ~CPair() override { RemoveAllChildren(); }
    CTextLightWidget left, right;
};

class TooltipTest : public GUITest {
protected:
    // After the mouse came there and rested.
    bool IsShownAt(POINT point) {
        MoveTo(point);
        Wait(600);
        return tip.IsVisible();
    }

    CPair pair;
    CLightWidgetAdapter adapter{pair, false};
    CTooltip tip{false};
};

} // namespace

TEST_F(TooltipTest, ComesWithTheMouseAndGoesWithAPress) {
    Widgets::CButton button;
    button.SetText("Button");
    button.SetSize({100, 30});
    ASSERT_TRUE(button.CreateChild(GetFrame()));
    tip.GetText().SetValue("First\nand second line");
    ASSERT_TRUE(tip.CreateChild(button));
    EXPECT_TRUE(IsShownAt({10, 10}));
    SavePicture("tooltip");
    Press({12, 10});
    EXPECT_FALSE(tip.IsVisible());
    EXPECT_FALSE(IsShownAt({14, 10})) << "while the button is held";
    Release();
    EXPECT_TRUE(IsShownAt({16, 10}));
    MoveTo({300, 200});
    EXPECT_FALSE(tip.IsVisible());

    tip.SetShowOnClick(true);
    Press({10, 10});
    Wait(600);
    EXPECT_TRUE(tip.IsVisible());
    Release();
}

TEST_F(TooltipTest, BelongsToOneOfTheLightWidgetsInAWindow) {
    LightWidgets::CTextLightWidget homeless;
    EXPECT_FALSE(tip.CreateInLightWidget(homeless));
    adapter.CreateChild(GetFrame());
    tip.GetText().SetValue("Right");
    ASSERT_TRUE(tip.CreateInLightWidget(pair.right));
    EXPECT_FALSE(IsShownAt({50, 10}));
    EXPECT_TRUE(IsShownAt({150, 10}));
    const int width = tip.GetSize().x;
    tip.GetText().SetValue("Longer than it was");
    EXPECT_GT(tip.GetSize().x, width);
    MoveTo({50, 10});
    EXPECT_FALSE(tip.IsVisible());

    ASSERT_TRUE(tip.CreateInLightWidget(pair.left));
    EXPECT_FALSE(IsShownAt({150, 10}));
    EXPECT_TRUE(IsShownAt({50, 10}));

    // A drag that ends elsewhere.
    Press({50, 10});
    MoveTo({150, 10});
    MoveTo({160, 10});
    Release();
    EXPECT_FALSE(IsShownAt({160, 10}));
}

TEST_F(TooltipTest, KeepsItsLookFromWindowToWindow) {
    adapter.CreateChild(GetFrame());
    tip.GetText().SetValue("Text");
    tip.SetBackgroundColor({10, 20, 30});
    tip.SetDelay(70000); // more than the system can take
    tip.SetShowTime(100);
    tip.CreateInLightWidget(pair.left);
    EXPECT_FALSE(IsShownAt({50, 10}));
    Wait(32767 - 600);
    ASSERT_TRUE(tip.IsVisible());
    const HWND first = tip.GetHandle();
    const auto getColour = [&] { return SendMessageA(tip.GetHandle(), TTM_GETTIPBKCOLOR, 0, 0); };
    EXPECT_EQ(getColour(), RGB(10, 20, 30));
    Wait(100);
    EXPECT_FALSE(tip.IsVisible());

    // A host gives the editor another window, and closes the one that the tooltip belonged to.
    tip.SetDelay(-1);
    const HWND next = CreateWindowExA(0, "GUITest", "next", WS_POPUP | WS_VISIBLE, 100, 100, Width, Height,
                                      nullptr, nullptr, nullptr, nullptr);
    SetParent(adapter.GetHandle(), next);
    DestroyWindow(std::exchange(frame, next));
    EXPECT_FALSE(IsWindow(first));
    EXPECT_TRUE(IsShownAt({60, 10}));
    EXPECT_EQ(getColour(), RGB(10, 20, 30));
}

TEST_F(TooltipTest, OutlivesANativeTool) {
    auto button = std::make_unique<Widgets::CButton>();
    button->SetSize({100, 30});
    button->CreateChild(GetFrame());
    tip.GetText().SetValue("Text");
    tip.CreateChild(*button);
    EXPECT_TRUE(IsShownAt({10, 10}));
    button.reset();
    EXPECT_FALSE(IsShownAt({12, 10}));
}
