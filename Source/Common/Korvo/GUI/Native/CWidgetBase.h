// Stands between a window and its procedure: every message takes the same three steps.
//
//   1. BeforeMessage keeps the widget's own record, runs timers and calls from other threads, and sends
//      notifications on to the control that they are about (number + ReflectedMessage).
//   2. HandleMessage does the widget's work, unless the first step consumed the message.
//   3. AfterMessage tells the listeners.
//
// Any of them may end with the widget deleted.
#pragma once

#include "Korvo/Core/CLifeMark.h"
#include "Korvo/Core/TCommand.h"
#include "Korvo/GUI/IWindowProc.h"
#include "Korvo/GUI/Native/CWidgetDrawer.h"
#include "Korvo/GUI/Native/CWidgetRoot.h"
#include "Korvo/GUI/Native/TGUIWin32TimerProvider.h"
#include "Korvo/GUI/Native/ThreadInvokers.h"

#include <thread>

namespace Korvo::GUI {

class CWidgetBase : public CWidgetRoot, public virtual IWindowProc {
public:
    static constexpr UINT ReflectedMessage = 0xBC00;

    CWidgetBase();
    ~CWidgetBase() override; // destroys the window

    // The widget of a window; null when it has none.
    static CWidgetBase* FromProperty(HWND window);

    void Enable(bool enabled) override; // any thread
    void Show(bool shown) override;     // any thread
    void SetOpacity(float opacity) override;
    void Invalidate(const Core::C2DRectangle& rectangle) override;
    void InvalidateAll() override;
    void InvalidateRect(const Core::C2DRectangle& rectangle, bool withChildren) override;
    const Graphics::I2DDrawer& GetDrawer() const override { return drawer_; }
    Graphics::I2DDrawer& GetDrawer() override { return drawer_; }
    virtual bool IsContentTransparent() const { return false; } // whatever the opacity of the widget
    void SetEraseBackground(bool) override {}
    void SetOffscreenType(int) override {}
    void EnableDeferredUpdate(bool enabled) override { deferredUpdate_ = enabled; }
    System::ITimerProvider& GetTimerProvider() override { return timers_; }
    System::IThreadInvoker& GetThreadInvoker() override { return invoker_; }

    void WindowProc(INativeEvent& event) override;

protected:
    virtual void ProcessMessage(INativeEvent& event);
    virtual void HandleMessage(INativeEvent& event) { WindowProc(event); }

    void Attach(HWND window);
    void Detach(); // the window lives on with its previous procedure

    Core::CLifeMark life_; // the window's thread only

private:
    // What the first step leaves to the others.
    struct CMessageRecord {
        bool consumed = false;
        bool enabledChanged = false;
        LRESULT reflected = 0; // the control's answer, which the default processing mustn't replace
    };

    static LRESULT CALLBACK Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    void BeforeMessage(INativeEvent& event, CMessageRecord& record);
    void AfterMessage(INativeEvent& event, const CMessageRecord& record);
    void TrackMouse(HWND window, DWORD events); // as TrackMouseEvent names them
    void ApplyShown();
    void ApplyEnabled();
    void UpdateNow();

    WNDPROC previousProcedure_ = nullptr; // null when it was this one
    std::thread::id thread_;              // of the window; that of none before there was one
    TGUIWin32TimerProvider<IWidget> timers_;
    CWin32WindowThreadInvoker invoker_;
    CWidgetDrawer drawer_;
    bool deferredUpdate_ = false;
    bool updatePending_ = false;
    Core::TCommand<CWidgetBase> update_;
};

} // namespace Korvo::GUI
