// Receives the keys of whoever has the keyboard focus. A key that isn't wanted goes on to the parent window.
#pragma once

namespace Korvo::GUI {

class IEvent;
class IHotKeyEvent;
class IKeyEvent;

class IKeyboardTarget {
public:
    virtual void OnKeyDown(const IKeyEvent& event) = 0; // characters too
    virtual void OnKeyUp(const IKeyEvent& event) = 0;
    virtual void OnHotKey(const IHotKeyEvent& event) = 0;
    virtual bool WantsKey(const IKeyEvent& event) = 0; // asked before each of the first two
    virtual void OnFocusGained(const IEvent& event) = 0;
    virtual void OnFocusLost(const IEvent& event) = 0;
    virtual ~IKeyboardTarget() = default;
};

} // namespace Korvo::GUI
