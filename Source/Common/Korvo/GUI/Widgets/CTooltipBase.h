// A text that appears while the mouse rests on a widget, native or light, and follows its own changes. The
// skins have one on nearly every control, so it has no window before the mouse comes there; and a tooltip
// whose window went with the host's previous one gets another.
#pragma once

#include "Korvo/Core/IValue.h"
#include "Korvo/Graphics/CColor.h"
#include "Korvo/Graphics/IFont.h"
#include "Korvo/GUI/ILightWidget.h"
#include "Korvo/GUI/Native/CWidget.h"

#include <commctrl.h>

namespace Korvo::GUI::Widgets {

class CTooltipBase : public CWidget {
public:
    CTooltipBase(Core::TIConstValue<const char*>& text, bool isBalloon); // the text outlives the tooltip
    ~CTooltipBase() override;

    // Like CreateChild, it makes the parent the tool that the tooltip belongs to, in place of the last one. A
    // light tool outlives the tooltip.
    bool CreateInLightWidget(ILightWidget& tool) override;

    void SetFont(const Graphics::IFont& font); // keeps a copy
    const Graphics::IFont& GetFont() const { return *font_; }
    void SetTextColor(const Graphics::CColor& color);
    void SetBackgroundColor(const Graphics::CColor& color);
    // In milliseconds, up to 32767; -1 is what the system has.
    void SetDelay(int milliseconds);    // before it appears
    void SetShowTime(int milliseconds); // before it goes by itself
    // Whether it comes with a press on the tool; else it goes.
    void SetShowOnClick(bool show) { showsOnClick_ = show; }

protected:
    bool CreateNativeWindow(IWidget* tool) override;

private:
    void Follow(IWidgetBase& tool);
    void ForgetTool();
    IWidget* GetHost() const { return lightTool_ ? lightTool_->GetHostWidget() : nativeTool_; }
    void OnToolEvent(const IEvent& event);
    void OnMouseOverChanged();

    bool OpenWindow(); // unless it is there
    LRESULT Send(UINT message, WPARAM wParam = 0, LPARAM lParam = 0) const;
    void SendText(UINT message) const;
    void UpdateText() { SendText(TTM_UPDATETIPTEXTA); }
    void ApplyLook() const;
    void RelayMove() const; // the pointer is on the tool
    void Hide() const;      // until the mouse moves there again

    Core::TIConstValue<const char*>& text_;
    const bool isBalloon_;
    bool showsOnClick_ = false;
    std::unique_ptr<Graphics::IFont> font_;
    Graphics::CColor textColor_, background_;
    int delay_ = -1;
    int showTime_ = -1;

    // Not owned, and at most one of them.
    CWidgetRoot* nativeTool_ = nullptr;
    ILightWidget* lightTool_ = nullptr;
    HWND toolWindow_ = nullptr; // that the tooltip's window knows: the tool's own, or the one it lies in

    Core::TReaction<CTooltipBase> updateText_{text_.GetValueChangedEventProvider(), this,
                                              &CTooltipBase::UpdateText};
    Core::TReaction<CTooltipBase> followMouse_{this, &CTooltipBase::OnMouseOverChanged};
    Core::TReaction<CTooltipBase> forgetTool_{this, &CTooltipBase::ForgetTool};
    Core::TReaction<CTooltipBase, const IEvent&> followTool_{this, &CTooltipBase::OnToolEvent};
};

} // namespace Korvo::GUI::Widgets
