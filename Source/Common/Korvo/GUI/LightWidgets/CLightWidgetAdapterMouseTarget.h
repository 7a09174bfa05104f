// Finds the light widget that the mouse of an adapter's window is meant for, and gives it the events in its
// own coordinates. From a press on, one widget gets them all until no button is held any more; the clicks of
// light widgets are made here. After each event that was sent, the widget, its tree or the adapter may be
// gone.
#pragma once

#include "Korvo/GUI/IMouseTarget.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapterInputManager.h"

namespace Korvo::GUI {

class CLightWidgetAdapter::CMouseTarget : public virtual IMouseTarget {
public:
    CMouseTarget(ILightWidget& root, CInputManager& manager, IMouseTarget& window)
        : root_(root), manager_(manager), window_(window) {}

    void OnLeftButtonDown(const IMouseEvent& event) override;
    void OnLeftButtonUp(const IMouseEvent& event) override;
    void OnLeftClick(const IMouseEvent&) override {}
    void OnLeftDoubleClick(const IMouseEvent& event) override;
    void OnRightButtonDown(const IMouseEvent& event) override;
    void OnRightButtonUp(const IMouseEvent& event) override;
    void OnRightClick(const IMouseEvent&) override {}
    void OnRightDoubleClick(const IMouseEvent& event) override;
    void OnMouseEnter(const IMouseEvent& event) override;
    void OnMouseMove(const IMouseEvent& event) override;
    void OnMouseHover(const IMouseEvent& event) override;
    void OnMouseLeave(const IEvent& event) override;
    void OnMouseDrag(const IMouseEvent& event) override;
    void OnMouseWheel(const IMouseWheelEvent& event) override;

private:
    using Operation = void (IMouseTarget::*)(const IMouseEvent&);
    using CRecipient = CInputManager::CRecipient;

    ILightWidget* FindTarget(const Core::C2DPoint& point) const;
    void Press(int button, Operation onDown, const IMouseEvent& event);
    void Release(int button, Operation onUp, Operation onClick, const IMouseEvent& event);
    bool Follow(const CRecipient& widget, const IMouseEvent& event);
    void Leave(ILightWidget& widget, const IEvent& event);

    ILightWidget& root_;
    CInputManager& manager_;
    IMouseTarget& window_;   // the adapter's window alone
    int pressedButtons_ = 0; // a bit for each, by EMouseButton
};

} // namespace Korvo::GUI
