#include "Korvo/DataModel/GUIWidgets/Native/FineEditDialogs.h"

#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"
#include "Korvo/Graphics/CSharedFont.h"
#include "Korvo/Graphics/Surfaces/TextMeasuring.h"
#include "Korvo/GUI/IEvent.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

using Core::C2DPoint;

CFineEditDialogBase::CFineEditDialogBase(GUI::Widgets::CTextEditBoxBase& editBox, Core::ICapture& gesture)
    : CWidgetEventsTarget(&eventsHandler_), editBox_(editBox), gesture_(gesture) {}

CFineEditDialogBase::~CFineEditDialogBase() {
    Destroy(); // while the edit box can still write what was typed, within the gesture
}

void CFineEditDialogBase::OpenOver(const GUI::ILightWidget& widget, const C2DPoint& position) {
    const Core::CLifeMark::CWatch watch(life_);
    Show(false);
    Create(widget.GetTopLevelHandle());
    if (!watch.IsAlive()) return;
    PlaceWindow(*this, position);
    BringToFront();
    Show(true);
}

// A listener to the gesture may end the widget, and the dialog with it.
bool CFineEditDialogBase::OnCreate(const GUI::IWindowCreateEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    gesture_.BeginCapture();
    if (!watch.IsAlive()) return false;
    SetCloseOnEscape(true);
    GUI::IWidget* content = GetContent();
    if (!CWidgetEventsTarget::OnCreate(event) || !content) return false;
    SetTitle(GetName());
    const C2DPoint size = CreateContent(*content);
    content->SetSize({std::max(size.x, GetTitleWidth()), size.y});
    editBox_.SelectAll();
    editBox_.SetFocus(true);
    if (!watch.IsAlive()) return false;
    closeWithoutFocus_.Follow(editBox_.GetFocusEvents());
    closeOnReturn_.Follow(editBox_.GetReturnEvents());
    followFocus_.Follow(GetFocusEvents());
    return true;
}

// With the button that closes the window, and a margin.
int CFineEditDialogBase::GetTitleWidth() const {
    const Graphics::IFont& font = Graphics::GetDefaultGUIFont();
    return Graphics::MeasureText(GetName(), {}, -1, &font).x + 2 * GetSystemMetrics(SM_CYCAPTION);
}

void CFineEditDialogBase::OnDestroy(const GUI::IEvent& event) {
    const Core::CLifeMark::CWatch watch(life_);
    closeWithoutFocus_.Leave();
    closeOnReturn_.Leave();
    followFocus_.Leave();
    gesture_.EndCapture();
    if (watch.IsAlive()) CWidgetEventsTarget::OnDestroy(event);
}

void CFineEditDialogBase::OnWindowFocusChanged() {
    if (HasFocus()) return;
    GetThreadInvoker().InvokeAsync(
        new Core::TCommand<CFineEditDialogBase>(this, &CFineEditDialogBase::CloseWindow), true);
}

CGUISysParamFineEditDialog::CGUISysParamFineEditDialog(Controls::IParamControl& control)
    : TRefHolder(control.GetParam()),
      CFineEditDialogBase(held_, control),
      control_(control),
      unit_(control.GetParam()) {}

const char* CGUISysParamFineEditDialog::GetName() const {
    return control_.GetParamInfo() ? control_.GetParamInfo()->GetName() : "";
}

C2DPoint CGUISysParamFineEditDialog::CreateContent(GUI::IWidget& content) {
    constexpr int Gap = 2;
    Objects::CParamDataToText& formatter = held_.GetTextControl().GetFormatter();
    const Objects::IConstParamInfo* info = control_.GetParamInfo();
    const bool isFloat = info && info->GetType() == Objects::EParamType::Float;
    const bool hasNames = info && dynamic_cast<const Objects::CEnumToText*>(info->GetValueToText());
    formatter.SetTextTemplate(hasNames ? "{text_value}" : "{value}");
    formatter.SetNumberFormat(isFloat ? "%f" : "%.0f");
    unit_.GetTextViewer().GetFormatter().SetTextTemplate("{unit}");
    unit_.GetGraphics().SetTransparentBackground(true);
    held_.CreateChild(content);
    unitAdapter_.CreateChild(content);

    const C2DPoint box = held_.GetSize(), unit = unitAdapter_.GetSize();
    const int height = std::max(box.y, unit.y);
    held_.SetPosition({0, (height - box.y) / 2});
    unitAdapter_.SetPosition({box.x + Gap, (height - unit.y) / 2});
    return {box.x + Gap + unit.x, height};
}

void CGUISysParamFineEditDialog::OnParamSwitched() {
    if (control_.GetParam() == held_.GetTextControl().GetParam()) return; // only its description is new
    const Core::CLifeMark::CWatch watch(life_);
    held_.WriteText(); // which was meant for the previous one; a skin that ends takes it away first
    if (!watch.IsAlive()) return;
    held_.GetTextControl().Connect(control_.GetParam());
    unit_.GetTextViewer().Connect(control_.GetParam());
}

C2DPoint CGUISysStringFineEditDialog::CreateContent(GUI::IWidget& content) {
    held_.CreateChild(content);
    return held_.GetSize();
}

} // namespace Korvo::DataModel::GUIWidgets
