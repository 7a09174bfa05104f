#include "Korvo/GUI/CKeyboardTarget.h"

namespace Korvo::GUI {

void CKeyboardTarget::OnKeyDown(const IKeyEvent& event) {
    if (next_) next_->OnKeyDown(event);
}

void CKeyboardTarget::OnKeyUp(const IKeyEvent& event) {
    if (next_) next_->OnKeyUp(event);
}

void CKeyboardTarget::OnHotKey(const IHotKeyEvent& event) {
    if (next_) next_->OnHotKey(event);
}

bool CKeyboardTarget::WantsKey(const IKeyEvent& event) { return next_ && next_->WantsKey(event); }

void CKeyboardTarget::OnFocusGained(const IEvent& event) {
    if (next_) next_->OnFocusGained(event);
}

void CKeyboardTarget::OnFocusLost(const IEvent& event) {
    if (next_) next_->OnFocusLost(event);
}

} // namespace Korvo::GUI
