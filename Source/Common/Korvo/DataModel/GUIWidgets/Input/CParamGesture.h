// The one gesture that a person makes on a widget, whichever of its controls it comes from: the host hears
// one touch when the first of them takes hold of the parameter, and one release when the last lets go.
//
// All calls may end with the widget deleted, as the parameter's listeners may do anything. Those that return
// a bool say whether it is still there.
#pragma once

#include "Korvo/Core/CLifeMark.h"
#include "Korvo/DataModel/GUIWidgets/Native/FineEditDialogs.h"

namespace Korvo::DataModel::GUIWidgets {

class CParamGesture {
public:
    // What holds the parameter. A press is that of the left button or, on buttons, of a key; ByKey are the
    // keys that move a knob.
    enum EHold { ByPress = 1, ByRightButton = 2, ByKey = 4, ByStep = 8 };

    explicit CParamGesture(Controls::IParamControl& control) : control_(control) {}

    Controls::IParamControl& GetControl() const { return control_; }

    bool Begin(EHold hold);
    bool End(EHold hold); // nothing when it isn't held that way
    bool IsHeld(EHold hold) const { return (holds_ & hold) != 0; }

    // Each of these is a gesture of its own, or a part of the one that goes on.

    // For buttons, switches and menus, which name the position that they want.
    bool SetPosition(float position);
    // For what is turned and dragged. The parameter's value may lie between or beyond the positions. It stays
    // when this is the position that is shown, and never moves against the hand.
    bool MoveTo(float position);
    bool PutBack(float value); // that the parameter had before
    // By notches of the wheel or presses of a key: from one position to the next, or that part of the range
    // of a continuous parameter, which 0 keeps in its place.
    bool StepBy(float steps, int stepsOfRange);
    bool TurnWheel(const GUI::IMouseWheelEvent& event, int stepsOfRange);
    bool ResetToDefault();
    // Another one after each step or reset: a drag under way then begins anew from there.
    int GetStepMark() const { return stepMark_; }
    // Opens the dialog for it at a point of the screen, over the widget's window. Not while somebody holds
    // the parameter: the dialog is a gesture too.
    bool TypeValue(const GUI::ILightWidget& widget, const Core::C2DPoint& position);

private:
    template <class TWrite>
    bool Write(const TWrite& write);
    bool IsMove(float position) const;

    Controls::IParamControl& control_; // outlives it
    int holds_ = 0;
    int stepMark_ = 0;
    bool isOwn_ = false;                                 // else it is part of the dialog's
    std::unique_ptr<CGUISysParamFineEditDialog> dialog_; // the last one
    Core::CLifeMark life_;
};

} // namespace Korvo::DataModel::GUIWidgets
