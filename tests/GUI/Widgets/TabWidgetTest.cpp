#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/GUI/Widgets/CTabWidget.h"
#include "tests/GUI/GUITesting.h"

#include <commctrl.h>

using namespace Korvo;
using namespace Korvo::GUI;

namespace {

class CPage : public CWidget {
public:
    explicit CPage(Graphics::CColor color) : graphics_(color, true) {
        SetPosition({4, 26});
        SetSize({190, 70});
    }

private:
    bool CreateNativeWindow(IWidget* parent) override { return CreateChildWindow(parent, {}); }
    Graphics::I2DGraphics* GetBackgroundGraphics() override { return &graphics_; }
    Graphics::CColorDrawer graphics_;
};

} // namespace

class TabWidget : public GUITest {
protected:
    void AddAll() {
        tabs.AddTab("General", general);
        tabs.AddTab("MIDI Input", input);
        tabs.AddTab("MIDI Output", output);
    }
    // Which pages have a window, and which of them can be seen.
    std::string GetPages() {
        Settle();
        std::string pages;
        for (const CPage* page : {&general, &input, &output})
            pages += page->IsVisible() ? 'v' : page->IsCreated() ? 'c' : '-';
        return pages;
    }
    POINT GetTab(int index) const {
        RECT tab;
        SendMessageA(tabs.GetHandle(), TCM_GETITEMRECT, static_cast<WPARAM>(index),
                     reinterpret_cast<LPARAM>(&tab));
        return {(tab.left + tab.right) / 2, (tab.top + tab.bottom) / 2};
    }

    CPage general{{200, 60, 60}}, input{{60, 200, 60}}, output{{60, 60, 200}};
    Widgets::CTabWidget tabs;
};

TEST_F(TabWidget, ShowsThePageOfTheChosenTab) {
    ASSERT_TRUE(tabs.CreateChild(GetFrame()));
    EXPECT_EQ(tabs.GetSelection(), -1);
    AddAll();
    EXPECT_EQ(GetPages(), "v--");

    Click(GetTab(2));
    EXPECT_EQ(tabs.GetSelection(), 2);
    EXPECT_EQ(GetPages(), "c-v");
    SavePicture("tabs");
    Click(GetTab(0));
    EXPECT_EQ(GetPages(), "v-c");

    tabs.SelectTab(1);
    tabs.SelectTab(1);
    EXPECT_EQ(GetPages(), "cvc");
    tabs.SelectTab(7); // there is none
    EXPECT_EQ(GetPages(), "cvc");

    tabs.RemoveAllTabs();
    EXPECT_EQ(tabs.GetSelection(), -1);
    EXPECT_EQ(GetPages(), "cvc") << "the pages are their owner's";
}
