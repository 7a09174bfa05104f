/*
 * Builds the names of outputs that exist once per channel, and collects the defaults of parameters
 * into a set of values.
 */
#include "Korvo/Audio/DSP/Descriptions.h"

namespace Korvo::Audio::DSP {

Core::CCharString GetChannelName(const char* name, int channel) {
    Core::CCharString number, text(name);
    Core::ToString(number, channel, false);
    text.Append("(", false);
    text.Append(number, false);
    text.Append(")", false);
    return text;
}

// The values keep the order of the descriptions, so an index means the same parameter in both.
// Without descriptions the set is empty.
CParamsValues GetDefaults(const Containers::IConstVector<DataModel::Objects::IConstParamInfo>& infos) {
    CParamsValues values(infos.GetCount());
    for (int i = 0; i < infos.GetCount(); ++i)
        values.SetValue(i, infos.GetAt(i)->GetDefault());
    return values;
}

} // namespace Korvo::Audio::DSP
