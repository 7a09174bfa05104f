#include "Korvo/DataModel/Objects/CParamTextEnumValueBuilderString.h"

#include "Korvo/Core/TruncateToInt.h"
#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"

namespace Korvo::DataModel::Objects {

void CParamTextEnumValueBuilderString::StoreValue(const char* text) {
    CCaptureString::StoreValue(text);
    const int firstValue = Core::TruncateToInt(paramInfo_.GetMin() + 0.5);
    paramInfo_.SetValueToText(new CEnumToText(GetValue(), firstValue), true);
}

} // namespace Korvo::DataModel::Objects
