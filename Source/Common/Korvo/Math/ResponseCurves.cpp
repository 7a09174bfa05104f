/*
 * Turns the number of a curve into two shared function objects, one for each direction. A single
 * switch holds the pairs, and numbers above 6 are looked up under their mirrored number with the
 * results swapped.
 */
#include "Korvo/Math/ResponseCurves.h"

#include "Korvo/Math/TFunction.h"

#include <tuple>

namespace Korvo::Math {
namespace {

template <float (*F)(float)>
IFunction* Shared() {
    return &TFunction<F>::Instance();
}

// The kinds on the fast side of linear; the slow ones are the same pairs, swapped.
std::pair<IFunction*, IFunction*> GetFastCurve(int kind) {
    using namespace FunctionsLibrary;
    switch (kind) {
    case 0:
        return {Shared<NormLog3>(), Shared<NormExp3>()};
    case 1:
        return {Shared<NormLog2>(), Shared<NormExp2>()};
    case 2:
        return {Shared<NormLog1>(), Shared<NormExp1>()};
    case 4:
        return {Shared<SquareRoot>(), Shared<Square>()};
    case 5:
        return {Shared<NormLog>(), Shared<NormExp>()};
    // Kinds 3 and 6 end here too, and so does 9, whose mirror is 3.
    default:
        return {Shared<Identity>(), Shared<Identity>()};
    }
}

} // namespace

void GetResponseCurveFunctions(int kind, IFunction*& forward, IFunction*& inverse) {
    // Kind 8 reads pair 4, square root and square, and ties it the other way round: forward
    // becomes the square.
    if (kind > 6 && kind <= 12)
        std::tie(inverse, forward) = GetFastCurve(12 - kind);
    else
        std::tie(forward, inverse) = GetFastCurve(kind);
}

} // namespace Korvo::Math
