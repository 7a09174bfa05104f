/*
 * Moves the editor between a hidden helper window and the window of the host. GetViewRect opens it
 * in the hidden one if need be, just to learn its size; SetViewPort then opens it in the host's
 * window, or closes it when there is none. The flag isShown_ ties these together: it keeps a size
 * query from pulling a visible editor away, and size changes from reaching a host that doesn't
 * show it.
 */
#include "hostadapter/CRTASPluginViewHelper.h"

#include "Korvo/Core/CModuleInfo.h"
#include "platform/hostkit/hostengine.h"

#include <cstring>

namespace KorvoExt::RTASPlugin {

namespace {

// The class of the hidden windows: one for each loaded library, for as long as it is loaded.
class CHelperWindowClass {
public:
    CHelperWindowClass() : instance_(Korvo::Core::CModuleInfo::GetCurrentModule().GetHandle()) {
        // The module's address in the name keeps two libraries in one process from registering the
        // same class.
        name_.Format("%p::_DummyRTASPluginViewHelperWindowClass64_", static_cast<void*>(instance_));
        WNDCLASSA windowClass = {};
        windowClass.lpfnWndProc = DefWindowProcA;
        windowClass.hInstance = instance_;
        windowClass.lpszClassName = name_;
        RegisterClassA(&windowClass);
    }
    ~CHelperWindowClass() { UnregisterClassA(name_, instance_); }

    HWND CreateHelperWindow() const {
        return CreateWindowExA(0, name_, "Dummy", 0, 0, 0, 10, 10, nullptr, nullptr, instance_, nullptr);
    }

private:
    HINSTANCE instance_;
    Korvo::Core::CCharString name_;
};

HWND CreateHelperWindow() {
    // Registered at the first call and unregistered when the library's statics are destroyed.
    // Windows refuses to unregister a class that still has windows, so every helper window must be
    // destroyed before.
    static const CHelperWindowClass helperClass;
    return helperClass.CreateHelperWindow();
}

// Has the host fit its window to the size of the effect's view.
void RequestHostWindowResize(const CEffectProcess& effect) {
    struct SToken {
        uint32_t reference;
        int32_t request[4];
        uint32_t referenceAgain;
        int32_t unused[3];
        int16_t kind;
        int16_t unusedToo;
    } token = {effect.GetHostReference(),
               {MakeHostId("SETV"), MakeHostId("WNRS"), MakeHostId("DGDN"), MakeHostId("Proc")},
               effect.GetHostReference(),
               {},
               38,
               0};
    // The host reads the token as raw memory: 4 + 16 + 4 + 12 + 2 + 2 bytes. The check catches
    // padding or a changed field.
    static_assert(sizeof token == 40);
    FicSDSDispatchToken(&token);
}

} // namespace

CRTASPluginViewHelper::CRTASPluginViewHelper(Korvo::Audio::Plugin::IPluginGUI& editor, CEffectProcess& effect)
    : editor_(editor), effect_(effect), helperWindow_(CreateHelperWindow()) {}

CRTASPluginViewHelper::~CRTASPluginViewHelper() {
    // Leaves the size events first, so that nothing raised while the editor closes calls back into
    // an object that is being destroyed.
    sizeChanged_.Leave();
    editor_.Close(); // before the window around it goes
    DestroyWindow(helperWindow_);
}

SHostRect CRTASPluginViewHelper::GetEditorRect() const {
    int width = 0, height = 0;
    editor_.GetSize(width, height);
    // The vertical value comes before the horizontal one: an editor 800 wide and 600 high gives
    // {0, 0, 600, 800}.
    return {0, 0, static_cast<int16_t>(height), static_cast<int16_t>(width)};
}

void CRTASPluginViewHelper::GetViewRect(SHostRect& rect) {
    if (!isShown_ && helperWindow_) editor_.Open(helperWindow_);
    rect = GetEditorRect();
}

void CRTASPluginViewHelper::SetViewPort(void* port) {
    const HWND window = DigiExtGetNativeWindow();
    isShown_ = window;
    if (!window) {
        editor_.Close();
        return;
    }
    editor_.Open(window);
    SHostPoint origin;
    DigiExtGetPortOrigin(port, &origin);
    // An origin at or before zero in both directions is the negated offset of the view in the
    // window: vertical -20 and horizontal -5 put the editor at left 5, top 20. Otherwise it goes
    // to the corner.
    const bool isInside = origin.vertical <= 0 && origin.horizontal <= 0;
    const int left = isInside ? -origin.horizontal : 0;
    const int top = isInside ? -origin.vertical : 0;
    const SHostRect size = GetEditorRect();
    editor_.SetRect(left, top, left + size.right, top + size.bottom);
    editor_.Show(true);
}

void CRTASPluginViewHelper::OnGUISizeChanged() {
    CPlugInView* view = effect_.GetCurrentView();
    if (!isShown_ || !view) return;
    // The view gets its new size first, because the host is then asked to fit its window to it.
    view->SetRect(GetEditorRect());
    RequestHostWindowResize(effect_);
}

} // namespace KorvoExt::RTASPlugin
