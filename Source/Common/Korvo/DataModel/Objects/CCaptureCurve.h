// The curves of the model: y = f(x) with a description of both axes. Without a function they are the
// identity.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Infos/CCurveInfo.h"
#include "Korvo/DataModel/Objects/TCaptureFunction.h"

namespace Korvo::DataModel::Objects {

class CConstCaptureCurve : public TConstCaptureFunction<Math::IFunction, IConstCurveInfo, CCurveInfo> {
public:
    // Holds the function itself; null is allowed.
    CConstCaptureCurve(Math::IFunction* function, bool owned);
};

class CCaptureCurve : public TCaptureFunction<CConstCaptureCurve, Math::IFunction, IConstCurveInfo> {};

} // namespace Korvo::DataModel::Objects
