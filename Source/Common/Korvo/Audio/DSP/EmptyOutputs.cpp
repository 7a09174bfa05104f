/*
 * Each function holds its empty object as a local static, so C++ makes it once, even if several
 * threads ask at the same time, and the reference stays valid until the program ends.
 */
#include "Korvo/Audio/DSP/EmptyOutputs.h"

#include "Korvo/Containers/TDynamicCollection.h"
#include "Korvo/Containers/ValueVectors.h"
#include "Korvo/Core/CDirty.h"

namespace Korvo::Audio::DSP::EmptyOutputs {

const IConstParamsValues& ParamsValues() {
    static const CParamsValues values(0);
    return values;
}

const IStringsValues& StringsValues() {
    static const Containers::CTextVector texts;
    return texts;
}

const ICurves& Curves() {
    static const Containers::TPointersValueVector<Math::IFunction> curves;
    return curves;
}

const ISurfaces& Surfaces() {
    static const Containers::TPointersValueVector<Math::IBinaryFunction> surfaces;
    return surfaces;
}

// The only one that callers could change. All of them share this object, so nothing may be added
// to it.
IDirtyFlags& DirtyFlags() {
    static Containers::TDynamicCollection<Core::CDirty, Core::IDirty> flags;
    return flags;
}

const ILegacyPresets& LegacyPresets() {
    static const CLegacyPresets presets;
    return presets;
}

} // namespace Korvo::Audio::DSP::EmptyOutputs
