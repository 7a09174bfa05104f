#include "Korvo/GUI/Native/CDefaultButtonManager.h"

#include <algorithm>

namespace Korvo::GUI {

CDefaultButtonManager::CButtonFocusCommand::CButtonFocusCommand(CDefaultButtonManager& manager,
                                                                IButton& button)
    : manager_(manager),
      button_(button),
      onFocusChanged_(button.GetFocusEvents(), this, &CButtonFocusCommand::OnFocusChanged),
      onDeletion_(button.GetDeletionEvents(), this, &CButtonFocusCommand::OnDeletion) {}

void CDefaultButtonManager::SetDefaultButton(IButton* button) {
    if (!button) {
        default_ = nullptr;
        return;
    }
    const bool isKnown =
        std::any_of(buttons_.begin(), buttons_.end(),
                    [button](const CButtonFocusCommand& known) { return &known.GetButton() == button; });
    if (!isKnown) buttons_.emplace_back(*this, *button);
    if (default_) default_->SetDefault(false);
    button->SetDefault(true);
    default_ = button;
}

void CDefaultButtonManager::RemoveAll() {
    default_ = nullptr;
    buttons_.clear();
}

void CDefaultButtonManager::Forget(const IButton& button) {
    if (default_ == &button) default_ = nullptr;
    buttons_.remove_if([&button](const CButtonFocusCommand& known) { return &known.GetButton() == &button; });
}

} // namespace Korvo::GUI
