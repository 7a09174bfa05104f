#include "Korvo/DataModel/Objects/Infos/CProductInfo.h"

#include "Korvo/Core/CCharString.h"

namespace Korvo::DataModel::Objects {

CProductInfo::CProductInfo(const char* name, const char* version, const char* notice, const char* comment)
    : name_(Core::DuplicateText(name)),
      version_(Core::DuplicateText(version)),
      notice_(Core::DuplicateText(notice)),
      comment_(Core::DuplicateText(comment)) {}

CProductInfo::CProductInfo(const CProductInfo& other)
    : CProductInfo(static_cast<const IConstProductInfo&>(other)) {}

CProductInfo::CProductInfo(const IConstProductInfo& other)
    : CProductInfo(other.GetName(), other.GetVersion(), other.GetNotice(), other.GetComment()) {}

CProductInfo& CProductInfo::operator=(const CProductInfo& other) {
    CopyFrom(other);
    return *this;
}

CProductInfo& CProductInfo::operator=(const IConstProductInfo& other) {
    CopyFrom(other);
    return *this;
}

void CProductInfo::CopyFrom(const IConstProductInfo& other) {
    SetComment(other.GetComment());
    SetNotice(other.GetNotice());
    SetName(other.GetName());
    SetVersion(other.GetVersion());
    changed_.Notify();
}

void CProductInfo::Set(std::unique_ptr<char[]>& member, const char* text) {
    member.reset(Core::DuplicateText(text));
    changed_.Notify();
}

} // namespace Korvo::DataModel::Objects
