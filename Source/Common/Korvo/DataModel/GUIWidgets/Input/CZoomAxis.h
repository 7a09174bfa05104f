// One direction of a display that a person zooms into by drawing a rectangle: the position under the mouse,
// and the parameters for the zoom factor and for the point that stays in place when zooming.
//
// All calls may end with the widget deleted. Those that return a bool say whether it is still there.
#pragma once

#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"

namespace Korvo::DataModel::GUIWidgets {

class CZoomAxis {
public:
    // Vertical ones count upwards, against the pixels.
    CZoomAxis(Objects::ICaptureParam* position, Objects::ICaptureParam* zoom, Objects::ICaptureParam* offset,
              bool isVertical)
        : position_(position), zoom_(zoom), offset_(offset), isVertical_(isVertical) {}

    Controls::CParamControl& GetPosition() { return position_; } // has the zoom and offset of the display
    Controls::CParamControl& GetZoom() { return zoom_; }
    Controls::CParamControl& GetOffset() { return offset_; }

    bool Begin(CParamGesture::EHold hold) { return zoomGesture_.Begin(hold) && offsetGesture_.Begin(hold); }
    bool End(CParamGesture::EHold hold) { return zoomGesture_.End(hold) && offsetGesture_.End(hold); }
    bool ResetToDefault() { return zoomGesture_.ResetToDefault() && offsetGesture_.ResetToDefault(); }

    // The nearest pixel at which the display, of that many pixels, shows a part of the range.
    int ClampToRange(int pixel, int length) const;
    // Shows these pixels in the whole display. A single one is only brought to the middle.
    bool ZoomTo(int first, int count, int length);

private:
    float GetFixedPoint() const; // from the first pixel on

    Controls::CParamControl position_, zoom_, offset_;
    CParamGesture zoomGesture_{zoom_}, offsetGesture_{offset_};
    bool isVertical_;
    Core::CLifeMark life_;
};

} // namespace Korvo::DataModel::GUIWidgets
