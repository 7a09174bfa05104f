#include "Korvo/GUI/CWidgetEventsTarget.h"

namespace Korvo::GUI {

void CWidgetEventsTarget::OnSize(const ISizeEvent& event) {
    if (next_) next_->OnSize(event);
}

void CWidgetEventsTarget::OnMove(const IPositionEvent& event) {
    if (next_) next_->OnMove(event);
}

void CWidgetEventsTarget::OnEnable(const IEnableEvent& event) {
    if (next_) next_->OnEnable(event);
}

bool CWidgetEventsTarget::OnCreate(const IWindowCreateEvent& event) {
    return !next_ || next_->OnCreate(event);
}

void CWidgetEventsTarget::OnDestroy(const IEvent& event) {
    if (next_) next_->OnDestroy(event);
}

} // namespace Korvo::GUI
