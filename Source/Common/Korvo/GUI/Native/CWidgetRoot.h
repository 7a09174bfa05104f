// Answers what a native widget is asked from its window or, while there is none, from what it was told.
// Creating a window applies all of that.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/TArgEventProvider.h"
#include "Korvo/GUI/ICursor.h"
#include "Korvo/GUI/IWidget.h"

#include <atomic>

namespace Korvo::GUI {

class CWidgetRoot : public virtual IWidget {
public:
    CWidgetRoot() = default;
    ~CWidgetRoot() override;
    CWidgetRoot(const CWidgetRoot&) = delete;
    CWidgetRoot& operator=(const CWidgetRoot&) = delete;

    virtual Core::IEventProvider& GetDeletionEvents() { return deleting_; } // its events are still there

    bool IsEnabled() const override { return enabled_; }
    Core::IEventProvider& GetEnabledEventProvider() override { return enabledChanged_; }
    Core::C2DPoint GetSize() const override;
    Core::IEventProvider& GetSizeChangedEvents() override { return sizeChanged_; }
    void SetSize(const Core::C2DPoint& size) override;

    HWND GetTopLevelHandle() const override;
    bool IsShown() const override { return shown_; }
    bool IsVisible() const override;
    Core::IEventProvider& GetVisibilityEvents() override { return visibilityChanged_; }
    void SetPosition(const Core::C2DPoint& position) override;
    void Move(const Core::C2DPoint& offset) override;
    Core::C2DPoint GetPosition() const override;
    void BringToFront() override;
    bool IsTransparent() const override { return false; }
    void SetFocus(bool focused) override;
    bool HasFocus() const override;
    Core::IEventProvider& GetFocusEvents() override { return focusChanged_; }
    void SetOpacity(float opacity) override;
    float GetOpacity() const override { return opacity_; }
    Core::IEventProvider& GetOpacityEvents() override { return opacityChanged_; }
    Core::TIArgEventProvider<const IEvent&>& GetEvents() override { return messages_; }

    void SetAutoFocus(bool autoFocus) override { autoFocus_ = autoFocus; }
    bool GetAutoFocus() const override { return autoFocus_; }
    bool IsMouseOver() const override { return mouseOver_; }
    bool HitTest(const Core::C2DPoint& point) const override;
    Core::TIArgEventProvider<const Core::C2DPoint&>& GetMouseHoverEvents() override { return hovered_; }
    Core::IEventProvider& GetMouseOverChangedEvents() override { return mouseOverChanged_; }
    void SetMouseSensitive(bool sensitive) override { mouseSensitive_ = sensitive; }
    bool IsMouseSensitive() const override { return mouseSensitive_; }
    void SetCursor(const ICursor* cursor) override;
    const ICursor* GetCursor() const override { return cursor_.get(); }
    Core::C2DPoint GetOriginInWindow() const override { return GetPositionInParent(); }

    void Destroy() override;
    Core::IEventProvider& GetDestroyEvents() override { return destroyed_; }
    bool IsCreated() const override { return window_ != nullptr; }
    Core::C2DPoint GetClientSize() const override;
    Core::C2DRectangle GetClientRect() const override;

    HWND GetHandle() const override { return window_; }
    IWidget* GetParentWidget() const override;
    void SetParentWidget(IWidget& parent) override;
    std::unique_ptr<Containers::I2WaysIterator<IWidget>> CreateChildIterator() override;
    void PlaceAbove(IWidget& other) override;
    bool IsTabStop() const override;
    void SetTabStop(bool tabStop) override;
    Core::C2DPoint GetPositionInParent() const override;
    Core::C2DPoint GetPositionOnScreen() const override;

protected:
    static constexpr int Unset = CW_USEDEFAULT; // a size that nobody asked for; queries read it as 0

    HWND window_ = nullptr;
    std::unique_ptr<ICursor> cursor_;
    // Asked for, and while there is a window what that has: the size with its frame, and the place in the
    // parent's client area.
    Core::C2DPoint requestedSize_;
    Core::C2DPoint position_;
    float opacity_ = 1;
    std::atomic<bool> enabled_ = true; // any thread
    std::atomic<bool> shown_ = true;   // any thread
    bool mouseOver_ = false;
    bool mouseSensitive_ = true;
    bool autoFocus_ = false;

    Core::CEventProvider deleting_, destroyed_, sizeChanged_, focusChanged_, opacityChanged_, enabledChanged_,
        visibilityChanged_, mouseOverChanged_;
    Core::TArgEventProvider<const Core::C2DPoint&> hovered_;
    Core::TArgEventProvider<const IEvent&> messages_;
};

} // namespace Korvo::GUI
