// The window in which the host shows a plug-in's editor: as large as the editor, at the corner of the screen.
// A person uses it through the display, or the gestures of the host's options do. One thread creates it,
// calls it and dispatches its messages.
#pragma once

#include "host/CHostInstance.h"
#include "host/SPlayOptions.h"

#include <desktop.h>

class CEditorWindow {
public:
    // The instance must outlive it. Throws CHostFailure when there is no editor.
    explicit CEditorWindow(CHostInstance& instance);
    ~CEditorWindow();
    CEditorWindow(const CEditorWindow&) = delete;
    CEditorWindow& operator=(const CEditorWindow&) = delete;

    HWND GetHandle() const { return window_; }
    // Takes the messages that wait, and follows the editor's size.
    void Update();
    // Goes on for so long: the editor shows what changed a moment later.
    void Wait(int milliseconds);
    void Act(const SPlayOptions::SGesture& gesture);
    void WritePicture(const std::string& path); // PNG. Throws CHostFailure.

private:
    void FollowSize();

    CHostInstance& instance_;
    HWND window_;
    int resizeRequests_ = 0;
};
