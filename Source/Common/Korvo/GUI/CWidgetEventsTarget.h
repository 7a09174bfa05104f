// Hands everything to the next target. A widget class derives from it, overrides what it needs to know of its
// own life, and points it at the widget's native handler.
#pragma once

#include "Korvo/GUI/IWidgetEventsTarget.h"

namespace Korvo::GUI {

class CWidgetEventsTarget : public virtual IWidgetEventsTarget {
public:
    explicit CWidgetEventsTarget(IWidgetEventsTarget* next = nullptr) : next_(next) {}
    void SetTarget(IWidgetEventsTarget* next) { next_ = next; }

    void OnSize(const ISizeEvent& event) override;
    void OnMove(const IPositionEvent& event) override;
    void OnEnable(const IEnableEvent& event) override;
    bool OnCreate(const IWindowCreateEvent& event) override;
    void OnDestroy(const IEvent& event) override;

private:
    IWidgetEventsTarget* next_; // not owned
};

} // namespace Korvo::GUI
