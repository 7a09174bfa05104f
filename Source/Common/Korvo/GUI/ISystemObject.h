// What has a window of the system behind it, once it was created.
#pragma once

#include "Korvo/Core/C2DRectangle.h"
#include "Korvo/Core/IEventProvider.h"
#include "Korvo/System/IThreadInvoker.h"
#include "Korvo/System/ITimerProvider.h"

namespace Korvo::GUI {

class ISystemObject {
public:
    virtual void Destroy() = 0; // the window, not the object, which can create another one
    virtual Core::IEventProvider& GetDestroyEvents() = 0;
    virtual bool IsCreated() const = 0;
    virtual Core::C2DPoint GetClientSize() const = 0;
    virtual Core::C2DRectangle GetClientRect() const = 0;   // its place inside the window's frame
    virtual System::ITimerProvider& GetTimerProvider() = 0; // timers run while there is a window
    virtual System::IThreadInvoker& GetThreadInvoker() = 0; // runs commands on the window's thread
    virtual ~ISystemObject() = default;
};

} // namespace Korvo::GUI
