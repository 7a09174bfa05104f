// The surfaces of the model: z = f(x, y) with a description of all axes. Without a function they are the
// average of x and y.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Infos/CSurfaceInfo.h"
#include "Korvo/DataModel/Objects/TCaptureFunction.h"

namespace Korvo::DataModel::Objects {

class CConstCaptureSurface
    : public TConstCaptureFunction<Math::IBinaryFunction, IConstSurfaceInfo, CSurfaceInfo> {
public:
    // Holds the function itself; null is allowed.
    CConstCaptureSurface(Math::IBinaryFunction* function, bool owned);
};

class CCaptureSurface
    : public TCaptureFunction<CConstCaptureSurface, Math::IBinaryFunction, IConstSurfaceInfo> {};

} // namespace Korvo::DataModel::Objects
