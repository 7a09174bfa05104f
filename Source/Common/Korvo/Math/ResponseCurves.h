// A response curve shapes a normalised value on its way between a parameter and a control, a link or a
// controller. Each kind (see EParamValueCurve) is a pair of functions that map 0..1 onto itself and undo each
// other. Kinds k and 12 - k are mirror images.
#pragma once

#include "Korvo/Math/IFunction.h"

namespace Korvo::Math {

// Gives shared functions, which callers may keep and never delete. Numbers outside 0..12 are linear. Any
// thread.
void GetResponseCurveFunctions(int kind, IFunction*& forward, IFunction*& inverse);

} // namespace Korvo::Math
