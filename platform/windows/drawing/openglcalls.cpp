// The OpenGL calls whose effect can't be read back: they are noted here, when a test wants it, on their way
// to the driver.
#include "opengldriver.h"

#include <EGL/egl.h>
#include <GL/gl.h>

#include <sstream>
#include <utility>

namespace {

// OpenGL draws for one thread at a time, each with a context of its own.
thread_local bool isLogging = false;
thread_local std::vector<std::string> calls;

void Write(std::ostream& text, double argument) { text << ' ' << argument; }
void Write(std::ostream& text, const GLfloat* matrix) {
    for (int i = 0; i < 16; ++i) {
        Write(text, matrix[i]);
    }
}

template <class... Parameters>
class Call {
public:
    // The function is that of this file, which only gives its type.
    Call(const char* name, void (*)(Parameters...))
        : name_(name), driver_(reinterpret_cast<void (*)(Parameters...)>(eglGetProcAddress(name))) {}

    void operator()(Parameters... arguments) const {
        if (isLogging) {
            std::ostringstream text;
            text << name_;
            (Write(text, arguments), ...);
            calls.push_back(text.str());
        }
        driver_(arguments...);
    }

private:
    const char* const name_;
    void (*const driver_)(Parameters...);
};

} // namespace

void OpenGLDriver::LogCalls(bool on) {
    isLogging = on;
    calls.clear();
}

std::vector<std::string> OpenGLDriver::TakeCallLog() { return std::exchange(calls, {}); }

#define PASS_ON(name, parameters, arguments)                                                                 \
    void name parameters {                                                                                   \
        static const Call call(#name, name);                                                                 \
        call arguments;                                                                                      \
    }

PASS_ON(glClear, (GLbitfield buffers), (buffers))
PASS_ON(glPolygonMode, (GLenum face, GLenum mode), (face, mode))
PASS_ON(glBegin, (GLenum shape), (shape))
PASS_ON(glEnd, (), ())
PASS_ON(glColor3f, (GLfloat red, GLfloat green, GLfloat blue), (red, green, blue))
PASS_ON(glColor4f, (GLfloat red, GLfloat green, GLfloat blue, GLfloat alpha), (red, green, blue, alpha))
PASS_ON(glVertex3f, (GLfloat x, GLfloat y, GLfloat z), (x, y, z))
PASS_ON(glMatrixMode, (GLenum mode), (mode))
PASS_ON(glPushMatrix, (), ())
PASS_ON(glPopMatrix, (), ())
PASS_ON(glLoadIdentity, (), ())
PASS_ON(glTranslatef, (GLfloat x, GLfloat y, GLfloat z), (x, y, z))
PASS_ON(glRotatef, (GLfloat angle, GLfloat x, GLfloat y, GLfloat z), (angle, x, y, z))
PASS_ON(glScalef, (GLfloat x, GLfloat y, GLfloat z), (x, y, z))
PASS_ON(glMultMatrixf, (const GLfloat* matrix), (matrix))
