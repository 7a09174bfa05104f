#include "Korvo/GUI/Widgets/CDropDownListWidgetBase.h"

#include "Korvo/GUI/IEvent.h"

#include <commctrl.h>

namespace Korvo::GUI::Widgets {

namespace {

constexpr WPARAM ExpectedEntries = 13;

}

int CDropDownListWidgetBase::GetCount() const {
    return static_cast<int>(SendMessageA(window_, CB_GETCOUNT, 0, 0));
}

int CDropDownListWidgetBase::GetSelection() const {
    return window_ ? static_cast<int>(SendMessageA(window_, CB_GETCURSEL, 0, 0)) : CB_ERR;
}

void CDropDownListWidgetBase::SetSelection(int index) {
    SendMessageA(window_, CB_SETCURSEL, static_cast<WPARAM>(index), 0);
}

void CDropDownListWidgetBase::AddString(const char* text) {
    SendMessageA(window_, CB_ADDSTRING, 0, reinterpret_cast<LPARAM>(text));
}

void CDropDownListWidgetBase::InitStorage(int bytes) {
    SendMessageA(window_, CB_INITSTORAGE, ExpectedEntries, bytes);
}

void CDropDownListWidgetBase::SetFont(const Graphics::IFont& font) {
    // In use until the window has the new one.
    const std::unique_ptr<Graphics::IFont> previous = std::move(font_);
    font_.reset(font.Clone());
    SendMessageA(window_, WM_SETFONT, reinterpret_cast<WPARAM>(font_->GetHandle()), FALSE);
}

bool CDropDownListWidgetBase::CreateNativeWindow(IWidget* parent) {
    InitCommonControls();
    const DWORD style = WS_CHILD | WS_VSCROLL | WS_TABSTOP | CBS_DROPDOWNLIST;
    if (!CreateControlWindow(WS_EX_CLIENTEDGE, "ComboBox", "", style, parent)) return false;
    SendMessageA(window_, WM_SETFONT, reinterpret_cast<WPARAM>(GetStockObject(DEFAULT_GUI_FONT)), FALSE);
    return true;
}

void CDropDownListWidgetBase::HandleMessage(INativeEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    if (event.GetMessageNumber() == ReflectedMessage + WM_COMMAND) TellHandler(HIWORD(event.GetWParam()));
    if (watch.IsAlive()) CWidget::HandleMessage(event);
}

void CDropDownListWidgetBase::TellHandler(int notification) {
    switch (notification) {
    case CBN_SELCHANGE:
        return GetEventsHandler().OnSelectionChanged(GetSelection());
    case CBN_SELENDOK:
        return GetEventsHandler().OnSelectionEndOk();
    case CBN_SELENDCANCEL:
        return GetEventsHandler().OnSelectionEndCancel();
    default:
        return;
    }
}

} // namespace Korvo::GUI::Widgets
