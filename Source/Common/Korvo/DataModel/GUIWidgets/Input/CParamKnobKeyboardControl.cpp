/*
 * Sorts keys into characters, which act at once, and arrow and page keys, which hold the parameter
 * from the first press until the release or the loss of the focus, so that a repeating key is one
 * gesture for the host. The gesture does the moving, and events go on to the next target only
 * while the widget is there.
 */
#include "Korvo/DataModel/GUIWidgets/Input/CParamKnobKeyboardControl.h"

#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

#include <cstring>

namespace Korvo::DataModel::GUIWidgets {

namespace {

// strchr also finds the zero that ends the string, so without the first test a character of 0
// would belong to every set.
bool IsOneOf(const char* characters, char character) {
    return character && std::strchr(characters, character);
}

// Steps in the direction of a key, or pages; 0 for other keys.
int GetDirection(int key) {
    switch (key) {
    case GUI::KeyUp:
    case GUI::KeyRight:
    case GUI::KeyPageUp:
        return 1;
    case GUI::KeyDown:
    case GUI::KeyLeft:
    case GUI::KeyPageDown:
        return -1;
    default:
        return 0;
    }
}

} // namespace

// Shift is wanted for itself: its press and release reach the handlers below, which switch the
// fine mode.
bool CParamKnobKeyboardControl::WantsKey(const GUI::IKeyEvent& event) {
    const bool isKnown = event.GetKey() == GUI::KeyNone
                             ? IsOneOf("+-DEde", event.GetChar())
                             : event.GetKey() == GUI::KeyShift || GetDirection(event.GetKey()) != 0;
    return isKnown || CKeyboardTarget::WantsKey(event);
}

void CParamKnobKeyboardControl::OnKeyDown(const GUI::IKeyEvent& event) {
    // Many keyboards have "+" behind Shift.
    const bool isCharacter = event.GetKey() == GUI::KeyNone;
    gesture_.GetControl().SetFineMode(!isCharacter && event.IsKeyDown(GUI::ModifierShift));
    if (isCharacter ? HandleCharacter(event) : HandleKey(event)) {
        CKeyboardTarget::OnKeyDown(event);
    }
}

// Characters come without a release, so each is a gesture of its own.
bool CParamKnobKeyboardControl::HandleCharacter(const GUI::IKeyEvent& event) {
    const char character = event.GetChar();
    if (IsOneOf("Dd", character)) return gesture_.ResetToDefault();
    if (IsOneOf("Ee", character)) return gesture_.TypeValue(widget_, GUI::GetWidgetScreenOrigin(widget_));
    if (!IsOneOf("+-", character)) return true;
    // "+" with a repeat count of 3 makes 3 steps, or -3 when the control is reversed. The arrow
    // keys don't ask for this: they follow the position.
    const bool isUpward = (character == '+') != gesture_.GetControl().IsReverse();
    return gesture_.StepBy(static_cast<float>(isUpward ? event.GetRepeatCount() : -event.GetRepeatCount()),
                           stepsOfRange_);
}

bool CParamKnobKeyboardControl::HandleKey(const GUI::IKeyEvent& event) {
    const int key = event.GetKey();
    if (GetDirection(key) == 0) return true;
    const bool isPage = key == GUI::KeyPageUp || key == GUI::KeyPageDown;
    // Page down repeated twice, with a multiplier of 10, makes -20 steps.
    const float steps = static_cast<float>(GetDirection(key) * event.GetRepeatCount()) *
                        (isPage ? gesture_.GetControl().GetStepMultiplier() : 1);
    // Noted before Begin, after which this object may be gone.
    heldKey_ = key;
    return gesture_.Begin(CParamGesture::ByKey) && gesture_.StepBy(steps, stepsOfRange_);
}

void CParamKnobKeyboardControl::OnKeyUp(const GUI::IKeyEvent& event) {
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    // Only the last key pressed ends the hold: with Up down and then Right, letting go of Up
    // leaves the gesture running.
    if (event.GetKey() != heldKey_ || gesture_.End(CParamGesture::ByKey)) CKeyboardTarget::OnKeyUp(event);
}

// The release of the key will go elsewhere.
void CParamKnobKeyboardControl::OnFocusLost(const GUI::IEvent& event) {
    if (gesture_.End(CParamGesture::ByKey)) CKeyboardTarget::OnFocusLost(event);
}

} // namespace Korvo::DataModel::GUIWidgets
