// Hands everything to the next target, if there is one. Mouse controls derive from it, do their own work in
// the operations they override, and pass the event on.
#pragma once

#include "Korvo/GUI/IMouseTarget.h"

namespace Korvo::GUI {

class CMouseTarget : public virtual IMouseTarget {
public:
    explicit CMouseTarget(IMouseTarget* next = nullptr) : next_(next) {}
    void SetTarget(IMouseTarget* next) { next_ = next; }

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
    IMouseTarget* next_; // not owned
};

} // namespace Korvo::GUI
