// What a 3-D view shows: objects that carry others. Changes travel up to the view as far as all is visible.
#pragma once

#include "Korvo/Core/IEventProvider.h"

#include <memory>

namespace Korvo::GUI::OpenGL {

class I3DObject {
public:
    virtual void SetVisible(bool visible) = 0;
    virtual bool IsVisible() const = 0;
    virtual void SetOpacity(float opacity) = 0; // 0 to 1
    virtual float GetOpacity() const = 0;
    virtual void SetPosition(float x, float y, float z) = 0; // in the parent
    virtual void Draw() = 0; // into the current context; whoever calls it asks IsVisible first
    virtual void AddChild(std::unique_ptr<I3DObject> child) = 0;
    virtual std::unique_ptr<I3DObject> RemoveChild(I3DObject& child) = 0; // null when it is none
    virtual Core::IEventProvider& GetChangedEvents() = 0;
    virtual ~I3DObject() = default;
};

} // namespace Korvo::GUI::OpenGL
