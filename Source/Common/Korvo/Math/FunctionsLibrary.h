// The scalar functions of the system. They follow the IEEE rules: nothing traps, truth values are 1 and 0,
// and only SquareRoot guards its argument. What needs a library routine is computed by the double-precision
// one, so that every machine gives the same floats.
#pragma once

#include <cmath>

namespace Korvo::Math::FunctionsLibrary {

inline float Identity(float x) { return x; }
inline float Negate(float x) { return -x; }
inline float Square(float x) { return x * x; }
inline float SquareRoot(float x) { return x > 0.0f ? std::sqrt(x) : 0.0f; }
inline float Exp(float x) { return static_cast<float>(std::exp(static_cast<double>(x))); }
inline float Log(float x) { return static_cast<float>(std::log(static_cast<double>(x))); }

// Response shapes: each maps 0 to 0 and 1 to 1, and the two of one base undo each other.
inline double PowerMinusOne(float base, float x) {
    return std::exp(static_cast<double>(x) * Log(base)) - 1.0;
}
inline float NormExp(float x) { return static_cast<float>(PowerMinusOne(2.0f, x)); }
inline float NormExp1(float x) { return static_cast<float>(PowerMinusOne(11.0f, x) * 0.1); }
inline float NormExp2(float x) { return static_cast<float>(PowerMinusOne(101.0f, x) * 0.01); }
inline float NormExp3(float x) { return static_cast<float>(PowerMinusOne(1001.0f, x) * 0.001); }
inline float NormLog(float x) { return Log(x + 1.0f) / Log(2.0f); }
inline float NormLog1(float x) { return Log(10.0f * x + 1.0f) / Log(11.0f); }
inline float NormLog2(float x) { return Log(100.0f * x + 1.0f) / Log(101.0f); }
inline float NormLog3(float x) { return Log(1000.0f * x + 1.0f) / Log(1001.0f); }

inline float TodB(float x) { return 20.0f * static_cast<float>(std::log10(static_cast<double>(x))); }
inline float FromdB(float x) { return static_cast<float>(std::pow(10.0, static_cast<double>(0.05f * x))); }
inline float Not(float x) { return x == 0.0f ? 1.0f : 0.0f; }
inline float Cos(float x) { return static_cast<float>(std::cos(static_cast<double>(x))); }
inline float Sin(float x) { return static_cast<float>(std::sin(static_cast<double>(x))); }
inline float Tan(float x) { return static_cast<float>(std::tan(static_cast<double>(x))); }
inline float Cosh(float x) { return static_cast<float>(std::cosh(static_cast<double>(x))); }
inline float Sinh(float x) { return static_cast<float>(std::sinh(static_cast<double>(x))); }
inline float Tanh(float x) { return static_cast<float>(std::tanh(static_cast<double>(x))); }
inline float Floor(float x) { return std::floor(x); }
inline float Ceil(float x) { return std::ceil(x); }
inline float Abs(float x) { return std::fabs(x); }

// Halves go away from zero.
inline float Round(float x) {
    // From 2^23 on every float is a whole number.
    if (!(std::fabs(x) < 8388608.0f)) return x;
    return static_cast<float>(static_cast<int>(static_cast<double>(x) + (x > 0.0f ? 0.5 : -0.5)));
}

inline float Sum(float x, float y) { return x + y; }
inline float Difference(float x, float y) { return x - y; }
inline float Product(float x, float y) { return x * y; }
inline float Division(float x, float y) { return x / y; }
inline float Power(float x, float y) {
    return static_cast<float>(std::pow(static_cast<double>(x), static_cast<double>(y)));
}
inline float Module(float x, float y) { return std::sqrt(x * x + y * y); } // length of a vector
inline float Distance(float x, float y) { return std::fabs(x - y); }
inline float Average(float x, float y) { return (x + y) * 0.5f; }
inline float Max(float x, float y) { return y > x ? y : x; }
inline float Min(float x, float y) { return x > y ? y : x; }
inline float Equality(float x, float y) { return x == y ? 1.0f : 0.0f; }
inline float NotEqual(float x, float y) { return x != y ? 1.0f : 0.0f; }
inline float LowerThan(float x, float y) { return x < y ? 1.0f : 0.0f; }
inline float LowerThanEqual(float x, float y) { return x <= y ? 1.0f : 0.0f; }
inline float GreaterThan(float x, float y) { return x > y ? 1.0f : 0.0f; }
inline float GreaterThanEqual(float x, float y) { return x >= y ? 1.0f : 0.0f; }
inline float And(float x, float y) { return x == 0.0f || y == 0.0f ? 0.0f : 1.0f; }
inline float Or(float x, float y) { return x != 0.0f || y != 0.0f ? 1.0f : 0.0f; }
inline float X(float x, float) { return x; }
inline float Y(float, float y) { return y; }

} // namespace Korvo::Math::FunctionsLibrary
