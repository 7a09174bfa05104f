// The function objects of the DSP library that stored state may name.
#include "Korvo/Audio/DSP/Algorithm/CTodBFunction.h"
#include "Korvo/Audio/DSP/Algorithm/FilterResponses.h"
#include "Korvo/Runtime/TStaticFactory.h"

using namespace Korvo::Audio::DSP::Algorithm;
using Korvo::Math::IFunction;

// Each class has two lines, one by itself and one with IFunction. A class added here needs both to
// be registered like the others, and the header that declares it has to be included above.
KORVO_REGISTER(CFilterCascadeGainResponse);
KORVO_REGISTER(CFilterCascadeGainResponse, IFunction);
KORVO_REGISTER(CBiquadGain);
KORVO_REGISTER(CBiquadGain, IFunction);
KORVO_REGISTER(CBiquadPhaseShift);
KORVO_REGISTER(CBiquadPhaseShift, IFunction);
KORVO_REGISTER(CMonoQuadGain);
KORVO_REGISTER(CMonoQuadGain, IFunction);
KORVO_REGISTER(CMonoQuadPhaseShift);
KORVO_REGISTER(CMonoQuadPhaseShift, IFunction);
KORVO_REGISTER(CTodBFunction);
KORVO_REGISTER(CTodBFunction, IFunction);
