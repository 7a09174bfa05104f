// Anything that a layout arranges. Positions and sizes are in pixels; positions count from where the root of
// the tree was placed, not from the parent. All on the user interface's thread.
#pragma once

#include "Korvo/Core/C2DPoint.h"
#include "Korvo/Graphics/I2DGraphics.h"

namespace Korvo::Layout {

class IGroupLayoutCell;

class ILayoutCell : public virtual Graphics::I2DSize {
public:
    virtual void Clear() = 0;                                // lets go of the content
    virtual void Relayout() = 0;                             // `Layout` where the cell lies
    virtual void Layout(const Core::C2DPoint& position) = 0; // `Measure`, then `Place`
    virtual void Measure() = 0; // finds the cell's size; nothing if no change asked for it
    virtual void Place(const Core::C2DPoint& position) = 0;

    virtual bool HasParent() const = 0;
    virtual void SetParent(IGroupLayoutCell* parent) = 0; // for the group that takes or drops the cell
    virtual void RemoveFromParent() = 0;                  // the cell itself stays alive

    // A cell that isn't displayed takes no room in its group.
    virtual void SetDisplay(bool display) = 0;
    virtual bool GetDisplay() const = 0;
    virtual bool IsDisplayed() const = 0; // and so are all groups around it

    // A tree is built with its layout disabled. Enabling the root lays out all of it; from then on every
    // change does so by itself, as far as it reaches. `Relayout`, `Layout`, `Measure` and `Place` always
    // work.
    virtual void EnableLayout(bool enable) = 0;
    virtual bool IsLayoutEnabled() const = 0;
    // To be called after every change of the cell's content.
    virtual void UpdateLayout() = 0;
};

} // namespace Korvo::Layout
