// A read-only parameter whose value is a constant expression, asked for at each read. Fires no event by
// itself.
#pragma once

#include "Korvo/Core/TOwnership.h"
#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/TCaptureEvents.h"
#include "Korvo/Math/CConstant.h"

namespace Korvo::DataModel::Objects {

class CConstantToCaptureParamAdapter : public TCaptureEvents<float>, public virtual IConstCaptureParam {
public:
    // Null stands for 0.
    explicit CConstantToCaptureParamAdapter(Math::IConstant* constant, bool owned = false)
        : constant_(constant ? constant : new Math::CConstant, constant ? owned : true) {}

    const CParamInfo& GetInfo() const override { return info_; }
    CParamInfo& GetInfo() override { return info_; }
    float GetValue() const override { return constant_.Get()->GetValue(); }

private:
    CParamInfo info_;
    Core::TOwnershipWithClone<Math::IConstant> constant_;
};

} // namespace Korvo::DataModel::Objects
