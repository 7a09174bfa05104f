#include "Korvo/Audio/DSP/Descriptions.h"

namespace Korvo::Audio::DSP {

CParamsValues GetDefaults(const Containers::IConstVector<DataModel::Objects::IConstParamInfo>& infos) {
    CParamsValues values(infos.GetCount());
    for (int i = 0; i < infos.GetCount(); ++i)
        values.SetValue(i, infos.GetAt(i)->GetDefault());
    return values;
}

} // namespace Korvo::Audio::DSP
