// Native widgets of one colour, and a diary of what the mouse does to them.
#pragma once

#include "GUITesting.h"

#include "Korvo/Graphics/IDrawSurface.h"
#include "Korvo/Graphics/ISimple2DRegion.h"
#include "Korvo/GUI/CMouseTarget.h"
#include "Korvo/GUI/Native/PlainWidgets.h"

#include <functional>
#include <map>
#include <utility>

constexpr Korvo::Graphics::CColor Red(200, 0, 0), Green(0, 200, 0), Blue(0, 0, 200);

// Transparent ones leave a frame of 10 pixels free.
class CPlainGraphics : public virtual Korvo::Graphics::I2DGraphics {
public:
    CPlainGraphics(const Korvo::Graphics::CColor& colour, bool isTransparent)
        : colour_(colour), isTransparent_(isTransparent) {}

    void Draw(Korvo::Graphics::IDrawSurface& surface,
              const Korvo::Graphics::ISimple2DRegion* region) override {
        drawn.push_back(region->GetBoundingBox());
        surface.SetBackgroundColor(colour_);
        surface.FillRectangle(GetArea());
    }
    bool HitTest(const Korvo::Core::C2DPoint& point) const override { return GetArea().Contains(point); }
    Korvo::Core::C2DPoint GetSize() const override { return size_; }
    void SetSize(const Korvo::Core::C2DPoint& size) override { size_ = size; }
    Korvo::Core::IEventProvider& GetSizeChangedEvents() override { return sizeChanged_; }
    Korvo::Core::TIArgEventProvider<const Korvo::Core::C2DRectangle&>& GetRedrawEvents() override {
        return redraw_;
    }
    bool IsTransparent() const override { return isTransparent_; }
    void SetColour(const Korvo::Graphics::CColor& colour) { colour_ = colour; }

    std::vector<Korvo::Core::C2DRectangle> drawn; // the parts that were asked for

private:
    Korvo::Core::C2DRectangle GetArea() const {
        const int edge = isTransparent_ ? 10 : 0;
        return {edge, edge, size_.x - 2 * edge, size_.y - 2 * edge};
    }

    Korvo::Graphics::CColor colour_;
    bool isTransparent_;
    Korvo::Core::C2DPoint size_;
    Korvo::Core::CEventProvider sizeChanged_;
    Korvo::Core::TArgEventProvider<const Korvo::Core::C2DRectangle&> redraw_;
};

// Runs what a test adds for an entry.
class CMouseDiary : public Korvo::GUI::CMouseTarget {
public:
    using IMouseEvent = Korvo::GUI::IMouseEvent;

    void OnLeftButtonDown(const IMouseEvent&) override { Write("down"); }
    void OnLeftButtonUp(const IMouseEvent&) override { Write("up"); }
    void OnLeftClick(const IMouseEvent&) override { Write("click"); }
    void OnLeftDoubleClick(const IMouseEvent&) override { Write("double"); }
    void OnRightButtonDown(const IMouseEvent&) override { Write("right-down"); }
    void OnRightButtonUp(const IMouseEvent&) override { Write("right-up"); }
    void OnRightClick(const IMouseEvent&) override { Write("right-click"); }
    void OnMouseEnter(const IMouseEvent&) override { Write("enter"); }
    void OnMouseMove(const IMouseEvent&) override { Write("move"); }
    void OnMouseLeave(const Korvo::GUI::IEvent&) override { Write("leave"); }
    void OnMouseDrag(const IMouseEvent&) override { Write("drag"); }

    std::string Take() { return std::exchange(entries_, ""); }

    std::map<std::string, std::function<void()>> reactions;

private:
    void Write(const std::string& what) {
        entries_ += (entries_.empty() ? "" : " ") + what;
        const auto found = reactions.find(what);
        if (found == reactions.end()) return;
        const std::function<void()> reaction = found->second; // it may end the diary
        reaction();
    }

    std::string entries_;
};

class CPlainWidget : public Korvo::GUI::CCustomWidget {
public:
    explicit CPlainWidget(const Korvo::Graphics::CColor& colour, bool isTransparent = false,
                          CMouseDiary* diary = nullptr)
        : graphics(colour, isTransparent), diary_(diary) {}

    void Put(Korvo::GUI::IWidget& parent, const Korvo::Core::C2DRectangle& place) {
        SetPosition(place.GetCorner());
        SetSize(place.GetSize());
        CreateChild(parent);
    }

    CPlainGraphics graphics;

protected:
    Korvo::Graphics::I2DGraphics* GetBackgroundGraphics() override { return &graphics; }
    Korvo::GUI::IMouseTarget& GetNativeMouseTarget() override {
        return diary_ ? *diary_ : CCustomWidget::GetNativeMouseTarget();
    }

private:
    CMouseDiary* diary_;
};
