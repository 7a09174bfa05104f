#include "Korvo/SkinEngine/ValueKeywords.h"

#include <cstring>

namespace Korvo::SkinEngine {

using namespace DataModel::Objects;

EParamType ParseParamType(const char* text) {
    if (std::strcmp(text, "boolean") == 0) return EParamType::Boolean;
    if (std::strcmp(text, "integer") == 0 || std::strcmp(text, "enumeration") == 0)
        return EParamType::Integer;
    return EParamType::Float;
}

EParamValueCurve ParseValueCurve(const char* text) {
    static constexpr struct {
        const char* name;
        EParamValueCurve curve;
    } curves[] = {
        {"log3", ValueCurveLog3},     {"log2", ValueCurveLog2},
        {"log1", ValueCurveLog1},     {"square_root", ValueCurveSquareRoot},
        {"log", ValueCurveLog},       {"exp", ValueCurveExp},
        {"square", ValueCurveSquare}, {"exp1", ValueCurveExp1},
        {"exp2", ValueCurveExp2},     {"exp3", ValueCurveExp3},
    };
    for (const auto& entry : curves)
        if (std::strcmp(text, entry.name) == 0) return entry.curve;
    return ValueCurveLinear;
}

} // namespace Korvo::SkinEngine
