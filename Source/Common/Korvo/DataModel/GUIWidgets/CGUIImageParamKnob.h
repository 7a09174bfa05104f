// The knob: a film strip that turns with a parameter, and turns it.
#pragma once

#include "Korvo/DataModel/GUIWidgets/TDraggedParamWidget.h"
#include "Korvo/DataModel/GUIWidgets/TFilmStripGraphics.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUIImageParamKnob : public TDraggedParamWidget<> {
public:
    explicit CGUIImageParamKnob(Objects::ICaptureParam* param) : TDraggedParamWidget(param) {
        graphics_.SetImagesCount(2);
    }

    CParamKnobGraphics& GetGraphics() override { return graphics_; }

private:
    CParamKnobGraphics graphics_{GetControl(), GetState()};
    CGraphicsConnection connection_{*this};
};

} // namespace Korvo::DataModel::GUIWidgets
