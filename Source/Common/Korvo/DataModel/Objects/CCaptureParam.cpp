#include "Korvo/DataModel/Objects/CCaptureParam.h"

namespace Korvo::DataModel::Objects {

void CCaptureParam::SetValue(float value) {
    // The maximum wins when the two are swapped.
    if (info_.GetMin() > value) value = info_.GetMin();
    if (value > info_.GetMax()) value = info_.GetMax();
    if (value != value_) {
        value_ = value;
        changed_.Notify();
    }
    set_.Notify();
}

} // namespace Korvo::DataModel::Objects
