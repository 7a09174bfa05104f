// Where a child lies in its group and what room it takes there. The group's own copy of a child's options is
// live: every real change lays the group out again.
#pragma once

#include "Korvo/Core/Align.h"
#include "Korvo/Core/IEventProvider.h"

namespace Korvo::Layout {

class ILayoutOptions {
public:
    virtual void SetVAlign(Core::Align::EVAlign align) = 0;
    virtual void SetHAlign(Core::Align::EHAlign align) = 0;
    // Fixed positions are measured from the group's corner, and stay in force once set.
    virtual void SetHPosition(int position) = 0;
    virtual void SetVPosition(int position) = 0;
    // Parts of the room inside the group's margins (1 is all of it); negative for none.
    virtual void SetRelativeWidth(float width) = 0;
    virtual void SetRelativeHeight(float height) = 0;
    // The child's weight when a row or column shares out its extra room.
    virtual void SetFlex(float flex) = 0;

    virtual Core::Align::EVAlign GetVAlign() const = 0;
    virtual Core::Align::EHAlign GetHAlign() const = 0;
    virtual int GetHPosition() const = 0;
    virtual int GetVPosition() const = 0;
    virtual float GetRelativeWidth() const = 0;
    virtual float GetRelativeHeight() const = 0;
    virtual float GetFlex() const = 0;
    virtual Core::IEventProvider& GetChangedEvents() = 0;
    virtual ~ILayoutOptions() = default;
};

} // namespace Korvo::Layout
