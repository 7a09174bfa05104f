// A native child widget with a window of its own making. It turns messages into events for its three targets,
// and paints its background graphics. Every native widget of the toolkit derives from it:
//
//     class CPage : public CWidget {
//         bool CreateNativeWindow(IWidget* parent) override { return CreateChildWindow(parent, {}); }
//         Graphics::I2DGraphics* GetBackgroundGraphics() override { return &graphics_; }
//     };
#pragma once

#include "Korvo/GUI/IChildCreate.h"
#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/Native/CWidgetBase.h"
#include "Korvo/GUI/Native/CWidgetBuffer.h"
#include "Korvo/GUI/Native/NativeTargets.h"

namespace Korvo::GUI {

class CWidget : public CWidgetBase, public virtual ICreatableWidget {
public:
    CWidget();
    ~CWidget() override;

    bool CreateInWindow(IWindow& window) override;
    bool CreateChild(IWidget& parent) override { return CreateNativeWindow(&parent); }
    bool CreateInLightWidget(ILightWidget& parent) override;

    void SetSize(const Core::C2DPoint& size) override;
    bool IsTransparent() const override;
    bool IsContentTransparent() const override;
    void InvalidateRect(const Core::C2DRectangle& rectangle, bool withChildren) override;
    void SetEraseBackground(bool erase) override { eraseBackground_ = erase; }
    void SetOffscreenType(int type) override;

protected:
    struct CWindowKind {
        bool clipsChildren = true;
        bool getsDoubleClicks = false;
        UINT classStyle = 0;
    };

    // In a new window, as every creation: a previous one is destroyed. Without a parent a control has none.
    virtual bool CreateNativeWindow(IWidget* parent) = 0;
    bool CreateChildWindow(IWidget* parent, const CWindowKind& kind);
    // A control of the system.
    bool CreateControlWindow(DWORD extendedStyle, const char* className, const char* text, DWORD style,
                             IWidget* parent);

    void HandleMessage(INativeEvent& event) override;

    virtual Graphics::I2DGraphics* GetBackgroundGraphics() { return nullptr; } // what the widget shows
    // Asked anew for each message. The native ones, unless a widget installs its own.
    virtual IWidgetEventsTarget& GetEventsTarget() { return eventsHandler_; }
    virtual IMouseTarget& GetNativeMouseTarget() { return nativeMouseTarget_; }
    virtual IKeyboardTarget& GetNativeKeyboardTarget() { return nativeKeyboardTarget_; }
    // Whether a point of the client area belongs to the widget; else the mouse reaches what lies beneath.
    virtual bool IsHitAt(const Core::C2DPoint& point);

    CNativeWidgetEventsHandler eventsHandler_;
    CNativeMouseTarget nativeMouseTarget_;
    CNativeKeyboardTarget nativeKeyboardTarget_;

private:
    static LRESULT CALLBACK ChildWindowProc(HWND window, UINT message, WPARAM wParam, LPARAM lParam);

    void HandleDestroy(INativeEvent& event);
    void HandleSize(INativeEvent& event);
    void HandleKey(INativeEvent& event);
    void HandleHitTest(INativeEvent& event);

    void HandleMouseMove(INativeEvent& event);
    void HandleMouseLeave(INativeEvent& event);
    void HandlePress(EMouseButton button, INativeEvent& event);
    void HandleRelease(EMouseButton button, INativeEvent& event);
    void HandleCaptureLoss(INativeEvent& event);
    void LoseMouse(UINT reason); // the message that took it
    bool HasOwnMouseTarget() { return &GetNativeMouseTarget() != &nativeMouseTarget_; }

    void Paint(INativeEvent& event);
    void PrintClient(INativeEvent& event);
    void Erase(INativeEvent& event);
    void DrawAll(Graphics::IDrawSurface& surface, const Graphics::CSimple2DRegion& region);
    void FollowPlace();

    bool isControl_ = false; // the window is one of the system's
    CWidgetBuffer buffer_;
    bool eraseBackground_ = false;
    Core::C2DRectangle lastPlace_; // in the parent's client area, with the frame
    Core::C2DPoint lightOrigin_;   // of the light widget that it was created in; part of the position

    int pressedButtons_ = 0; // that went down here and didn't come up yet: a bit for each EMouseButton
    LPARAM lastMousePosition_ = 0;
    bool passedKeyOn_ = false; // the last key that went down here went on to the parent
};

// Paint a widget into a surface, with all that shows through it. Surface and region start at the corner of
// the widget's frame.
void PaintWithBackground(IWidget& widget, Graphics::IDrawSurface& surface,
                         const Graphics::ISimple2DRegion& region);
// The widget with its children.
void PaintWidgetTree(IWidget& widget, Graphics::IDrawSurface& surface,
                     const Graphics::ISimple2DRegion& region);

} // namespace Korvo::GUI
