// The base of every light widget. A kind of widget supplies what it shows, and its controls:
//
//     class CLamp : public CLightWidget {
//     public:
//         Graphics::I2DGraphics& GetGraphics() override { return graphics_; }
//         IMouseTarget& GetMouseControl() override { return mouse_; } // a CMouseTarget over GetMouseTarget()
//     private:
//         ...
//         CGraphicsConnection connection_{*this}; // the last member
//     };
//
// The widget's size is that of its graphics.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/CLifeMark.h"
#include "Korvo/Core/TArgEventProvider.h"
#include "Korvo/Core/TReaction.h"
#include "Korvo/Core/TValue.h"
#include "Korvo/GUI/CKeyboardTarget.h"
#include "Korvo/GUI/CMouseTarget.h"
#include "Korvo/GUI/ICursor.h"
#include "Korvo/GUI/ILightWidget.h"

#include <vector>

namespace Korvo::GUI {

class CLightWidget : public virtual ILightWidget {
public:
    CLightWidget();
    ~CLightWidget() override;
    CLightWidget(const CLightWidget&) = delete;
    CLightWidget& operator=(const CLightWidget&) = delete;

    // What gets the widget's input. By default the forwarding targets below.
    virtual IMouseTarget& GetMouseControl() { return mouseTarget_; }
    virtual IKeyboardTarget& GetKeyboardControl() { return keyboardTarget_; }
    // Where a widget's own controls pass each event on to; whoever uses the widget may install a target
    // there.
    CMouseTarget& GetMouseTarget() { return mouseTarget_; }
    CKeyboardTarget& GetKeyboardTarget() { return keyboardTarget_; }

    Core::IEventProvider& GetPositionChangedEvents() { return positionChanged_; }
    Core::IEventProvider& GetInvalidatedEvents() { return invalidated_; }
    Core::TIArgEventProvider<const Core::C2DRectangle&>& GetInvalidatedRectEvents() {
        return invalidatedRect_;
    }

    bool IsEnabled() const override { return enabled_; }
    Core::IEventProvider& GetEnabledEventProvider() override { return enabledChanged_; }
    void Enable(bool enabled) override;
    Core::C2DPoint GetSize() const override;
    Core::IEventProvider& GetSizeChangedEvents() override { return GetGraphics().GetSizeChangedEvents(); }
    void SetSize(const Core::C2DPoint& size) override;

    HWND GetTopLevelHandle() const override;
    void Show(bool shown) override;
    bool IsShown() const override { return shown_; }
    bool IsVisible() const override;
    Core::IEventProvider& GetVisibilityEvents() override { return visibilityChanged_; }
    void SetPosition(const Core::C2DPoint& position) override;
    void Move(const Core::C2DPoint& offset) override;
    Core::C2DPoint GetPosition() const override { return position_; }
    void BringToFront() override;
    bool IsTransparent() const override;
    void SetFocus(bool focused) override;
    bool HasFocus() const override;
    Core::IEventProvider& GetFocusEvents() override { return focusChanged_; }
    void SetOpacity(float opacity) override;
    float GetOpacity() const override { return opacity_; }
    Core::IEventProvider& GetOpacityEvents() override { return opacityChanged_; }
    Core::TIArgEventProvider<const IEvent&>& GetEvents() override { return events_; }

    void SetAutoFocus(bool autoFocus) override;
    bool GetAutoFocus() const override;
    bool IsMouseOver() const override;
    bool HitTest(const Core::C2DPoint& point) const override;
    Core::TIArgEventProvider<const Core::C2DPoint&>& GetMouseHoverEvents() override { return hovered_; }
    Core::IEventProvider& GetMouseOverChangedEvents() override { return mouseOverChanged_; }
    void SetMouseSensitive(bool sensitive) override { mouseSensitive_ = sensitive; }
    bool IsMouseSensitive() const override { return mouseSensitive_; }
    void Invalidate(const Core::C2DRectangle& rectangle) override;
    void InvalidateAll() override;
    void SetCursor(const ICursor* cursor) override;
    const ICursor* GetCursor() const override { return cursor_.get(); }
    Core::C2DPoint GetOriginInWindow() const override;

    IWidget* GetHostWidget() const override;
    IInputManager* GetInputManager() const override;
    void SetParent(ILightWidget* parent, bool owned) override;
    void SetHost(IWidget* host, IInputManager* manager) override;
    ILightWidget* GetParent() const override { return parent_; }
    void AddChild(ILightWidget& child, bool owned) override;
    bool RemoveChild(ILightWidget& child) override;
    void RemoveAllChildren() override;
    std::unique_ptr<Containers::I2WaysIterator<ILightWidget>> CreateChildIterator() override;
    void PlaceAbove(ILightWidget& sibling) override; // nothing for those of other parents
    const Graphics::I2DGraphics& GetConstGraphics() const override;
    Graphics::I2DGraphics& GetRecursiveGraphics() override;
    IKeyboardTarget& GetLightKeyboardTarget() override;
    IMouseTarget& GetLightMouseTarget() override;
    Core::TIConstValue<EWidgetState>& GetWidgetState() override { return widgetState_; }
    void SetBuffered(bool buffered) override;
    bool IsBuffered() const override;

protected:
    // Repaints the widget as its graphics asks. It goes before the widget's other members, and takes the
    // widget out of its tree: what ends with them, say a gesture, has listeners that may repaint or lay out
    // the window, and they mustn't meet half a widget.
    class CGraphicsConnection {
    public:
        explicit CGraphicsConnection(CLightWidget& widget);
        ~CGraphicsConnection() { widget_.LeaveTree(); }

    private:
        CLightWidget& widget_;
        Core::TReaction<CLightWidget, const Core::C2DRectangle&> invalidate_;
        Core::TReaction<CLightWidget> followSize_;
    };

private:
    class CLightMouseTarget;
    class CLightKeyboardTarget;
    class CRecursiveGraphics;

    struct CChild {
        ILightWidget* widget;
        bool owned;
    };

    std::vector<CChild>::iterator FindChild(const ILightWidget& child);
    void InvalidateInParent(Core::C2DRectangle rectangle);
    void LeaveInput(); // before the widget leaves its tree
    void LeaveTree();  // for good
    void UpdateWidgetState();
    void FollowGraphicsSize();

    Core::CLifeMark life_;
    std::vector<CChild> children_; // the lowest first
    bool shown_ = true;
    bool enabled_ = true;
    bool mouseSensitive_ = true;
    Core::C2DPoint position_;
    float opacity_ = 1;
    Core::TValue<EWidgetState> widgetState_;
    std::unique_ptr<ICursor> cursor_;
    Core::C2DPoint knownSize_; // of the graphics: a widget that shrinks repaints what it covered
    CLightWidget* parent_ = nullptr;
    IWidget* host_ = nullptr; // this and the next one only in a root
    IInputManager* inputManager_ = nullptr;

    Core::CEventProvider visibilityChanged_, enabledChanged_, positionChanged_, invalidated_,
        mouseOverChanged_, focusChanged_, opacityChanged_;
    Core::TArgEventProvider<const Core::C2DRectangle&> invalidatedRect_;
    Core::TArgEventProvider<const Core::C2DPoint&> hovered_;
    Core::TArgEventProvider<const IEvent&> events_;

    CMouseTarget mouseTarget_;
    CKeyboardTarget keyboardTarget_;
    std::unique_ptr<CLightMouseTarget> lightMouseTarget_;
    std::unique_ptr<CLightKeyboardTarget> lightKeyboardTarget_;
    std::unique_ptr<CRecursiveGraphics> recursiveGraphics_;
};

} // namespace Korvo::GUI
