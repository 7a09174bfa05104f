/*
 * Runs the nested message loops for a captured mouse and for a modal dialog, on the thread that
 * calls them. One ends when the capture leaves its window, the other when the dialog's window is
 * gone, and both post a WM_QUIT they take once more for the loop beneath. The open dialogs of a
 * thread form a chain of records on the stack, which is walked to cancel those whose user has
 * gone. A dialog's messages are first tried as navigation keys and dispatched otherwise, after
 * which the default button is marked anew.
 */
#include "modalloop.h"

#include "desktop.h"

namespace {

// Whose loop runs, beneath it those that wait, and perhaps above it a loop of the program's own.
struct OpenDialog {
    HWND dialog, user;
    const OpenDialog* below;
};
thread_local const OpenDialog* topDialog = nullptr;

void Dispatch(const MSG& message) {
    TranslateMessage(&message);
    DispatchMessageA(&message);
}

void FocusNextField(HWND dialog) {
    const bool isBackwards = GetKeyState(VK_SHIFT) < 0;
    const UINT step = isBackwards ? GW_HWNDPREV : GW_HWNDNEXT;
    const HWND focus = GetFocus();
    const HWND first = GetWindow(dialog, GW_CHILD);
    // With the focus elsewhere the search starts at the first child but steps on before it tests,
    // so that child comes last. Coming back to the start ends the loop when no other field fits.
    const HWND start = IsChild(dialog, focus) ? focus : first;
    HWND field = start;
    do {
        const HWND next = GetWindow(field, step);
        field = next ? next : GetWindow(field, isBackwards ? GW_HWNDLAST : GW_HWNDFIRST);
    } while (field != start && !(GetWindowLongA(field, GWL_STYLE) & WS_TABSTOP && IsWindowEnabled(field)));
    SetFocus(field);
    if (SendMessageA(field, WM_GETDLGCODE, 0, 0) & DLGC_HASSETSEL) {
        // From 0 to -1 selects all the text, so that typing replaces it.
        SendMessageA(field, EM_SETSEL, 0, -1);
    }
}

// Return means the push button that has the focus, else the first one: that one shows it.
void MarkDefaultButton(HWND dialog) {
    const auto isPushButton = [](HWND window) {
        return (SendMessageA(window, WM_GETDLGCODE, 0, 0) & (DLGC_DEFPUSHBUTTON | DLGC_UNDEFPUSHBUTTON)) != 0;
    };
    const HWND focus = GetFocus();
    HWND marked = IsChild(dialog, focus) && isPushButton(focus) ? focus : nullptr;
    for (HWND child = GetWindow(dialog, GW_CHILD); child; child = GetWindow(child, GW_HWNDNEXT)) {
        if (!isPushButton(child)) {
            continue;
        }
        marked = marked ? marked : child;
        const DWORD type = child == marked ? BS_DEFPUSHBUTTON : BS_PUSHBUTTON;
        // This runs after nearly every message, so only a button whose type really changes is set
        // and redrawn.
        if ((GetWindowLongA(child, GWL_STYLE) & BS_TYPEMASK) != type) {
            SendMessageA(child, BM_SETSTYLE, type, TRUE);
        }
    }
}

bool TakeDialogKey(HWND dialog, const MSG& message) {
    if (message.message != WM_KEYDOWN || (message.hwnd != dialog && !IsChild(dialog, message.hwnd))) {
        return false;
    }
    // The control is asked first, as it may want Tab, Return and Escape for itself.
    const LRESULT code = SendMessageA(message.hwnd, WM_GETDLGCODE, message.wParam, 0);
    if (code & DLGC_WANTALLKEYS) {
        return false;
    }
    switch (message.wParam) {
    case VK_TAB:
        FocusNextField(dialog);
        return true;
    case VK_RETURN: {
        // Return on a button with the id 7 sends 7; in any other control it sends IDOK.
        const bool isButton = (code & (DLGC_DEFPUSHBUTTON | DLGC_UNDEFPUSHBUTTON)) != 0;
        SendMessageA(dialog, WM_COMMAND, isButton ? GetWindowLongA(message.hwnd, GWL_ID) : IDOK, 0);
        return true;
    }
    case VK_ESCAPE:
        SendMessageA(dialog, WM_COMMAND, IDCANCEL, 0);
        return true;
    default:
        return false;
    }
}

} // namespace

void RunWhileCaptured(HWND window, const std::function<bool(const MSG&)>& take) {
    SetCapture(window);
    MSG message = {};
    while (GetCapture() == window) {
        if (!PeekMessageA(&message, nullptr, 0, 0, PM_REMOVE)) {
            Desktop::IsAttended() ? WaitMessage() : ReleaseCapture();
        } else if (message.message == WM_QUIT) {
            // Letting go of the capture ends this loop, and posting again is needed because the
            // quit was used up by taking it.
            ReleaseCapture();
            PostQuitMessage(static_cast<int>(message.wParam));
        } else if (!take(message)) {
            Dispatch(message);
        }
    }
}

void RunDialog(HWND dialog, HWND user) {
    // The record lives in this stack frame, so topDialog must be set back before returning.
    const OpenDialog own = {dialog, user, topDialog};
    topDialog = &own;
    ReleaseCapture();
    ShowWindow(dialog, SW_SHOWNORMAL);
    CancelDialogsWithoutUser(); // which may have ended when it lost the focus to the dialog
    MSG message = {};
    while (IsWindow(dialog)) {
        if (!PeekMessageA(&message, nullptr, 0, 0, PM_REMOVE)) {
            Desktop::IsAttended() ? WaitMessage() : SendMessageA(dialog, WM_COMMAND, IDCANCEL, 0);
        } else if (message.message == WM_QUIT) {
            SendMessageA(dialog, WM_COMMAND, IDCANCEL, 0);
            PostQuitMessage(static_cast<int>(message.wParam));
        } else {
            if (!TakeDialogKey(dialog, message)) {
                Dispatch(message);
            }
            MarkDefaultButton(dialog);
        }
    }
    topDialog = own.below;
}

void CancelDialogsWithoutUser() {
    for (const OpenDialog* open = topDialog; open; open = open->below) {
        // A closed dialog can still be in the chain while a loop above it runs, hence the second
        // check.
        if (open->user && !IsWindow(open->user) && IsWindow(open->dialog)) {
            SendMessageA(open->dialog, WM_COMMAND, IDCANCEL, 0);
        }
    }
}
