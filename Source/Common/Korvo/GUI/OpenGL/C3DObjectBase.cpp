#include "Korvo/GUI/OpenGL/C3DObjectBase.h"

#include <GL/gl.h>

#include <algorithm>

namespace Korvo::GUI::OpenGL {

void C3DObjectBase::SetVisible(bool visible) {
    if (visible_ == visible) return;
    visible_ = visible;
    changed_.Notify();
}

void C3DObjectBase::SetOpacity(float opacity) {
    if (opacity_ == opacity) return;
    opacity_ = opacity;
    NotifyVisible();
}

void C3DObjectBase::SetPosition(float x, float y, float z) {
    position_ = {x, y, z};
    NotifyVisible();
}

void C3DObjectBase::NotifyVisible() {
    if (visible_) changed_.Notify();
}

void C3DObjectBase::Draw() {
    glPushMatrix();
    glTranslatef(position_[0], position_[1], position_[2]);
    DrawObject();
    for (const std::unique_ptr<I3DObject>& child : children_)
        if (child->IsVisible()) child->Draw();
    glPopMatrix();
}

void C3DObjectBase::AddChild(std::unique_ptr<I3DObject> child) {
    child->GetChangedEvents().AddListener(followChild_);
    children_.push_back(std::move(child));
    changed_.Notify();
}

std::unique_ptr<I3DObject> C3DObjectBase::RemoveChild(I3DObject& child) {
    const auto found =
        std::find_if(children_.begin(), children_.end(),
                     [&](const std::unique_ptr<I3DObject>& own) { return own.get() == &child; });
    if (found == children_.end()) return nullptr;
    child.GetChangedEvents().RemoveListener(&followChild_);
    std::unique_ptr<I3DObject> removed = std::move(*found);
    children_.erase(found);
    changed_.Notify();
    return removed;
}

} // namespace Korvo::GUI::OpenGL
