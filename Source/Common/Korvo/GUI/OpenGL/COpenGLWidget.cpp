#include "Korvo/GUI/OpenGL/COpenGLWidget.h"

#include <GL/glu.h>

#include <algorithm>

namespace Korvo::GUI::OpenGL {

namespace {

constexpr float Pi = 3.14159265358979f;

float ToRadians(float degrees) { return degrees * (Pi / 180); }
float ToDegrees(float radians) { return radians * 180 * (1 / Pi); }

void DrawPyramid() {
    const struct { float x, z; } corners[] = {{-1, 1}, {1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
    glBegin(GL_TRIANGLES);
    for (int i = 0; i < 4; ++i) {
        const bool isEven = i % 2 == 0;
        glColor3f(1, 0, 0);
        glVertex3f(0, 1, 0);
        glColor3f(0, isEven, !isEven);
        glVertex3f(corners[i].x, -1, corners[i].z);
        glColor3f(0, !isEven, isEven);
        glVertex3f(corners[i + 1].x, -1, corners[i + 1].z);
    }
    glEnd();
}

void DrawCube() {
    // The colour of each face, and what its four corners have in common.
    const struct {
        float red, green, blue;
        int axis;
        float side;
    } faces[] = {{0, 1, 0, 1, 1},  {1, 0.5f, 0, 1, -1}, {1, 0, 0, 2, 1},
                 {1, 1, 0, 2, -1}, {0, 0, 1, 0, -1},    {1, 0, 1, 0, 1}};
    const float around[][2] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};
    glBegin(GL_QUADS);
    for (const auto& face : faces) {
        glColor3f(face.red, face.green, face.blue);
        for (const auto& corner : around) {
            float vertex[3];
            vertex[face.axis] = face.side;
            vertex[(face.axis + 1) % 3] = corner[0];
            vertex[(face.axis + 2) % 3] = corner[1];
            glVertex3f(vertex[0], vertex[1], vertex[2]);
        }
    }
    glEnd();
}

} // namespace

void COpenGLWidget::SetPositionAlong(int axis, float position) {
    if (scenePosition_[axis] == position) return;
    scenePosition_[axis] = position;
    InvalidateAll();
    positionEvents_[axis].Notify();
}

float COpenGLWidget::GetRotationAbout(int axis) const { return ToDegrees(rotation_[axis]); }

void COpenGLWidget::SetRotationAbout(int axis, float degrees) {
    const float radians = ToRadians(degrees);
    if (rotation_[axis] == radians) return;
    rotation_[axis] = radians;
    InvalidateAll();
    rotationEvents_[axis].Notify();
}

void COpenGLWidget::SetScaleAlong(int axis, float scale) {
    if (scale_[axis] == scale) return;
    scale_[axis] = scale;
    InvalidateAll();
}

void COpenGLWidget::SetDefaultRotationX(float degrees) { defaultRotation_[0] = ToRadians(degrees); }
void COpenGLWidget::SetDefaultRotationY(float degrees) { defaultRotation_[1] = ToRadians(degrees); }
void COpenGLWidget::SetDefaultRotationZ(float degrees) { defaultRotation_[2] = ToRadians(degrees); }

void COpenGLWidget::ResetViewpoint() {
    const Core::CLifeMark::CWatch watch(life_);
    scenePosition_ = defaultPosition_;
    rotation_ = defaultRotation_;
    InvalidateAll();
    for (auto* events : {&positionEvents_, &rotationEvents_})
        for (int axis = 0; axis < 3 && watch.IsAlive(); ++axis)
            (*events)[axis].Notify();
}

void COpenGLWidget::SetupView() {
    const Core::C2DPoint size = GetSize();
    glViewport(0, 0, size.x, size.y);
    glMatrixMode(GL_PROJECTION);
    glLoadIdentity();
    gluPerspective(45, static_cast<float>(size.x) / std::max(size.y, 1), 0.1, 100);
    glHint(GL_PERSPECTIVE_CORRECTION_HINT, GL_NICEST);
    glMatrixMode(GL_MODELVIEW);
    glLoadIdentity();

    glClearDepth(1);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glClearColor(0, 0, 0, 0);
    glEnable(GL_BLEND);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    glShadeModel(GL_SMOOTH);
    for (const GLenum smoothing : {GL_LINE_SMOOTH, GL_POINT_SMOOTH, GL_POLYGON_SMOOTH, GL_MULTISAMPLE})
        glEnable(smoothing);
    for (const GLenum hint : {GL_LINE_SMOOTH_HINT, GL_POLYGON_SMOOTH_HINT, GL_POINT_SMOOTH_HINT})
        glHint(hint, GL_NICEST);
}

void COpenGLWidget::Render() {
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glMatrixMode(GL_MODELVIEW);
    glPushMatrix();
    glLoadIdentity();
    glTranslatef(scenePosition_[0], scenePosition_[1], scenePosition_[2]);
    glMultMatrixf(MakeRotationMatrix(rotation_).data());
    glScalef(scale_[0], scale_[1], scale_[2]);
    DrawScene();
    glPopMatrix();
}

void COpenGLWidget::DrawScene() {
    glTranslatef(-1.5f, 0, 0);
    DrawPyramid();
    glTranslatef(3, 0, 0);
    DrawCube();
}

} // namespace Korvo::GUI::OpenGL
