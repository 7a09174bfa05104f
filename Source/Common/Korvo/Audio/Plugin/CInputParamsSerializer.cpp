#include "Korvo/Audio/Plugin/CInputParamsSerializer.h"

#include "Korvo/Serialization/ItemStreams.h"

namespace Korvo::Audio::Plugin {

bool CInputParamsSerializer::Serialize(Serialization::IWriteDataStream& stream) const {
    const int count = params_.GetCount() - 1;
    if (count <= 0) return true;
    bool result = stream.WriteInt("paramCount", count);
    for (int i = 0; i < count; ++i)
        result &= stream.WriteFloat(Serialization::MakeItemKey("param", i), params_.GetAt(i + 1)->GetValue());
    return result;
}

bool CInputParamsSerializer::DeSerialize(const Serialization::IReadDataStream& stream) {
    const int count = params_.GetCount() - 1;
    if (count <= 0) return true;
    int storedCount = 0;
    const bool result = stream.ReadInt("paramCount", storedCount);
    for (int i = 0; i < count; ++i) {
        DataModel::Objects::ICaptureParam& param = *params_.GetAt(i + 1);
        float value = param.GetInfo().GetDefault(); // a text that is no number leaves it
        stream.ReadFloat(Serialization::MakeItemKey("param", i), value);
        param.SetValue(value);
    }
    return result;
}

} // namespace Korvo::Audio::Plugin
