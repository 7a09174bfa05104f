// A 3-D view that a person turns with the mouse: a drag turns the scene as if it lay in a glass ball, with
// Control or the right button it moves the scene, the wheel brings it nearer, and the right button resets the
// view. Each of them is one gesture.
#pragma once

#include "Korvo/Core/CCapture.h"
#include "Korvo/GUI/CMouseTarget.h"
#include "Korvo/GUI/OpenGL/COpenGLWidgetBase.h"
#include "Korvo/GUI/OpenGL/ViewRotation.h"

namespace Korvo::GUI::OpenGL {

class COpenGLWidget : public COpenGLWidgetBase {
public:
    COpenGLWidget() : mouseTarget_(*this) {}

    float GetPositionX() const { return scenePosition_[0]; }
    float GetPositionY() const { return scenePosition_[1]; }
    float GetPositionZ() const { return scenePosition_[2]; }
    void SetPositionX(float position) { SetPositionAlong(0, position); }
    void SetPositionY(float position) { SetPositionAlong(1, position); }
    void SetPositionZ(float position) { SetPositionAlong(2, position); }
    Core::IEventProvider& GetPositionXEvents() { return positionEvents_[0]; }
    Core::IEventProvider& GetPositionYEvents() { return positionEvents_[1]; }
    Core::IEventProvider& GetPositionZEvents() { return positionEvents_[2]; }

    // In degrees.
    float GetRotationX() const { return GetRotationAbout(0); }
    float GetRotationY() const { return GetRotationAbout(1); }
    float GetRotationZ() const { return GetRotationAbout(2); }
    void SetRotationX(float degrees) { SetRotationAbout(0, degrees); }
    void SetRotationY(float degrees) { SetRotationAbout(1, degrees); }
    void SetRotationZ(float degrees) { SetRotationAbout(2, degrees); }
    Core::IEventProvider& GetRotationXEvents() { return rotationEvents_[0]; }
    Core::IEventProvider& GetRotationYEvents() { return rotationEvents_[1]; }
    Core::IEventProvider& GetRotationZEvents() { return rotationEvents_[2]; }

    float GetScaleX() const { return scale_[0]; }
    float GetScaleY() const { return scale_[1]; }
    float GetScaleZ() const { return scale_[2]; }
    void SetScaleX(float scale) { SetScaleAlong(0, scale); }
    void SetScaleY(float scale) { SetScaleAlong(1, scale); }
    void SetScaleZ(float scale) { SetScaleAlong(2, scale); }

    // Where ResetViewpoint and the right button go back to.
    void SetDefaultPositionX(float position) { defaultPosition_[0] = position; }
    void SetDefaultPositionY(float position) { defaultPosition_[1] = position; }
    void SetDefaultPositionZ(float position) { defaultPosition_[2] = position; }
    void SetDefaultRotationX(float degrees);
    void SetDefaultRotationY(float degrees);
    void SetDefaultRotationZ(float degrees);
    void ResetViewpoint();

    Core::ICapture& GetGesture() { return gesture_; }

protected:
    void SetupView() override;
    void Render() override;
    virtual void DrawScene(); // something to look at; derived widgets draw their own

    IMouseTarget& GetNativeMouseTarget() override { return mouseTarget_; }

private:
    class CMouseTarget : public GUI::CMouseTarget {
    public:
        explicit CMouseTarget(COpenGLWidget& widget)
            : GUI::CMouseTarget(&widget.nativeMouseTarget_), widget_(widget) {}

        void OnLeftButtonDown(const IMouseEvent& event) override;
        void OnLeftButtonUp(const IMouseEvent& event) override;
        void OnRightButtonDown(const IMouseEvent& event) override;
        void OnMouseDrag(const IMouseEvent& event) override;
        void OnMouseWheel(const IMouseWheelEvent& event) override;

    private:
        void EndStep();

        COpenGLWidget& widget_;
        bool isDragging_ = false;
        Core::C2DPoint last_;
    };

    struct CProjection;
    CProjection GetProjection() const;
    void MoveScene(const Core::C2DPoint& from, const Core::C2DPoint& to);
    void TurnScene(const Core::C2DPoint& from, const Core::C2DPoint& to);

    void SetPositionAlong(int axis, float position);
    float GetRotationAbout(int axis) const;
    void SetRotationAbout(int axis, float degrees);
    void SetScaleAlong(int axis, float scale);

    C3DVector scenePosition_ = {}, defaultPosition_ = {};
    C3DVector scale_ = {1, 1, 1};
    C3DVector rotation_ = {}, defaultRotation_ = {}; // in radians
    std::array<Core::CEventProvider, 3> positionEvents_, rotationEvents_;
    Core::CCapture gesture_;
    CMouseTarget mouseTarget_;
};

} // namespace Korvo::GUI::OpenGL
