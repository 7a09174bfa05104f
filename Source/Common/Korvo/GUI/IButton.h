// A push button, as the window that it lies in sees it.
#pragma once

#include "Korvo/GUI/IWidget.h"

namespace Korvo::GUI {

class IButton : public virtual IWidget {
public:
    virtual void SetDefault(bool isDefault) = 0; // the look of the one that Enter presses
    virtual void Click() = 0;
    virtual Core::IEventProvider& GetDeletionEvents() = 0; // while its other events are still there
};

class IButtonEventsHandler {
public:
    virtual void OnClick() = 0;
    virtual ~IButtonEventsHandler() = default;
};

} // namespace Korvo::GUI
