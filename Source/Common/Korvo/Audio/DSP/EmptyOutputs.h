// What filters answer for the kinds of outputs that they don't have: process-wide empty objects, made when
// they are first asked for.
#pragma once

#include "Korvo/Audio/DSP/IFilter.h"

namespace Korvo::Audio::DSP::EmptyOutputs {

const IConstParamsValues& ParamsValues();
const IStringsValues& StringsValues();
const ICurves& Curves();
const ISurfaces& Surfaces();
IDirtyFlags& DirtyFlags();
const ILegacyPresets& LegacyPresets();

} // namespace Korvo::Audio::DSP::EmptyOutputs
