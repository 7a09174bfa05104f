// Window messages decoded into events. Each reads the native event that it was made over.
//
//     CWin32NativeEvent native(window, message, wParam, lParam);
//     mouseTarget.OnMouseMove(CWin32MouseEvent(native));
//     return native.GetResult();
#pragma once

#include "Korvo/GUI/IEvent.h"

namespace Korvo::GUI {

// A message together with its answer. As it is an IEvent, too, it can go directly to receivers
// that need nothing decoded, such as OnMouseLeave or OnDestroy.
class CWin32NativeEvent : public virtual INativeEvent, public virtual IEvent {
public:
    CWin32NativeEvent(HWND window, UINT message, WPARAM wParam, LPARAM lParam)
        : window_(window), message_(message), wParam_(wParam), lParam_(lParam) {}
    explicit CWin32NativeEvent(const INativeEvent& other) // with a result of its own
        : CWin32NativeEvent(other.GetWindowHandle(), other.GetMessageNumber(), other.GetWParam(),
                            other.GetLParam()) {}

    UINT GetMessageNumber() const override { return message_; }
    WPARAM GetWParam() const override { return wParam_; }
    LPARAM GetLParam() const override { return lParam_; }
    HWND GetWindowHandle() const override { return window_; }
    LRESULT GetResult() const override { return result_; }
    void SetResult(LRESULT result) override { result_ = result; }
    // Receivers get events as const but still have to set a result, so the const is cast away. An
    // object that was itself defined const must not be changed this way.
    INativeEvent& GetNativeEvent() const override { return const_cast<CWin32NativeEvent&>(*this); }

private:
    HWND window_;
    UINT message_;
    WPARAM wParam_;
    LPARAM lParam_;
    // A message for which nobody sets a result is answered with 0.
    LRESULT result_ = 0;
};

// What the decoding events share: the native event they read.
template <class I>
class TWin32Event : public virtual I {
public:
    explicit TWin32Event(INativeEvent& native) : native_(native) {}
    INativeEvent& GetNativeEvent() const override { return native_; }

protected:
    // Neither owned nor copied: the native event must live longer than this one, and a result set
    // through it is seen by everybody who shares it.
    INativeEvent& native_;
};

// For messages with a point in lParam. RouteWheel also reads the place of a wheel message with it,
// which is on the screen.
class CWin32PositionEvent : public TWin32Event<IPositionEvent> {
public:
    using TWin32Event::TWin32Event;
    Core::C2DPoint GetPosition() const override;
};

// Buttons are read from wParam and so belong to the message, while modifiers are asked from the
// key state.
class CWin32MouseEvent : public TWin32Event<IMouseEvent> {
public:
    using TWin32Event::TWin32Event;
    Core::C2DPoint GetPosition() const override;
    bool IsKeyDown(int modifier) const override;
    bool IsButtonDown(int button) const override;
    bool IsAnyButtonDown() const override;
};

class CWin32MouseWheelEvent : public TWin32Event<IMouseWheelEvent> {
public:
    using TWin32Event::TWin32Event;
    int GetWheelSteps() const override;
    bool IsKeyDown(int modifier) const override;
};

// Serves key messages and WM_CHAR alike. For a WM_CHAR, GetKey gives KeyNone and GetChar the
// character; for the others, GetChar gives NoChar.
class CWin32KeyEvent : public TWin32Event<IKeyEvent> {
public:
    using TWin32Event::TWin32Event;
    int GetKey() const override;
    char GetChar() const override;
    bool IsKeyDown(int modifier) const override;
    // Counts the repeats merged into this one message, not those since the key went down.
    int GetRepeatCount() const override;
};

class CWin32HotKeyEvent : public TWin32Event<IHotKeyEvent> {
public:
    using TWin32Event::TWin32Event;
    int GetHotKey() const override;
    int GetHotKeyModifiers() const override;
};

class CWin32SizeEvent : public TWin32Event<ISizeEvent> {
public:
    using TWin32Event::TWin32Event;
    // For WM_SIZE this is the client area, without borders and caption.
    Core::C2DPoint GetSize() const override;
};

class CWin32EnableEvent : public TWin32Event<IEnableEvent> {
public:
    using TWin32Event::TWin32Event;
    bool IsEnabled() const override;
};

class CWin32OpenEvent : public TWin32Event<IWindowCreateEvent> {
public:
    using TWin32Event::TWin32Event;
    Core::C2DRectangle GetRect() const override;
};

} // namespace Korvo::GUI
