// What a filter gets to process: streams, the number of samples in each of them and how the parameters move
// meanwhile. Any pointer may be null, inputs and outputs may be the same streams, and nothing is owned.
// Composites hand their filters copies with some of the fields replaced.
#pragma once

#include "Korvo/Audio/DSP/IAudioStream.h"
#include "Korvo/Audio/DSP/ParamsVariations.h"

namespace Korvo::Audio::DSP {

struct CProcessBlock {
    const IConstAudioStreams* inputs = nullptr;
    IAudioStreams* outputs = nullptr;
    int samplesCount = 0;
    const IParamsVariations* variations = nullptr;
};

// What the strip of a band gets. It works in place: inputs and outputs are the same streams, and `channels`
// are their samples.
struct CStripBlock : CProcessBlock {
    float* const* channels = nullptr;
    bool isBypassed = false; // the band passes as it is, and the strip only shows its level
};

} // namespace Korvo::Audio::DSP
