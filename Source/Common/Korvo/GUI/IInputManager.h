// Knows which widget of a tree of light widgets has the keyboard and which one has the mouse. One for each
// tree; its host owns it.
#pragma once

namespace Korvo::GUI {

class ILightWidget;

class IInputManager {
public:
    // Tells both widgets, and gives or takes the focus of the host's window. Null: nobody. Returns who had
    // it.
    virtual ILightWidget* SetFocusedWidget(ILightWidget* widget) = 0;
    virtual ILightWidget* GetFocusedWidget() const = 0;
    // The one that gets all mouse events while a button is held. Returns who had it.
    virtual ILightWidget* SetCaptureWidget(ILightWidget* widget) = 0;
    virtual ILightWidget* GetCaptureWidget() const = 0;
    virtual bool IsCaptureWidget(const ILightWidget& widget) const = 0;
    // The widget leaves the tree, with all that lies in it: nothing more is sent to them.
    virtual void Forget(ILightWidget& widget) = 0;
    virtual ~IInputManager() = default;
};

} // namespace Korvo::GUI
