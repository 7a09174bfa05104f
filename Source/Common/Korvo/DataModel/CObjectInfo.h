// Name and comment of a model object; base of the descriptions that say more. Empty texts read as "".
#pragma once

#include "Korvo/Core/CCharString.h"
#include "Korvo/DataModel/IObjectInfo.h"
#include "Korvo/System/CMTEventProvider.h"

namespace Korvo::DataModel {

class CObjectInfo : public virtual IObjectInfo {
public:
    explicit CObjectInfo(const char* name = nullptr);
    CObjectInfo(const CObjectInfo& other); // without the listeners
    CObjectInfo& operator=(const CObjectInfo& other);

    // Takes over name and comment and fires once.
    virtual void CopyFrom(const IConstObjectInfo& other);

    const char* GetName() const override { return name_; }
    const char* GetComment() const override { return comment_; }
    Core::IEventProvider& GetEventProvider() const override { return changed_; }
    void SetName(const char* name) override;
    void SetComment(const char* comment) override;

protected:
    // For derived descriptions, which fire once when they have taken over the rest.
    void Take(const IConstObjectInfo& other);
    void NotifyChanged() { changed_.Notify(); }

private:
    Core::CCharString name_;
    Core::CCharString comment_;
    // Timer proxies hand out their source's description, so listeners come and go on several threads.
    mutable System::CMTEventProvider changed_;
};

} // namespace Korvo::DataModel
