// Brings the editor into the host's window. The host asks for its size before it gives a window, so the
// editor opens in a hidden one first and moves over later. On the host's user-interface thread.
#pragma once

#include "Korvo/Audio/Plugin/IPluginGUI.h"
#include "Korvo/Core/TReaction.h"
#include "platform/hostkit/hostkit.h"

namespace KorvoExt::RTASPlugin {

// The editor paints a window of its own.
class CRTASPluginView : public CCustomView {};

class CRTASPluginViewHelper {
public:
    CRTASPluginViewHelper(Korvo::Audio::Plugin::IPluginGUI& editor, CEffectProcess& effect);
    ~CRTASPluginViewHelper();

    void GetViewRect(SHostRect& rect);
    void SetViewPort(void* port);

private:
    void OnGUISizeChanged();
    SHostRect GetEditorRect() const;

    Korvo::Audio::Plugin::IPluginGUI& editor_;
    CEffectProcess& effect_;
    HWND helperWindow_;
    bool isShown_ = false; // in a window of the host
    Korvo::Core::TReaction<CRTASPluginViewHelper> sizeChanged_{editor_.GetSizeChangedEvents(), this,
                                                               &CRTASPluginViewHelper::OnGUISizeChanged};
};

} // namespace KorvoExt::RTASPlugin
