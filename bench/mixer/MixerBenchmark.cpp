// The whole signal path of each product, with seven bands.
#include "bench/Audio/DSP/MixerRun.h"
#include "mixer/CDualVarnixMixer.h"
#include "mixer/CStereoVarnixMixer.h"
#include "mixer/CVarnixMixer.h"

using namespace PluginsFilters;

BENCHMARK(RunMixer<CVarnixMixer>)->Name("Mono")->Apply(AddMixerCases);
BENCHMARK(RunMixer<CStereoVarnixMixer>)->Name("Stereo")->Apply(AddMixerCases);
BENCHMARK(RunMixer<CDualVarnixMixer>)->Name("Dual")->Apply(AddMixerCases);
