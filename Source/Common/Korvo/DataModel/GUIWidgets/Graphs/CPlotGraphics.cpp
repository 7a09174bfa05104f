#include "Korvo/DataModel/GUIWidgets/Graphs/CPlotGraphics.h"

namespace Korvo::DataModel::GUIWidgets {

CPlotGraphics::CPlotGraphics(Controls::IParamViewerConfig& x, Controls::IParamViewerConfig& y)
    : x_(x), y_(y) {
    GetSizeChangedEvents().AddListener(extraPixelsChanged_);
    x_.GetZoomChangedEventProvider().AddListener(extraPixelsChanged_);
    y_.GetZoomChangedEventProvider().AddListener(extraPixelsChanged_);
}

CPlotGraphics::~CPlotGraphics() {
    GetSizeChangedEvents().RemoveListener(&extraPixelsChanged_);
    x_.GetZoomChangedEventProvider().RemoveListener(&extraPixelsChanged_);
    y_.GetZoomChangedEventProvider().RemoveListener(&extraPixelsChanged_);
    for (Core::IEventProvider* event : repaintEvents_)
        event->RemoveListener(&repaint_);
}

void CPlotGraphics::RepaintOn(Core::IEventProvider& event) {
    event.AddListener(repaint_);
    repaintEvents_.push_back(&event);
}

} // namespace Korvo::DataModel::GUIWidgets
