// What native and light widgets have in common: the mouse, the cursor, and repainting.
#pragma once

#include "Korvo/Core/C2DRectangle.h"
#include "Korvo/GUI/IObject.h"

namespace Korvo::GUI {

class ICursor;

class IWidgetBase : public virtual IObject {
public:
    // Selects the picture or colour of what depends on the state.
    enum EWidgetState : int { StateDisabled = 0, StateNormal = 1, StateFocused = 2, StateMouseOver = 3 };

    // Takes the keyboard focus when the mouse comes over the widget, so that the wheel and keys work there.
    virtual void SetAutoFocus(bool autoFocus) = 0;
    virtual bool GetAutoFocus() const = 0;

    virtual bool IsMouseOver() const = 0;
    virtual bool HitTest(const Core::C2DPoint& point) const = 0; // in the widget's coordinates
    // With the position, when the mouse has rested for a while.
    virtual Core::TIArgEventProvider<const Core::C2DPoint&>& GetMouseHoverEvents() = 0;
    virtual Core::IEventProvider& GetMouseOverChangedEvents() = 0; // it came or left
    virtual void SetMouseSensitive(bool sensitive) = 0;            // else the mouse reaches what lies beneath
    virtual bool IsMouseSensitive() const = 0;

    virtual void Invalidate(const Core::C2DRectangle& rectangle) = 0; // in the widget's coordinates
    virtual void InvalidateAll() = 0;

    virtual void SetCursor(const ICursor* cursor) = 0; // keeps a clone; null leaves it to the parent
    virtual const ICursor* GetCursor() const = 0;

    // The widget's corner in the client area of the native window that it lies in.
    virtual Core::C2DPoint GetOriginInWindow() const = 0;
};

} // namespace Korvo::GUI
