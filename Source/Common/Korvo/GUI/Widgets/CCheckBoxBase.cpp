#include "Korvo/GUI/Widgets/CCheckBoxBase.h"

namespace Korvo::GUI::Widgets {

CCheckBoxBase::CCheckBoxBase() { SetSize({13, 13}); }

void CCheckBoxBase::SetChecked(bool checked) {
    SendMessageA(window_, BM_SETCHECK, checked ? BST_CHECKED : BST_UNCHECKED, 0);
}

bool CCheckBoxBase::IsChecked() const { return SendMessageA(window_, BM_GETCHECK, 0, 0) == BST_CHECKED; }

void CCheckBoxBase::SetPushLike(bool pushLike) {
    isPushLike_ = pushLike;
    ChangeStyle(BS_PUSHLIKE, pushLike);
}

bool CCheckBoxBase::CreateNativeWindow(IWidget* parent) {
    return CreateButtonWindow(BS_AUTOCHECKBOX | (isPushLike_ ? BS_PUSHLIKE : 0), parent);
}

void CCheckBoxBase::OnClicked(INativeEvent& notification) {
    const Core::CLifeMark::CWatch watch(life_);
    CWidget::HandleMessage(notification);
    if (watch.IsAlive()) GetEventsHandler().OnClick();
    if (watch.IsAlive()) clicked_.Notify();
}

} // namespace Korvo::GUI::Widgets
