// Formulas may take other formulas in by name, and each of them the next: a few lines of a skin can describe
// a function of more parts than fit into memory, or nested deeper than the stack. Whoever takes a function
// into another one asks first.
#pragma once

#include "Korvo/Serialization/ISerializable.h"

namespace Korvo::Math {

// Whether the function has few enough parts, and nested flatly enough, to be cloned and evaluated. Takes a
// short time whatever the function is.
constexpr int MaxFunctionObjects = 50000; // a part has two or three
bool IsWithinLimits(const Serialization::ISerialize& function, int maxObjects = MaxFunctionObjects);
// How many objects it has; -1 when it isn't within the limits.
int CountObjects(const Serialization::ISerialize& function, int maxObjects);

} // namespace Korvo::Math
