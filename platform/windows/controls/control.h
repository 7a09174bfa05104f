// What all standard controls share: an object behind each window, its font, its painting and its questions to
// the parent. Like the window, the object belongs to the thread that created it.
#pragma once

#include "winuser.h"

#include <string>

class Control {
public:
    Control(const Control&) = delete;
    Control& operator=(const Control&) = delete;
    virtual ~Control() = default;

    // From now on each new window of this class gets an object of type T.
    template <class T>
    static void Register(const char* className, UINT style, LPCSTR cursor) {
        Register(className, style, cursor, [](HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
            if (message == WM_NCCREATE) {
                Attach(window, new T(window));
            }
            return Dispatch(window, message, wParam, lParam);
        });
    }

protected:
    explicit Control(HWND window) : window_(window) {}

    // The controls pass on what they don't answer themselves.
    virtual LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam);
    // The whole client area. The font is selected, and text leaves its background alone.
    virtual void Draw(HDC dc) = 0;

    // Null once the window is gone, which may happen in every message that the control sends. Calls on it
    // then do nothing, so most code needn't ask.
    HWND GetWindow() const { return window_; }
    DWORD GetStyle() const { return static_cast<DWORD>(GetWindowLongA(window_, GWL_STYLE)); }
    HFONT GetFont() const;
    RECT GetClient() const;
    std::string GetText() const;
    int MeasureText(const std::string& text) const;
    int GetLineHeight() const;

    // The focus is marked only once the keyboard is in use.
    bool IsFocusMarked() const { return usesKeyboard_ && GetFocus() == window_; }

    void Redraw() { InvalidateRect(window_, nullptr, FALSE); }
    // WM_COMMAND to the parent.
    void Notify(int code);
    // Asks the parent for the colours and the brush with WM_CTLCOLORSTATIC or the like.
    HBRUSH AskColours(HDC dc, UINT question) const;
    // Draws what the parent has there, for controls that don't fill their rectangle.
    void DrawParent(HDC dc) const;

private:
    static void Register(const char* className, UINT style, LPCSTR cursor, WNDPROC procedure);
    static void Attach(HWND window, Control* control);
    static LRESULT Dispatch(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    void Paint(HDC dc);
    void WatchKeyboard(UINT message);

    HWND window_;
    HFONT font_ = nullptr;
    bool usesKeyboard_ = false; // since it has the focus
    int running_ = 0;           // messages that are being handled; the object stays until the last one is
};
