/*
 * Checks the drawable objects by what they announce and by the pixels they leave behind. An
 * observer registers for size and redraw events and counts them while a test changes the drawer.
 * The painting tests draw into a small in-memory canvas and compare it as text or pixel by pixel.
 * The canvas keeps its pixels between drawings, so it is cleared wherever the next picture has to
 * stand alone. The fixture adds a check that no handles are left over.
 */
#include "GraphicsTesting.h"

#include "Korvo/Core/TValue.h"
#include "Korvo/Graphics/Drawers/C2DRectangleGraphics.h"
#include "Korvo/Graphics/Drawers/CColorDrawer.h"
#include "Korvo/Graphics/Drawers/CTextDrawer.h"
#include "Korvo/Graphics/Surfaces/CSimple2DRegion.h"

using namespace Korvo::Core;
using namespace Korvo::Graphics;

namespace {

// Counts what a graphics object announces.
struct SObserver : INotify, TIArgNotify<const C2DRectangle&> {
    // The observer has two listener bases, and the casts choose the one that each event list
    // takes.
    explicit SObserver(I2DGraphics& graphics) {
        graphics.GetSizeChangedEvents().AddListener(static_cast<const INotify*>(this));
        graphics.GetRedrawEvents().AddListener(static_cast<const TIArgNotify<const C2DRectangle&>*>(this));
    }
    void Notify() const override { ++sizes; }
    void Notify(const C2DRectangle& rectangle) const override {
        ++redraws;
        area = rectangle;
    }
    // Mutable because both Notify methods are const and still have to count.
    mutable int sizes = 0, redraws = 0;
    mutable C2DRectangle area;
};

} // namespace

using GraphicsObjects = GraphicsTest;

TEST_F(GraphicsObjects, AnnounceChanges) {
    CColorDrawer drawer({1, 2, 3}, true);
    const SObserver observer(drawer);
    drawer.SetSize({0, 10});
    // Setting the same size twice counts as one change.
    drawer.SetSize({0, 10});
    EXPECT_EQ(observer.sizes, 1);
    // A width below zero comes back as 0, so the size reads 0 x 10 again.
    drawer.SetSize({-5, 10});
    EXPECT_EQ(observer.sizes, 2);
    EXPECT_EQ(drawer.GetSize(), C2DPoint(0, 10));
    drawer.SetColor({1, 2, 3});
    EXPECT_EQ(observer.redraws, 0);
    // The default colour differs from {1, 2, 3}, so this is the first redraw, and its area is the
    // whole object: 0, 0, 0 x 10.
    drawer.SetColor({});
    EXPECT_EQ(observer.redraws, 1);
    EXPECT_EQ(observer.area, C2DRectangle(0, 0, 0, 10));
    EXPECT_TRUE(drawer.HitTest({500, 500}));
}

TEST_F(GraphicsObjects, FillAndOutline) {
    const CCanvas canvas({6, 4});
    CColorDrawer color({255, 0, 0}, false);
    color.SetSize({5, 3});
    color.Draw(*canvas.surface, nullptr);
    EXPECT_EQ(canvas.Show(), "#####./#####./#####./....../");
    const_cast<CDIBBitmap&>(canvas.bitmap).Clear();
    // Starts at column 1, row 1, two wide and one high, so only two pixels of the 5 x 3 fill may
    // appear.
    const CSimple2DRegion region({1, 1, 2, 1});
    color.Draw(*canvas.surface, &region);
    EXPECT_EQ(canvas.Show(), "....../.##.../....../....../");

    const_cast<CDIBBitmap&>(canvas.bitmap).Clear();
    C2DRectangleGraphics outline;
    // Without a size the outline must not leave a single pixel.
    outline.Draw(*canvas.surface, nullptr);
    EXPECT_EQ(canvas.Show(), "....../....../....../....../");
    outline.SetSize({5, 4});
    outline.Draw(*canvas.surface, nullptr);
    EXPECT_EQ(canvas.Show(), "#####./#...#./#...#./#####./");
    EXPECT_EQ(canvas.GetColor(0, 0), CColor(255, 255, 255));
}

TEST_F(GraphicsObjects, TextsFollowTheirSource) {
    TValue<const char*> text("short");
    CTextDrawer drawer(text);
    const SObserver observer(drawer);
    const C2DPoint size = drawer.GetSize();
    EXPECT_EQ(size, drawer.GetTextSize(0));
    text.SetValue("a longer text");
    EXPECT_GT(drawer.GetSize().x, size.x);
    EXPECT_EQ(drawer.GetSize().y, size.y);
    EXPECT_EQ(observer.redraws, 1);
    EXPECT_EQ(observer.sizes, 1);

    drawer.SetAutoSize(false, true);
    // The width is now fixed at 40 while the height is still measured, so wrapping the longer text
    // must give at least two lines.
    drawer.SetSize({40, 0});
    drawer.SetTextFormat({CTextFormat::WordBreak, Align::VAlignTop, Align::HAlignLeft});
    EXPECT_EQ(drawer.GetSize().x, 40);
    EXPECT_GE(drawer.GetSize().y, 2 * size.y);

    // The same font is measured again: its file may be new.
    drawer.SetAutoSize(true, true);
    const C2DPoint automatic = drawer.GetSize();
    // Differs from the measured size; after SetFont with a clone of the same font the drawer has
    // to be back at the automatic one.
    drawer.SetSize({1, 1});
    const std::unique_ptr<IFont> font(drawer.GetFont().Clone());
    drawer.SetFont(*font);
    EXPECT_EQ(drawer.GetSize(), automatic);
    drawer.SetAutoSize(false, false);
    drawer.SetSize({7, 7});
    // With both automatic directions off, neither an empty nor a null text may touch the size, and
    // drawing the null text must simply return.
    text.SetValue("");
    text.SetValue(nullptr);
    EXPECT_EQ(drawer.GetSize(), C2DPoint(7, 7));
    const CCanvas canvas({8, 8});
    drawer.Draw(*canvas.surface, nullptr);
}

TEST_F(GraphicsObjects, TextsHaveABackgroundUnlessItIsTransparent) {
    TValue<const char*> text("X");
    CTextDrawer drawer(text);
    drawer.SetAutoSize(false, false);
    drawer.SetSize({20, 20});
    drawer.SetTextColor({255, 0, 0});
    drawer.SetBackgroundColor({0, 0, 255});
    const CCanvas canvas({30, 30});
    // Green is set before the drawer runs so that the point drawn later shows whether the drawer
    // put the surface's colour back.
    canvas->SetColor({0, 255, 0});
    drawer.Draw(*canvas.surface, nullptr);
    EXPECT_EQ(canvas.At(0, 0), 0xFF0000FF);
    // Column 20 is the first one outside the 20 x 20 background.
    EXPECT_EQ(canvas.At(20, 0), 0u);
    bool isRed = false;
    for (int i = 0; i < 400; ++i) {
        // Text output must not damage the alpha of the pixels it covers; i = 45 checks column 5,
        // row 2.
        EXPECT_EQ(canvas.At(i % 20, i / 20) >> 24, 255u);
        // The background has no red, so a clearly red pixel can only come from the letter; the
        // limit leaves room for smoothed edges.
        isRed = isRed || canvas.GetColor(i % 20, i / 20).red > 150;
    }
    EXPECT_TRUE(isRed);
    canvas->DrawPoint(C2DPoint(0, 0));
    EXPECT_EQ(canvas.GetColor(0, 0), CColor(0, 255, 0)) << "the surface is as it was";

    drawer.SetTransparentBackground(true);
    EXPECT_TRUE(drawer.IsTransparent());
    const_cast<CDIBBitmap&>(canvas.bitmap).Clear();
    drawer.Draw(*canvas.surface, nullptr);
    EXPECT_EQ(canvas.At(0, 0), 0u);
}
