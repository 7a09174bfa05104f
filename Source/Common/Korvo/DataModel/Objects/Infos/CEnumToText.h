// The texts of a parameter that counts through a list, such as "Off;On".
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/DataModel/Objects/Infos/IParamValueToText.h"

namespace Korvo::DataModel::Objects {

class CEnumToText : public virtual IParamValueToText {
public:
    // Texts separated by ';'; `firstValue` is the parameter's value that shows the first of them.
    CEnumToText(const char* texts, int firstValue);

    void ToText(float value, char*& text) const override; // "Out Of Bounds" outside the list
    IParamValueToText* Clone() const override;
    void SetTexts(const char* texts, int firstValue);

private:
    Core::TDynamicVector<Core::CCharString> texts_;
    int firstValue_;
};

} // namespace Korvo::DataModel::Objects
