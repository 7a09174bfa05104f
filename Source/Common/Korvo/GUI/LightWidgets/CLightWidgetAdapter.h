// The native widget that hosts a tree of light widgets: it draws them in its window, and hands mouse and keys
// to the one that they are meant for. Where no light widget takes the mouse, it reaches the window beneath.
//
//     CLightWidgetAdapter adapter(knob, false);
//     adapter.CreateChild(page);
//
// The adapter takes the root's size, and the other way round; so it is with the enabled state.
#pragma once

#include "Korvo/GUI/CWidgetEventsTarget.h"
#include "Korvo/GUI/ILightWidget.h"
#include "Korvo/GUI/Native/CWidget.h"

namespace Korvo::GUI {

class CLightWidgetAdapter : public CWidget, public CWidgetEventsTarget {
public:
    CLightWidgetAdapter(ILightWidget& root, bool owned);
    ~CLightWidgetAdapter() override;

    virtual ILightWidget& GetRootWidget() { return *root_.Get(); }

    void SetMouseSensitive(bool sensitive) override;
    void SetCursor(const ICursor* cursor) override; // the root's
    const ICursor* GetCursor() const override;      // that of the widget under the mouse

    void OnSize(const ISizeEvent& event) override;
    void OnEnable(const IEnableEvent& event) override;

protected:
    bool CreateNativeWindow(IWidget* parent) override;
    Graphics::I2DGraphics* GetBackgroundGraphics() override;
    IWidgetEventsTarget& GetEventsTarget() override { return *this; }
    IMouseTarget& GetNativeMouseTarget() override;
    IKeyboardTarget& GetNativeKeyboardTarget() override;
    bool IsHitAt(const Core::C2DPoint& point) override;

private:
    class CInputManager;
    class CMouseTarget;
    class CKeyboardTarget;

    void FollowGraphicsSize();
    void FollowRootEnabled();

    Core::TOwnership<ILightWidget> root_;
    std::unique_ptr<CInputManager> inputManager_;
    std::unique_ptr<CMouseTarget> mouseTarget_;
    std::unique_ptr<CKeyboardTarget> keyboardTarget_;
    Core::TReaction<CLightWidgetAdapter> followSize_, followEnabled_;
};

// The topmost light widget that takes the mouse at a point of `widget`; null for none.
ILightWidget* FindLightWidgetAt(ILightWidget& widget, const Core::C2DPoint& point);

} // namespace Korvo::GUI
