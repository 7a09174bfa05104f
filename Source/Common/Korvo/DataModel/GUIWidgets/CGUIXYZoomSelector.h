// A pad over a graph: its x and y follow the mouse, and a rectangle drawn with the left button becomes the
// whole display. A click brings that point to the middle; Alt and a click, or the right button, show
// everything again.
#pragma once

#include "Korvo/DataModel/GUIWidgets/CGUIParamMouseCoordinates.h"
#include "Korvo/DataModel/GUIWidgets/Input/CZoomAxis.h"
#include "Korvo/Graphics/Drawers/C2DRectangleGraphics.h"

namespace Korvo::DataModel::GUIWidgets {

// The outline of what is selected.
class CGUIXYZoomSelectorGraphics : public Graphics::C2DGraphicsBase {
public:
    void SetColor(const Graphics::CColor& color) { rectangle_.SetColor(color); }
    void SetSelection(const Core::C2DRectangle& selection);

    void Draw(Graphics::IDrawSurface& surface, const Graphics::ISimple2DRegion* region) override;
    bool HitTest(const Core::C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return true; }

private:
    Graphics::C2DRectangleGraphics rectangle_;
    Core::C2DPoint position_;
};

class CGUIXYZoomSelectorMouseControl : public CMouseCoordinatesMouseControl {
public:
    // All of them belong to the widget, as this object does.
    CGUIXYZoomSelectorMouseControl(GUI::CLightWidget& widget, CZoomAxis& x, CZoomAxis& y,
                                   CGUIXYZoomSelectorGraphics& graphics)
        : CMouseCoordinatesMouseControl(widget, x.GetPosition(), y.GetPosition()),
          x_(x),
          y_(y),
          graphics_(graphics) {}

    void OnLeftButtonDown(const GUI::IMouseEvent& event) override;
    void OnLeftButtonUp(const GUI::IMouseEvent& event) override;
    void OnRightButtonDown(const GUI::IMouseEvent& event) override;
    void OnRightButtonUp(const GUI::IMouseEvent& event) override;
    void OnMouseDrag(const GUI::IMouseEvent& event) override;

private:
    // Both return false when the widget is gone.
    bool Press(const GUI::IMouseEvent& event);
    bool ZoomTo(const Core::C2DPoint& corner);

    Core::C2DRectangle GetSelection(const Core::C2DPoint& corner) const; // from the anchor

    CZoomAxis& x_;
    CZoomAxis& y_;
    CGUIXYZoomSelectorGraphics& graphics_;
    Core::C2DPoint anchor_;
    bool isDragging_ = false;
};

class CGUIXYZoomSelector : public GUI::CLightWidget {
public:
    using IParam = Objects::ICaptureParam;

    CGUIXYZoomSelector(IParam* x, IParam* y, IParam* xZoom, IParam* yZoom, IParam* xOffset, IParam* yOffset)
        : x_(x, xZoom, xOffset, false), y_(y, yZoom, yOffset, true) {}

    CZoomAxis& GetXAxis() { return x_; }
    CZoomAxis& GetYAxis() { return y_; }
    CGUIXYZoomSelectorGraphics& GetGraphics() override { return graphics_; }
    GUI::IMouseTarget& GetMouseControl() override { return mouse_; }

private:
    CZoomAxis x_, y_;
    CGUIXYZoomSelectorGraphics graphics_;
    CGUIXYZoomSelectorMouseControl mouse_{*this, x_, y_, graphics_};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
