// The classes of this folder that can be created from their identifiers: each from its own alone, and as the
// interface through which it is used.
#include "Korvo/Math/CBinaryFunctionComposition.h"
#include "Korvo/Math/CBinaryFunctionProxy.h"
#include "Korvo/Math/CBinaryFunctionsCombination.h"
#include "Korvo/Math/CConstant.h"
#include "Korvo/Math/CConstantBinaryFunction.h"
#include "Korvo/Math/CConstantComposition.h"
#include "Korvo/Math/CConstantFunction.h"
#include "Korvo/Math/CConstantsCombination.h"
#include "Korvo/Math/CFunctionProxy.h"
#include "Korvo/Math/CFunctionsCombination.h"
#include "Korvo/Math/CFunctionsComposition.h"
#include "Korvo/Math/CSweptCurvesFunction.h"
#include "Korvo/Math/CSweptValues.h"
#include "Korvo/Math/TBinaryFunction.h"
#include "Korvo/Math/TCircularLUTFunction.h"
#include "Korvo/Math/TFunction.h"
#include "Korvo/Math/TFunctionsOperation.h"
#include "Korvo/Runtime/TStaticFactory.h"

using namespace Korvo::Math;
using namespace Korvo::Math::FunctionsLibrary;

// Registers one class twice, first as T alone and then as T seen through I. The last line ends
// without a semicolon because each use supplies its own. The preprocessor splits arguments at
// commas even between angle brackets, so a template with two arguments can't be passed directly;
// the lookup tables below get through because they go by aliases such as CSplineTable.
#define REGISTER(T, I)                                                                                       \
    KORVO_REGISTER(T);                                                                                       \
    KORVO_REGISTER(T, I)

// Functions of one variable start here. Stored data names a class by its identifier, so without
// its line here a class can't be created again from a stored curve, and ReadFunction then answers
// false and leaves its holder as it was.
REGISTER(CConstantFunction, IFunction);
REGISTER(CFunctionsComposition, IFunction);
REGISTER(CFunctionsCombination, IFunction);
REGISTER(CFunctionProxy, IFunction);
REGISTER(CSweptValues, IFunction);
// TFunctionsOperation has a ClassId for just these four operations; another one needs its own in
// that header first. TBinaryFunction<Sum> further down wraps the same library function but is a
// separate class with a separate identifier: this one folds the values of a list of functions,
// that one takes two numbers.
REGISTER(TFunctionsOperation<Sum>, IFunction);
REGISTER(TFunctionsOperation<Difference>, IFunction);
REGISTER(TFunctionsOperation<Product>, IFunction);
REGISTER(TFunctionsOperation<Division>, IFunction);
// One line for each table alias in TLUTFunction.h. TLUTFunction.cpp instantiates the same three,
// so a new kind of table needs an entry in both places as well as a ClassId.
REGISTER(TLUTFunction<CNearestTable>, IFunction);
REGISTER(TLUTFunction<CLinearTable>, IFunction);
REGISTER(TLUTFunction<CSplineTable>, IFunction);
// The circular forms exist for the spline table alone, matching the instantiations at the end of
// TCircularLUTFunction.cpp.
REGISTER(TCircularLUTFunction<CSplineTable>, IFunction);
// Has to stay for as long as stored curves carry the older form's identifier, which differs from
// that of TCircularLUTFunction.
REGISTER(TDeprecatedCircularLUTFunction<CSplineTable>, IFunction);
REGISTER(TFunction<Identity>, IFunction);
REGISTER(TFunction<Negate>, IFunction);
REGISTER(TFunction<Square>, IFunction);
REGISTER(TFunction<SquareRoot>, IFunction);
REGISTER(TFunction<Exp>, IFunction);
REGISTER(TFunction<Log>, IFunction);
REGISTER(TFunction<NormExp>, IFunction);
REGISTER(TFunction<NormLog>, IFunction);
REGISTER(TFunction<NormExp1>, IFunction);
REGISTER(TFunction<NormLog1>, IFunction);
REGISTER(TFunction<NormExp2>, IFunction);
REGISTER(TFunction<NormLog2>, IFunction);
REGISTER(TFunction<NormExp3>, IFunction);
REGISTER(TFunction<NormLog3>, IFunction);
REGISTER(TFunction<TodB>, IFunction);
REGISTER(TFunction<FromdB>, IFunction);
REGISTER(TFunction<Not>, IFunction);
REGISTER(TFunction<Cos>, IFunction);
REGISTER(TFunction<Sin>, IFunction);
REGISTER(TFunction<Tan>, IFunction);
REGISTER(TFunction<Cosh>, IFunction);
REGISTER(TFunction<Sinh>, IFunction);
REGISTER(TFunction<Tanh>, IFunction);
REGISTER(TFunction<Floor>, IFunction);
REGISTER(TFunction<Ceil>, IFunction);
REGISTER(TFunction<Round>, IFunction);
REGISTER(TFunction<Abs>, IFunction);

REGISTER(CBinaryFunctionComposition, IBinaryFunction);
REGISTER(CBinaryFunctionProxy, IBinaryFunction);
REGISTER(CBinaryFunctionsCombination, IBinaryFunction);
REGISTER(CConstantBinaryFunction, IBinaryFunction);
REGISTER(CSweptCurvesFunction, IBinaryFunction);
// The TBinaryFunction lines and the ClassId lines in TBinaryFunction.h name the same functions;
// one added there needs a line here to be created from stored data.
REGISTER(TBinaryFunction<Average>, IBinaryFunction);
REGISTER(TBinaryFunction<Max>, IBinaryFunction);
REGISTER(TBinaryFunction<Min>, IBinaryFunction);
REGISTER(TBinaryFunction<Sum>, IBinaryFunction);
REGISTER(TBinaryFunction<Difference>, IBinaryFunction);
REGISTER(TBinaryFunction<Product>, IBinaryFunction);
REGISTER(TBinaryFunction<Power>, IBinaryFunction);
REGISTER(TBinaryFunction<Division>, IBinaryFunction);
REGISTER(TBinaryFunction<Module>, IBinaryFunction);
REGISTER(TBinaryFunction<Distance>, IBinaryFunction);
REGISTER(TBinaryFunction<Equality>, IBinaryFunction);
REGISTER(TBinaryFunction<NotEqual>, IBinaryFunction);
REGISTER(TBinaryFunction<LowerThan>, IBinaryFunction);
REGISTER(TBinaryFunction<LowerThanEqual>, IBinaryFunction);
REGISTER(TBinaryFunction<GreaterThan>, IBinaryFunction);
REGISTER(TBinaryFunction<GreaterThanEqual>, IBinaryFunction);
REGISTER(TBinaryFunction<And>, IBinaryFunction);
REGISTER(TBinaryFunction<Or>, IBinaryFunction);
REGISTER(TBinaryFunction<X>, IBinaryFunction);
REGISTER(TBinaryFunction<Y>, IBinaryFunction);

REGISTER(CConstant, IConstant);
REGISTER(CConstantsCombination, IConstant);
REGISTER(CConstantComposition, IConstant);
