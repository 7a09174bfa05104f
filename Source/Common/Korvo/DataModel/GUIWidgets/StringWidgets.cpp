#include "Korvo/DataModel/GUIWidgets/StringWidgets.h"

#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

namespace Korvo::DataModel::GUIWidgets {

using Core::CLifeMark;

void CGUIStringEditableViewer::CMouseEvents::OnLeftClick(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    dialog_ = std::make_unique<CGUISysStringFineEditDialog>(owner_.control_);
    dialog_->OpenOver(owner_, GUI::WidgetPointToScreen(event.GetPosition(), owner_));
    if (watch.IsAlive()) CMouseTarget::OnLeftClick(event);
}

void CGUIStringEditableViewer::CMouseEvents::OnRightButtonDown(const GUI::IMouseEvent&) {
    const CLifeMark::CWatch watch(life_);
    Controls::CStringControl& control = owner_.control_;
    control.BeginCapture();
    if (watch.IsAlive()) control.SetValue(control.GetInfo().GetDefault());
    if (watch.IsAlive()) control.EndCapture();
}

} // namespace Korvo::DataModel::GUIWidgets
