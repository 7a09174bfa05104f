// What graphs, grids and colour maps share: two axes that can be zoomed, and events that make them repaint.
#pragma once

#include "Korvo/Core/TCommand.h"
#include "Korvo/DataModel/Controls/IParamViewerConfig.h"
#include "Korvo/Graphics/Drawers/C2DGraphicsBase.h"

#include <vector>

namespace Korvo::DataModel::GUIWidgets {

class CPlotGraphics : public Graphics::C2DGraphicsBase {
public:
    ~CPlotGraphics() override;
    CPlotGraphics(const CPlotGraphics&) = delete;
    CPlotGraphics& operator=(const CPlotGraphics&) = delete;

    // How far the zoomed content reaches beyond the widget. The event also fires for values that stayed.
    float GetXExtraPixels() const { return (x_.GetZoom() - 1) * static_cast<float>(GetSize().x); }
    float GetYExtraPixels() const { return (y_.GetZoom() - 1) * static_cast<float>(GetSize().y); }
    Core::IEventProvider& GetExtraPixelsEvents() { return extraPixelsChanged_; }

    bool HitTest(const Core::C2DPoint&) const override { return true; }
    bool IsTransparent() const override { return true; }

protected:
    // The axes along the widget's width and height. They outlive the graphics, as do the events below.
    CPlotGraphics(Controls::IParamViewerConfig& x, Controls::IParamViewerConfig& y);

    void RepaintOn(Core::IEventProvider& event);

    template <class T>
    void Set(T& setting, const T& value) {
        if (setting == value) return;
        setting = value;
        Invalidate();
    }

private:
    Controls::IParamViewerConfig& x_;
    Controls::IParamViewerConfig& y_;
    std::vector<Core::IEventProvider*> repaintEvents_;
    Core::CEventProvider extraPixelsChanged_;
    Core::TCommand<C2DGraphicsBase> repaint_{this, &C2DGraphicsBase::Invalidate};
};

} // namespace Korvo::DataModel::GUIWidgets
