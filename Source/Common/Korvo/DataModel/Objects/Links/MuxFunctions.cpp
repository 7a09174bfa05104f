/*
 * Reduces a walk over numbers to a single one and finds such a reducer by its text name. The
 * best-value and order functions share two templates that differ only in the comparison passed in.
 * A walk has to begin with First, because CMuxValues loads its current value when it moves, not
 * when it is built.
 */
#include "Korvo/DataModel/Objects/Links/MuxFunctions.h"

#include <cstring>
#include <functional>

namespace Korvo::DataModel::Objects {

namespace {

// The value that `isBetter` prefers to all others.
template <class TCompare>
float FindBest(IMuxValues& values, TCompare isBetter) {
    // A NaN in first place stays the result, since every comparison with it is false; later ones
    // are passed over.
    values.First();
    if (values.IsEnd()) return 0;
    float best = values.GetCurrent().GetValue();
    for (values.Next(); !values.IsEnd(); values.Next())
        if (isBetter(values.GetCurrent().GetValue(), best)) best = values.GetCurrent().GetValue();
    return best;
}

// Comparing neighbours is enough, as the relations used here carry over from pair to pair. 1, 2, 2
// gives 0 with std::less and 1 with std::less_equal.
template <class TCompare>
float AreInOrder(IMuxValues& values, TCompare isInOrder) {
    values.First();
    // No values, like a single one, count as in order.
    if (values.IsEnd()) return 1;
    float previous = values.GetCurrent().GetValue();
    for (values.Next(); !values.IsEnd(); values.Next()) {
        const float value = values.GetCurrent().GetValue();
        if (!isInOrder(previous, value)) return 0;
        previous = value;
    }
    return 1;
}

} // namespace

float MuxMax(IMuxValues& values) { return FindBest(values, std::greater<float>()); }
float MuxMin(IMuxValues& values) { return FindBest(values, std::less<float>()); }

float MuxMean(IMuxValues& values) {
    float sum = 0;
    int count = 0;
    for (values.First(); !values.IsEnd(); values.Next(), ++count)
        sum += values.GetCurrent().GetValue();
    // 2, 4 and 9 give 5; the check keeps an empty walk from dividing by zero.
    return count ? sum / count : 0;
}

// The sign changes after the choice: 2 and 5 give -5, not -2.
float MuxNegMax(IMuxValues& values) { return -MuxMax(values); }
float MuxNegMin(IMuxValues& values) { return -MuxMin(values); }
float MuxNegMean(IMuxValues& values) { return -MuxMean(values); }

float MuxAscending(IMuxValues& values) { return AreInOrder(values, std::less<float>()); }
float MuxNonDescending(IMuxValues& values) { return AreInOrder(values, std::less_equal<float>()); }
float MuxDescending(IMuxValues& values) { return AreInOrder(values, std::greater<float>()); }
float MuxNonAscending(IMuxValues& values) { return AreInOrder(values, std::greater_equal<float>()); }
// Equality is exact, so values that differ by a rounding error give 0.
float MuxAllEqual(IMuxValues& values) { return AreInOrder(values, std::equal_to<float>()); }

float MuxZero(IMuxValues&) { return 0; }

TMuxFunction FindMuxFunction(const char* name) {
    static constexpr struct {
        const char* name;
        TMuxFunction function;
    } functions[] = {{"max", MuxMax},         {"min", MuxMin},          {"mean", MuxMean},
                     {"-max", MuxNegMax},     {"-min", MuxNegMin},      {"-mean", MuxNegMean},
                     {"<", MuxAscending},     {"<=", MuxNonDescending}, {">", MuxDescending},
                     {">=", MuxNonAscending}, {"=", MuxAllEqual}};
    // The match is exact and case-sensitive. Null is tested before std::strcmp, which must not get
    // it.
    for (const auto& entry : functions)
        if (name && std::strcmp(name, entry.name) == 0) return entry.function;
    return MuxMean;
}

} // namespace Korvo::DataModel::Objects
