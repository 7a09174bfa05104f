#include "Korvo/DataModel/GUIWidgets/CParamKnobKeyboardControl.h"

#include "Korvo/DataModel/GUIWidgets/CParamKnobMouseControl.h"
#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/WindowFunctions.h"

#include <cstring>

namespace Korvo::DataModel::GUIWidgets {

namespace {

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

bool CParamKnobKeyboardControl::WantsKey(const GUI::IKeyEvent& event) {
    const bool isKnown = event.GetKey() == GUI::KeyNone
                             ? IsOneOf("+-DEde", event.GetChar())
                             : event.GetKey() == GUI::KeyShift || GetDirection(event.GetKey()) != 0;
    return isKnown || CKeyboardTarget::WantsKey(event);
}

void CParamKnobKeyboardControl::OnKeyDown(const GUI::IKeyEvent& event) {
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (event.GetKey() == GUI::KeyNone ? HandleCharacter(event) : HandleKey(event)) {
        CKeyboardTarget::OnKeyDown(event);
    }
}

// Characters come without a release, so each is a gesture of its own.
bool CParamKnobKeyboardControl::HandleCharacter(const GUI::IKeyEvent& event) {
    const char character = event.GetChar();
    if (IsOneOf("Dd", character)) return gesture_.ResetToDefault();
    if (IsOneOf("Ee", character)) return OpenDialog();
    if (!IsOneOf("+-", character)) return true;
    const Controls::IParamControl& control = gesture_.GetControl();
    const int steps = event.GetRepeatCount() * (character == '+' ? 1 : -1) * (control.IsReverse() ? -1 : 1);
    return gesture_.SetPosition(control.GetValue() + GetStep(control, steps_) * static_cast<float>(steps));
}

bool CParamKnobKeyboardControl::HandleKey(const GUI::IKeyEvent& event) {
    const int key = event.GetKey();
    if (GetDirection(key) == 0) return true;
    const Controls::IParamControl& control = gesture_.GetControl();
    const bool isPage = key == GUI::KeyPageUp || key == GUI::KeyPageDown;
    const float steps = static_cast<float>(GetDirection(key) * event.GetRepeatCount()) *
                        (isPage ? control.GetStepMultiplier() : 1);
    heldKey_ = key;
    return gesture_.Begin(CParamGesture::ByKey) &&
           gesture_.SetPosition(control.GetValue() + GetStep(control, steps_) * steps);
}

bool CParamKnobKeyboardControl::OpenDialog() {
    const Core::CLifeMark::CWatch watch(life_);
    dialog_ = std::make_unique<CGUISysParamFineEditDialog>(gesture_.GetControl());
    dialog_->OpenOver(widget_, GUI::GetWidgetScreenOrigin(widget_));
    return watch.IsAlive();
}

void CParamKnobKeyboardControl::OnKeyUp(const GUI::IKeyEvent& event) {
    gesture_.GetControl().SetFineMode(event.IsKeyDown(GUI::ModifierShift));
    if (event.GetKey() != heldKey_ || gesture_.End(CParamGesture::ByKey)) CKeyboardTarget::OnKeyUp(event);
}

// The release of the key will go elsewhere.
void CParamKnobKeyboardControl::OnFocusLost(const GUI::IEvent& event) {
    if (gesture_.End(CParamGesture::ByKey)) CKeyboardTarget::OnFocusLost(event);
}

} // namespace Korvo::DataModel::GUIWidgets
