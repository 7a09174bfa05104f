// Description of the whole product, as shown in the about window and given to the host.
#pragma once

#include "Korvo/DataModel/Objects/Infos/IObjectInfos.h"
#include "Korvo/System/CMTEventProvider.h"

#include <memory>

namespace Korvo::DataModel::Objects {

class CProductInfo : public virtual IConstProductInfo {
public:
    CProductInfo(const char* name, const char* version, const char* notice, const char* comment);
    CProductInfo(const CProductInfo& other);
    explicit CProductInfo(const IConstProductInfo& other);
    CProductInfo& operator=(const CProductInfo& other);
    CProductInfo& operator=(const IConstProductInfo& other);
    void CopyFrom(const IConstProductInfo& other); // fires for each text and once more

    const char* GetName() const override { return name_.get(); }
    const char* GetComment() const override { return comment_.get(); }
    const char* GetVersion() const override { return version_.get(); }
    const char* GetNotice() const override { return notice_.get(); }
    Core::IEventProvider& GetEventProvider() const override { return changed_; }

    void SetName(const char* name) { Set(name_, name); }
    void SetVersion(const char* version) { Set(version_, version); }
    void SetNotice(const char* notice) { Set(notice_, notice); }
    void SetComment(const char* comment) { Set(comment_, comment); }

private:
    void Set(std::unique_ptr<char[]>& member, const char* text);

    std::unique_ptr<char[]> name_, version_, notice_, comment_;
    mutable System::CMTEventProvider changed_;
};

} // namespace Korvo::DataModel::Objects
