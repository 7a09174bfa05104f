// Stands between a top-level window and its procedure, as CWidgetBase does for child windows, and keeps the
// window as large as its content. The window belongs to two objects: this one and, beneath it, the widget
// that CWidgetAdapter makes of every window.
#pragma once

#include "Korvo/Core/CLifeMark.h"
#include "Korvo/GUI/Native/CWindowRoot.h"
#include "Korvo/GUI/Native/TGUIWin32TimerProvider.h"
#include "Korvo/GUI/Native/ThreadInvokers.h"

namespace Korvo::GUI {

class CWindowBase : public CWindowRoot {
public:
    CWindowBase();
    ~CWindowBase() override; // destroys the window

    static IWindow* FromHandle(HWND window); // null for windows of others

    // Disables the window's owner and returns when the window is gone, whoever destroys it; by then this
    // object may be deleted too. The messages of all windows of the thread are dispatched meanwhile. One of
    // them may run a loop of its own, which keeps this one from returning: the owner is enabled and focused
    // again as soon as the window goes.
    static void RunModalLoop(const IWindow& window);
    // Over its owner, or on the screen.
    static void CenterWindow(IWindow& window);
    // As near to a point of the screen as lets all of it be seen.
    static void PlaceWindow(IWindow& window, const Core::C2DPoint& position);

    void Enable(bool enabled) override; // any thread
    void Show(bool shown) override;     // any thread
    System::ITimerProvider& GetTimerProvider() override { return timers_; }
    System::IThreadInvoker& GetThreadInvoker() override { return invoker_; }

    void WindowProc(INativeEvent& event) override;

protected:
    virtual void ProcessMessage(INativeEvent& event);
    virtual void HandleMessage(INativeEvent& event) { WindowProc(event); }

    // A new native window; a previous one is destroyed. `owner` may be null.
    bool CreateDialogWindow(HWND owner);
    bool CreateFrameWindow(HWND owner, DWORD extendedStyle);

    Core::CLifeMark life_;

private:
    static LRESULT CALLBACK CreateProcedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    static LRESULT CALLBACK Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

    bool CreateTopLevelWindow(const char* classSuffix, int background, HWND owner, DWORD extendedStyle);
    void Attach(HWND window);
    void Detach(); // the window lives on with its previous procedure
    bool BeforeMessage(INativeEvent& event, bool& enabledChanged); // true: consumed
    void AfterMessage(INativeEvent& event, bool enabledChanged);
    bool HandleDialogKey(const INativeEvent& event); // Enter and Escape
    void ApplyShown();
    void ApplyEnabled();
    void WakeOwner();

    WNDPROC previousProcedure_ = nullptr;
    HWND disabledOwner_ = nullptr; // while the window is modal
    // Of the widget over the same window, which it goes with.
    Core::TReaction<CWindowBase> followSize_{this, &CWindowBase::FitToContent};
    TGUIWin32TimerProvider<IWindow> timers_;
    CWin32WindowThreadInvoker invoker_;
};

} // namespace Korvo::GUI
