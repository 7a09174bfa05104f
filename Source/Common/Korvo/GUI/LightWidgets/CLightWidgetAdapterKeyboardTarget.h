// Hands the keys of an adapter's window to the light widget that has the focus. That one loses it with the
// window.
#pragma once

#include "Korvo/GUI/LightWidgets/CLightWidgetAdapterInputManager.h"

namespace Korvo::GUI {

class CLightWidgetAdapter::CKeyboardTarget : public virtual IKeyboardTarget {
public:
    explicit CKeyboardTarget(CInputManager& manager) : manager_(manager) {}

    void OnKeyDown(const IKeyEvent& event) override;
    void OnKeyUp(const IKeyEvent& event) override;
    void OnHotKey(const IHotKeyEvent& event) override;
    bool WantsKey(const IKeyEvent& event) override;
    void OnFocusGained(const IEvent& event) override;
    void OnFocusLost(const IEvent& event) override;

private:
    IKeyboardTarget* GetTarget() const;

    CInputManager& manager_;
};

} // namespace Korvo::GUI
