// Description of a text: name, comment and default.
#pragma once

#include "Korvo/DataModel/CObjectInfo.h"
#include "Korvo/DataModel/Objects/Infos/IObjectInfos.h"

namespace Korvo::DataModel::Objects {

class CStringInfo : public CObjectInfo, public virtual IConstStringInfo {
public:
    CStringInfo() = default;
    CStringInfo(const CStringInfo& other) = default;
    CStringInfo& operator=(const CStringInfo& other);
    CStringInfo& operator=(const IConstStringInfo& other);

    using CObjectInfo::CopyFrom;
    void CopyFrom(const IConstStringInfo& other); // fires once

    const char* GetDefault() const override { return default_; }
    void SetDefault(const char* text);

private:
    Core::CCharString default_;
};

} // namespace Korvo::DataModel::Objects
