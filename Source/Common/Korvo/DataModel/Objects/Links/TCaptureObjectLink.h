// The link that copies the source's value into the target.
#pragma once

#include "Korvo/DataModel/Objects/Links/TBaseCaptureObjectLink.h"

namespace Korvo::DataModel {

template <class TFrom, class TTo>
class TCaptureObjectLink : public TBaseCaptureObjectLink<TFrom, TTo> {
public:
    using TBaseCaptureObjectLink<TFrom, TTo>::TBaseCaptureObjectLink;

protected:
    void Update() override {
        if (this->source_ && this->target_) this->target_->SetValue(this->source_->GetValue());
    }
};

} // namespace Korvo::DataModel
