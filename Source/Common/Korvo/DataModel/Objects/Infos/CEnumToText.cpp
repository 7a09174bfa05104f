#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"

#include "Korvo/Core/CStringTokenIterator.h"

#include <cmath>

namespace Korvo::DataModel::Objects {

CEnumToText::CEnumToText(const char* texts, int firstValue) { SetTexts(texts, firstValue); }

void CEnumToText::SetTexts(const char* texts, int firstValue) {
    const Core::CCharString list(texts);
    texts_.SetSize(list.GetLength() > 0 ? list.CountOccurrences(";") + 1 : 0, false);
    int index = 0;
    Core::CStringTokenIterator text(list, ';');
    for (text.First(); !text.IsEnd(); text.Next())
        texts_[index++] = static_cast<const Core::CCharString&>(text);
    firstValue_ = firstValue;
}

void CEnumToText::ToText(float value, char*& text) const {
    // Compared as a double: not every value fits an integer.
    const double index = std::trunc(value + 0.5) - firstValue_;
    if (index >= 0 && index < texts_.GetSize())
        text = texts_[static_cast<int>(index)].Duplicate();
    else
        text = Core::DuplicateText("Out Of Bounds");
}

IParamValueToText* CEnumToText::Clone() const { return new CEnumToText(*this); }

} // namespace Korvo::DataModel::Objects
