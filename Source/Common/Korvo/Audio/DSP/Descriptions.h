// Collections of descriptions as filters keep them.
#pragma once

#include "Korvo/Audio/DSP/ParamsValues.h"
#include "Korvo/Containers/TDynamicCollection.h"
#include "Korvo/Core/CDirty.h"
#include "Korvo/DataModel/Objects/Infos/CCurveInfo.h"
#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/Objects/Infos/CStringInfo.h"
#include "Korvo/DataModel/Objects/Infos/CSurfaceInfo.h"

namespace Korvo::Audio::DSP {

using CParamsInfos =
    Containers::TDynamicCollection<DataModel::Objects::CParamInfo, DataModel::Objects::IConstParamInfo>;
using CStringsInfos =
    Containers::TDynamicCollection<DataModel::Objects::CStringInfo, DataModel::Objects::IConstStringInfo>;
using CCurvesInfos =
    Containers::TDynamicCollection<DataModel::Objects::CCurveInfo, DataModel::Objects::IConstCurveInfo>;
using CSurfacesInfos =
    Containers::TDynamicCollection<DataModel::Objects::CSurfaceInfo, DataModel::Objects::IConstSurfaceInfo>;
using CDirtyFlags = Containers::TDynamicCollection<Core::CDirty, Core::IDirty>;

// Makes the collection a copy of the descriptions.
template <class T, class I>
void Assign(Containers::TDynamicCollection<T, I>& target, const Containers::IConstVector<I>& source) {
    target.SetCount(source.GetCount());
    for (int i = 0; i < source.GetCount(); ++i)
        target.GetVector()[i].CopyFrom(*source.GetAt(i));
}

// What an output that each channel has is called: "Peak(0)".
Core::CCharString GetChannelName(const char* name, int channel);

// The defaults of all parameters, as a filter takes them.
CParamsValues GetDefaults(const Containers::IConstVector<DataModel::Objects::IConstParamInfo>& infos);

} // namespace Korvo::Audio::DSP
