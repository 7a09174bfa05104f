// Where a light widget's host hands in the keyboard: it keeps the widget's state, lets the widget's own
// control do its work, and tells the listeners.
#pragma once

#include "Korvo/GUI/LightWidgets/CLightWidget.h"

namespace Korvo::GUI {

class CLightWidget::CLightKeyboardTarget : public virtual IKeyboardTarget {
public:
    explicit CLightKeyboardTarget(CLightWidget& widget) : widget_(widget) {}

    void OnKeyDown(const IKeyEvent& event) override;
    void OnKeyUp(const IKeyEvent& event) override;
    void OnHotKey(const IHotKeyEvent& event) override;
    bool WantsKey(const IKeyEvent& event) override;
    void OnFocusGained(const IEvent& event) override;
    void OnFocusLost(const IEvent& event) override;

private:
    template <class TEvent>
    using Operation = void (IKeyboardTarget::*)(const TEvent&);

    template <class TEvent>
    void Pass(Operation<TEvent> operation, const TEvent& event);
    void ChangeFocus(Operation<IEvent> operation, const IEvent& event);

    CLightWidget& widget_;
    bool hasPress_ = false; // since the focus came
};

} // namespace Korvo::GUI
