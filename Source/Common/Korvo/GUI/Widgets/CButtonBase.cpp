#include "Korvo/GUI/Widgets/CButtonBase.h"

#include "Korvo/GUI/IEvent.h"

#include <commctrl.h>

namespace Korvo::GUI::Widgets {

void CButtonBase::SetText(const char* text) {
    text_ = Core::CCharString(text);
    if (window_) SetWindowTextA(window_, text_);
}

void CButtonBase::SendClick() { SendMessageA(window_, BM_CLICK, 0, 0); }

bool CButtonBase::CreateButtonWindow(DWORD type, IWidget* parent) {
    InitCommonControls();
    if (!CreateControlWindow(0, "Button", text_, WS_CHILD | WS_TABSTOP | type, parent)) return false;
    SendMessageA(window_, WM_SETFONT, reinterpret_cast<WPARAM>(GetStockObject(DEFAULT_GUI_FONT)), FALSE);
    return true;
}

void CButtonBase::ChangeStyle(DWORD flag, bool set) {
    if (!window_) return;
    const LONG_PTR style = GetWindowLongA(window_, GWL_STYLE), bits = static_cast<LONG_PTR>(flag);
    SetWindowLongA(window_, GWL_STYLE, set ? style | bits : style & ~bits);
}

void CButtonBase::HandleMessage(INativeEvent& event) {
    switch (event.GetMessageNumber()) {
    case WM_PAINT: {
        // The system has the parent draw what shows around the button's face.
        IWidget* const parent = GetParentWidget();
        if (parent) parent->SetEraseBackground(true);
        CWidget::HandleMessage(event);
        if (parent) parent->SetEraseBackground(false);
        return;
    }
    case WM_KEYDOWN:
        // It goes no further: the window would press its default button, too.
        if (event.GetWParam() == VK_RETURN) return SendClick();
        break;
    case ReflectedMessage + WM_COMMAND:
        if (HIWORD(event.GetWParam()) == BN_CLICKED) return OnClicked(event);
        break;
    default:
        break;
    }
    CWidget::HandleMessage(event);
}

} // namespace Korvo::GUI::Widgets
