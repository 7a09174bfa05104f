// Whatever happens to a heap of widgets, the screen shows what a complete repaint would.
#include "TestWidgets.h"

#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/GUI/LightWidgets/CGraphicsLightWidget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"

#include <random>

using namespace Korvo::Core;
using namespace Korvo::GUI;

namespace {

class CSheet : public LightWidgets::CGraphicsLightWidget {
public:
    CSheet(const C2DRectangle& place, const Korvo::Graphics::CColor& color)
        : CGraphicsLightWidget(std::make_unique<Korvo::Graphics::CColorDrawer>(color, true)) {
        SetSize(place.GetSize());
        SetPosition(place.GetCorner());
    }
};

} // namespace

class StalePicturesTest : public GUITest, public testing::WithParamInterface<int> {
protected:
    StalePicturesTest() {
        root.AddChild(light[0], false);
        root.AddChild(light[1], false);
        light[0].AddChild(light[2], false);
        page.Put(GetFrame(), {0, 0, 300, 250});
        lower.Put(page, {100, 60, 150, 100});
        tree.SetPosition({30, 30});
        tree.CreateChild(page);
        upper.Put(page, {60, 90, 200, 80});
        inner.Put(lower, {20, 20, 50, 50});
    }

    std::string ChangeSomething() {
        const int which = Pick(7), deed = Pick(7);
        const C2DPoint point(Pick(200), Pick(150));
        CWidget* const native = which < 4 ? natives[which] : nullptr;
        IWidgetBase& widget = native ? static_cast<IWidgetBase&>(*native) : light[which - 4];
        switch (deed) {
        case 0:
            widget.Show(!widget.IsShown());
            break;
        case 1:
            widget.SetOpacity(widget.GetOpacity() < 1 ? 1 : 0.5f);
            break;
        case 2:
            widget.SetPosition(point);
            break;
        case 3:
            widget.SetSize({point.x + 5, point.y + 5});
            break;
        case 4:
            widget.BringToFront();
            break;
        case 5:
            if (native) native->SetOffscreenType(Pick(3));
            if (!native) light[which - 4].SetBuffered(!light[which - 4].IsBuffered());
            break;
        default:
            if (native == &upper || native == &lower) native->PlaceAbove(tree);
            if (!native) light[which - 4].PlaceAbove(light[Pick(2)]);
            break;
        }
        return std::to_string(deed) + " to " + std::to_string(which) + ", ";
    }
    void RepaintAll() {
        for (CSheet& sheet : light)
            sheet.InvalidateAll();
        root.InvalidateAll();
        page.InvalidateRect({0, 0, Width, Height}, true);
        Settle();
    }
    int Pick(int count) { return static_cast<int>(random() % static_cast<unsigned>(count)); }

    std::mt19937 random{static_cast<unsigned>(GetParam())};
    CSheet light[3] = {{{10, 10, 90, 60}, {200, 40, 30}},
                       {{60, 40, 90, 60}, {40, 90, 250}},
                       {{30, 20, 90, 60}, {250, 200, 60}}};
    CSheet root{{0, 0, 200, 150}, {90, 90, 90}};
    CPlainWidget page{Green}, lower{Red}, upper{Blue, true}, inner{Blue};
    CLightWidgetAdapter tree{root, false};
    CWidget* const natives[4] = {&lower, &upper, &inner, &tree};
};

TEST_P(StalePicturesTest, ThereAreNone) {
    std::string story;
    for (int step = 0; step < 150; ++step) {
        story += ChangeSomething();
        if (Pick(3) == 0) continue; // several at once
        Settle();
        const Picture seen = Desktop::GetClientPicture(frame);
        RepaintAll();
        ASSERT_TRUE(seen.pixels == Desktop::GetClientPicture(frame).pixels) << story;
    }
}

// The first story touches every kind of change; in the others widgets that show each other through change
// places.
INSTANTIATE_TEST_SUITE_P(Stories, StalePicturesTest, testing::Values(7, 163, 642));
