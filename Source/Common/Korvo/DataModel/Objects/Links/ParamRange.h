// Values of one parameter carried over to another one's range.
#pragma once

#include "Korvo/DataModel/Objects/CaptureObjects.h"

#include <cmath>

namespace Korvo::DataModel::Objects {

// 0 at the minimum, 1 at the maximum; with equal bounds the distance from them.
inline float Normalize(float value, const IConstParamInfo& info) {
    const float distance = value - info.GetMin();
    return info.GetMax() != info.GetMin() ? distance / (info.GetMax() - info.GetMin()) : distance;
}

inline float Denormalize(float position, const IConstParamInfo& info) {
    return info.GetMin() + position * (info.GetMax() - info.GetMin());
}

// What a link makes of a value. The result isn't limited: the target does that.
inline float TransformBetweenRanges(float value, const IConstParamInfo& from, const IConstParamInfo& to,
                                    bool normalized, bool reverse, const Math::IFunction& response) {
    if (normalized) {
        const float position = response.Evaluate(Normalize(value, from));
        return Denormalize(reverse ? 1 - position : position, to);
    }
    const float result = response.Evaluate(value);
    return reverse ? to.GetMin() + (to.GetMax() - result) : result;
}

// Formulas may yield what isn't a number: no parameter ever gets that from a link.
inline void SetIfNumber(ICaptureParam& param, float value) {
    if (!std::isnan(value)) param.SetValue(value);
}

} // namespace Korvo::DataModel::Objects
