// The four kinds of model objects by name, each read-only and writable, with the identifiers under which a
// skin's dictionary keeps them.
#pragma once

#include "Korvo/DataModel/ICaptureObject.h"
#include "Korvo/DataModel/Objects/Infos/IObjectInfos.h"

namespace Korvo::DataModel::Objects {

using IConstCaptureParam = TIConstCaptureObject<float, IConstParamInfo>;
using ICaptureParam = TICaptureObject<float, IConstParamInfo>;
using IConstCaptureString = TIConstCaptureObject<const char*, IConstStringInfo>;
using ICaptureString = TICaptureObject<const char*, IConstStringInfo>;
using IConstCaptureCurve = TIConstCaptureObject<const Math::IFunction&, IConstCurveInfo>;
using ICaptureCurve = TICaptureObject<const Math::IFunction&, IConstCurveInfo>;
using IConstCaptureSurface = TIConstCaptureObject<const Math::IBinaryFunction&, IConstSurfaceInfo>;
using ICaptureSurface = TICaptureObject<const Math::IBinaryFunction&, IConstSurfaceInfo>;

} // namespace Korvo::DataModel::Objects

namespace Korvo::DataModel {

template <>
inline const char* Objects::IConstCaptureParam::ClassId() {
    return "{99671D9A-E4F3-4fd8-BCCD-6F28E23A6B3F}";
}
template <>
inline const char* Objects::ICaptureParam::ClassId() {
    return "{0EDF723E-2CF6-4a83-A57A-8BEA35A7C866}";
}
template <>
inline const char* Objects::IConstCaptureString::ClassId() {
    return "{30196F3F-B5D5-4571-930A-83D3F0E32D16}";
}
template <>
inline const char* Objects::ICaptureString::ClassId() {
    return "{1D41C51D-D802-4836-BFC9-14D33EDE6974}";
}
template <>
inline const char* Objects::IConstCaptureCurve::ClassId() {
    return "{AAFF14E1-90D5-4e7b-96A5-FB6FE8A42F04}";
}
template <>
inline const char* Objects::ICaptureCurve::ClassId() {
    return "{AED469E0-03FF-49c1-B1C6-EE8EFB1A691B}";
}
template <>
inline const char* Objects::IConstCaptureSurface::ClassId() {
    return "{72BCFC64-1048-4321-BA13-3A56808BD2F3}";
}
template <>
inline const char* Objects::ICaptureSurface::ClassId() {
    return "{98B642F9-935C-4f63-94FD-66A23E6E11B2}";
}

} // namespace Korvo::DataModel
