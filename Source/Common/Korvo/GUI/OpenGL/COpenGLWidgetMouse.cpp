// How the mouse turns, moves and zooms a 3-D view.
#include "Korvo/GUI/OpenGL/COpenGLWidget.h"

#include <GL/glu.h>

#include <algorithm>
#include <cmath>

namespace Korvo::GUI::OpenGL {

using Core::C2DPoint;

namespace {

constexpr float Pi = 3.14159265358979f;
constexpr float Nothing = 4.37114e-5f; // vectors up to this length have no direction
constexpr float FarthestZ = -10;
constexpr double Identity[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

struct CDoublePoint {
    double x = 0, y = 0;
};

float GetLength(const C3DVector& vector) { return std::hypot(vector[0], vector[1], vector[2]); }

C3DVector Normalise(const C3DVector& vector) {
    const float length = GetLength(vector);
    if (!(length > Nothing)) return {};
    return {vector[0] / length, vector[1] / length, vector[2] / length};
}

C3DVector Cross(const C3DVector& a, const C3DVector& b) {
    return {a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]};
}

float Dot(const C3DVector& a, const C3DVector& b) { return a[0] * b[0] + a[1] * b[1] + a[2] * b[2]; }

// Where a point of the window lies on a ball that fills it.
C3DVector GetPointOnBall(const C2DPoint& point, const CDoublePoint& centre, const C2DPoint& size) {
    const float x = static_cast<float>((point.x - centre.x) * 2 / (size.x - 1));
    const float y = static_cast<float>((point.y - centre.y) * -2 / (size.y - 1));
    const float depth = 1 - x * x - y * y;
    return Normalise({x, y, depth > 0 ? std::sqrt(depth) : 0});
}

} // namespace

// Between the window and the space that the scene lies in.
struct COpenGLWidget::CProjection {
    // In window coordinates, from the bottom.
    CDoublePoint Project(const C3DVector& point) const {
        CDoublePoint result;
        double depth = 0;
        gluProject(point[0], point[1], point[2], Identity, matrix, viewport, &result.x, &result.y, &depth);
        return result;
    }

    // The point of the plane at z that shows at a point of the window.
    CDoublePoint Unproject(const C2DPoint& point, double z) const {
        double nearX = 0, nearY = 0, nearZ = 0, farX = 0, farY = 0, farZ = 0;
        gluUnProject(point.x, point.y, 0, Identity, matrix, viewport, &nearX, &nearY, &nearZ);
        gluUnProject(point.x, point.y, 1, Identity, matrix, viewport, &farX, &farY, &farZ);
        if (nearZ == farZ) return {};
        const double way = (nearZ - z) / (nearZ - farZ);
        return {nearX + (farX - nearX) * way, nearY + (farY - nearY) * way};
    }

    GLint viewport[4] = {};
    double matrix[16] = {};
};

COpenGLWidget::CProjection COpenGLWidget::GetProjection() const {
    CProjection projection;
    const CCurrentContext current(*this);
    glGetIntegerv(GL_VIEWPORT, projection.viewport);
    glGetDoublev(GL_PROJECTION_MATRIX, projection.matrix);
    return projection;
}

void COpenGLWidget::MoveScene(const C2DPoint& from, const C2DPoint& to) {
    const CProjection projection = GetProjection();
    const CDoublePoint start = projection.Unproject(from, scenePosition_[2]);
    const CDoublePoint end = projection.Unproject(to, scenePosition_[2]);
    const float y = static_cast<float>(scenePosition_[1] - (end.y - start.y)); // the window's y points down
    const Core::CLifeMark::CWatch watch(life_);
    SetPositionX(static_cast<float>(scenePosition_[0] + end.x - start.x));
    if (watch.IsAlive()) SetPositionY(y);
}

void COpenGLWidget::TurnScene(const C2DPoint& from, const C2DPoint& to) {
    const C2DPoint size = GetSize();
    CDoublePoint centre = GetProjection().Project(scenePosition_);
    centre.y = size.y - centre.y;
    const C3DVector start = GetPointOnBall(from, centre, size), end = GetPointOnBall(to, centre, size);
    const C3DVector axis = Cross(start, end);
    if (!(GetLength(axis) > Nothing)) return;
    const float degrees = std::acos(std::clamp(Dot(start, end), -1.0f, 1.0f)) * 180 * (1 / Pi);
    const C3DVector direction = Normalise(axis);
    {
        const CCurrentContext current(*this);
        glMatrixMode(GL_MODELVIEW);
        glPushMatrix();
        glLoadIdentity();
        glRotatef(degrees, direction[0], direction[1], direction[2]);
        glMultMatrixf(MakeRotationMatrix(rotation_).data());
        C3DMatrix turned = {};
        glGetFloatv(GL_MODELVIEW_MATRIX, turned.data());
        glPopMatrix();
        rotation_ = GetRotationAngles(turned);
    }
    InvalidateAll();
    const Core::CLifeMark::CWatch watch(life_);
    for (int axisIndex = 0; axisIndex < 3 && watch.IsAlive(); ++axisIndex)
        rotationEvents_[axisIndex].Notify();
}

void COpenGLWidget::CMouseTarget::OnLeftButtonDown(const IMouseEvent& event) {
    last_ = event.GetPosition();
    isDragging_ = true;
    widget_.gesture_.BeginCapture();
}

void COpenGLWidget::CMouseTarget::OnLeftButtonUp(const IMouseEvent&) {
    isDragging_ = false;
    widget_.gesture_.EndCapture();
}

// A step while the left button is down is part of that drag.
void COpenGLWidget::CMouseTarget::EndStep() {
    if (!isDragging_) widget_.gesture_.EndCapture();
}

void COpenGLWidget::CMouseTarget::OnRightButtonDown(const IMouseEvent&) {
    const Core::CLifeMark::CWatch watch(widget_.life_);
    widget_.gesture_.BeginCapture();
    if (watch.IsAlive()) widget_.ResetViewpoint();
    if (watch.IsAlive()) EndStep();
}

void COpenGLWidget::CMouseTarget::OnMouseDrag(const IMouseEvent& event) {
    if (!isDragging_) return;
    const C2DPoint from = last_, to = event.GetPosition(), size = widget_.GetSize();
    last_ = to;
    if (size.x <= 1 || size.y <= 1) return;
    const bool areBothDown = event.IsButtonDown(MouseButtonLeft) && event.IsButtonDown(MouseButtonRight);
    if (event.IsKeyDown(ModifierControl) || areBothDown) {
        widget_.MoveScene(from, to);
    } else {
        widget_.TurnScene(from, to);
    }
}

void COpenGLWidget::CMouseTarget::OnMouseWheel(const IMouseWheelEvent& event) {
    const Core::CLifeMark::CWatch watch(widget_.life_);
    const float step = event.IsKeyDown(ModifierShift) ? 0.03f : 0.3f;
    const int steps = event.GetWheelSteps();
    widget_.gesture_.BeginCapture();
    if (watch.IsAlive())
        widget_.SetPositionZ(std::clamp(widget_.GetPositionZ() - steps * step, FarthestZ, 0.0f));
    if (watch.IsAlive()) EndStep();
}

} // namespace Korvo::GUI::OpenGL
