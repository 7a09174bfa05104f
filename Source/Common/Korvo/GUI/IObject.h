// What every visible element offers: native widgets, light widgets and top-level windows. All on the
// user-interface thread; only Show and Enable of native ones may come from any thread.
//
// Setters do nothing for an equal value. Shown is what was asked for, visible is what can be seen.
#pragma once

#include "Korvo/Core/C2DPoint.h"
#include "Korvo/Core/IEnable.h"
#include "Korvo/Graphics/I2DGraphics.h"

#include <windows.h>

namespace Korvo::GUI {

class IEvent;

class IObject : public virtual Core::IEnable, public virtual Graphics::I2DSize {
public:
    virtual HWND GetTopLevelHandle() const = 0; // null outside every window

    virtual void Show(bool shown) = 0;
    virtual bool IsShown() const = 0;
    virtual bool IsVisible() const = 0;
    virtual Core::IEventProvider& GetVisibilityEvents() = 0;

    virtual void SetPosition(const Core::C2DPoint& position) = 0; // in the parent
    virtual void Move(const Core::C2DPoint& offset) = 0;
    virtual Core::C2DPoint GetPosition() const = 0;
    virtual void BringToFront() = 0; // among its siblings

    virtual bool IsTransparent() const = 0; // whether what lies beneath has to be painted first

    virtual void SetFocus(bool focused) = 0;
    virtual bool HasFocus() const = 0;
    virtual Core::IEventProvider& GetFocusEvents() = 0;

    virtual void SetOpacity(float opacity) = 0; // 0 to 1
    virtual float GetOpacity() const = 0;
    virtual Core::IEventProvider& GetOpacityEvents() = 0;

    // Every message or event that the element receives, after it was handled.
    virtual Core::TIArgEventProvider<const IEvent&>& GetEvents() = 0;
};

} // namespace Korvo::GUI
