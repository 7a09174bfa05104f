// What a scratch pad or a joystick edits: x and y, and z for whoever needs a third parameter.
//
// All calls may end with the widget deleted. Those that return a bool say whether it is still there.
#pragma once

#include "Korvo/DataModel/Controls/CParamControl.h"
#include "Korvo/DataModel/GUIWidgets/Input/CParamGesture.h"

namespace Korvo::DataModel::GUIWidgets {

struct CPadAxis {
    explicit CPadAxis(Objects::ICaptureParam* param) : control(param) {}

    bool StepBy(float steps) { return gesture.StepBy(steps, pixelRange); }

    Controls::CParamControl control;
    CParamGesture gesture{control};
    // For the whole range: pixels of a drag and, where the parameter is continuous, notches of the wheel and
    // presses of a key. With 0 they don't move it.
    int pixelRange = 40;
};

struct CPadAxes {
    CPadAxes(Objects::ICaptureParam* xParam, Objects::ICaptureParam* yParam, Objects::ICaptureParam* zParam)
        : x(xParam), y(yParam), z(zParam) {}

    bool ResetToDefault() {
        return x.gesture.ResetToDefault() && y.gesture.ResetToDefault() && z.gesture.ResetToDefault();
    }
    bool TypeZ(const GUI::ILightWidget& widget, const Core::C2DPoint& position) { // of the screen
        return !isZTyped || z.gesture.TypeValue(widget, position);
    }

    CPadAxis x, y, z;
    bool isZTyped = true; // whether a field to type z into can be opened
};

} // namespace Korvo::DataModel::GUIWidgets
