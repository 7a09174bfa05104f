// Hands everything to the next target, if there is one; without one no key is wanted. The base of keyboard
// controls.
#pragma once

#include "Korvo/GUI/IKeyboardTarget.h"

namespace Korvo::GUI {

class CKeyboardTarget : public virtual IKeyboardTarget {
public:
    explicit CKeyboardTarget(IKeyboardTarget* next = nullptr) : next_(next) {}
    void SetTarget(IKeyboardTarget* next) { next_ = next; }

    void OnKeyDown(const IKeyEvent& event) override;
    void OnKeyUp(const IKeyEvent& event) override;
    void OnHotKey(const IHotKeyEvent& event) override;
    bool WantsKey(const IKeyEvent& event) override;
    void OnFocusGained(const IEvent& event) override;
    void OnFocusLost(const IEvent& event) override;

private:
    IKeyboardTarget* next_; // not owned
};

} // namespace Korvo::GUI
