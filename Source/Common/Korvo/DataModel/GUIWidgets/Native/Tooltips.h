// Tooltips that show a parameter, or a text of the model, as it changes.
#pragma once

#include "Korvo/Core/THolder.h"
#include "Korvo/DataModel/Controls/CParamTextViewer.h"
#include "Korvo/DataModel/Controls/CStringViewer.h"
#include "Korvo/GUI/Widgets/CTooltipBase.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUISysParamTooltip : private Core::TRefHolder<Controls::CParamTextViewer>,
                            public GUI::Widgets::CTooltipBase {
public:
    CGUISysParamTooltip(Objects::IConstCaptureParam* param, bool isBalloon)
        : TRefHolder(param), CTooltipBase(held_, isBalloon) {}
    Controls::CParamTextViewer& GetTextViewer() { return held_; }
};

class CGUISysStringTooltip : private Core::TRefHolder<Controls::CStringViewer>,
                             public GUI::Widgets::CTooltipBase {
public:
    explicit CGUISysStringTooltip(Objects::IConstCaptureString* string)
        : TRefHolder(string), CTooltipBase(held_, false) {}
    Controls::CStringViewer& GetStringViewer() { return held_; }
};

} // namespace Korvo::DataModel::GUIWidgets
