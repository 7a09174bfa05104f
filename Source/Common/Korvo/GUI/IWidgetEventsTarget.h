// Receives what happens to a native widget or window itself.
#pragma once

namespace Korvo::GUI {

class IEnableEvent;
class IEvent;
class IPositionEvent;
class ISizeEvent;
class IWindowCreateEvent;

class IWidgetBaseEventsTarget {
public:
    virtual void OnSize(const ISizeEvent& event) = 0;
    virtual void OnMove(const IPositionEvent& event) = 0;
    virtual void OnEnable(const IEnableEvent& event) = 0;
    virtual ~IWidgetBaseEventsTarget() = default;
};

class IWidgetEventsTarget : public virtual IWidgetBaseEventsTarget {
public:
    virtual bool OnCreate(const IWindowCreateEvent& event) = 0; // false: there will be no window
    virtual void OnDestroy(const IEvent& event) = 0;
};

} // namespace Korvo::GUI
