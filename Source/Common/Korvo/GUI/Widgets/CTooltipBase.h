// Shows a text where the mouse rests on a widget, the tool: a native one or a light one. The text may change
// while it is shown.
//
//     CTooltip tip(false);
//     tip.GetText().SetValue("Takes the last change back");
//     tip.CreateInLightWidget(undoButton); // which outlives the tip's window
#pragma once

#include "Korvo/Core/IValue.h"
#include "Korvo/Core/THolder.h"
#include "Korvo/DataModel/CCaptureText.h"
#include "Korvo/Graphics/CColor.h"
#include "Korvo/Graphics/IFont.h"
#include "Korvo/GUI/CWidget.h"
#include "Korvo/GUI/CWidgetEventsTarget.h"

namespace Korvo::GUI::Widgets {

class CTooltipBase : public CWidget, private CWidgetEventsTarget {
public:
    CTooltipBase(Core::TIConstValue<const char*>& text, bool isBalloon); // the text outlives the tip
    ~CTooltipBase() override;

    bool CreateInLightWidget(ILightWidget& tool) override;

    // A press hides the tip, unless it is to show it.
    void SetShowOnClick(bool showOnClick) { showsOnClick_ = showOnClick; }
    // In milliseconds; less than 0: as the system does.
    void SetDelay(int milliseconds);
    void SetShowTime(int milliseconds);
    void SetTextColor(const Graphics::CColor& color);
    void SetBackgroundColor(const Graphics::CColor& color);
    void SetFont(const Graphics::IFont& font); // keeps a copy

    static const Graphics::IFont& GetSystemFont(); // that of tips without one of their own

protected:
    bool CreateNativeWindow(IWidget* tool) override;
    IWidgetEventsTarget& GetEventsTarget() override { return *this; }

private:
    void OnDestroy(const IEvent& event) override;

    bool CreateTip(IWidget& area); // for the whole of that widget
    void FollowTool(IWidgetBase& tool);
    void LeaveTool();
    void OnToolEvent(const IEvent& event);
    void OnMouseOverChanged();

    void Send(UINT message, WPARAM wParam, LPARAM lParam) const;
    void SendText(UINT message) const;
    void UpdateText();
    void ApplyOptions() const;

    Core::TIConstValue<const char*>& text_;
    const bool isBalloon_;
    bool showsOnClick_ = false;
    int delay_ = -1, showTime_ = -1;
    Graphics::CColor textColor_, background_;
    std::unique_ptr<Graphics::IFont> font_; // null: the system's

    HWND area_ = nullptr;
    IWidgetBase* tool_ = nullptr; // while there is a window
    Core::TArgCommand<CTooltipBase, const IEvent&> onToolEvent_{this, &CTooltipBase::OnToolEvent};
    Core::TCommand<CTooltipBase> onMouseOverChanged_{this, &CTooltipBase::OnMouseOverChanged};
    Core::TCommand<CTooltipBase> updateText_{this, &CTooltipBase::UpdateText};
};

// With a text of its own.
class CTooltip : private Core::TRefHolder<DataModel::CCaptureText>, public CTooltipBase {
public:
    explicit CTooltip(bool isBalloon) : TRefHolder(""), CTooltipBase(held_, isBalloon) {}
    DataModel::CCaptureText& GetText() { return held_; }
};

} // namespace Korvo::GUI::Widgets
