// Links that copy a text or a curve into another one.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"
#include "Korvo/DataModel/Objects/Links/TCaptureObjectLink.h"

namespace Korvo::DataModel::Objects {

using CCaptureStringLink = TCaptureObjectLink<IConstCaptureString, ICaptureString>;
using CCaptureCurveLink = TCaptureObjectLink<IConstCaptureCurve, ICaptureCurve>;

} // namespace Korvo::DataModel::Objects
