// Everything of a 3-D object but its own shape.
#pragma once

#include "Korvo/Core/CEventProvider.h"
#include "Korvo/Core/TCommand.h"
#include "Korvo/GUI/OpenGL/I3DObject.h"

#include <array>
#include <vector>

namespace Korvo::GUI::OpenGL {

class C3DObjectBase : public virtual I3DObject {
public:
    void SetVisible(bool visible) override;
    bool IsVisible() const override { return visible_; }
    void SetOpacity(float opacity) override;
    float GetOpacity() const override { return opacity_; }
    void SetPosition(float x, float y, float z) override;
    void Draw() override;
    void AddChild(std::unique_ptr<I3DObject> child) override;
    std::unique_ptr<I3DObject> RemoveChild(I3DObject& child) override;
    Core::IEventProvider& GetChangedEvents() override { return changed_; }

protected:
    virtual void DrawObject() = 0; // applies the opacity
    void NotifyVisible();          // nobody sees the changes of a hidden object

private:
    Core::TCommand<C3DObjectBase> followChild_{this, &C3DObjectBase::NotifyVisible}; // outlives the children
    float opacity_ = 1;
    bool visible_ = true;
    std::array<float, 3> position_ = {};
    Core::CEventProvider changed_;
    std::vector<std::unique_ptr<I3DObject>> children_;
};

// Only holds others together.
class C3DCompositeObject : public C3DObjectBase {
protected:
    void DrawObject() override {}
};

} // namespace Korvo::GUI::OpenGL
