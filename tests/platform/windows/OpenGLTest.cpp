/*
 * Checks drawing with OpenGL in windows through the wgl calls, and the driver's own switches for
 * tests. A window test makes an OpenGLWindow, gives its device context a pixel format, creates a
 * rendering context for it and makes that current; the order is fixed, as each call needs the one
 * before. What was drawn is judged by reading pixels of the window, or by the state that OpenGL
 * reports. The limit on samples and the log of calls belong to OpenGLDriver and to no window, so a
 * change to them outlasts the window at hand.
 */
#include "drawing/opengldriver.h"
#include "gdihandles.h"

#include <windows.h>

#include <GL/gl.h>
#include <GL/glu.h>
#include <gtest/gtest.h>

#include <cstring>

namespace {

constexpr int WIDTH = 60, HEIGHT = 40;

// A window of its own class, as a 3-D view makes it.
class OpenGLWindow {
public:
    explicit OpenGLWindow(int width = WIDTH, int height = HEIGHT) {
        WNDCLASSA description = {};
        // CS_OWNDC gives the window one device context for its whole life, so the pixel format and
        // the drawing state stay with dc.
        description.style = CS_OWNDC;
        description.lpfnWndProc = DefWindowProcA;
        description.lpszClassName = "OpenGLTest";
        RegisterClassA(&description);
        window_ = CreateWindowExA(0, "OpenGLTest", "", WS_POPUP | WS_VISIBLE, 10, 10, width, height, nullptr,
                                  nullptr, nullptr, nullptr);
        dc = GetDC(window_);
    }
    // A class can't be unregistered while it has a window, so the window goes first; the next
    // object registers the class again.
    ~OpenGLWindow() {
        ReleaseDC(window_, dc);
        DestroyWindow(window_);
        UnregisterClassA("OpenGLTest", nullptr);
    }
    HDC dc;

private:
    HWND window_;
};

PIXELFORMATDESCRIPTOR DescribeFormat() {
    PIXELFORMATDESCRIPTOR descriptor = {};
    descriptor.nSize = sizeof(descriptor);
    descriptor.nVersion = 1;
    descriptor.dwFlags = PFD_DRAW_TO_WINDOW | PFD_SUPPORT_OPENGL | PFD_DOUBLEBUFFER;
    // These are wishes: ChoosePixelFormat takes the nearest format there is.
    descriptor.cColorBits = descriptor.cDepthBits = 32;
    return descriptor;
}

// The format with as many samples as asked for, or 0.
int FindFormat(HDC dc, int samples) {
    // wglGetProcAddress finds nothing without a current context, so the caller must have made one
    // current.
    const auto choose = reinterpret_cast<PFNWGLCHOOSEPIXELFORMATARBPROC>(
        reinterpret_cast<void (*)()>(wglGetProcAddress("wglChoosePixelFormatARB")));
    const int attributes[] = {WGL_DRAW_TO_WINDOW_ARB,
                              1,
                              WGL_SUPPORT_OPENGL_ARB,
                              1,
                              WGL_ACCELERATION_ARB,
                              WGL_FULL_ACCELERATION_ARB,
                              WGL_COLOR_BITS_ARB,
                              24,
                              WGL_ALPHA_BITS_ARB,
                              8,
                              WGL_DEPTH_BITS_ARB,
                              16,
                              WGL_STENCIL_BITS_ARB,
                              0,
                              WGL_DOUBLE_BUFFER_ARB,
                              1,
                              WGL_SAMPLE_BUFFERS_ARB,
                              1,
                              WGL_SAMPLES_ARB,
                              samples,
                              0,
                              0};
    int format = 0;
    UINT count = 0;
    // The call succeeds even when no format fits; then count is 0 and format means nothing.
    EXPECT_TRUE(choose(dc, attributes, nullptr, 1, &format, &count));
    return count ? format : 0;
}

} // namespace

TEST(OpenGL, ShowsWhatWasDrawnWhenTheBuffersAreSwapped) {
    const size_t handles = GdiHandles::Count();
    const PIXELFORMATDESCRIPTOR descriptor = DescribeFormat();
    int format = 0;
    for (const int samples : {0, 4}) { // the second window takes the format that the first one found
        const OpenGLWindow window;
        EXPECT_EQ(nullptr, wglCreateContext(window.dc)) << "no format yet";
        // The first round takes a format without samples; the second takes the one with 4 that
        // FindFormat found at the end of the first, where a context was current.
        format = format ? format : ChoosePixelFormat(window.dc, &descriptor);
        EXPECT_TRUE(SetPixelFormat(window.dc, format, &descriptor));
        EXPECT_FALSE(SetPixelFormat(window.dc, format == 1 ? 2 : 1, &descriptor))
            << "a window takes one format";
        const HGLRC context = wglCreateContext(window.dc);
        EXPECT_EQ(nullptr, wglGetProcAddress("wglChoosePixelFormatARB"));
        ASSERT_TRUE(wglMakeCurrent(window.dc, context));
        EXPECT_NE(nullptr, std::strstr(reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS)),
                                       "GL_ARB_multisample"));
        GLint actual = -1, viewport[4] = {};
        glGetIntegerv(GL_SAMPLES, &actual);
        EXPECT_EQ(samples, actual);
        glGetIntegerv(GL_VIEWPORT, viewport);
        EXPECT_EQ(WIDTH, viewport[2]);

        // The nearer one of two areas hides the other one, whatever the order; y goes up.
        glEnable(GL_DEPTH_TEST);
        glMatrixMode(GL_PROJECTION);
        glLoadIdentity();
        gluOrtho2D(0, WIDTH, 0, HEIGHT);
        glClearColor(0, 0, 1, 0);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        glColor3f(1, 0, 0);
        // Under gluOrtho2D a higher z is nearer, so this area at 0 lies in front of the green one
        // at -0.5, though that is drawn later.
        glRectf(0, 0, WIDTH, 10);
        glBegin(GL_QUADS);
        glColor3f(0, 1, 0);
        for (const auto& [x, y] : {std::make_pair(0, 0), {30, 0}, {30, 20}, {0, 20}}) {
            glVertex3f(static_cast<float>(x), static_cast<float>(y), -0.5f);
        }
        glEnd();
        EXPECT_NE(RGB(0, 0, 255), GetPixel(window.dc, 5, 5));
        EXPECT_TRUE(SwapBuffers(window.dc));
        EXPECT_EQ(RGB(0, 0, 255), GetPixel(window.dc, 5, 5));
        // GetPixel counts rows from the top: HEIGHT - 15 is 15 above the lower edge, over the red
        // strip of 10 and within the green area of 20. At HEIGHT - 5 red hides green.
        EXPECT_EQ(RGB(0, 255, 0), GetPixel(window.dc, 5, HEIGHT - 15));
        EXPECT_EQ(RGB(255, 0, 0), GetPixel(window.dc, 5, HEIGHT - 5));
        EXPECT_EQ(RGB(255, 0, 0), GetPixel(window.dc, 50, HEIGHT - 5));

        format = FindFormat(window.dc, 4);
        EXPECT_TRUE(wglMakeCurrent(nullptr, nullptr));
        EXPECT_FALSE(SwapBuffers(window.dc));
        EXPECT_TRUE(wglDeleteContext(context));
        EXPECT_FALSE(wglMakeCurrent(window.dc, context));
    }
    EXPECT_EQ(handles, GdiHandles::Count());
}

TEST(OpenGL, NeedsNoMoreThanAScreenForHugeWindows) {
    constexpr int side = 8000; // a gigabyte with all samples
    const OpenGLWindow window(side, side);
    const PIXELFORMATDESCRIPTOR descriptor = DescribeFormat();
    SetPixelFormat(window.dc, 1, &descriptor);
    const HGLRC context = wglCreateContext(window.dc);
    ASSERT_TRUE(wglMakeCurrent(window.dc, context));
    glViewport(0, 0, side, side);
    glMatrixMode(GL_PROJECTION);
    glLoadIdentity();
    gluOrtho2D(0, side, 0, side);
    glClearColor(0, 0, 1, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glColor3f(1, 0, 0);
    // This covers columns 0 to 19 and rows 0 to 9 of the window, so 19, 9 is the last red pixel
    // and its neighbours below and to the right are blue.
    glRectf(0, side - 10, 20, side); // in the upper left corner
    EXPECT_TRUE(SwapBuffers(window.dc));
    EXPECT_EQ(RGB(255, 0, 0), GetPixel(window.dc, 19, 9));
    EXPECT_EQ(RGB(0, 0, 255), GetPixel(window.dc, 19, 10));
    EXPECT_EQ(RGB(0, 0, 255), GetPixel(window.dc, 20, 9));
    wglDeleteContext(context);
}

TEST(OpenGL, OffersAsManySamplesAsTheDriverHas) {
    const OpenGLWindow window;
    const PIXELFORMATDESCRIPTOR descriptor = DescribeFormat();
    SetPixelFormat(window.dc, 1, &descriptor);
    const HGLRC context = wglCreateContext(window.dc);
    wglMakeCurrent(window.dc, context);
    for (const int most : {0, 2, 4}) {
        OpenGLDriver::LimitSamples(most);
        // With a limit of 2, asking for 4 samples finds nothing and asking for 2 does; with 0,
        // both fail.
        EXPECT_EQ(most >= 4, FindFormat(window.dc, 4) != 0);
        EXPECT_EQ(most >= 2, FindFormat(window.dc, 2) != 0);
    }
    wglDeleteContext(context);
}

TEST(OpenGL, ShowsTestsWhatIsDrawn) {
    const auto draw = [] {
        glPushMatrix();
        glTranslatef(1, 0.5f, -2);
        glBegin(GL_LINES);
        glColor4f(1, 0, 0, 0.25f);
        glVertex3f(0, 1, 2);
        glEnd();
        glPopMatrix();
    };
    // Not logged yet, so the log below holds the calls of one draw, not two.
    draw();
    OpenGLDriver::LogCalls(true);
    draw();
    const std::vector<std::string> expected = {
        "glPushMatrix", "glTranslatef 1 0.5 -2", "glBegin 1", "glColor4f 1 0 0 0.25", "glVertex3f 0 1 2",
        "glEnd",        "glPopMatrix",
    };
    EXPECT_EQ(expected, OpenGLDriver::TakeCallLog());
    OpenGLDriver::LogCalls(false);
    draw();
    EXPECT_TRUE(OpenGLDriver::TakeCallLog().empty());
}
