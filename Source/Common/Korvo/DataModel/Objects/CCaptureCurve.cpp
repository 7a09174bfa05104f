/*
 * Supplies the one shared identity function as the fallback for a curve that is given no function.
 */
#include "Korvo/DataModel/Objects/CCaptureCurve.h"

#include "Korvo/Math/FunctionsLibrary.h"
#include "Korvo/Math/TFunction.h"

namespace Korvo::DataModel::Objects {

CConstCaptureCurve::CConstCaptureCurve(Math::IFunction* function, bool owned)
    : TConstCaptureFunction(function, owned, Math::TFunction<Math::FunctionsLibrary::Identity>::Instance()) {}

} // namespace Korvo::DataModel::Objects
