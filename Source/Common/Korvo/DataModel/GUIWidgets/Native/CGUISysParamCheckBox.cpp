#include "Korvo/DataModel/GUIWidgets/Native/CGUISysParamCheckBox.h"

namespace Korvo::DataModel::GUIWidgets {

// The first write of a gesture tells the host where it began. A refresh in between would undo the click, so
// the new state is read before.
void CGUISysParamCheckBox::OnClick() {
    const Core::CLifeMark::CWatch watch(life_);
    const bool isChecked = IsChecked();
    control_.BeginCapture();
    if (watch.IsAlive()) control_.SetPosition(control_.GetValue());
    if (watch.IsAlive()) control_.SetPosition(isChecked ? 1.0f : 0.0f);
    if (watch.IsAlive()) control_.EndCapture();
}

void CGUISysParamCheckBox::InvalidateAll() {
    const bool isOn = control_.GetValue() > 0.5f;
    if (IsChecked() != isOn) SetChecked(isOn);
    CCheckBoxBase::InvalidateAll();
}

} // namespace Korvo::DataModel::GUIWidgets
