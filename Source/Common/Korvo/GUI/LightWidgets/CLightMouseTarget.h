// Where a light widget's host hands in the mouse: it keeps the widget's state, lets the widget's own control
// do its work, tells the listeners, and gives the widget the keyboard focus. Any of them may end with the
// widget deleted.
#pragma once

#include "Korvo/GUI/LightWidgets/CLightWidget.h"

#include <optional>

namespace Korvo::GUI {

class CLightWidget::CLightMouseTarget : public virtual IMouseTarget {
public:
    explicit CLightMouseTarget(CLightWidget& widget) : widget_(widget) {}

    void SetAutoFocus(bool autoFocus);
    bool GetAutoFocus() const { return autoFocus_; }
    bool IsMouseOver() const { return mouseOver_; }

    void OnLeftButtonDown(const IMouseEvent& event) override;
    void OnLeftButtonUp(const IMouseEvent& event) override;
    void OnLeftClick(const IMouseEvent& event) override;
    void OnLeftDoubleClick(const IMouseEvent& event) override;
    void OnRightButtonDown(const IMouseEvent& event) override;
    void OnRightButtonUp(const IMouseEvent& event) override;
    void OnRightClick(const IMouseEvent& event) override;
    void OnRightDoubleClick(const IMouseEvent& event) override;
    void OnMouseEnter(const IMouseEvent& event) override;
    void OnMouseMove(const IMouseEvent& event) override;
    void OnMouseHover(const IMouseEvent& event) override;
    void OnMouseLeave(const IEvent& event) override;
    void OnMouseDrag(const IMouseEvent& event) override;
    void OnMouseWheel(const IMouseWheelEvent& event) override;

private:
    template <class TEvent>
    using Operation = void (IMouseTarget::*)(const TEvent&);

    template <class TEvent>
    void Pass(Operation<TEvent> operation, const TEvent& event);
    void Press(Operation<IMouseEvent> operation, const IMouseEvent& event);
    void SetMouseOver(bool over);
    void TakeKeyboard(); // for having the mouse
    bool MayAskAgain() const;

    CLightWidget& widget_;
    bool mouseOver_ = false;
    bool autoFocus_ = false;
    // Who had the keyboard when it was refused; null: another program or window.
    std::optional<HWND> refusedFor_;
};

} // namespace Korvo::GUI
