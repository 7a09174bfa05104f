#include "Korvo/DataModel/GUIWidgets/Native/CGUISysParamDropDownList.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

void CGUISysParamDropDownList::OnSelectionChanged(int index) {
    if (index < 0) return;
    const Core::CLifeMark::CWatch watch(life_);
    const int last = std::max(GetCount() - 1, 1); // a single entry stands for the minimum
    control_.BeginCapture();
    if (watch.IsAlive()) control_.SetPosition(static_cast<float>(index) / static_cast<float>(last));
    if (watch.IsAlive()) control_.EndCapture();
}

void CGUISysParamDropDownList::InvalidateAll() {
    const int count = GetCount();
    if (count > 0) SetSelection(static_cast<int>(control_.GetValue() * static_cast<float>(count - 1) + 0.5f));
    CDropDownListWidgetBase::InvalidateAll();
}

} // namespace Korvo::DataModel::GUIWidgets
