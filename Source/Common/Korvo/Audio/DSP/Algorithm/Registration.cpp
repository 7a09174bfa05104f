// The function objects of the DSP library that stored state may name.
#include "Korvo/Audio/DSP/Algorithm/CTodBFunction.h"
#include "Korvo/Audio/DSP/Algorithm/FilterResponses.h"
#include "Korvo/Runtime/TStaticFactory.h"

using namespace Korvo::Audio::DSP::Algorithm;
using Korvo::Math::IFunction;

template struct Korvo::Runtime::TStaticFactory<CFilterCascadeGainResponse>;
template struct Korvo::Runtime::TStaticFactory<CFilterCascadeGainResponse, IFunction>;
template struct Korvo::Runtime::TStaticFactory<CBiquadGain>;
template struct Korvo::Runtime::TStaticFactory<CBiquadGain, IFunction>;
template struct Korvo::Runtime::TStaticFactory<CBiquadPhaseShift>;
template struct Korvo::Runtime::TStaticFactory<CBiquadPhaseShift, IFunction>;
template struct Korvo::Runtime::TStaticFactory<CMonoQuadGain>;
template struct Korvo::Runtime::TStaticFactory<CMonoQuadGain, IFunction>;
template struct Korvo::Runtime::TStaticFactory<CMonoQuadPhaseShift>;
template struct Korvo::Runtime::TStaticFactory<CMonoQuadPhaseShift, IFunction>;
template struct Korvo::Runtime::TStaticFactory<CTodBFunction>;
template struct Korvo::Runtime::TStaticFactory<CTodBFunction, IFunction>;
