// Native edit boxes for the model: one for a parameter, written when the text is done, and one for a text,
// written with every key.
#pragma once

#include "Korvo/Core/THolder.h"
#include "Korvo/DataModel/Controls/CParamTextControl.h"
#include "Korvo/DataModel/Controls/CStringControl.h"
#include "Korvo/GUI/Widgets/CTextEditBoxBase.h"

namespace Korvo::DataModel::GUIWidgets {

class CGUISysParamTextEditBox : public Core::TRefHolder<Controls::CParamTextControl>,
                                public GUI::Widgets::CTextEditBoxBase {
public:
    explicit CGUISysParamTextEditBox(Objects::ICaptureParam* param)
        : TRefHolder(param), CTextEditBoxBase(held_) {
        SetChangeOnType(false);
    }

    Controls::CParamTextControl& GetTextControl() { return held_; }
};

class CGUISysStringEditBox : public Core::TRefHolder<Controls::CStringControl>,
                             public GUI::Widgets::CTextEditBoxBase {
public:
    explicit CGUISysStringEditBox(Objects::ICaptureString* string)
        : TRefHolder(string), CTextEditBoxBase(held_) {}

    Controls::CStringControl& GetStringControl() { return held_; }
};

} // namespace Korvo::DataModel::GUIWidgets
