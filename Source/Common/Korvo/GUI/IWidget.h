// A native child window as a widget.
#pragma once

#include "Korvo/Containers/IIterator.h"
#include "Korvo/GUI/ISystemObject.h"
#include "Korvo/GUI/IWidgetBase.h"

#include <memory>

namespace Korvo::GUI {

// How a widget prepares what it shows: not at all, in a bitmap in the form of the screen, or in one in
// memory. Smooth lines are quick only in the latter: elsewhere the system is asked for each pixel.
enum EOffscreenType : int { OffscreenNone = 0, OffscreenDeviceDependent = 1, OffscreenDeviceIndependent = 2 };

class IWidget : public virtual IWidgetBase, public virtual ISystemObject {
public:
    virtual HWND GetHandle() const = 0; // null before creation
    virtual void InvalidateRect(const Core::C2DRectangle& rectangle, bool withChildren) = 0;

    virtual IWidget* GetParentWidget() const = 0; // null without one
    virtual void SetParentWidget(IWidget& parent) = 0;
    virtual std::unique_ptr<Containers::I2WaysIterator<IWidget>> CreateChildIterator() = 0; // topmost first
    virtual void PlaceAbove(IWidget& other) = 0;

    virtual bool IsTabStop() const = 0;
    virtual void SetTabStop(bool tabStop) = 0;

    // GetPosition counts from the corner of the parent's frame, this one from that of its client area.
    virtual Core::C2DPoint GetPositionInParent() const = 0;
    virtual Core::C2DPoint GetPositionOnScreen() const = 0;

    virtual const Graphics::I2DDrawer& GetDrawer() const = 0;
    virtual Graphics::I2DDrawer& GetDrawer() = 0; // prints the widget into any surface

    virtual void SetEraseBackground(bool erase) = 0; // erasing paints the background graphics
    virtual void SetOffscreenType(int type) = 0;     // EOffscreenType
    virtual void
    EnableDeferredUpdate(bool enabled) = 0; // invalid parts are painted soon, not when all is idle
};

} // namespace Korvo::GUI
