#include "Korvo/GUI/OpenGL/COpenGLWidgetBase.h"

#include "Korvo/Graphics/Surfaces/CDIBBitmap.h"
#include "Korvo/Graphics/Surfaces/DrawSurfaces.h"

#include <cstring>

namespace Korvo::GUI::OpenGL {

namespace {

constexpr int NoFormat = -1;

const char* ReadText(GLenum name) {
    const GLubyte* const text = glGetString(name);
    return text ? reinterpret_cast<const char*>(text) : "";
}

PIXELFORMATDESCRIPTOR GetPlainFormat() {
    PIXELFORMATDESCRIPTOR format = {};
    format.nSize = sizeof(format);
    format.nVersion = 1;
    format.dwFlags = PFD_DRAW_TO_WINDOW | PFD_SUPPORT_OPENGL | PFD_DOUBLEBUFFER;
    format.iPixelType = PFD_TYPE_RGBA;
    format.cColorBits = 32;
    format.cDepthBits = 32;
    format.iLayerType = PFD_MAIN_PLANE;
    return format;
}

// A format with several samples for each pixel, which makes edges smooth. A context has to be current.
int FindMultisampledFormat(HDC dc) {
    if (!std::strstr(ReadText(GL_EXTENSIONS), "GL_ARB_multisample")) return NoFormat;
    const auto choose = reinterpret_cast<PFNWGLCHOOSEPIXELFORMATARBPROC>(
        reinterpret_cast<void*>(wglGetProcAddress("wglChoosePixelFormatARB")));
    if (!choose) return NoFormat;
    for (const int samples : {4, 2}) {
        const int wanted[] = {WGL_DRAW_TO_WINDOW_ARB,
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
        int format = NoFormat;
        UINT count = 0;
        if (choose(dc, wanted, nullptr, 1, &format, &count) && count > 0) return format;
    }
    return NoFormat;
}

} // namespace

COpenGLWidgetBase::CCurrentContext::CCurrentContext(const COpenGLWidgetBase& widget)
    : window_(widget.GetHandle()), dc_(::GetDC(window_)) {
    wglMakeCurrent(dc_, widget.context_);
}

COpenGLWidgetBase::CCurrentContext::~CCurrentContext() {
    wglMakeCurrent(nullptr, nullptr);
    ReleaseDC(window_, dc_);
}

bool COpenGLWidgetBase::CreateNativeWindow(IWidget* parent) {
    const CWindowKind kind = {true, false, CS_OWNDC};
    format_ = NoFormat;
    if (!CreateChildWindow(parent, kind)) return false;
    int multisampled = NoFormat;
    {
        const CCurrentContext current(*this);
        ReadDriver();
        multisampled = FindMultisampledFormat(current.GetDC());
    }
    // A window takes only one format in its life, so a better one needs a new window.
    format_ = multisampled;
    const bool isCreated = multisampled == NoFormat || CreateChildWindow(parent, kind);
    driverChanged_.Notify();
    return isCreated;
}

void COpenGLWidgetBase::ReadDriver() {
    vendor_ = ReadText(GL_VENDOR);
    renderer_ = ReadText(GL_RENDERER);
    version_ = ReadText(GL_VERSION);
}

void COpenGLWidgetBase::CreateContext() {
    const HDC dc = GetDC(window_);
    const PIXELFORMATDESCRIPTOR plain = GetPlainFormat();
    if (format_ == NoFormat) format_ = ChoosePixelFormat(dc, &plain);
    SetPixelFormat(dc, format_, &plain);
    context_ = wglCreateContext(dc);
    ReleaseDC(window_, dc);
}

void COpenGLWidgetBase::DeleteContext() {
    if (context_) wglDeleteContext(context_);
    context_ = nullptr;
}

void COpenGLWidgetBase::Print(HDC dc) {
    const Core::C2DPoint size = GetClientSize();
    Graphics::CDIBBitmap picture(32, size);
    if (!context_ || !picture.GetBits()) return;
    {
        const CCurrentContext current(*this);
        Render();
        glReadPixels(0, 0, size.x, size.y, GL_BGRA, GL_UNSIGNED_BYTE,
                     picture.GetBits()); // both from the lowest row up
    }
    const auto surface = Graphics::CreateDrawSurface(dc);
    if (!surface) return;
    surface->DrawBitmap(picture, {}, {}, size);
    surface->DetachDC();
}

void COpenGLWidgetBase::HandleMessage(INativeEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    switch (event.GetMessageNumber()) {
    case WM_CREATE:
        CWidget::HandleMessage(event);
        if (watch.IsAlive() && event.GetResult() != -1) CreateContext();
        return;
    case WM_DESTROY:
        DeleteContext();
        CWidget::HandleMessage(event);
        return;
    case WM_SIZE:
        CWidget::HandleMessage(event);
        if (watch.IsAlive() && context_) {
            const CCurrentContext current(*this);
            SetupView();
        }
        return;
    case WM_PAINT: {
        PAINTSTRUCT paint = {};
        BeginPaint(window_, &paint); // only marks the window as painted
        EndPaint(window_, &paint);
        event.SetResult(0);
        if (!context_) return;
        const CCurrentContext current(*this);
        Render();
        SwapBuffers(current.GetDC());
        return;
    }
    case WM_PRINTCLIENT:
        Print(reinterpret_cast<HDC>(event.GetWParam()));
        event.SetResult(0);
        return;
    default:
        CWidget::HandleMessage(event);
        return;
    }
}

} // namespace Korvo::GUI::OpenGL
