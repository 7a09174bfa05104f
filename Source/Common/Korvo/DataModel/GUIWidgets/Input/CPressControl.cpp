/*
 * Turns mouse and key events into a press that counts or doesn't. Press pushes the state and calls
 * Begin, Release lets it up and calls End, and derived classes do their work in those two. Leaving
 * with the mouse ends a press without counting it, and coming back begins it again. Both return
 * false once the widget is gone, and the handlers then stop.
 */
#include "Korvo/DataModel/GUIWidgets/Input/CPressControl.h"

#include "Korvo/GUI/IEvent.h"

namespace Korvo::DataModel::GUIWidgets {

using Core::CLifeMark;

bool CPressControl::Press() {
    // A repeating key, or a key during a mouse press, begins nothing new.
    if (IsPressed()) return true;
    const CLifeMark::CWatch watch(life_);
    state_.SetPushed(true);
    if (watch.IsAlive()) Begin();
    return watch.IsAlive();
}

bool CPressControl::Release(bool counts) {
    if (!IsPressed()) return true;
    const CLifeMark::CWatch watch(life_);
    state_.SetPushed(false);
    if (watch.IsAlive()) End(counts && widget_.IsEnabled());
    return watch.IsAlive();
}

void CPressControl::OnLeftButtonDown(const GUI::IMouseEvent& event) {
    if (Press()) CMouseTarget::OnLeftButtonDown(event);
}

void CPressControl::OnLeftButtonUp(const GUI::IMouseEvent& event) {
    // Otherwise a button let go outside would press again when the mouse comes back.
    wasPressedAtLeave_ = false;
    if (Release(widget_.IsMouseOver())) CMouseTarget::OnLeftButtonUp(event);
}

void CPressControl::OnLeftDoubleClick(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    // A double click is a whole press of its own, sent through the virtual handlers, so that quick
    // clicks aren't lost to derived classes.
    OnLeftButtonDown(event);
    if (watch.IsAlive()) OnLeftButtonUp(event);
    if (watch.IsAlive()) CMouseTarget::OnLeftDoubleClick(event);
}

void CPressControl::OnMouseLeave(const GUI::IEvent& event) {
    // Read before Release, which ends the press.
    wasPressedAtLeave_ = IsPressed();
    if (Release(false)) CMouseTarget::OnMouseLeave(event);
}

void CPressControl::OnMouseEnter(const GUI::IMouseEvent& event) {
    if (!wasPressedAtLeave_ || Press()) CMouseTarget::OnMouseEnter(event);
}

bool CPressControl::IsPressingKey(int key) const {
    // The range relies on the arrow keys being numbered in a row from KeyUp to KeyRight.
    return key == GUI::KeyReturn || (key >= GUI::KeyUp && key <= GUI::KeyRight) || key == GUI::KeyPageUp ||
           key == GUI::KeyPageDown;
}

bool CPressControl::WantsKey(const GUI::IKeyEvent& event) {
    return IsPressingKey(event.GetKey()) || CKeyboardTarget::WantsKey(event);
}

void CPressControl::OnKeyDown(const GUI::IKeyEvent& event) {
    if (!IsPressingKey(event.GetKey()) || Press()) CKeyboardTarget::OnKeyDown(event);
}

void CPressControl::OnKeyUp(const GUI::IKeyEvent& event) {
    const bool isPressing = IsPressingKey(event.GetKey());
    if (isPressing) wasPressedAtLeave_ = false;
    // A key counts wherever the mouse is, unlike the button.
    if (!isPressing || Release(true)) CKeyboardTarget::OnKeyUp(event);
}

// The release of the key will go elsewhere.
void CPressControl::OnFocusLost(const GUI::IEvent& event) {
    wasPressedAtLeave_ = false;
    if (Release(false)) CKeyboardTarget::OnFocusLost(event);
}

} // namespace Korvo::DataModel::GUIWidgets
