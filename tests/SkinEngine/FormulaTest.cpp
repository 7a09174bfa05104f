/*
 * Builds constants and functions from formula text and checks their values, parameters and
 * behaviour on bad input. The helpers take ownership of what the factories return and turn a null
 * result into an empty optional or pointer. Parameters are set on the parametrized object, while
 * values are read from the function it hands out, which follows those changes. The last tests
 * check that evaluation doesn't allocate and that arbitrary text can be processed.
 */
#include "Korvo/Math/TBinaryFunction.h"
#include "Korvo/Math/TFunction.h"
#include "Korvo/SkinEngine/Formula/CreateFromFormula.h"
#include "tests/Support/AllocationCounter.h"
#include "tests/Support/CommaLocale.h"

#include <gtest/gtest.h>

#include <memory>
#include <optional>
#include <random>
#include <string>
#include <vector>

using namespace Korvo::Math;

namespace {

using CParametrized = TIParametrizedFunction<IFunction>;

std::optional<float> Constant(const char* formula) {
    const std::unique_ptr<IConstant> constant(CreateConstantFromFormula(formula));
    if (!constant) return std::nullopt;
    return constant->GetValue();
}

// The variable is fixed as x, so any other unknown name in the formula becomes a parameter.
std::unique_ptr<CParametrized> Parametrized(const char* formula) {
    return std::unique_ptr<CParametrized>(CreateParametrizedFunctionFromFormula(formula, "x"));
}

// Takes ownership of the iterator and deletes it after the walk, so callers can pass the result of
// a getter directly.
std::vector<std::string> GetNames(CParametrized::INames* names) {
    const std::unique_ptr<CParametrized::INames> owner(names);
    std::vector<std::string> result;
    for (names->First(); !names->IsEnd(); names->Next())
        result.push_back(names->GetValue());
    return result;
}

TEST(Formula, Constants) {
    // Values are compared exactly. 16777217 is 2^24 + 1, which a float can't hold, so it becomes
    // 16777216. round(-2.5) goes away from zero, and sqrt(-4) gives 0 instead of NaN. An operator
    // such as % is accepted by the parser but gives no constant.
    const struct {
        const char* formula;
        std::optional<float> value;
    } cases[] = {
        {"-2^2", 4.0f},
        {"2^3^2", 64.0f},
        {"-pi", -3.14159274f},
        {"7 - 2 - 1", 4.0f},
        {"7 / 2", 3.5f},
        {"3 > 2", 1.0f},
        {"3 <= 2", 0.0f},
        {"1 == 2", 0.0f},
        {"1 <> 2", 1.0f},
        {"!0", 1.0f},
        {"2 and 0", 0.0f},
        {"0 or 0.5", 1.0f},
        {"true + false", 1.0f},
        {"sqrt(-4)", 0.0f},
        {"round(-2.5)", -3.0f},
        {"log(exp(2))", 2.0f},
        {"min(3, max(1, 2))", 2.0f},
        {"0.1", 0.1f},
        {"16777217", 16777216.0f},
        {"5 % 2", std::nullopt},
        {"'a'", std::nullopt},
        {"#1/2/2003#", std::nullopt},
        {"x", std::nullopt},
        {"Pi", std::nullopt},
        {"f()", std::nullopt},
        {"f(1)", std::nullopt},
        {"min(1)", std::nullopt},
        {"min(1, 2, 3)", std::nullopt},
        {"sin(1, 2)", std::nullopt},
        {"1 + sin('a')", std::nullopt},
        {"1 2", std::nullopt},
        {nullptr, std::nullopt},
    };
    for (const auto& test : cases)
        EXPECT_EQ(Constant(test.formula), test.value) << (test.formula ? test.formula : "null");
}

TEST(Formula, NumbersDoNotDependOnTheLocale) {
    // Under a decimal comma, number reading that follows the locale would stop at the point and
    // take 2.5 as 2.
    const CommaLocale comma;
    EXPECT_EQ(Constant("2.5 + .25"), 2.75f);
}

TEST(Formula, FunctionsOfTheirVariables) {
    const std::unique_ptr<IFunction> line(CreateFunctionFromFormula("2 * t + sin(0) + 1", "t"));
    ASSERT_TRUE(line);
    EXPECT_EQ(line->Evaluate(3), 7);
    // A plain function has no parameters, so a name other than its variable makes creation fail.
    EXPECT_FALSE(std::unique_ptr<IFunction>(CreateFunctionFromFormula("2 * x", "t")));

    const std::unique_ptr<TIParametrizedFunction<IBinaryFunction>> surface(
        CreateParametrizedBinaryFunctionFromFormula("u - 10 * abs(v) + x", "u", "v"));
    ASSERT_TRUE(surface);
    // 3 - 10 * 2 + x gives -17 while the parameter x still has its starting value 0; with 0.5 it
    // is -16.5.
    EXPECT_EQ(surface->GetFunction()->Evaluate(3, -2), -17);
    EXPECT_TRUE(surface->SetParameter("x", 0.5f));
    EXPECT_EQ(surface->GetFunction()->Evaluate(3, -2), -16.5f);
}

TEST(Formula, ParametersStartNeutralAndChangeTheFunctionInPlace) {
    const std::unique_ptr<CParametrized> formula = Parametrized("g(g(x)) * (k + k) + m(x, 2)");
    ASSERT_TRUE(formula);
    // k and g each occur twice in the formula but are listed once.
    EXPECT_EQ(GetNames(formula->GetParameterNames()), std::vector<std::string>{"k"});
    EXPECT_EQ(GetNames(formula->GetFunctionParameterNames()), std::vector<std::string>{"g"});
    EXPECT_EQ(GetNames(formula->GetBinaryFunctionParameterNames()), std::vector<std::string>{"m"});

    IFunction& function = *formula->GetFunction();
    // At the start k is 0, g returns its argument and m gives the mean of its two: 3 * 0 + (3 + 2)
    // / 2 = 2.5. With k = 0.5 the first term becomes 3 * 1, so 5.5.
    EXPECT_EQ(function.Evaluate(3), 2.5f);
    EXPECT_TRUE(formula->SetParameter("k", 0.5f));
    EXPECT_EQ(function.Evaluate(3), 5.5f);
    // Setting the same function twice must work. Squaring 3 twice gives 81, and 81 * 1 + 2.5 is
    // 83.5; with Max for m it is 81 + 3 = 84.
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(formula->SetFunctionParameter("g", TFunction<FunctionsLibrary::Square>::Instance()));
    EXPECT_EQ(function.Evaluate(3), 83.5f);
    EXPECT_TRUE(formula->SetBinaryFunctionParameter("m", TBinaryFunction<FunctionsLibrary::Max>::Instance()));
    EXPECT_EQ(function.Evaluate(3), 84);

    // The copy has its own parameters.
    const std::unique_ptr<IFunction> copy(function.Clone());
    EXPECT_TRUE(formula->SetParameter("k", 0));
    EXPECT_EQ(copy->Evaluate(3), 84);

    // Names are case-sensitive and belong to one kind: a number can't be set for the function g,
    // nor a function for the number k.
    EXPECT_FALSE(formula->SetParameter("K", 1));
    EXPECT_FALSE(formula->SetParameter("g", 1));
    EXPECT_FALSE(formula->SetParameter(nullptr, 1));
    EXPECT_FALSE(formula->SetFunctionParameter("k", function));
}

TEST(Formula, CallsOfKnownNamesAreNoParameters) {
    // A known function with an unusable argument is an error; it must not turn into a parameter
    // called sin.
    EXPECT_FALSE(Parametrized("sin('a')"));
    EXPECT_FALSE(Parametrized("f('a') + g(x, 1 % 2)"));
    EXPECT_FALSE(Parametrized("f()"));
    // "min" is only known with two arguments.
    const std::unique_ptr<CParametrized> formula = Parametrized("min(x)");
    ASSERT_TRUE(formula);
    EXPECT_EQ(GetNames(formula->GetFunctionParameterNames()), std::vector<std::string>{"min"});
    EXPECT_EQ(formula->GetFunction()->Evaluate(2), 2);
}

// Graphs evaluate their formulas for every pixel.
TEST(Formula, EvaluationAllocatesNothing) {
    const std::unique_ptr<CParametrized> formula = Parametrized("f(x) * sin(x ^ 2 + k) - max(m(x, 1), -x)");
    ASSERT_TRUE(formula);
    // The formula that supplies f is deleted at the end of this statement, so what is kept for f
    // has to work without it.
    formula->SetFunctionParameter("f", *Parametrized("x or 1")->GetFunction());
    // Counting starts after parsing and setting f, so just the evaluations are measured.
    const AllocationCounter counter;
    for (int i = 0; i < 100; ++i)
        formula->GetFunction()->Evaluate(static_cast<float>(i));
    EXPECT_EQ(counter.GetCount(), 0);
}

// Skins are written by anybody. The sanitizers watch for bad accesses, overflows and leaks; the test's time
// limit for formulas that never come to an end.
TEST(Formula, NoTextDoesHarm) {
    // Carries each accepted text through setting, cloning, evaluating and deleting, then reads the
    // same text as a constant.
    const auto use = [](const std::string& text) {
        if (const std::unique_ptr<CParametrized> formula = Parametrized(text.c_str())) {
            formula->SetFunctionParameter("f", TFunction<FunctionsLibrary::Exp>::Instance());
            std::unique_ptr<IFunction>(formula->GetFunction()->Clone())->Evaluate(0.5f);
        }
        Constant(text.c_str());
    };

    std::string nested, chain, names;
    for (int i = 0; i < 240; ++i)
        nested += "sin(";
    use(nested + "'a'" + std::string(240, ')')); // retrying would take 2^240 steps
    use(nested + "a" + std::string(240, ')'));
    // Gives 24000 characters whose 8000 brackets are never closed.
    for (int i = 0; i < 8000; ++i)
        chain += "-(a";
    use(chain);
    // Makes 240 different parameter names in one long chain of divisions.
    for (int i = 0; i < 240; ++i)
        names += "f(a" + std::to_string(i) + ")/";
    use(names + "b");

    // The fixed seed repeats the same sequence in each run, so a failing text can be produced
    // again.
    std::mt19937 random(1);
    const auto pick = [&random](std::size_t count) { return random() % count; };
    const std::vector<std::string> pieces = {
        "x",   "f",    "(",   ")",   ",",    "1",   ".5",    "5.",
        "sin", "min",  "+",   "-",   "*",    "/",   "%",     "^",
        "!",   "not",  "or",  "and", "true", "<",   ">=",    "<>",
        "=",   "'",    "\\",  "#",   " ",    "|",   "\t",    "\x80",
        "$",   "f(x)", "(x)", "pi",  "&&",   "x.1", "(1,2)", "99999999999999999999999999999999999999999"};
    for (int round = 0; round < 20000; ++round) {
        std::string text = pick(2) ? "f(x, 2) * sin(-a ^ 2) + (b or not 'c')" : "";
        for (std::size_t i = pick(20); i > 0; --i)
            text.insert(pick(text.size() + 1), pieces[pick(pieces.size())]);
        // The check for an empty text comes first, because pick(0) would divide by zero. At most
        // three characters are erased.
        if (!text.empty() && pick(2)) text.erase(pick(text.size()), pick(4));
        use(text);
    }
}

} // namespace
