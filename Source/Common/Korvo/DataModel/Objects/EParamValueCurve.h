// The kinds of response curve, from those that rise fast at first to those that rise slowly. Their numbers
// index the tables of names in settings files and in the settings window; skins have words of their own
// (SkinEngine/ValueKeywords.cpp). GetResponseCurveFunctions gives the functions.
#pragma once

namespace Korvo::DataModel::Objects {

enum EParamValueCurve : int {
    ValueCurveLog3 = 0,
    ValueCurveLog2 = 1,
    ValueCurveLog1 = 2,
    ValueCurveLog0 = 3, // linear
    ValueCurveSquareRoot = 4,
    ValueCurveLog = 5,
    ValueCurveLinear = 6,
    ValueCurveExp = 7,
    ValueCurveSquare = 8,
    ValueCurveExp0 = 9, // linear
    ValueCurveExp1 = 10,
    ValueCurveExp2 = 11,
    ValueCurveExp3 = 12,
    ValueCurvesCount
};

} // namespace Korvo::DataModel::Objects
