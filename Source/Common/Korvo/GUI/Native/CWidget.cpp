#include "Korvo/GUI/Native/CWidget.h"

#include "Korvo/Core/CModuleInfo.h"
#include "Korvo/GUI/CCursor.h"
#include "Korvo/GUI/ILightWidget.h"
#include "Korvo/GUI/IWindow.h"
#include "Korvo/GUI/Native/CWidgetAdapter.h"
#include "Korvo/GUI/Native/CWin32WindowClassManager.h"
#include "Korvo/GUI/Native/Win32Events.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

namespace Korvo::GUI {

using Core::C2DPoint;
using Core::C2DRectangle;

namespace {

// The system puts new children below their siblings.
void PlaceOnTop(HWND window) {
    if (IsChildWindow(window))
        SetWindowPos(window, HWND_TOP, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOMOVE | SWP_NOREDRAW | SWP_NOACTIVATE);
}

} // namespace

CWidget::CWidget() : eventsHandler_(*this), nativeMouseTarget_(*this), nativeKeyboardTarget_(*this) {
    cursor_ = CCursor::FromSystemCursor(CursorArrow);
}

CWidget::~CWidget() = default;

bool CWidget::CreateInWindow(IWindow& window) {
    const Core::CLifeMark::CWatch watch(life_);
    IWidget* const parent = CWidgetAdapter::FromHandle(window.GetHandle());
    const bool isCreated = parent && CreateChild(*parent);
    if (!watch.IsAlive()) return false; // a listener to its size has ended it
    window.SetContent(this, false);
    return isCreated;
}

bool CWidget::CreateInLightWidget(ILightWidget& parent) {
    IWidget* const host = parent.GetHostWidget();
    if (!host) return false;
    const C2DPoint origin = parent.GetOriginInWindow();
    Move({origin.x - lightOrigin_.x, origin.y - lightOrigin_.y});
    lightOrigin_ = origin;
    return CreateChild(*host);
}

bool CWidget::CreateChildWindow(IWidget* parent, const CWindowKind& kind) {
    Destroy();
    const HINSTANCE module = Core::CModuleInfo::GetCurrentModule().GetHandle();
    Core::CCharString suffix(kind.getsDoubleClicks ? "::_Korvo_GUI_DoubleClickChildWindowClass64_"
                                                   : "::_Korvo_GUI_ChildWindowClass64_");
    // A name is registered once, with one style.
    if (kind.classStyle) suffix.Format("%s%u", static_cast<const char*>(suffix), kind.classStyle);
    const Core::CCharString className = CWin32WindowClassManager::MakeClassName(suffix);
    WNDCLASSA description = {};
    description.style = kind.classStyle | (kind.getsDoubleClicks ? CS_DBLCLKS : 0);
    description.lpfnWndProc = ChildWindowProc;
    description.hInstance = module;
    description.lpszClassName = className;
    CWin32WindowClassManager::Instance().Register(description);

    const DWORD style = WS_CHILD | WS_CLIPSIBLINGS | (kind.clipsChildren ? WS_CLIPCHILDREN : 0) |
                        (IsShown() ? WS_VISIBLE : 0) | (IsEnabled() ? 0 : WS_DISABLED);
    const C2DPoint position = GetPositionInParent();
    isControl_ = false;
    return CreateWindowExA(0, className, "", style, position.x, position.y, requestedSize_.x,
                           requestedSize_.y, parent ? parent->GetHandle() : nullptr, nullptr, module,
                           this) != nullptr;
}

LRESULT CALLBACK CWidget::ChildWindowProc(HWND window, UINT message, WPARAM wParam, LPARAM lParam) {
    if (message != WM_CREATE || FromProperty(window)) return DefWindowProcA(window, message, wParam, lParam);
    const auto& creation = *reinterpret_cast<const CREATESTRUCTA*>(lParam);
    CWidget& widget = *static_cast<CWidget*>(creation.lpCreateParams);
    widget.Attach(window);
    CWin32NativeEvent event(window, message, wParam, lParam);
    widget.ProcessMessage(event);
    PlaceOnTop(window);
    return event.GetResult();
}

bool CWidget::CreateControlWindow(DWORD extendedStyle, const char* className, const char* text, DWORD style,
                                  IWidget* parent) {
    Destroy();
    const C2DPoint position = GetPositionInParent();
    const HWND window =
        CreateWindowExA(extendedStyle, className, text,
                        style | (IsShown() ? WS_VISIBLE : 0) | (IsEnabled() ? 0 : WS_DISABLED), position.x,
                        position.y, requestedSize_.x, requestedSize_.y,
                        parent ? parent->GetHandle() : nullptr, nullptr, nullptr, nullptr);
    if (!window) return false;
    isControl_ = true;
    Attach(window);
    PlaceOnTop(window);
    lastPlace_ = {GetPositionInParent(), GetSize()};
    return true;
}

void CWidget::SetSize(const C2DPoint& size) {
    Graphics::I2DGraphics* const graphics = IsCreated() ? nullptr : GetBackgroundGraphics();
    if (graphics) graphics->SetSize(size);
    CWidgetBase::SetSize(size);
}

bool CWidget::IsContentTransparent() const {
    const Graphics::I2DGraphics* const graphics = const_cast<CWidget*>(this)->GetBackgroundGraphics();
    return graphics ? graphics->IsTransparent() : !isControl_; // without graphics it shows nothing
}

bool CWidget::IsTransparent() const {
    if (!window_ || !IsChildWindow(window_)) return false;
    const Graphics::I2DGraphics* const graphics = const_cast<CWidget*>(this)->GetBackgroundGraphics();
    return GetOpacity() < 1 || (graphics && graphics->IsTransparent());
}

bool CWidget::IsHitAt(const C2DPoint& point) {
    if (!IsMouseSensitive()) return false;
    if (!IsTransparent() || GetCapture() == window_) return true;
    const Graphics::I2DGraphics* const graphics = GetBackgroundGraphics();
    return !graphics || graphics->HitTest(point);
}

} // namespace Korvo::GUI
