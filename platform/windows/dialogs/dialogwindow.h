// A dialog of the system's own: a window with a caption over its owner, standard controls, and a band with
// buttons at the bottom. Used on the thread that calls Run.
#pragma once

#include "winuser.h"

#include <string>
#include <vector>

struct DialogButton {
    const char* text;
    int id;
};

class DialogWindow {
public:
    DialogWindow(const DialogWindow&) = delete;
    DialogWindow& operator=(const DialogWindow&) = delete;
    virtual ~DialogWindow();

    // Shows the dialog in the middle of its owner, which is disabled meanwhile, and returns when it was
    // closed or its owner is gone.
    void Run();

protected:
    // `client` is the size without the band. The first button is the default one.
    DialogWindow(HWND owner, const char* caption, SIZE client, const std::vector<DialogButton>& buttons);

    HWND GetWindow() const { return window_; }
    HWND Add(const char* className, const char* text, DWORD style, DWORD extendedStyle, const RECT& place,
             int id);
    void Close();

    // A button, Return (IDOK), Escape (IDCANCEL) or a notification of a control that was added.
    virtual void OnCommand(int id, int notification) = 0;
    // On the white part above the band.
    virtual void Draw(HDC dc) = 0;
    // Where the keyboard goes first: the default button.
    virtual HWND GetFirstField() const { return defaultButton_; }

private:
    static LRESULT Procedure(HWND window, UINT message, WPARAM wParam, LPARAM lParam);
    LRESULT Handle(UINT message, WPARAM wParam, LPARAM lParam);
    void Paint(HDC dc);

    const HWND user_;
    HWND window_ = nullptr;
    HWND defaultButton_ = nullptr;
    HWND disabledOwner_ = nullptr;
    const SIZE client_;
};

// The size of a text in the font of dialogs, broken into lines no wider than `width`.
SIZE MeasureDialogText(const std::string& text, int width);
