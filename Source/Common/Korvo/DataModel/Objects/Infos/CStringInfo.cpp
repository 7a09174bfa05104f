#include "Korvo/DataModel/Objects/Infos/CStringInfo.h"

namespace Korvo::DataModel::Objects {

CStringInfo& CStringInfo::operator=(const CStringInfo& other) {
    CopyFrom(static_cast<const IConstStringInfo&>(other));
    return *this;
}

CStringInfo& CStringInfo::operator=(const IConstStringInfo& other) {
    CopyFrom(other);
    return *this;
}

void CStringInfo::CopyFrom(const IConstStringInfo& other) {
    if (&other != this) {
        Take(other);
        default_ = other.GetDefault();
    }
    NotifyChanged();
}

void CStringInfo::SetDefault(const char* text) {
    default_ = Core::CCharString(text);
    NotifyChanged();
}

} // namespace Korvo::DataModel::Objects
