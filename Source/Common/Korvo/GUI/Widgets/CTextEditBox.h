// An edit box with a text of its own.
#pragma once

#include "Korvo/Core/THolder.h"
#include "Korvo/DataModel/CCaptureText.h"
#include "Korvo/GUI/Widgets/CTextEditBoxBase.h"

namespace Korvo::GUI::Widgets {

class CTextEditBox : public Core::TRefHolder<DataModel::CCaptureText>, public CTextEditBoxBase {
public:
    CTextEditBox() : TRefHolder(""), CTextEditBoxBase(held_) {}

    DataModel::CCaptureText& GetText() { return held_; }
};

} // namespace Korvo::GUI::Widgets
