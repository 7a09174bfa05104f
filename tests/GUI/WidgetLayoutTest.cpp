#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/GUI/CLightWidgetLayoutCell.h"
#include "Korvo/GUI/CWidgetLayoutCell.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"
#include "tests/GUI/GUITesting.h"

using namespace Korvo;
using namespace Korvo::GUI;
using Core::C2DPoint;
using Layout::CLayoutOptions;
using Layout::LayoutColumn;
using Layout::LayoutRow;

namespace {

struct CBlock : LightWidgets::CGraphicsLightWidget {
    CBlock(C2DPoint size, Graphics::CColor color)
        : CGraphicsLightWidget(std::make_unique<Graphics::CColorDrawer>(color, true)) {
        SetSize(size);
    }
};

// A window with a sunken edge, 2 pixels wide.
class CEdgedWidget : public CWidget {
    bool CreateNativeWindow(IWidget* parent) override {
        return CreateControlWindow(WS_EX_CLIENTEDGE, "Static", "", WS_CHILD, parent);
    }
};

std::string Where(const IObject& widget, const C2DPoint& position) {
    const C2DPoint size = widget.GetSize();
    return std::to_string(position.x) + "," + std::to_string(position.y) + " " + std::to_string(size.x) +
           "x" + std::to_string(size.y) + (widget.IsShown() ? "" : " hidden");
}
std::string Where(const ILightWidget& widget) { return Where(widget, widget.GetPosition()); }
std::string Where(const IWidget& widget) { return Where(widget, widget.GetPositionInParent()); }

} // namespace

class WidgetLayout : public GUITest {};

TEST_F(WidgetLayout, LightWidgetsFitTheirChildren) {
    CBlock panel({10, 10}, {0, 0, 80}), a({20, 10}, {255, 0, 0}), b({30, 20}, {0, 255, 0}),
        c({40, 5}, {0, 0, 255});
    CLightWidgetLayoutCell panelCell(panel, 5, 3, 2, LayoutRow), aCell(a, 0, 0, 0, LayoutRow),
        bCell(b, 0, 0, 0, LayoutRow), cCell(c, 0, 0, 0, LayoutRow);
    for (const auto& [widget, cell] :
         {std::pair<CBlock*, CLightWidgetLayoutCell*>{&a, &aCell}, {&b, &bCell}, {&c, &cCell}}) {
        panel.AddChild(*widget, false);
        panelCell.AddCell(cell, CLayoutOptions(), false);
    }
    panelCell.SetFitWidth(true);
    panelCell.SetFixedSize({0, 40});
    panelCell.Layout({7, 8});
    EXPECT_EQ(Where(panel), "7,8 104x40");
    EXPECT_EQ(Where(a) + " | " + Where(b) + " | " + Where(c), "5,15 20x10 | 27,10 30x20 | 59,17 40x5");

    panelCell.EnableLayout(true);
    bCell.SetWidgetShown(false); // keeps its room
    EXPECT_EQ(Where(b) + " | " + Where(c), "27,10 30x20 hidden | 59,17 40x5");
    bCell.SetDisplay(false); // and gives it up
    EXPECT_EQ(Where(panel) + " | " + Where(c), "7,8 72x40 | 27,17 40x5");
    bCell.SetWidgetShown(true);
    EXPECT_FALSE(b.IsShown());
    panelCell.SetDisplay(false);
    EXPECT_FALSE(a.IsShown());
    panelCell.SetDisplay(true);
    bCell.SetDisplay(true);
    EXPECT_EQ(Where(a) + " | " + Where(b), "5,15 20x10 | 27,10 30x20");
}

TEST_F(WidgetLayout, NativeWidgetsHaveTheirFrameAroundTheirChildren) {
    CEdgedWidget outer, inner;
    outer.SetSize({200, 100});
    outer.CreateChild(GetFrame());
    inner.SetSize({50, 20});
    inner.CreateChild(outer);
    CWidgetLayoutCell outerCell(outer, 10, 5, 0, LayoutColumn), innerCell(inner, 0, 0, 0, LayoutRow);
    outerCell.SetFit(true);
    outerCell.AddCell(&innerCell, CLayoutOptions(), false);
    for (int times = 0; times < 3; ++times) {
        outerCell.Layout({100, 60});
        EXPECT_EQ(Where(outer) + " | " + Where(inner), "100,60 74x34 | 10,5 50x20");
    }

    outerCell.EnableLayout(true);
    outerCell.SetHMargin(20);
    outerCell.SetLayoutType(LayoutRow);
    innerCell.SetFixedSize({60, 20});
    EXPECT_EQ(Where(outer) + " | " + Where(inner), "100,60 104x34 | 20,5 60x20");
    outerCell.SetFit(false);
    outerCell.SetInternalHAlign(Core::Align::HAlignRight);
    outerCell.SetFixedSize({124, 34});
    EXPECT_EQ(Where(outer) + " | " + Where(inner), "100,60 124x34 | 40,5 60x20");
}

TEST_F(WidgetLayout, NativeWidgetsFollowTheLightOneAroundThem) {
    CBlock root({400, 300}, {40, 40, 40}), box({100, 50}, {90, 90, 200});
    root.AddChild(box, false);
    CLightWidgetAdapter host(root, false);
    host.CreateChild(GetFrame());
    CEdgedWidget edit;
    edit.SetSize({60, 20});

    CLightWidgetLayoutCell rootCell(root, 0, 0, 10, LayoutColumn), boxCell(box, 0, 0, 0, LayoutRow);
    Layout::CGroupLayoutCell space(0, 40, 0, 0, 0, LayoutRow);
    CWidgetLayoutCell editCell(edit, 0, 0, 0, LayoutRow);
    editCell.SetLightContainer(&box);
    space.SetFit(false);
    rootCell.AddCell(&space, CLayoutOptions(), false);
    rootCell.AddCell(&boxCell, CLayoutOptions(), false);
    boxCell.AddCell(&editCell, CLayoutOptions(), false);
    rootCell.EnableLayout(true);
    ASSERT_TRUE(edit.CreateInLightWidget(box)); // skins open native windows after the first layout
    EXPECT_EQ(Where(box) + " | " + Where(edit), "150,50 100x50 | 150,65 60x20");

    space.SetFixedSize({0, 100});
    EXPECT_EQ(Where(box) + " | " + Where(edit), "150,110 100x50 | 150,125 60x20");
    Settle();
    SavePicture("native_in_light");

    boxCell.SetWidgetShown(false);
    EXPECT_FALSE(edit.IsShown());
    rootCell.Relayout();
    EXPECT_FALSE(edit.IsShown());
    boxCell.SetWidgetShown(true);
    Settle();
    EXPECT_TRUE(edit.IsVisible());
}
