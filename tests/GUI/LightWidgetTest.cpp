#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"
#include "tests/Graphics/GraphicsTesting.h"

using namespace Korvo::Core;
using namespace Korvo::Graphics;
using namespace Korvo::GUI;

namespace {

constexpr CColor White(255, 255, 255), Red(255, 0, 0), Green(0, 255, 0), Blue(0, 0, 255), Black;

// A coloured rectangle that counts how often it is drawn.
class CPanel : public CLightWidget {
public:
    CPanel(const C2DRectangle& place, const CColor& color) : graphics_(color) {
        graphics_.SetSize(place.GetSize());
        SetPosition(place.GetCorner());
        GetInvalidatedRectEvents().AddListener(listener_);
        GetSizeChangedEvents().AddListener(countSizes_);
    }

    CColorDrawer& GetGraphics() override { return graphics_; }
    int CountDraws() { return std::exchange(graphics_.draws, 0); }
    std::vector<C2DRectangle> TakeInvalidated() { return std::exchange(invalidated_, {}); }
    int sizeChanges = 0;

private:
    struct CCountingDrawer : public CColorDrawer {
        explicit CCountingDrawer(const CColor& color) : CColorDrawer(color, true) {}
        void Draw(IDrawSurface& surface, const ISimple2DRegion* region) override {
            ++draws;
            CColorDrawer::Draw(surface, region);
        }
        int draws = 0;
    };

    void OnSizeChanged() { ++sizeChanges; }
    void OnInvalidated(const C2DRectangle& rectangle) { invalidated_.push_back(rectangle); }

    CCountingDrawer graphics_;
    std::vector<C2DRectangle> invalidated_;
    TArgCommand<CPanel, const C2DRectangle&> listener_{this, &CPanel::OnInvalidated};
    TCommand<CPanel> countSizes_{this, &CPanel::OnSizeChanged};
    CGraphicsConnection connection_{*this};
};

// Draws a tree onto black.
CCanvas Paint(ILightWidget& root, const C2DRectangle* part = nullptr) {
    CCanvas canvas({40, 20});
    const std::unique_ptr<CSimple2DRegion> region(part ? new CSimple2DRegion(*part) : nullptr);
    root.GetRecursiveGraphics().Draw(*canvas.surface, region.get());
    return canvas;
}

} // namespace

class LightWidgetTest : public GraphicsTest {
protected:
    LightWidgetTest() {
        root.AddChild(left, false);
        root.AddChild(right, false);
        left.AddChild(inner, false);
        for (CPanel* panel : {&root, &left, &right, &inner})
            panel->TakeInvalidated();
    }

    CPanel root{{0, 0, 40, 20}, White}, left{{5, 5, 20, 10}, Red}, right{{15, 0, 10, 20}, Green},
        inner{{5, -5, 30, 10}, Blue};
};

TEST_F(LightWidgetTest, DrawsChildrenOverEachOtherAndCutToTheirParent) {
    const struct {
        C2DPoint point;
        CColor color;
    } pixels[] = {{{1, 1}, White}, {{6, 6}, Red},    {{11, 6}, Blue},   {{11, 4}, White},
                  {{11, 11}, Red}, {{16, 6}, Green}, {{24, 19}, Green}, {{26, 8}, White}};
    const CCanvas canvas = Paint(root);
    for (const auto& pixel : pixels)
        EXPECT_EQ(canvas.GetColor(pixel.point.x, pixel.point.y), pixel.color) << pixel.point.x;

    right.Show(false);
    EXPECT_EQ(Paint(root).GetColor(16, 6), Blue);
    right.Show(true);
    left.BringToFront();
    EXPECT_EQ(Paint(root).GetColor(16, 6), Blue);
    left.PlaceAbove(root); // no sibling
    right.PlaceAbove(left);
    EXPECT_EQ(Paint(root).GetColor(16, 6), Green);

    // Only what needs painting, with whoever lies there.
    for (CPanel* panel : {&root, &left, &right, &inner})
        panel->CountDraws();
    const C2DRectangle part(0, 0, 12, 12);
    const CCanvas corner = Paint(root, &part);
    EXPECT_EQ(corner.GetColor(11, 11), Red);
    EXPECT_EQ(corner.GetColor(12, 11), Black);
    EXPECT_EQ(right.CountDraws(), 0);
    EXPECT_EQ(inner.CountDraws(), 1);
}

// Colours and texts lose nothing on their way through a bitmap of their own.
TEST_F(LightWidgetTest, BlendsPartlyOpaqueTrees) {
    left.SetOpacity(0.5f);
    inner.GetGraphics().SetColor(Black);
    const CCanvas canvas = Paint(root);
    EXPECT_EQ(canvas.GetColor(6, 6), CColor(255, 127, 127));
    EXPECT_EQ(canvas.GetColor(11, 6), CColor(127, 127, 127));
    EXPECT_EQ(canvas.GetColor(4, 6), White);
    left.SetOpacity(0);
    EXPECT_EQ(Paint(root).GetColor(6, 6), White);
    left.SetOpacity(7); // stored as it is, drawn as 1
    EXPECT_EQ(Paint(root).GetColor(6, 6), Red);
}

TEST_F(LightWidgetTest, BufferedWidgetsAreDrawnOnceForEachChange) {
    left.SetBuffered(true);
    const C2DRectangle part(6, 6, 2, 2);
    Paint(root, &part);
    EXPECT_EQ(Paint(root).GetColor(11, 6), Blue);
    EXPECT_EQ(left.CountDraws(), 1);

    inner.GetGraphics().SetColor(Black);
    EXPECT_EQ(Paint(root).GetColor(11, 6), Black);
    left.SetSize({8, 8});
    EXPECT_EQ(Paint(root).GetColor(14, 6), White);
    EXPECT_EQ(left.CountDraws(), 2);

    // What changes while it can't be seen is there when it comes back.
    left.Show(false);
    inner.GetGraphics().SetColor(Green);
    left.Show(true);
    EXPECT_EQ(Paint(root).GetColor(11, 6), Green);

    // A partial picture of a partly opaque widget isn't taken for the whole one.
    left.SetBuffered(false);
    left.SetOpacity(0.9f);
    Paint(root, &part);
    left.SetBuffered(true);
    EXPECT_NE(Paint(root).GetColor(11, 11), White);
}

TEST_F(LightWidgetTest, ChangesRepaintWhatTheyTouch) {
    using Rectangles = std::vector<C2DRectangle>;
    inner.Invalidate({2, 6, 3, 3});
    EXPECT_EQ(left.TakeInvalidated(), Rectangles({{7, 1, 3, 3}}));
    EXPECT_EQ(root.TakeInvalidated(), Rectangles({{12, 6, 3, 3}}));
    left.InvalidateAll(); // its right half lies under another one
    EXPECT_EQ(root.TakeInvalidated(), Rectangles({{5, 5, 10, 10}}));
    right.SetOpacity(0.5f);
    root.TakeInvalidated();
    left.InvalidateAll();
    EXPECT_EQ(root.TakeInvalidated(), Rectangles({{5, 5, 20, 10}}));

    right.SetSize({2, 30}); // what it covered, too
    EXPECT_EQ(root.TakeInvalidated(), Rectangles({{15, 0, 10, 20}}));
    EXPECT_EQ(right.sizeChanges, 1);
    right.Show(false);
    right.SetPosition({0, 0});
    EXPECT_EQ(root.TakeInvalidated(), Rectangles({{15, 0, 2, 20}}));
}

TEST_F(LightWidgetTest, BothSidesOfATreeAgree) {
    root.TakeInvalidated();
    CPanel added({0, 0, 3, 3}, Red);
    added.SetParent(&root, false);
    root.AddChild(added, false);
    EXPECT_EQ(root.TakeInvalidated().size(), 1u);
    EXPECT_FALSE(root.RemoveChild(added)); // it wasn't owned
    EXPECT_FALSE(added.GetParent());
    EXPECT_FALSE(root.RemoveChild(added));

    auto* owned = new CPanel({0, 0, 3, 3}, Red);
    root.AddChild(*owned, true);
    owned->SetParent(&left, true); // moves
    root.AddChild(*owned, true);
    left.BringToFront();
    std::string order;
    const auto children = root.CreateChildIterator();
    for (children->Last(); !children->IsEnd(); children->Previous())
        order += &children->GetCurrent() == &left ? 'l' : &children->GetCurrent() == &right ? 'r' : 'o';
    EXPECT_EQ(order, "lor");
    root.TakeInvalidated();
    delete owned; // by itself: its parent lets go of it
    EXPECT_EQ(root.TakeInvalidated().size(), 1u);
    EXPECT_EQ(Paint(root).GetColor(1, 1), White);
    root.AddChild(*new CPanel({0, 0, 3, 3}, Red), true);
    root.RemoveAllChildren();
    EXPECT_FALSE(left.GetParent());
}
