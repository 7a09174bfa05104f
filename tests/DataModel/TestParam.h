// A parameter with a range, ready for links.
#pragma once

#include "Korvo/DataModel/Objects/CCaptureParam.h"

class TestParam : public Korvo::DataModel::Objects::CCaptureParam {
public:
    explicit TestParam(float min = 0, float max = 1, float value = 0, const char* name = "",
                       const char* unit = "") {
        GetInfo().CopyFrom(Korvo::DataModel::Objects::CParamInfo(
            name, Korvo::DataModel::Objects::EParamType::Float, min, max, value, unit, ""));
        // The range is in place first, so a value such as 3 in -60 to 12 meets its own limits, not
        // those of a fresh parameter.
        SetValue(value);
    }
};
