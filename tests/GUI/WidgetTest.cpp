#include "GUITesting.h"

#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/GUI/CMouseTarget.h"
#include "Korvo/GUI/PlainWidgets.h"

#include <functional>

using namespace Korvo::Core;
using namespace Korvo::Graphics;
using namespace Korvo::GUI;

namespace {

constexpr CColor Red(200, 0, 0), Green(0, 200, 0), Blue(0, 0, 200);

// One colour; transparent ones leave a hole of 10 pixels along their edges.
class CPlainGraphics : public virtual I2DGraphics {
public:
    explicit CPlainGraphics(const CColor& colour, bool hasHole = false)
        : colour_(colour), hasHole_(hasHole) {}

    void Draw(IDrawSurface& surface, const ISimple2DRegion* region) override {
        drawn.push_back(region->GetBoundingBox());
        surface.SetBackgroundColor(colour_);
        surface.FillRectangle(GetArea());
    }
    bool HitTest(const C2DPoint& point) const override { return GetArea().Contains(point); }
    C2DPoint GetSize() const override { return size_; }
    void SetSize(const C2DPoint& size) override { size_ = size; }
    IEventProvider& GetSizeChangedEvents() override { return sizeChanged_; }
    TIArgEventProvider<const C2DRectangle&>& GetRedrawEvents() override { return redraw_; }
    bool IsTransparent() const override { return hasHole_; }

    std::vector<C2DRectangle> drawn; // the parts that were asked for

private:
    C2DRectangle GetArea() const {
        const int edge = hasHole_ ? 10 : 0;
        return {edge, edge, size_.x - 2 * edge, size_.y - 2 * edge};
    }

    CColor colour_;
    bool hasHole_;
    C2DPoint size_;
    CEventProvider sizeChanged_;
    TArgEventProvider<const C2DRectangle&> redraw_;
};

// Writes down what the mouse does, and runs what a test adds.
class CMouseDiary : public CMouseTarget {
public:
    void OnLeftButtonDown(const IMouseEvent&) override { Write("down"); }
    void OnLeftButtonUp(const IMouseEvent&) override { Write("up"); }
    void OnLeftClick(const IMouseEvent&) override { Write("click"); }
    void OnLeftDoubleClick(const IMouseEvent&) override { Write("double"); }
    void OnMouseEnter(const IMouseEvent&) override { Write("enter"); }
    void OnMouseMove(const IMouseEvent&) override { Write("move"); }
    void OnMouseLeave(const IEvent&) override { Write("leave"); }
    void OnMouseDrag(const IMouseEvent&) override { Write("drag"); }

    std::string Take() { return std::exchange(entries_, ""); }
    std::map<std::string, std::function<void()>> reactions;

private:
    void Write(const std::string& what) {
        entries_ += (entries_.empty() ? "" : " ") + what;
        const auto reaction = reactions.find(what);
        if (reaction != reactions.end()) std::function<void()>(reaction->second)();
    }
    std::string entries_;
};

class CPlainWidget : public CCustomWidget {
public:
    explicit CPlainWidget(const CColor& colour, bool hasHole = false, CMouseDiary* diary = nullptr)
        : graphics(colour, hasHole), diary_(diary) {}
    CPlainWidget& Put(IWidget& parent, const C2DRectangle& place) {
        SetPosition(place.GetCorner());
        SetSize(place.GetSize());
        CreateChild(parent);
        return *this;
    }

    CPlainGraphics graphics;

protected:
    I2DGraphics* GetBackgroundGraphics() override { return &graphics; }
    IMouseTarget& GetNativeMouseTarget() override {
        return diary_ ? *diary_ : CCustomWidget::GetNativeMouseTarget();
    }

private:
    CMouseDiary* diary_;
};

} // namespace

class WidgetTest : public GUITest {
protected:
    CMouseDiary diary;
};

TEST_F(WidgetTest, ShowsItselfAndTakesTheMouse) {
    CPlainWidget widget(Red, false, &diary);
    widget.Put(GetFrame(), {20, 30, 100, 50});
    Settle();
    EXPECT_EQ(GetColour({20, 30}), 0xC80000u);
    EXPECT_EQ(GetColour({119, 79}), 0xC80000u);
    EXPECT_NE(GetColour({120, 79}), 0xC80000u);

    MoveTo({50, 50});
    MoveTo({60, 50});
    EXPECT_EQ(diary.Take(), "enter move move");
    EXPECT_TRUE(widget.IsMouseOver());
    Press({60, 50});
    EXPECT_TRUE(widget.HasFocus());
    MoveTo({300, 300}); // outside
    Release();
    EXPECT_EQ(diary.Take(), "move down move drag up click leave");
}
