#include "hostadapter/HostValue.h"

#include <algorithm>
#include <cmath>

namespace KorvoExt::RTASPlugin {

namespace {
constexpr double Steps = 4294967295.0;
} // namespace

float RoundToStep(float value, const Korvo::DataModel::Objects::IConstParamInfo& info) {
    using Korvo::DataModel::Objects::EParamType;
    switch (info.GetType()) {
    case EParamType::Integer:
        return std::round(value);
    case EParamType::Boolean: // on above the middle, for the sound as for the text
        return value > (info.GetMin() + info.GetMax()) / 2 ? info.GetMax() : info.GetMin();
    default:
        return value;
    }
}

int32_t ToHostValue(float value, const Korvo::DataModel::Objects::IConstParamInfo& info) {
    const double min = info.GetMin(), max = info.GetMax();
    if (max == min || std::isnan(value)) return HOST_CONTROL_MIN;
    const double position = std::clamp((value - min) / (max - min), 0.0, 1.0);
    return static_cast<int32_t>(std::floor(Steps * position + HOST_CONTROL_MIN + 0.5));
}

float FromHostValue(int32_t value, const Korvo::DataModel::Objects::IConstParamInfo& info) {
    // As the host's own switches; a float can't tell what is just above the middle.
    if (info.GetType() == Korvo::DataModel::Objects::EParamType::Boolean)
        return value > 0 ? info.GetMax() : info.GetMin();
    const double min = info.GetMin(), max = info.GetMax();
    const double position = (static_cast<double>(value) - HOST_CONTROL_MIN) / Steps;
    return RoundToStep(static_cast<float>(min + (max - min) * position), info);
}

} // namespace KorvoExt::RTASPlugin
