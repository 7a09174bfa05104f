#include "Korvo/GUI/Native/CWidgetIterator.h"

#include "Korvo/GUI/Native/CWidgetAdapter.h"

namespace Korvo::GUI {

void CWidgetIterator::First() {
    current_ = CWidgetAdapter::FromHandle(GetWindow(parent_.GetHandle(), GW_CHILD));
}

void CWidgetIterator::Last() {
    First();
    Step(GW_HWNDLAST);
}

void CWidgetIterator::Step(UINT relation) {
    if (current_) current_ = CWidgetAdapter::FromHandle(GetWindow(current_->GetHandle(), relation));
}

} // namespace Korvo::GUI
