// A 3-D view of one object with all that it carries. It repaints when any of them changes.
//
//     auto root = std::make_unique<C3DCompositeObject>();
//     root->AddChild(std::make_unique<CSurface>());
//     CGUI3DObjectViewer viewer(std::move(root));
#pragma once

#include "Korvo/Core/TReaction.h"
#include "Korvo/GUI/OpenGL/COpenGLWidget.h"
#include "Korvo/GUI/OpenGL/I3DObject.h"

namespace Korvo::GUI::OpenGL {

class CGUI3DObjectViewer : public COpenGLWidget {
public:
    explicit CGUI3DObjectViewer(std::unique_ptr<I3DObject> root) : root_(std::move(root)) {}

protected:
    void DrawScene() override {
        if (root_->IsVisible()) root_->Draw();
    }

private:
    void Repaint() { InvalidateAll(); }

    std::unique_ptr<I3DObject> root_;
    Core::TReaction<CGUI3DObjectViewer> repaint_{root_->GetChangedEvents(), this,
                                                 &CGUI3DObjectViewer::Repaint};
};

} // namespace Korvo::GUI::OpenGL
