// What graphs, grids and colour maps share: two axes that can be zoomed, and events that make them repaint.
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/CoreUtilities/CCallbackHelper.h"
#include "Korvo/DataModel/Controls/IParamViewerConfig.h"
#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"

#include <list>

namespace Korvo::DataModel::GUIWidgets {

class CPlotGraphics : public Graphics::C2DGraphicsBase {
public:
    // How far the zoomed content reaches beyond the widget. The event also fires for values that stayed.
    float GetXExtraPixels() const { return (xConfig_.GetZoom() - 1) * static_cast<float>(GetSize().x); }
    float GetYExtraPixels() const { return (yConfig_.GetZoom() - 1) * static_cast<float>(GetSize().y); }
    Core::IEventProvider& GetExtraPixelsEvents() { return extraPixelsChanged_; }

    bool HitTest(const Core::C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return true; }

protected:
    // The axes along the widget's width and height. They outlive the graphics, as do the events below.
    CPlotGraphics(Controls::IParamViewerConfig& x, Controls::IParamViewerConfig& y)
        : xConfig_(x), yConfig_(y) {}

    void RepaintOn(Core::IEventProvider& event) {
        repaints_.emplace_back(event, this, &C2DGraphicsBase::Invalidate);
    }

    template <class T>
    void Set(T& setting, const T& value) {
        if (setting == value) return;
        setting = value;
        Invalidate();
    }

private:
    Controls::IParamViewerConfig& xConfig_;
    Controls::IParamViewerConfig& yConfig_;
    Core::CEventProvider extraPixelsChanged_;
    CoreUtilities::CCallbackHelper resized_{GetSizeChangedEvents(), extraPixelsChanged_};
    CoreUtilities::CCallbackHelper xZoomed_{xConfig_.GetZoomChangedEventProvider(), extraPixelsChanged_};
    CoreUtilities::CCallbackHelper yZoomed_{yConfig_.GetZoomChangedEventProvider(), extraPixelsChanged_};
    std::list<Core::TReaction<C2DGraphicsBase>> repaints_;
};

} // namespace Korvo::DataModel::GUIWidgets
