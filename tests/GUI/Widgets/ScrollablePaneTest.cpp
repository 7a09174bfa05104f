#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/GUI/CLightWidgetLayoutCell.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "Korvo/GUI/Native/PlainWidgets.h"
#include "Korvo/GUI/Widgets/CScrollablePane.h"
#include "Korvo/Layout/CTableLayoutCell.h"
#include "tests/GUI/GUITesting.h"

using namespace Korvo;
using namespace Korvo::GUI;
using Core::C2DPoint;

// A pane of 200 x 100 pixels, whose scroll bars take 17 of them.
class ScrollablePane : public GUITest {
protected:
    ScrollablePane() {
        pane.SetSize({200, 100});
        pane.CreateChild(GetFrame());
        content.CreateChild(pane);
    }
    void SetContentSize(const C2DPoint& size) {
        content.SetSize(size);
        Settle();
    }
    bool HasBar(LONG_PTR style) const { return (GetWindowLongA(pane.GetHandle(), GWL_STYLE) & style) != 0; }
    void Send(UINT message, int request) {
        SendMessageA(pane.GetHandle(), message, static_cast<WPARAM>(request), 0);
    }

    // The bar takes all input until the button comes up.
    void DragThumb(POINT from, POINT to) const {
        MoveTo(from);
        Desktop::PressButton(Desktop::Button::Left);
        ClientToScreen(frame, &to);
        Desktop::MoveMouse(to.x, to.y);
        Desktop::ReleaseButton(Desktop::Button::Left);
        Settle();
    }

    CCustomWidget content;
    Widgets::CScrollablePane pane;
};

TEST_F(ScrollablePane, HasTheBarsThatItsContentNeeds) {
    SetContentSize({200, 100});
    pane.SetContent(&content);
    EXPECT_FALSE(HasBar(WS_VSCROLL) || HasBar(WS_HSCROLL));
    SetContentSize({150, 300});
    EXPECT_TRUE(HasBar(WS_VSCROLL) && !HasBar(WS_HSCROLL));
    EXPECT_EQ(pane.GetClientSize(), C2DPoint(183, 100));
    SetContentSize({190, 300}); // too wide only beside the other bar
    EXPECT_TRUE(HasBar(WS_VSCROLL) && HasBar(WS_HSCROLL));
    SetContentSize({190, 80});
    EXPECT_FALSE(HasBar(WS_VSCROLL) || HasBar(WS_HSCROLL));
    pane.SetSize({100, 100});
    EXPECT_TRUE(HasBar(WS_HSCROLL));
    pane.SetContent(nullptr);
    EXPECT_FALSE(HasBar(WS_HSCROLL));
}

TEST_F(ScrollablePane, ScrollsByBarsWheelAndKeys) {
    SetContentSize({500, 400});
    pane.SetContent(&content);
    const C2DPoint page = pane.GetClientSize();
    pane.SetFocus(true);
    MoveTo({50, 50});
    TurnWheel(-3);
    EXPECT_EQ(content.GetPositionInParent(), C2DPoint(0, -3));
    TurnWheel(1);
    PressKey(VK_RIGHT);
    EXPECT_EQ(content.GetPositionInParent(), C2DPoint(-1, -2));
    PressKey(VK_NEXT);
    EXPECT_EQ(content.GetPositionInParent(), C2DPoint(-1, -2 - page.y));
    PressKey(VK_PRIOR);
    PressKey(VK_UP);
    PressKey(VK_UP);
    PressKey(VK_UP); // is there already
    PressKey(VK_LEFT);
    EXPECT_EQ(content.GetPositionInParent(), C2DPoint());

    pane.SetLineSteps(5, 7);
    Send(WM_VSCROLL, SB_LINEDOWN);
    Send(WM_HSCROLL, SB_LINERIGHT);
    EXPECT_EQ(content.GetPositionInParent(), C2DPoint(-5, -7));
    Send(WM_HSCROLL, SB_PAGERIGHT);
    EXPECT_EQ(content.GetPositionInParent(), C2DPoint(-5 - page.x, -7));
    PressKey(VK_NEXT);
    EXPECT_EQ(content.GetPositionInParent().y, -7 - page.y); // a page, whatever a line is
    Send(WM_VSCROLL, SB_BOTTOM);
    EXPECT_EQ(content.GetPositionInParent().y, page.y - 400);
    Send(WM_VSCROLL, SB_ENDSCROLL);
    EXPECT_EQ(content.GetPositionInParent().y, page.y - 400);
    DragThumb({191, 58}, {191, 5});
    EXPECT_EQ(content.GetPositionInParent().y, 0);
}

TEST_F(ScrollablePane, NothingOfTheContentStaysOutOfReach) {
    SetContentSize({150, 400});
    pane.SetContent(&content);
    Send(WM_VSCROLL, SB_BOTTOM);
    SetContentSize({150, 200});
    EXPECT_EQ(content.GetPositionInParent().y, 100 - 200);
    pane.SetSize({200, 150});
    EXPECT_EQ(content.GetPositionInParent().y, 150 - 200);
    pane.SetSize({200, 300});
    EXPECT_EQ(content.GetPositionInParent().y, 0);

    pane.SetSize({200, 100});
    Send(WM_VSCROLL, SB_BOTTOM);
    CCustomWidget other;
    other.SetSize({150, 200});
    other.CreateChild(pane);
    pane.SetContent(&other);
    EXPECT_EQ(other.GetPositionInParent(), C2DPoint());
    pane.ScrollVertically(10);
    EXPECT_EQ(other.GetPositionInParent(), C2DPoint(0, -10));
    pane.SetContent(nullptr);
}

// Twenty rows of three fields in a table, which is the content.
TEST_F(ScrollablePane, ScrollsLightWidgetsInATable) {
    const auto makeField = [](const C2DPoint& size, const Graphics::CColor& color) {
        auto field = std::make_unique<LightWidgets::CGraphicsLightWidget>(
            std::make_unique<Graphics::CColorDrawer>(color, true));
        field->SetSize(size);
        return field;
    };
    const auto page = makeField({}, {30, 32, 40});
    CLightWidgetLayoutCell pageCell(*page, 0, 0, 0, Layout::LayoutRow);
    Layout::CTableLayoutCell table(8, 8, 6, 4);
    pageCell.SetFit(true);
    pageCell.AddCell(&table, Layout::CLayoutOptions(), false);
    for (int row = 0; row < 20; ++row) {
        table.AddRow();
        for (int column = 0; column < 3; ++column) {
            auto field = makeField({30 + 10 * column, 16}, {uint8_t(12 * row), uint8_t(80 * column), 200});
            table.AddCell(new CLightWidgetLayoutCell(*field, 0, 0, 0, Layout::LayoutRow), {}, true);
            page->AddChild(*field.release(), true);
        }
    }
    pageCell.EnableLayout(true);
    CLightWidgetAdapter adapter(*page, false);
    ASSERT_TRUE(adapter.CreateChild(pane));
    pane.SetContent(&adapter);
    Settle();
    EXPECT_EQ(adapter.GetSize(), C2DPoint(8 + 30 + 6 + 40 + 6 + 50 + 8, 20 * 20 - 4 + 2 * 8));
    EXPECT_EQ(GetColour({10, 10}), 0x0000C8u);
    EXPECT_EQ(GetColour({50, 30}), 0x0C50C8u);

    pane.ScrollVertically(100); // five rows
    Settle();
    EXPECT_EQ(GetColour({10, 10}), 0x3C00C8u);
    EXPECT_EQ(GetColour({50, 90}), 0x6C50C8u);
    EXPECT_EQ(GetColour({2, 50}), 0x1E2028u);
    SavePicture("scrolled_table");
    pane.SetContent(nullptr);
}
