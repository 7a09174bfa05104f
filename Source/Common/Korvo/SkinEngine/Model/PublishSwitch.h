// Offers a switch of an object as a boolean parameter of a skin model, such as "link.enabled", when somebody
// refers to it.
#pragma once

#include "Korvo/DataModel/Objects/Infos/CEnumToText.h"
#include "Korvo/DataModel/Objects/Infos/CParamInfo.h"
#include "Korvo/DataModel/TCaptureValueWrapper.h"
#include "Korvo/SkinEngine/Model/ISkinModel.h"
#include "Korvo/SkinEngine/Model/ISkinModelExposure.h"

#include <string>

namespace Korvo::SkinEngine {

template <class TObject>
using TSwitchParam = DataModel::TCaptureValueWrapper<TObject, DataModel::Objects::IConstParamInfo,
                                                     DataModel::Objects::CParamInfo, bool, bool>;

// `texts` are those of off and on, separated by ";". Without the object's own event, only changes that are
// made through the parameter are announced. False when the name is taken.
template <class TObject>
bool PublishSwitch(ISkinModel& model, ISkinModelExposure& exposure, const std::string& name,
                   const char* texts, TObject& object, typename TSwitchParam<TObject>::TGetter get,
                   typename TSwitchParam<TObject>::TSetter set, Core::IEventProvider* changed = nullptr) {
    using namespace DataModel::Objects;
    const int flags = exposure.GetParamFlags(name.c_str());
    if (!flags) return true;
    const CParamInfo info(name.c_str(), EParamType::Boolean, 0, 1, get(object), "", "",
                          new CEnumToText(texts, 0));
    auto* param = TSwitchParam<TObject>::Create(object, info, std::move(get), std::move(set), nullptr,
                                                nullptr, changed);
    return model.AddParamDisconnectOnReset(name.c_str(), param, flags, true);
}

} // namespace Korvo::SkinEngine
