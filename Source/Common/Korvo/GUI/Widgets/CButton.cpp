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
    if (message == WM_SETFOCUS) SetDefault(true);
    // The second press of a double click was a click already.
    if (message == ReflectedMessage + WM_COMMAND && HIWORD(event.GetWParam()) == BN_DOUBLECLICKED) return;
    CButtonBase::HandleMessage(event);
}

} // namespace Korvo::GUI::Widgets
