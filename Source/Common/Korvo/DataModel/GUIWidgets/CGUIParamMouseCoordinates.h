// An invisible pad whose parameters follow the mouse over it, without a button: a crosshair, or the frequency
// and level under the mouse. They are read-outs, so the host hears of no gesture.
#pragma once

#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/Graphics/Drawers/C2DEmptyGraphics.h"
#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::DataModel::GUIWidgets {

class CMouseCoordinatesMouseControl : public GUI::CMouseTarget {
public:
    // All of them belong to the widget, as this object does.
    CMouseCoordinatesMouseControl(GUI::CLightWidget& widget, Controls::IParamControl& x,
                                  Controls::IParamControl& y)
        : CMouseTarget(&widget.GetMouseTarget()), widget_(widget), xControl_(x), yControl_(y) {}

    void OnMouseEnter(const GUI::IMouseEvent& event) override {
        if (Follow(event)) CMouseTarget::OnMouseEnter(event);
    }
    void OnMouseMove(const GUI::IMouseEvent& event) override {
        if (Follow(event)) CMouseTarget::OnMouseMove(event);
    }

private:
    bool Follow(const GUI::IMouseEvent& event); // false when the widget is gone

    GUI::CLightWidget& widget_;
    Controls::IParamControl& xControl_;
    Controls::IParamControl& yControl_;
    Core::CLifeMark life_;
};

class CGUIParamMouseCoordinates : public GUI::CLightWidget {
public:
    CGUIParamMouseCoordinates(Objects::ICaptureParam* x, Objects::ICaptureParam* y) : x_(x), y_(y) {}

    Controls::CParamControl& GetXControl() { return x_; }
    Controls::CParamControl& GetYControl() { return y_; }
    Graphics::C2DEmptyGraphics& GetGraphics() override { return graphics_; }
    GUI::IMouseTarget& GetMouseControl() override { return mouse_; }

private:
    Controls::CParamControl x_, y_;
    Graphics::C2DEmptyGraphics graphics_;
    CMouseCoordinatesMouseControl mouse_{*this, x_, y_};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
