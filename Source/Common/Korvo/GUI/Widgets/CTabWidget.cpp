#include "Korvo/GUI/Widgets/CTabWidget.h"

#include "Korvo/GUI/IEvent.h"

#include <commctrl.h>

namespace Korvo::GUI::Widgets {

CTabWidget::CTabWidget() { SetSize({200, 200}); }

CTabWidget::~CTabWidget() { RemoveAllTabs(); }

bool CTabWidget::CreateNativeWindow(IWidget* parent) {
    InitCommonControls();
    const bool isCreated = CreateControlWindow(0, WC_TABCONTROLA, nullptr, WS_CHILD | WS_TABSTOP, parent);
    SendMessageA(GetHandle(), WM_SETFONT, reinterpret_cast<WPARAM>(GetStockObject(DEFAULT_GUI_FONT)), FALSE);
    SelectTab(selection_);
    return isCreated;
}

void CTabWidget::AddTab(const char* title, ICreatableWidget& page) {
    const int index = static_cast<int>(pages_.size());
    TCITEMA item = {};
    item.mask = TCIF_TEXT | TCIF_IMAGE;
    item.pszText = const_cast<char*>(title); // only read
    item.iImage = -1;
    SendMessageA(GetHandle(), TCM_INSERTITEMA, static_cast<WPARAM>(index), reinterpret_cast<LPARAM>(&item));
    pages_.push_back(&page);
    if (index == GetSelection()) {
        ShowSelectedPage();
    } else {
        page.Show(false);
    }
}

void CTabWidget::RemoveAllTabs() {
    SendMessageA(GetHandle(), TCM_DELETEALLITEMS, 0, 0);
    pages_.clear();
}

void CTabWidget::SelectTab(int index) {
    selection_ = index;
    if (!IsCreated()) return;
    HidePage(static_cast<int>(SendMessageA(GetHandle(), TCM_SETCURSEL, static_cast<WPARAM>(index), 0)));
    ShowSelectedPage();
}

int CTabWidget::GetSelection() {
    if (IsCreated()) selection_ = static_cast<int>(SendMessageA(GetHandle(), TCM_GETCURSEL, 0, 0));
    return selection_;
}

void CTabWidget::ShowSelectedPage() {
    const int index = GetSelection();
    if (index < 0 || index >= static_cast<int>(pages_.size())) return;
    ICreatableWidget& page = *pages_[index];
    if (!page.IsCreated()) page.CreateChild(*this);
    page.Show(true);
}

void CTabWidget::HidePage(int index) {
    if (index >= 0 && index < static_cast<int>(pages_.size())) pages_[index]->Show(false);
}

void CTabWidget::HandleMessage(INativeEvent& event) {
    if (event.GetMessageNumber() == ReflectedMessage + WM_NOTIFY) {
        switch (static_cast<int>(reinterpret_cast<const NMHDR*>(event.GetLParam())->code)) {
        case TCN_SELCHANGING:
            HidePage(GetSelection());
            event.SetResult(0); // nothing against it
            return;
        case TCN_SELCHANGE:
            ShowSelectedPage();
            event.SetResult(0);
            return;
        }
    }
    CWidget::HandleMessage(event);
}

} // namespace Korvo::GUI::Widgets
