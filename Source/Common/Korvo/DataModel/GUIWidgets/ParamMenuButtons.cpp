#include "Korvo/DataModel/GUIWidgets/ParamMenuButtons.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/DataModel/GUIWidgets/ValueTexts.h"
#include "Korvo/GUI/CMenu.h"
#include "Korvo/GUI/IEvent.h"
#include "Korvo/GUI/IWidget.h"
#include "Korvo/GUI/Native/WindowFunctions.h"

#include <algorithm>

namespace Korvo::DataModel::GUIWidgets {

using Core::CLifeMark;

void CParamMenu::Open() {
    constexpr int Longest = 1000; // nobody finds anything in more
    const int count = control_.GetStepsCount();
    GUI::IWidget* const host = widget_->GetHostWidget();
    if (!host || count < 1 || count > Longest) return;

    GUI::CPopupMenu menu;
    const float last = static_cast<float>(std::max(1, count - 1));
    for (int i = 0; i < count; ++i) {
        const float value = control_.PositionToValue(static_cast<float>(i) / last);
        const auto item = new Objects::CAction(nullptr, false);
        item->GetInfo().SetName(GetValueText(texts_.GetFormatter(), value).c_str());
        menu.AppendItem(*item, true);
    }
    menu.CheckItem(Core::TruncateToInt(control_.GetValue() * last + 0.5f), true);

    const CLifeMark::CWatch watch(life_);
    if (!gesture_.Begin(CParamGesture::ByPress)) return;
    const Core::C2DPoint origin = GUI::GetWidgetScreenOrigin(*widget_);
    const int chosen = menu.Track(host->GetHandle(), {origin.x + widget_->GetSize().x, origin.y});
    if (!watch.IsAlive()) return;
    if (chosen < 0 || gesture_.SetPosition(static_cast<float>(chosen) / last))
        gesture_.End(CParamGesture::ByPress);
}

void CParamMenuMouseControl::OnRightClick(const GUI::IMouseEvent& event) {
    const CLifeMark::CWatch watch(life_);
    CMouseTarget::OnRightClick(event);
    if (watch.IsAlive()) gesture_.ResetToDefault();
}

void CParamMenuMouseControl::OnMouseWheel(const GUI::IMouseWheelEvent& event) {
    constexpr int StepsOfRange = 60; // as for knobs
    if (gesture_.TurnWheel(event, StepsOfRange)) CMouseTarget::OnMouseWheel(event);
}

} // namespace Korvo::DataModel::GUIWidgets
