// A tooltip with a text of its own.
//
//     CTooltip tip(false);
//     tip.GetText().SetValue("Silences the others");
//     tip.CreateInLightWidget(solo);
#pragma once

#include "Korvo/Core/THolder.h"
#include "Korvo/DataModel/CCaptureText.h"
#include "Korvo/GUI/Widgets/CTooltipBase.h"

namespace Korvo::GUI::Widgets {

class CTooltip : private Core::TRefHolder<DataModel::CCaptureText>, public CTooltipBase {
public:
    explicit CTooltip(bool isBalloon) : TRefHolder(""), CTooltipBase(held_, isBalloon) {}
    DataModel::CCaptureText& GetText() { return held_; }
};

} // namespace Korvo::GUI::Widgets
