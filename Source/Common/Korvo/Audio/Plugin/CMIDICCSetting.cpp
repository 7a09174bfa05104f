#include "Korvo/Audio/Plugin/CMIDICCSetting.h"

#include "Korvo/Serialization/IDataStream.h"

#include <cstring>
#include <iterator>
#include <memory>

namespace Korvo::Audio::Plugin {

namespace {

// Indexed by EParamValueCurve.
constexpr const char* CurveNames[] = {"Log3", "Log2",   "Log1", "Log0", "Square Root", "Log", "Linear",
                                      "Exp",  "Square", "Exp0", "Exp1", "Exp2",        "Exp3"};
static_assert(std::size(CurveNames) == DataModel::Objects::ValueCurvesCount); // others are not saved

} // namespace

bool FindResponseCurveByName(const char* name, DataModel::Objects::EParamValueCurve& curve) {
    for (std::size_t i = 0; i < std::size(CurveNames); ++i) {
        if (std::strcmp(name, CurveNames[i]) != 0) continue;
        curve = static_cast<DataModel::Objects::EParamValueCurve>(i);
        return true;
    }
    return false;
}

void CMIDICCSetting::Enable(bool enabled) {
    if (isEnabled_ == enabled) return;
    isEnabled_ = enabled;
    enabledChanged_.Notify();
    changed_.Notify();
}

bool CMIDICCSetting::Serialize(Serialization::IWriteDataStream& stream) const {
    bool result = stream.WriteInt("channel", channel_);
    result &= stream.WriteInt("version", 1);
    result &= stream.WriteInt("number", number_);
    result &= stream.WriteBool("enabled", isEnabled_);
    const auto curve = static_cast<std::size_t>(curve_.Get());
    result &= curve < std::size(CurveNames) && stream.WriteString("curve", CurveNames[curve]);
    result &= stream.WriteFloat("min", min_);
    result &= stream.WriteFloat("max", max_);
    return result;
}

bool CMIDICCSetting::DeSerialize(const Serialization::IReadDataStream& stream) {
    int version = 0, channel = channel_, number = number_;
    bool isEnabled = isEnabled_;
    float min = min_, max = max_;
    bool result = stream.ReadInt("version", version);
    result &= stream.ReadInt("channel", channel);
    result &= stream.ReadInt("number", number);
    result &= stream.ReadBool("enabled", isEnabled);
    EParamValueCurve curve = DataModel::Objects::ValueCurveLinear;
    char* name = nullptr;
    result &= stream.ReadString("curve", name);
    const std::unique_ptr<char[]> ownedName(name);
    result &= name && FindResponseCurveByName(name, curve);
    result &= stream.ReadFloat("min", min);
    result &= stream.ReadFloat("max", max);

    const bool enabledChanged = isEnabled != isEnabled_;
    const bool changed = enabledChanged || channel != channel_ || number != number_ || curve != curve_ ||
                         min != min_ || max != max_;
    channel_ = channel;
    number_ = number;
    isEnabled_ = isEnabled;
    curve_ = curve;
    min_ = min;
    max_ = max;
    if (enabledChanged) enabledChanged_.Notify();
    if (changed) changed_.Notify();
    return result;
}

void CopyMIDICCSettings(IMIDICCSettings& target, const IConstMIDICCSettings& source) {
    for (int i = 0; i < target.GetCount() && i < source.GetCount(); ++i) {
        IMIDICCSetting& to = *target.GetAt(i);
        const IMIDICCSetting& from = *source.GetAt(i);
        to.SetChannel(from.GetChannel());
        to.Enable(from.IsEnabled());
        to.SetCCNumber(from.GetCCNumber());
        to.SetCurve(from.GetCurve());
        to.SetMax(from.GetMax());
        to.SetMin(from.GetMin());
    }
}

} // namespace Korvo::Audio::Plugin
