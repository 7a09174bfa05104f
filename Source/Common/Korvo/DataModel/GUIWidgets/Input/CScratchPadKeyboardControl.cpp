#include "Korvo/DataModel/GUIWidgets/Input/CScratchPadKeyboardControl.h"

#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

#include <cstring>

namespace Korvo::DataModel::GUIWidgets {

CScratchPadKeyboardControl::CMove CScratchPadKeyboardControl::GetMove(int key) const {
    switch (key) {
    case GUI::KeyUp:
        return {&axes_.y, 1, false};
    case GUI::KeyDown:
        return {&axes_.y, -1, false};
    case GUI::KeyRight:
        return {&axes_.x, 1, false};
    case GUI::KeyLeft:
        return {&axes_.x, -1, false};
    case GUI::KeyPageUp:
        return {&axes_.y, 1, true};
    case GUI::KeyPageDown:
        return {&axes_.y, -1, true};
    default:
        return {};
    }
}

void CScratchPadKeyboardControl::SetFineMode(bool fine) {
    for (CPadAxis* axis : {&axes_.x, &axes_.y, &axes_.z})
        axis->control.SetFineMode(fine);
}

bool CScratchPadKeyboardControl::WantsKey(const GUI::IKeyEvent& event) {
    const bool isKnown = event.GetKey() == GUI::KeyNone
                             ? event.GetChar() && std::strchr("+-DEde", event.GetChar())
                             : GetMove(event.GetKey()).axis != nullptr;
    return isKnown || CKeyboardTarget::WantsKey(event);
}

void CScratchPadKeyboardControl::OnKeyDown(const GUI::IKeyEvent& event) {
    // Many keyboards have "+" behind Shift.
    const bool isCharacter = event.GetKey() == GUI::KeyNone;
    SetFineMode(!isCharacter && event.IsKeyDown(GUI::ModifierShift));
    if (isCharacter ? HandleCharacter(event) : HandleKey(event)) {
        CKeyboardTarget::OnKeyDown(event);
    }
}

// Characters come without a release, so each is a gesture of its own.
bool CScratchPadKeyboardControl::HandleCharacter(const GUI::IKeyEvent& event) {
    switch (event.GetChar()) {
    case '+':
    case '-': {
        const bool isUpward = (event.GetChar() == '+') != axes_.z.control.IsReverse();
        return axes_.z.StepBy(
            static_cast<float>(isUpward ? event.GetRepeatCount() : -event.GetRepeatCount()));
    }
    case 'd':
    case 'D':
        return axes_.ResetToDefault();
    case 'e':
    case 'E': {
        const Core::C2DPoint size = widget_.GetSize();
        return axes_.TypeZ(widget_, GUI::WidgetPointToScreen({size.x / 2, size.y / 2}, widget_));
    }
    default:
        return true;
    }
}

bool CScratchPadKeyboardControl::HandleKey(const GUI::IKeyEvent& event) {
    const CMove move = GetMove(event.GetKey());
    if (!move.axis) return true;
    const float steps = static_cast<float>(move.direction * event.GetRepeatCount()) *
                        (move.isPage ? move.axis->control.GetStepMultiplier() : 1);
    return move.axis->gesture.Begin(CParamGesture::ByKey) && move.axis->StepBy(steps);
}

void CScratchPadKeyboardControl::OnKeyUp(const GUI::IKeyEvent& event) {
    SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    const CMove move = GetMove(event.GetKey());
    if (!move.axis || move.axis->gesture.End(CParamGesture::ByKey)) CKeyboardTarget::OnKeyUp(event);
}

// The release of the key will go elsewhere.
void CScratchPadKeyboardControl::OnFocusLost(const GUI::IEvent& event) {
    if (axes_.x.gesture.End(CParamGesture::ByKey) && axes_.y.gesture.End(CParamGesture::ByKey))
        CKeyboardTarget::OnFocusLost(event);
}

} // namespace Korvo::DataModel::GUIWidgets
