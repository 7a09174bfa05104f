#include "Korvo/GUI/Widgets/CButton.h"

#include "Korvo/GUI/IEvent.h"

namespace Korvo::GUI::Widgets {

CButton::CButton() { SetSize({75, 23}); }

void CButton::SetDefault(bool isDefault) {
    ChangeStyle(BS_DEFPUSHBUTTON, isDefault);
    InvalidateAll();
}

void CButton::HandleMessage(INativeEvent& event) {
    const UINT message = event.GetMessageNumber();
    // The window's default button gets its look back when it hears that the focus has gone.
    if (message == WM_SETFOCUS || message == WM_KILLFOCUS) SetDefault(message == WM_SETFOCUS);
    // The second press of a double click was a click already.
    if (message == ReflectedMessage + WM_COMMAND && HIWORD(event.GetWParam()) == BN_DOUBLECLICKED) return;
    CButtonBase::HandleMessage(event);
}

} // namespace Korvo::GUI::Widgets
