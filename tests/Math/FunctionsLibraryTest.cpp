/*
 * Checks the plain math functions, the response curves and decimal rounding against tables of
 * inputs and expected values. Rows with NaN, infinity, zero or numbers at the limits of float fix
 * what happens at the edges. For the curves, a table pins the value at one half, and another test
 * checks that forward and inverse undo each other. A new case is usually one more row.
 */
#include "Korvo/Math/FunctionsLibrary.h"
#include "Korvo/Math/ResponseCurves.h"
#include "Korvo/Math/RoundToSignificantDigits.h"
#include "Korvo/Math/TBinaryFunction.h"
#include "Korvo/Math/TFunction.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>
#include <memory>

using namespace Korvo::Math;
using namespace Korvo::Math::FunctionsLibrary;

namespace {

constexpr float Infinity = std::numeric_limits<float>::infinity();
// Never equal to anything, itself included, so results that should be NaN are tested with isnan.
constexpr float NaN = std::numeric_limits<float>::quiet_NaN();

TEST(FunctionsLibrary, FunctionsOfOneVariable) {
    // Round takes halves away from zero. Adding 0.5 and cutting off would fail for 0.49999997,
    // where the sum becomes 1, and for 8388609, where floats have no fractions and the sum becomes
    // 8388610. Not has no tolerance: 1e-30 is not zero.
    const struct {
        const char* name;
        float (*function)(float);
        float x;
        float expected;
    } cases[] = {
        {"SquareRoot", SquareRoot, 9, 3},
        {"SquareRoot", SquareRoot, -4, 0},
        {"SquareRoot", SquareRoot, NaN, 0},
        {"Round", Round, 2.5f, 3},
        {"Round", Round, -2.5f, -3},
        {"Round", Round, -0.4f, 0},
        {"Round", Round, 0.49999997f, 0},
        {"Round", Round, 8388609.0f, 8388609.0f},
        {"Round", Round, -1e30f, -1e30f},
        {"Not", Not, -0.0f, 1},
        {"Not", Not, 1e-30f, 0},
        {"NormExp", NormExp, 1, 1},
        {"NormExp1", NormExp1, 0.5f, 0.2316625f},
        {"NormLog", NormLog, 0.5f, 0.5849625f},
        {"NormLog2", NormLog2, 0.01f, 0.15019048f},
        {"FromdB", FromdB, -6, 0.5011872f},
        {"TodB", TodB, 10, 20},
        {"TodB", TodB, 0, -Infinity},
        {"Log", Log, 2.7182817f, 1},
        {"Exp", Exp, 1, 2.7182817f},
        {"Tanh", Tanh, 100, 1},
        {"Floor", Floor, -0.5f, -1},
        {"Ceil", Ceil, 0.5f, 1},
    };
    // EXPECT_FLOAT_EQ allows 4 steps of float, takes equal infinities as equal and doesn't tell 0
    // from -0.
    for (const auto& test : cases)
        EXPECT_FLOAT_EQ(test.function(test.x), test.expected) << test.name << "(" << test.x << ")";
    EXPECT_TRUE(std::isnan(NormLog3(-1)));
    EXPECT_TRUE(std::isnan(Round(NaN)));
}

TEST(FunctionsLibrary, FunctionsOfTwoVariables) {
    // Comparisons return 1 or 0. And and Or take any value but 0 as true, including -1 and NaN.
    // Max passes over a NaN in its second argument.
    const struct {
        const char* name;
        float (*function)(float, float);
        float x;
        float y;
        float expected;
    } cases[] = {
        {"Difference", Difference, 1, 3, -2},
        {"Division", Division, 1, 0, Infinity},
        {"Power", Power, 2, 10, 1024},
        {"Module", Module, 3, 4, 5},
        {"Distance", Distance, 2, 5, 3},
        {"Average", Average, 1, 2, 1.5f},
        {"Max", Max, 1, 2, 2},
        {"Max", Max, 1, NaN, 1},
        {"Min", Min, 1, 2, 1},
        {"Min", Min, 2, 1, 1},
        {"Equality", Equality, NaN, NaN, 0},
        {"NotEqual", NotEqual, NaN, NaN, 1},
        {"LowerThan", LowerThan, 1, 1, 0},
        {"LowerThanEqual", LowerThanEqual, 1, 1, 1},
        {"GreaterThan", GreaterThan, 2, 1, 1},
        {"GreaterThanEqual", GreaterThanEqual, 1, 2, 0},
        {"And", And, 2, -1, 1},
        {"And", And, 0, 7, 0},
        {"And", And, NaN, 1, 1},
        {"Or", Or, 0, 0, 0},
        {"Or", Or, 0, 0.5f, 1},
        {"X", X, 1, 2, 1},
        {"Y", Y, 1, 2, 2},
    };
    // Compared exactly, as the expected values have exact floats.
    for (const auto& test : cases)
        EXPECT_EQ(test.function(test.x, test.y), test.expected)
            << test.name << "(" << test.x << ", " << test.y << ")";
}

TEST(ResponseCurves, EachKindIsUndoneByItsMirrorImage) {
    for (int kind = 0; kind <= 12; ++kind) {
        IFunction *forward, *inverse, *mirrorForward, *mirrorInverse;
        GetResponseCurveFunctions(kind, forward, inverse);
        GetResponseCurveFunctions(12 - kind, mirrorForward, mirrorInverse);
        // The same objects are expected, not just equal results. Kind 6 is its own mirror image,
        // so its forward and inverse functions are one object.
        EXPECT_EQ(forward, mirrorInverse) << kind;
        EXPECT_EQ(inverse, mirrorForward) << kind;
        // Both ends are included, so a curve must not leave the finite numbers at 0 or 1.
        for (const float x : {0.0f, 0.1f, 0.5f, 1.0f})
            EXPECT_NEAR(inverse->Evaluate(forward->Evaluate(x)), x, 1e-5f) << kind;
    }
}

TEST(ResponseCurves, NumbersOfTheKinds) {
    // -1 and 13 lie outside the kinds and must still give usable functions. Kinds 3 and 9 also
    // pass through 0.5, so this table alone doesn't tell them from a straight line; the others
    // fall from kind 0 to 12.
    const struct {
        int kind;
        float halfway;
    } cases[] = {{-1, 0.5f},       {0, 0.8998157f},  {1, 0.8519443f},  {2, 0.7472217f},  {3, 0.5f},
                 {4, 0.70710677f}, {5, 0.5849625f},  {6, 0.5f},        {7, 0.41421357f}, {8, 0.25f},
                 {9, 0.5f},        {10, 0.2316625f}, {11, 0.0904988f}, {12, 0.0306386f}, {13, 0.5f}};
    for (const auto& test : cases) {
        IFunction *forward, *inverse;
        GetResponseCurveFunctions(test.kind, forward, inverse);
        EXPECT_NEAR(forward->Evaluate(0.5f), test.halfway, 1e-5f) << test.kind;
    }
}

TEST(RoundToSignificantDigits, RoundsDecimally) {
    // 1234.5 with 2 digits is rounded to hundreds. For 0.0512 and 0.0123 the result has two places
    // after the point, so the zeros there use up digits. 999.6 carries over into a fourth digit,
    // and 0 digits still give the 3 for 2.5. The rows with 400 digits, 3e38 and infinity are there
    // for powers of ten that don't fit a float: the value has to come back as it was.
    const struct {
        float value;
        int digits;
        float expected;
    } cases[] = {
        {1234.5f, 2, 1200.0f}, {-1234.5f, 2, -1200.0f}, {0.0512f, 2, 0.05f},     {0.0123f, 2, 0.01f},
        {1000.0f, 1, 1000.0f}, {999.6f, 3, 1000.0f},    {0.0f, 3, 0.0f},         {2.5f, 0, 3.0f},
        {1e-45f, 400, 1e-45f}, {3e38f, 1, 3e38f},       {Infinity, 3, Infinity},
    };
    for (const auto& test : cases)
        EXPECT_FLOAT_EQ(RoundToSignificantDigits(test.value, test.digits), test.expected) << test.value;
}

} // namespace
