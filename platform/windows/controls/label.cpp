/*
 * Draws its text on the brush that the parent answers with, and leaves mouse and keyboard to
 * others.
 */
#include "label.h"

LRESULT Label::Handle(UINT message, WPARAM wParam, LPARAM lParam) {
    switch (message) {
    case WM_GETDLGCODE:
        return DLGC_STATIC;
    case WM_NCHITTEST:
        return HTTRANSPARENT; // the mouse means the window behind
    default:
        return Control::Handle(message, wParam, lParam);
    }
}

void Label::Draw(HDC dc) {
    RECT client = GetClient();
    FillRect(dc, &client, AskColours(dc, WM_CTLCOLORSTATIC));
    // DT_VCENTER works only together with DT_SINGLELINE, so centred text doesn't wrap.
    DrawTextA(dc, GetText().c_str(), -1, &client,
              GetStyle() & SS_CENTERIMAGE ? DT_SINGLELINE | DT_VCENTER : DT_WORDBREAK);
}
