// The classes that keep a copy of a description of which only the interface is known.
//
//     TInfoCopy<IConstParamInfo> copy; // a CParamInfo
//     copy.CopyFrom(param.GetInfo());
#pragma once

#include "Korvo/DataModel/Objects/Infos/CCurveInfo.h"
#include "Korvo/DataModel/Objects/Infos/CStringInfo.h"
#include "Korvo/DataModel/Objects/Infos/CSurfaceInfo.h"

namespace Korvo::DataModel::Objects {

template <class TInfo>
struct TInfoCopies;
template <>
struct TInfoCopies<IConstParamInfo> {
    using CInfo = CParamInfo;
};
template <>
struct TInfoCopies<IConstStringInfo> {
    using CInfo = CStringInfo;
};
template <>
struct TInfoCopies<IConstCurveInfo> {
    using CInfo = CCurveInfo;
};
template <>
struct TInfoCopies<IConstSurfaceInfo> {
    using CInfo = CSurfaceInfo;
};

template <class TInfo>
using TInfoCopy = typename TInfoCopies<TInfo>::CInfo;

} // namespace Korvo::DataModel::Objects
