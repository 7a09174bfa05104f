// Which widgets of a light tree have the keyboard, hold the mouse, and lie under it.
#pragma once

#include "Korvo/GUI/IInputManager.h"
#include "Korvo/GUI/LightWidgets/CLightWidgetAdapter.h"

namespace Korvo::GUI {

class CLightWidgetAdapter::CInputManager : public virtual IInputManager {
public:
    // A widget on the stack of whoever sends it events. It turns null as soon as the widget has left the
    // tree, or the tree its host: a handler may have deleted any of them.
    class CRecipient {
    public:
        CRecipient(CInputManager& manager, ILightWidget* widget)
            : manager_(&manager), widget_(widget), outer_(manager.innermost_) {
            manager.innermost_ = this;
        }
        ~CRecipient() {
            if (manager_) manager_->innermost_ = outer_;
        }
        CRecipient(const CRecipient&) = delete;
        CRecipient& operator=(const CRecipient&) = delete;

        ILightWidget* Get() const { return widget_; }
        bool IsHostAlive() const { return manager_ != nullptr; }

    private:
        friend class CInputManager;
        CInputManager* manager_;
        ILightWidget* widget_;
        CRecipient* outer_;
    };

    explicit CInputManager(IObject& host) : host_(host) {}
    ~CInputManager() override;

    ILightWidget* SetFocusedWidget(ILightWidget* widget) override;
    ILightWidget* GetFocusedWidget() const override { return focused_; }
    ILightWidget* SetCaptureWidget(ILightWidget* widget) override;
    ILightWidget* GetCaptureWidget() const override { return captured_; }
    bool IsCaptureWidget(const ILightWidget& widget) const override { return captured_ == &widget; }
    void Forget(ILightWidget& widget) override;

    // Null while it is disabled or can't be seen: nobody would know what keys do to it.
    ILightWidget* GetUsableFocusedWidget() const;

    // The one that was last told that the mouse came, and not yet that it left.
    ILightWidget* GetHoveredWidget() const { return hovered_; }
    void SetHoveredWidget(ILightWidget* widget) { hovered_ = widget; }

private:
    IObject& host_;
    ILightWidget* focused_ = nullptr;
    ILightWidget* captured_ = nullptr;
    ILightWidget* hovered_ = nullptr;
    CRecipient* innermost_ = nullptr;
};

} // namespace Korvo::GUI
