// OpenGL in windows: Mesa draws into a framebuffer of its own, without any display, and SwapBuffers copies
// that into the picture of the window.
#include "drawing.h"
#include "opengldriver.h"
#include "winuser.h"

#define GL_GLEXT_PROTOTYPES
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GL/gl.h>
#include <GL/glext.h>

#include <atomic>
#include <cstring>
#include <map>

using namespace Gdi;

namespace {

// Pixel format i has SAMPLES[i - 1] samples, and otherwise what every format has.
constexpr int SAMPLES[] = {0, 2, 4};
std::atomic<int> mostSamples{4};

// The formats that windows were given.
struct WindowFormats {
    std::mutex lock;
    std::map<HWND, int> formats;
};

WindowFormats& GetWindowFormats() {
    static WindowFormats& formats = *new WindowFormats;
    return formats;
}

int GetFormat(HWND window) {
    WindowFormats& windows = GetWindowFormats();
    const std::lock_guard lock(windows.lock);
    const auto found = windows.formats.find(window);
    return found == windows.formats.end() ? 0 : found->second;
}

// Mesa's own renderer, whatever hardware there is: 3-D views then look the same everywhere.
EGLDisplay OpenDisplay() {
    const auto queryDevices =
        reinterpret_cast<PFNEGLQUERYDEVICESEXTPROC>(eglGetProcAddress("eglQueryDevicesEXT"));
    const auto queryString =
        reinterpret_cast<PFNEGLQUERYDEVICESTRINGEXTPROC>(eglGetProcAddress("eglQueryDeviceStringEXT"));
    EGLDeviceEXT devices[16];
    EGLint count = 0;
    if (!queryDevices || !queryString || !queryDevices(16, devices, &count)) {
        return EGL_NO_DISPLAY;
    }
    for (int i = 0; i < count; ++i) {
        const char* extensions = queryString(devices[i], EGL_EXTENSIONS);
        if (extensions && std::strstr(extensions, "EGL_MESA_device_software")) {
            const EGLDisplay display = eglGetPlatformDisplay(EGL_PLATFORM_DEVICE_EXT, devices[i], nullptr);
            return eglInitialize(display, nullptr, nullptr) ? display : EGL_NO_DISPLAY;
        }
    }
    return EGL_NO_DISPLAY;
}

// Stays for the whole process.
EGLDisplay GetDisplay() {
    static const EGLDisplay display = OpenDisplay();
    return display;
}

// A framebuffer with its colours and depths.
struct Framebuffer {
    GLuint framebuffer = 0, colours = 0, depths = 0;

    void Allocate(int width, int height, int samples) {
        if (!framebuffer) {
            glGenFramebuffers(1, &framebuffer);
            glGenRenderbuffers(1, &colours);
            glGenRenderbuffers(1, &depths);
        }
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        for (const auto& [buffer, format, attachment] :
             {std::make_tuple(colours, GL_RGBA8, GL_COLOR_ATTACHMENT0),
              std::make_tuple(depths, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT)}) {
            glBindRenderbuffer(GL_RENDERBUFFER, buffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer);
        }
    }
};

struct OpenGLContext : Object {
    static constexpr Kind KIND = Kind::OpenGLContext;
    OpenGLContext(EGLContext context, int format) : Object(KIND), context(context), format(format) {}
    ~OpenGLContext() override { eglDestroyContext(GetDisplay(), context); }

    // Makes the buffers as large as the window, but for what no screen could show: then they hold its upper
    // left part. The context must be current.
    void FitTo(HWND window) {
        RECT client = {};
        GetClientRect(window, &client);
        const int newWidth = std::clamp<int>(client.right, 1, GetSystemMetrics(SM_CXSCREEN)),
                  newHeight = std::clamp<int>(client.bottom, 1, GetSystemMetrics(SM_CYSCREEN));
        hiddenRows = std::max<int>(client.bottom - newHeight, 0);
        if (newWidth == width && newHeight == height) {
            return;
        }
        if (width == 0) {
            glViewport(0, 0, std::max<int>(client.right, 1), std::max<int>(client.bottom, 1));
            glScissor(0, 0, newWidth, newHeight);
        }
        width = newWidth;
        height = newHeight;
        resolved.Allocate(width, height, 0);
        drawn.Allocate(width, height, SAMPLES[format - 1]);
    }

    // What was drawn, with one sample for each pixel, becomes the source of what is read.
    void Resolve() const {
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, resolved.framebuffer);
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, resolved.framebuffer);
    }

    const EGLContext context;
    const int format;
    int width = 0, height = 0;
    int hiddenRows = 0;   // of the window, below the buffers
    Framebuffer drawn;    // what the user draws into
    Framebuffer resolved; // the same with one sample for each pixel
};

struct Current {
    std::shared_ptr<OpenGLContext> context;
    HWND window = nullptr;
};
thread_local Current current;

// Fills in the best format for pairs of attributes that a 0 ends: one with exactly as many samples as asked
// for.
BOOL ChooseFormat(HDC dc, const int* integers, const FLOAT*, UINT maximum, int* formats, UINT* count) {
    if (!Find<DeviceContext>(dc) || !count || (maximum && !formats)) {
        return FALSE;
    }
    *count = 0;
    int samples = 0;
    for (const int* pair = integers; pair && *pair; pair += 2) {
        const int value = pair[1];
        switch (pair[0]) {
        case WGL_SAMPLES_ARB:
            samples = value;
            break;
        case WGL_COLOR_BITS_ARB:
        case WGL_DEPTH_BITS_ARB:
        case WGL_ALPHA_BITS_ARB:
        case WGL_STENCIL_BITS_ARB: {
            const int offered = pair[0] == WGL_COLOR_BITS_ARB   ? 32
                                : pair[0] == WGL_DEPTH_BITS_ARB ? 24
                                : pair[0] == WGL_ALPHA_BITS_ARB ? 8
                                                                : 0;
            if (value > offered) {
                return TRUE;
            }
            break;
        }
        default: // every format draws to windows, accelerated and with two buffers
            break;
        }
    }
    for (int i = 0; i < 3 && maximum; ++i) {
        if (SAMPLES[i] == samples && samples <= mostSamples) {
            formats[0] = i + 1;
            *count = 1;
        }
    }
    return TRUE;
}

} // namespace

// The window's rows are counted from its lowest one, which the buffers may not have.
void glViewport(GLint x, GLint y, GLsizei width, GLsizei height) {
    static const auto set = reinterpret_cast<decltype(&glViewport)>(eglGetProcAddress("glViewport"));
    set(x, y - (current.context ? current.context->hiddenRows : 0), width, height);
}

void glReadPixels(GLint x, GLint y, GLsizei width, GLsizei height, GLenum format, GLenum type, void* pixels) {
    static const auto read = reinterpret_cast<decltype(&glReadPixels)>(eglGetProcAddress("glReadPixels"));
    if (!current.context) {
        return;
    }
    current.context->Resolve();
    read(x, y - current.context->hiddenRows, width, height, format, type, pixels);
    glBindFramebuffer(GL_FRAMEBUFFER, current.context->drawn.framebuffer);
}

void OpenGLDriver::LimitSamples(int most) { mostSamples = most; }

void ForgetWindowDrawing(HWND window) {
    WindowFormats& windows = GetWindowFormats();
    const std::lock_guard lock(windows.lock);
    windows.formats.erase(window);
}

int ChoosePixelFormat(HDC dc, const PIXELFORMATDESCRIPTOR* descriptor) {
    return Find<DeviceContext>(dc) && descriptor && descriptor->iPixelType == PFD_TYPE_RGBA ? 1 : 0;
}

BOOL SetPixelFormat(HDC dc, int format, const PIXELFORMATDESCRIPTOR*) {
    const auto context = Find<DeviceContext>(dc);
    if (!context || !context->window || format < 1 || format > 3) {
        return FALSE;
    }
    WindowFormats& windows = GetWindowFormats();
    const std::lock_guard lock(windows.lock);
    return windows.formats.emplace(context->window, format).first->second == format;
}

HGLRC wglCreateContext(HDC dc) {
    const auto window = Find<DeviceContext>(dc);
    const int format = window ? GetFormat(window->window) : 0;
    const EGLDisplay display = format ? GetDisplay() : EGL_NO_DISPLAY;
    if (display == EGL_NO_DISPLAY || !eglBindAPI(EGL_OPENGL_API)) {
        return nullptr;
    }
    const EGLint wanted[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, EGL_OPENGL_BIT,
                             EGL_NONE};
    EGLConfig config;
    EGLint count = 0;
    if (!eglChooseConfig(display, wanted, &config, 1, &count) || count == 0) {
        return nullptr;
    }
    // Without further attributes it has all that OpenGL ever had.
    const EGLContext context = eglCreateContext(display, config, EGL_NO_CONTEXT, nullptr);
    return context == EGL_NO_CONTEXT
               ? nullptr
               : static_cast<HGLRC>(Register(std::make_shared<OpenGLContext>(context, format)));
}

BOOL wglDeleteContext(HGLRC handle) {
    const auto context = Find<OpenGLContext>(handle);
    if (!context) {
        return FALSE;
    }
    if (current.context == context) {
        wglMakeCurrent(nullptr, nullptr);
    }
    return Delete(handle);
}

BOOL wglMakeCurrent(HDC dc, HGLRC handle) {
    if (!handle) {
        if (current.context) {
            eglMakeCurrent(GetDisplay(), EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
            current = {};
        }
        return TRUE;
    }
    const auto target = Find<DeviceContext>(dc);
    const auto context = Find<OpenGLContext>(handle);
    if (!target || !context || GetFormat(target->window) != context->format) {
        return FALSE;
    }
    eglBindAPI(EGL_OPENGL_API);
    if (!eglMakeCurrent(GetDisplay(), EGL_NO_SURFACE, EGL_NO_SURFACE, context->context)) {
        return FALSE;
    }
    current = {context, target->window};
    context->FitTo(target->window);
    return TRUE;
}

PROC wglGetProcAddress(LPCSTR name) {
    return current.context && name && std::strcmp(name, "wglChoosePixelFormatARB") == 0
               ? reinterpret_cast<PROC>(reinterpret_cast<void (*)()>(ChooseFormat))
               : nullptr;
}

BOOL SwapBuffers(HDC dc) {
    const auto target = Find<DeviceContext>(dc);
    if (!target || !current.context || target->window != current.window) {
        return FALSE;
    }
    const OpenGLContext& context = *current.context;
    const int width = context.width, height = context.height;
    std::vector<uint32_t> words(static_cast<size_t>(width) *
                                static_cast<size_t>(height)); // the lowest row first
    glPushClientAttrib(GL_CLIENT_PIXEL_STORE_BIT);
    glPixelStorei(GL_PACK_ROW_LENGTH, 0);
    glReadPixels(0, context.hiddenRows, width, height, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, words.data());
    glPopClientAttrib();

    const auto surface = target->GetSurface();
    ForEachPart(*target, {0, 0, width, height}, [&](const RECT& part) {
        for (int y = part.top; y < part.bottom; ++y) {
            const uint32_t* row = &words[static_cast<size_t>(height - 1 - y) * static_cast<size_t>(width)];
            ChangePixels(
                *surface.pixels, part.left + surface.origin.x, y + surface.origin.y, part.right - part.left,
                [&](uint32_t* changed, int, int count) { std::copy_n(row + part.left, count, changed); });
        }
    });
    return TRUE;
}
