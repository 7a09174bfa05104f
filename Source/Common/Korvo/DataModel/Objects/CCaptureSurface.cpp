/*
 * Supplies the shared average as the fallback for a surface without a function: x = 2 and y = 4
 * give 3.
 */
#include "Korvo/DataModel/Objects/CCaptureSurface.h"

#include "Korvo/Math/FunctionsLibrary.h"
#include "Korvo/Math/TBinaryFunction.h"

namespace Korvo::DataModel::Objects {

CConstCaptureSurface::CConstCaptureSurface(Math::IBinaryFunction* function, bool owned)
    : TConstCaptureFunction(function, owned,
                            Math::TBinaryFunction<Math::FunctionsLibrary::Average>::Instance()) {}

} // namespace Korvo::DataModel::Objects
