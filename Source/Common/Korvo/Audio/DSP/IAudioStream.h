// One channel of 32-bit float samples, as every filter receives and delivers it. Sample j lies at
// GetSamples()[j * GetStride()]; with a stride of 0 all samples are the same float.
#pragma once

#include "Korvo/Containers/IVector.h"

namespace Korvo::Audio::DSP {

class IAudioStream {
public:
    virtual float* GetSamples() = 0; // null for a stream that can't be written
    virtual const float* GetSamples() const = 0;
    virtual int GetSamplesCount() const = 0;
    virtual int GetStride() const = 0;
    virtual ~IAudioStream() = default;
};

using IConstAudioStreams = Containers::IConstVector<IAudioStream>;
using IAudioStreams = Containers::IVector<IAudioStream>;

} // namespace Korvo::Audio::DSP
