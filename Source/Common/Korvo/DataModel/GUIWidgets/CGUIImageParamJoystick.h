// A thumb that is dragged over a plane. It stays under the mouse, as its travel is the range of the
// parameters.
#pragma once

#include "Korvo/DataModel/GUIWidgets/CImageJoystickGraphics.h"
#include "Korvo/DataModel/GUIWidgets/Input/CScratchPadKeyboardControl.h"
#include "Korvo/DataModel/GUIWidgets/Input/CScratchPadMouseControl.h"

namespace Korvo::DataModel::GUIWidgets {

// mouse_ and keyboard_ work on the same axes_ whose x and y controls graphics_ is given; z isn't
// passed to the picture.
class CGUIImageParamJoystick : public GUI::CLightWidget {
public:
    CGUIImageParamJoystick(Objects::ICaptureParam* x, Objects::ICaptureParam* y, Objects::ICaptureParam* z)
        : axes_(x, y, z) {
        // Size and margins both bear on the thumb's travel, so a change of either sets the ranges
        // anew.
        graphics_.GetSizeChangedEvents().AddListener(updateRanges_);
        graphics_.GetMarginsChangedEventProvider().AddListener(updateRanges_);
        SetAutoFocus(true);
    }

    CPadAxes& GetAxes() { return axes_; }
    CPushableWidgetState& GetState() { return state_; }
    CImageJoystickGraphics& GetGraphics() override { return graphics_; }
    GUI::IMouseTarget& GetMouseControl() override { return mouse_; }
    GUI::IKeyboardTarget& GetKeyboardControl() override { return keyboard_; }

private:
    // Each direction has its own range: with a travel of 80 by 40 pixels, x gets 80 and y 40. z is
    // left as it is.
    void UpdatePixelRanges() {
        axes_.x.pixelRange = graphics_.GetTravel().x;
        axes_.y.pixelRange = graphics_.GetTravel().y;
    }

    // The order matters: the graphics and controls below are built from axes_ and state_, and
    // connection_ is destroyed before them all.
    CPadAxes axes_;
    CPushableWidgetState state_{*this};
    Core::TCommand<CGUIImageParamJoystick> updateRanges_{this, &CGUIImageParamJoystick::UpdatePixelRanges};
    CImageJoystickGraphics graphics_{state_, axes_.x.control, axes_.y.control};
    CScratchPadMouseControl mouse_{*this, axes_, &state_};
    CScratchPadKeyboardControl keyboard_{*this, axes_};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
