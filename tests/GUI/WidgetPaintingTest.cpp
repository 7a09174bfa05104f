#include "TestWidgets.h"

using namespace Korvo::Core;
using namespace Korvo::Graphics;
using namespace Korvo::GUI;

class WidgetPaintingTest : public GUITest {
protected:
    std::vector<C2DRectangle> TakeDrawn(CPlainWidget& widget) {
        Settle();
        return std::exchange(widget.graphics.drawn, {});
    }
};

using Rectangles = std::vector<C2DRectangle>;

TEST_F(WidgetPaintingTest, TransparentWidgetsShowWhatLiesBeneath) {
    CPlainWidget lower(Green), upper(Red), framed(Blue, true), covering(Red);
    lower.Put(GetFrame(), {20, 20, 200, 100});
    upper.Put(GetFrame(), {120, 50, 200, 100});
    framed.Put(GetFrame(), {60, 40, 150, 90});
    framed.SetOpacity(0.5f);
    covering.Put(GetFrame(), {200, 30, 30, 30});
    Settle();
    SavePicture("transparent");
    const uint32_t background = GetColour({5, 5});
    EXPECT_EQ(GetColour({65, 45}), 0x00C800u);    // its frame is free
    EXPECT_EQ(GetColour({80, 60}), 0x006464u);    // half blue, half green
    EXPECT_EQ(GetColour({150, 60}), 0x640064u);   // half blue, half red
    EXPECT_EQ(GetColour({115, 125}), background); // below both
    EXPECT_EQ(GetColour({210, 55}), 0xC80000u);   // something lies on it
    EXPECT_EQ(framed.HitTest({5, 5}), false);
    EXPECT_EQ(framed.HitTest({20, 20}), true);

    // What changes beneath shows, and where the widget was.
    lower.graphics.SetColour(Blue);
    lower.InvalidateAll();
    Settle();
    EXPECT_EQ(GetColour({65, 45}), 0x0000C8u);
    EXPECT_EQ(GetColour({80, 60}), 0x0000C8u);
    framed.Move({100, 100});
    Settle();
    EXPECT_EQ(GetColour({150, 60}), 0xC80000u);
    upper.Destroy();
    Settle();
    EXPECT_EQ(GetColour({165, 145}), background);
}

// Both kinds of buffer draw only what is out of date, and show the rest from what they have.
TEST_F(WidgetPaintingTest, BuffersDrawOnlyWhatChanged) {
    for (const int type : {OffscreenDeviceDependent, OffscreenDeviceIndependent}) {
        SCOPED_TRACE(type);
        CPlainWidget parent(Green), widget(Red);
        parent.Put(GetFrame(), {10, 10, 200, 100});
        widget.Put(parent, {20, 20, 100, 50});
        EXPECT_EQ(TakeDrawn(widget), Rectangles({{0, 0, 100, 50}}));
        widget.SetOffscreenType(type); // on a window that shows something already
        widget.InvalidateAll();
        EXPECT_EQ(TakeDrawn(widget), Rectangles({{0, 0, 100, 50}}));
        EXPECT_EQ(GetColour({129, 79}), 0xC80000u);

        widget.graphics.SetColour(Blue);
        widget.Invalidate({10, 10, 10, 10});
        EXPECT_EQ(TakeDrawn(widget), Rectangles({{10, 10, 10, 10}}));
        EXPECT_EQ(GetColour({40, 40}), 0x0000C8u);
        EXPECT_EQ(GetColour({50, 50}), 0xC80000u);

        // Uncovered: a copy will do.
        InvalidateRect(widget.GetHandle(), nullptr, FALSE);
        EXPECT_EQ(TakeDrawn(widget), Rectangles());
        EXPECT_EQ(GetColour({40, 40}), 0x0000C8u);

        // What changes while an ancestor is hidden isn't lost.
        parent.Show(false);
        Settle();
        widget.Invalidate({0, 0, 20, 10});
        EXPECT_EQ(TakeDrawn(widget), Rectangles());
        parent.Show(true);
        EXPECT_EQ(TakeDrawn(widget), Rectangles({{0, 0, 20, 10}}));

        widget.SetSize({60, 60});
        EXPECT_EQ(TakeDrawn(widget), Rectangles({{0, 0, 60, 60}}));
        EXPECT_EQ(GetColour({89, 89}), 0x0000C8u);
        widget.SetOffscreenType(OffscreenNone);
        widget.Invalidate({0, 0, 5, 5});
        EXPECT_EQ(TakeDrawn(widget), Rectangles({{0, 0, 5, 5}}));
    }
}

// A buffered widget also keeps what shows through it: that has to follow changes beneath.
TEST_F(WidgetPaintingTest, BufferedTransparentWidgetsFollowWhatLiesBeneath) {
    CPlainWidget page(Green), lower(Red), upper(Blue, true);
    page.Put(GetFrame(), {0, 0, 300, 200});
    lower.Put(page, {10, 10, 100, 100});
    upper.SetOffscreenType(OffscreenDeviceIndependent);
    upper.Put(page, {50, 50, 100, 100});
    Settle();
    EXPECT_EQ(GetColour({55, 55}), 0xC80000u);
    lower.Move({-5, -5});
    lower.SetSize({40, 40});
    Settle();
    EXPECT_EQ(GetColour({55, 55}), 0x00C800u);
    lower.SetSize({100, 100});
    Settle();
    EXPECT_EQ(GetColour({55, 55}), 0xC80000u);
    lower.Show(false);
    Settle();
    EXPECT_EQ(GetColour({55, 55}), 0x00C800u);
    page.Show(false);
    Settle();
    lower.Show(true);
    Settle();
    page.Show(true);
    Settle();
    EXPECT_EQ(GetColour({55, 55}), 0xC80000u);
    lower.BringToFront();
    Settle();
    EXPECT_EQ(GetColour({70, 70}), 0xC80000u);
    upper.PlaceAbove(lower);
    Settle();
    EXPECT_EQ(GetColour({70, 70}), 0x0000C8u);
    upper.Move({60, 60});
    Settle();
    EXPECT_EQ(GetColour({115, 115}), 0x00C800u);
    SavePicture("buffered");
}

// Texts and edges of native controls blend too.
TEST_F(WidgetPaintingTest, NativeControlsMayBeHalfTransparent) {
    class CLabel : public CWidget {
        bool CreateNativeWindow(IWidget* parent) override {
            return CreateControlWindow(0, "STATIC", "Threshold", WS_CHILD, parent);
        }
    } label;
    CPlainWidget page(Green);
    page.Put(GetFrame(), {0, 0, 300, 200});
    label.SetPosition({10, 10});
    label.SetSize({100, 30});
    label.SetOpacity(0.5f);
    label.CreateChild(page);
    Settle();
    SavePicture("halflabel");
    uint32_t darkest = 0xFF; // of the green: the thinnest strokes of some fonts fill no pixel
    for (const uint32_t pixel : Desktop::GetClientPicture(page.GetHandle()).pixels)
        darkest = std::min(darkest, pixel >> 8 & 0xFF);
    EXPECT_GE(darkest, 0x64u); // black over green
    EXPECT_LT(darkest, 0x78u);
}

TEST_F(WidgetPaintingTest, DeferredUpdatesComeBeforeOtherMessages) {
    CPlainWidget widget(Red);
    widget.Put(GetFrame(), {0, 0, 50, 50});
    TakeDrawn(widget);
    widget.EnableDeferredUpdate(true);
    widget.Invalidate({0, 0, 5, 5});
    widget.Invalidate({10, 10, 5, 5});
    MSG message;
    int calls = 0;
    while (PeekMessageA(&message, widget.GetHandle(), WM_APP, WM_APP + 10, PM_REMOVE)) {
        DispatchMessageA(&message);
        ++calls;
    }
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(std::exchange(widget.graphics.drawn, {}), Rectangles({{0, 0, 15, 15}}));
}
