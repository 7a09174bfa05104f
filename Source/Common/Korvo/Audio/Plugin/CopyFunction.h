// Copies of function objects without new memory, for the audio thread.
#pragma once

#include "Korvo/Math/IFunction.h"

namespace Korvo::Audio::Plugin {

// Makes `target`, which is a clone, equal to `source`. Allocates only where the two are built differently, as
// after a change of the number of bands. False, with nothing changed, when `target` can't become such a
// function.
bool CopyFunction(Math::IFunction& target, const Math::IFunction& source);

} // namespace Korvo::Audio::Plugin
