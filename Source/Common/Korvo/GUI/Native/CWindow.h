// A top-level window that turns its messages into events, and moves the focus through all that lies in it
// with Tab.
//
//     class CSettingsWindow : public CWindow {
//     public:
//         bool Create(HWND owner) override { return CreateDialogWindow(owner); }
//     };
#pragma once

#include "Korvo/GUI/Native/CWindowBase.h"
#include "Korvo/GUI/Native/NativeTargets.h"

namespace Korvo::GUI {

class CWindow : public CWindowBase, public virtual ICreatableWindow {
public:
    CWindow();

    bool CreateInWindow(IWindow& window) override { return Create(window.GetHandle()); }
    bool CreateChild(IWidget& parent) override { return Create(parent.GetHandle()); }
    bool CreateInLightWidget(ILightWidget& parent) override; // at its place on the screen

protected:
    void HandleMessage(INativeEvent& event) override;

    // Asked anew for each message. The native ones, unless a window installs its own.
    virtual IWidgetEventsTarget& GetEventsTarget() { return eventsHandler_; }
    virtual IKeyboardTarget& GetNativeKeyboardTarget() { return nativeKeyboardTarget_; }

    CNativeWidgetEventsHandler eventsHandler_;
    CNativeKeyboardTarget nativeKeyboardTarget_;

private:
    void HandleCreation(INativeEvent& event);
    void HandleKey(INativeEvent& event);
    void MoveFocus() const;
};

// A plain frame around a content.
class CFrameWindow : public CWindow {
public:
    bool Create(HWND owner) override { return CreateFrameWindow(owner, 0); }
};

} // namespace Korvo::GUI
