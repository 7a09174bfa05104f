// A native widget that is drawn with OpenGL. Derived classes set up the view after each resize and render on
// each paint; both are called with the widget's rendering context current.
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/GUI/Native/CWidget.h"

#include <GL/gl.h>

namespace Korvo::GUI::OpenGL {

class COpenGLWidgetBase : public CWidget {
public:
    COpenGLWidgetBase() = default;
    ~COpenGLWidgetBase() override { DeleteContext(); } // no message tells it of its window

    // What the driver says of itself; empty until there is a window.
    const char* GetVendor() const { return vendor_; }
    const char* GetRenderer() const { return renderer_; }
    const char* GetVersion() const { return version_; }
    Core::IEventProvider& GetDriverEvents() { return driverChanged_; }

protected:
    // Makes the widget's context current for as long as it lives.
    class CCurrentContext {
    public:
        explicit CCurrentContext(const COpenGLWidgetBase& widget);
        ~CCurrentContext();
        CCurrentContext(const CCurrentContext&) = delete;
        CCurrentContext& operator=(const CCurrentContext&) = delete;

        HDC GetDC() const { return dc_; }

    private:
        HWND window_;
        HDC dc_;
    };

    bool CreateNativeWindow(IWidget* parent) override;
    void HandleMessage(INativeEvent& event) override;
    bool IsContentTransparent() const override { return false; }

    virtual void SetupView() = 0;
    virtual void Render() = 0;

private:
    void Print(HDC dc); // for widgets that show this one through
    void CreateContext();
    void DeleteContext();
    void ReadDriver();

    HGLRC context_ = nullptr;
    int format_ = -1; // of the window's pixels: -1 until one is chosen
    Core::CCharString vendor_, version_, renderer_;
    Core::CEventProvider driverChanged_;
};

} // namespace Korvo::GUI::OpenGL
