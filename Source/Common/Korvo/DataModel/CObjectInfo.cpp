#include "Korvo/DataModel/CObjectInfo.h"

namespace Korvo::DataModel {

CObjectInfo::CObjectInfo(const char* name) : name_(name) {}

CObjectInfo::CObjectInfo(const CObjectInfo& other) : name_(other.name_), comment_(other.comment_) {}

CObjectInfo& CObjectInfo::operator=(const CObjectInfo& other) {
    CObjectInfo::CopyFrom(other);
    return *this;
}

void CObjectInfo::Take(const IConstObjectInfo& other) {
    if (&other == this) return;
    name_ = other.GetName();
    comment_ = other.GetComment();
}

void CObjectInfo::CopyFrom(const IConstObjectInfo& other) {
    Take(other);
    NotifyChanged();
}

void CObjectInfo::SetName(const char* name) {
    name_ = Core::CCharString(name);
    NotifyChanged();
}

void CObjectInfo::SetComment(const char* comment) {
    comment_ = Core::CCharString(comment);
    NotifyChanged();
}

} // namespace Korvo::DataModel
