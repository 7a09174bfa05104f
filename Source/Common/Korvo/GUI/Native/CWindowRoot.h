// Answers what a top-level window is asked from its native window or, while there is none, from what it was
// told. Creating the window applies all of that.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/TArgEventProvider.h"
#include "Korvo/Core/TOwnership.h"
#include "Korvo/Core/TReaction.h"
#include "Korvo/GUI/IWindow.h"
#include "Korvo/GUI/Native/CDefaultButtonManager.h"

#include <atomic>

namespace Korvo::GUI {

class CWindowRoot : public virtual IWindow {
public:
    ~CWindowRoot() override { deleting_.Notify(); }

    virtual Core::IEventProvider& GetDeletionEvents() { return deleting_; } // its events are still there

    bool IsEnabled() const override { return enabled_; }
    Core::IEventProvider& GetEnabledEventProvider() override { return enabledChanged_; }
    Core::C2DPoint GetSize() const override; // with the frame, unlike that of the widget over the same window
    Core::IEventProvider& GetSizeChangedEvents() override { return sizeChanged_; }
    void SetSize(const Core::C2DPoint& size) override;

    HWND GetTopLevelHandle() const override; // the owner
    bool IsShown() const override { return shown_; }
    bool IsVisible() const override;
    Core::IEventProvider& GetVisibilityEvents() override { return visibilityChanged_; }
    void SetPosition(const Core::C2DPoint& position) override; // on the screen
    void Move(const Core::C2DPoint& offset) override;
    Core::C2DPoint GetPosition() const override;
    void BringToFront() override;
    bool IsTransparent() const override;
    void SetFocus(bool focused) override;
    bool HasFocus() const override;
    Core::IEventProvider& GetFocusEvents() override { return focusChanged_; }
    void SetOpacity(float opacity) override;
    float GetOpacity() const override { return opacity_; }
    Core::IEventProvider& GetOpacityEvents() override { return opacityChanged_; }
    Core::TIArgEventProvider<const IEvent&>& GetEvents() override { return messages_; }

    void Destroy() override;
    Core::IEventProvider& GetDestroyEvents() override { return destroyed_; }
    bool IsCreated() const override { return window_ != nullptr; }
    Core::C2DPoint GetClientSize() const override;
    Core::C2DRectangle GetClientRect() const override;

    HWND GetHandle() const override { return window_; }
    void MakeTopMost() override;
    void SetTitle(const char* title) override;
    const char* GetTitle() const override;
    IWidget* GetContent() const override;
    // A content that isn't owned must outlive the window, or be taken back.
    void SetContent(IWidget* content, bool owned) override;
    CDefaultButtonManager& GetDefaultButtonManager() override { return defaultButton_; }
    void SetCloseOnEscape(bool close) override { closeOnEscape_ = close; }

protected:
    static constexpr int Unset = CW_USEDEFAULT; // a size that nobody asked for; queries read it as 0

    void FitToContent(); // the client area gets the content's size

    HWND window_ = nullptr;
    mutable Core::CCharString title_; // of the window, when last asked for
    // Asked for, and while there is a window what that has.
    Core::C2DPoint requestedSize_{Unset, Unset};
    Core::C2DPoint position_;
    float opacity_ = 1;
    std::atomic<bool> enabled_ = true; // any thread
    std::atomic<bool> shown_ = true;   // any thread
    bool closeOnEscape_ = false;

    Core::CEventProvider deleting_, destroyed_, sizeChanged_, focusChanged_, opacityChanged_, enabledChanged_,
        visibilityChanged_;
    Core::TArgEventProvider<const IEvent&> messages_;
    CDefaultButtonManager defaultButton_;

private:
    Core::TOwnership<IWidget> content_;
    Core::TReaction<CWindowRoot> fitToContent_{this, &CWindowRoot::FitToContent};
};

} // namespace Korvo::GUI
